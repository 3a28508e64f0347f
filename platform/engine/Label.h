#pragma once

#include <string>
#include <string_view>

#include "engine/Node.h"

namespace engine {

enum class Align { Left, Center, Right };

// A line or a paragraph of text, in a font of the system or a TrueType file, or in a bitmap font.
class Label : public Node {
  public:
    // `font` is a name like "Arial" or a file like "fonts/arial.ttf".
    static Label* create(std::string_view text, const std::string& font, float fontSize);
    static Label* createWithBitmapFont(const std::string& fntFile, std::string_view text);

    const std::string& text() const { return text_; }
    void setText(std::string_view text);
    void setFont(const std::string& font, float fontSize);
    void setBitmapFont(const std::string& fntFile);
    void setAlign(Align align);
    // Wraps at this width, 0 for one line. What doesn't fit into the height ends in "…", not in a bitmap
    // font; one line always fits, and 0 lets it grow.
    void setWidth(float width, float height = 0);

    void draw(Renderer& renderer) override;
    std::string description() const override;

  private:
    template <class T, class... Args>
    friend T* make(Args&&...);
    Label();
    ~Label() override;
    struct Impl;
    void layOut();
    void layOutSystem();
    void layOutBitmap();
    std::string text_;
    std::unique_ptr<Impl> impl_;
};

}  // namespace engine

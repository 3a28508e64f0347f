#pragma once

#include <string>
#include <string_view>

#include "engine/Node.h"
#include "engine/SpriteFrame.h"

namespace engine {

// A node that shows one picture. Its size is the picture's.
class Sprite : public Node {
  public:
    Sprite();
    static Sprite* create() { return make<Sprite>(); }
    static Sprite* createWithFile(const std::string& file);      // null when the file can't be read
    static Sprite* createWithFrameName(std::string_view frame);  // null when no sheet holds it
    static Sprite* createWithFrame(SpriteFrame* frame);
    static Sprite* createWithTexture(Texture2D* texture);
    static Sprite* createWithTexture(Texture2D* texture, Rect pixels);

    SpriteFrame* frame() const { return frame_; }
    void setFrame(SpriteFrame* frame);
    bool setFrameName(std::string_view frame);
    void setTexture(Texture2D* texture);
    void setFlipX(bool flip) { flipX_ = flip; }
    void setFlipY(bool flip) { flipY_ = flip; }
    void setBlend(BlendMode blend) { blend_ = blend; }
    BlendMode blend() const { return blend_; }
    void setGrey(bool grey) { grey_ = grey; }

    void draw(Renderer& renderer) override;
    std::string description() const override;

  private:
    Ptr<SpriteFrame> frame_;
    BlendMode blend_ = kNormalBlend;
    bool flipX_ = false;
    bool flipY_ = false;
    bool grey_ = false;
};

}  // namespace engine

#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Ref.h"

namespace engine {

// A decoded picture: premultiplied RGBA rows from the top.
struct Image {
    int width = 0;
    int height = 0;
    std::vector<uint8_t> pixels;
    int density = 1;  // so many of them, side by side, are one of the game's

    bool empty() const { return pixels.empty(); }
};

// Decodes PNG, JPEG and WebP by content; empty when it can't. Any thread may call it.
Image decodeImage(std::string_view bytes);
// Asked before a picture file is decoded, with its full path; an image that isn't empty is used instead.
void setImageHook(std::function<Image(const std::string& fullPath)> hook);

// A picture in the graphics memory.
class Texture2D : public Ref {
  public:
    static Texture2D* create(const Image& image);
    bool init() { return true; }

    // For pictures that are shown much smaller than they are, such as letters.
    void smoothWhenSmall();

    int pixelWidth() const { return width_; }  // of the game's pixels; the file may have more
    int pixelHeight() const { return height_; }
    Size size() const;  // in design points
    uint32_t id() const { return id_; }
    size_t bytes() const { return static_cast<size_t>(width_) * height_ * density_ * density_ * 4; }

  protected:
    ~Texture2D() override;

  private:
    template <class T, class... Args>
    friend T* make(Args&&...);
    explicit Texture2D(const Image& image);

    uint32_t id_ = 0;
    int width_ = 0;
    int height_ = 0;
    int density_ = 1;
    bool isSmooth_ = false;
};

// Textures by file name, each loaded once.
class TextureCache {
  public:
    static TextureCache& instance();

    Texture2D* load(const std::string& file);  // null and a log line when it can't be read
    // The callback always comes, on the engine's thread and in a later frame, with null on failure.
    void loadAsync(const std::string& file, std::function<void(Texture2D*)> loaded);
    Texture2D* find(const std::string& file) const;
    void remove(const std::string& file);
    void removeUnused();
    void clear();
    size_t bytes() const;
    std::string description() const;  // one line a texture and the total

    // Names that were asked for and not found, for completing the art.
    static const std::vector<std::string>& missingNames();
    static void reportMissing(std::string_view name);

  private:
    TextureCache();
    ~TextureCache();
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

}  // namespace engine

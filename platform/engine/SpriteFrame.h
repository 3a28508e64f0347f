#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Ref.h"
#include "engine/Texture2D.h"

namespace engine {

// A picture that is a part of a texture.
class SpriteFrame : public Ref {
  public:
    static SpriteFrame* create(Texture2D* texture);               // the whole texture
    static SpriteFrame* create(Texture2D* texture, Rect pixels);  // a rectangle of it, from the top left
    bool init() { return true; }

    Ptr<Texture2D> texture;
    Rect pixels;           // where it lies in the texture; size as the picture stands upright
    bool rotated = false;  // turned clockwise in the texture
    Vec2 offset;           // the trimmed picture's centre from the whole one's, in pixels, y up
    Size sourcePixels;     // size before trimming
    std::string name;

    Size size() const;  // in design points, before trimming
};

// Frames of sprite sheets by name.
class FrameCache {
  public:
    static FrameCache& instance();

    // Adds the sheet's frames. The texture is read from the list's own entry unless one is given.
    bool addSheet(const std::string& plist, Texture2D* texture = nullptr);
    // Reads the list and its picture on a worker; `added` always comes.
    void addSheetAsync(const std::string& plist, std::function<void(bool)> added);
    bool hasSheet(const std::string& plist) const;
    void removeSheet(const std::string& plist);
    SpriteFrame* find(std::string_view name) const;  // null when no sheet holds it
    void add(SpriteFrame* frame, const std::string& name);
    void clear();

  private:
    FrameCache();
    ~FrameCache();
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

}  // namespace engine

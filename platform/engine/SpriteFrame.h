#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Ref.h"
#include "engine/Texture2D.h"

namespace engine {

// A picture that is a part of a texture. It is measured once and never changes.
class SpriteFrame : public Ref {
  public:
    // How the picture lies in its texture, in pixels from the top left.
    struct Cut {
        Rect place;            // size as the picture stands upright
        bool rotated = false;  // turned clockwise in the texture
        Vec2 offset;           // the trimmed picture's centre from the whole one's, y up
        Size whole;            // size before trimming
    };
    static SpriteFrame* create(Texture2D* texture);  // the whole texture
    static SpriteFrame* create(Texture2D* texture, Rect pixels);
    static SpriteFrame* create(Texture2D* texture, const Cut& cut, std::string_view name = {});
    bool init() { return true; }

    Texture2D* texture() const { return texture_; }
    const std::string& name() const { return name_; }
    Size size() const { return size_; }  // in design points, before trimming

    // For drawing: the visible part as shares of the whole picture, and its corners in the texture, from the
    // lower left against the clock.
    Rect visible() const { return visible_; }
    const Vec2* corners() const { return corners_; }

  private:
    template <class T, class... Args>
    friend T* make(Args&&...);
    SpriteFrame(Texture2D* texture, const Cut& cut, std::string_view name);
    Ptr<Texture2D> texture_;
    std::string name_;
    Size size_;
    Rect visible_;
    Vec2 corners_[4];
};

// Frames of sprite sheets by name.
class FrameCache {
  public:
    static FrameCache& instance();

    // Adds the sheet's frames. The texture is read from the list's own entry unless one is given.
    bool addSheet(const std::string& plist, Texture2D* texture = nullptr);
    bool hasSheet(const std::string& plist) const;
    void removeSheet(const std::string& plist);
    SpriteFrame* find(std::string_view name) const;  // null when no sheet holds it
    void clear();

  private:
    FrameCache();
    ~FrameCache();
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

}  // namespace engine

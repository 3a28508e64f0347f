/*
 * Makes sprites from a file, a sheet's picture or a texture, and draws the current frame over the
 * node's whole size. The ways to create one with a picture end in createWithFrame, which turns a
 * missing frame into a null sprite, so callers have to check the result.
 */
#include "engine/Sprite.h"

#include "engine/Renderer.h"

namespace engine {

Sprite::Sprite() { setAnchor({0.5f, 0.5f}); }

Sprite* Sprite::createWithFile(const std::string& file) {
    return createWithTexture(TextureCache::instance().load(file));
}

Sprite* Sprite::createWithFrameName(std::string_view frame) {
    SpriteFrame* found = FrameCache::instance().find(frame);
    if (!found) TextureCache::reportMissing(frame);
    return createWithFrame(found);
}

Sprite* Sprite::createWithFrame(SpriteFrame* frame) {
    if (!frame) return nullptr;
    Sprite* sprite = create();
    sprite->setFrame(frame);
    return sprite;
}

Sprite* Sprite::createWithTexture(Texture2D* texture) {
    return createWithFrame(SpriteFrame::create(texture));
}

Sprite* Sprite::createWithTexture(Texture2D* texture, Rect pixels) {
    return texture ? createWithFrame(SpriteFrame::create(texture, pixels)) : nullptr;
}

// Null takes the picture away but leaves the node's size as it was.
void Sprite::setFrame(SpriteFrame* frame) {
    frame_ = frame;
    if (frame) setSize(frame->size());
}

// An unknown name is reported and leaves the old picture in place.
bool Sprite::setFrameName(std::string_view frame) {
    SpriteFrame* found = FrameCache::instance().find(frame);
    if (found) {
        setFrame(found);
    } else {
        TextureCache::reportMissing(frame);
    }
    return found != nullptr;
}

void Sprite::setTexture(Texture2D* texture) { setFrame(SpriteFrame::create(texture)); }

void Sprite::draw(Renderer& renderer) {
    // The node's size counts, not the frame's: a size set after the frame stretches the picture.
    if (frame_) renderer.drawFrame(*frame_, {{}, size()}, blend_, flipX_, flipY_, grey_);
}

std::string Sprite::description() const {
    return "sprite " + (frame_ ? frame_->name() : std::string("without picture"));
}

}  // namespace engine

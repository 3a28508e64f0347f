/*
 * Turns the pixel rectangles of a sheet into what drawing needs, a size in points, the visible
 * share of it and texture corners, and keeps the frames of loaded sheets by name. addSheet reads a
 * property list, builds a frame per usable entry and records it both under its name and under its
 * sheet, so that removeSheet can find what it brought in.
 */
#include "engine/SpriteFrame.h"

#include <unordered_map>

#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/PropertyList.h"

namespace engine {

SpriteFrame::SpriteFrame(Texture2D* texture, const Cut& cut, std::string_view name)
    : texture_(texture), name_(name) {
    const float scale = Director::instance().contentScale();
    // The size before trimming, so that transparent borders cut off in the sheet still count: 100
    // by 60 pixels at a scale of 2 make 50 by 30 points.
    size_ = cut.whole * (1 / scale);
    const Size trimmed = cut.place.size;
    visible_.size = {trimmed.width / cut.whole.width, trimmed.height / cut.whole.height};
    // The offset runs from centre to centre. With 60 of 100 pixels left and an offset of 10, the
    // share is 0.6 and starts at 0.2 + 0.1 = 0.3.
    visible_.origin = {(1 - visible_.size.width) / 2 + cut.offset.x / cut.whole.width,
                       (1 - visible_.size.height) / 2 + cut.offset.y / cut.whole.height};

    const auto width = static_cast<float>(texture->pixelWidth());
    const auto height = static_cast<float>(texture->pixelHeight());
    const float left = cut.place.origin.x / width;
    const float top = cut.place.origin.y / height;
    // Corners go from the picture's lower left to lower right, upper right and upper left. A
    // rotated picture lies turned clockwise in the sheet, so its lower left is at the top left
    // there, and a 60 by 40 picture takes up 40 by 60.
    if (cut.rotated) {
        const float right = left + trimmed.height / width;
        const float bottom = top + trimmed.width / height;
        corners_[0] = {left, top};
        corners_[1] = {left, bottom};
        corners_[2] = {right, bottom};
        corners_[3] = {right, top};
    } else {
        const float right = left + trimmed.width / width;
        const float bottom = top + trimmed.height / height;
        corners_[0] = {left, bottom};
        corners_[1] = {right, bottom};
        corners_[2] = {right, top};
        corners_[3] = {left, top};
    }
}

SpriteFrame* SpriteFrame::create(Texture2D* texture) {
    if (!texture) return nullptr;
    const auto width = static_cast<float>(texture->pixelWidth());
    return create(texture, Rect{{}, {width, static_cast<float>(texture->pixelHeight())}});
}

SpriteFrame* SpriteFrame::create(Texture2D* texture, Rect pixels) {
    return create(texture, Cut{.place = pixels, .offset = {}, .whole = pixels.size});
}

SpriteFrame* SpriteFrame::create(Texture2D* texture, const Cut& cut, std::string_view name) {
    // The constructor divides by the whole size and reads the texture, so neither may be missing.
    if (!texture || cut.whole.width <= 0 || cut.whole.height <= 0) return nullptr;
    return make<SpriteFrame>(texture, cut, name);
}

struct FrameCache::Impl {
    std::unordered_map<std::string, Ptr<SpriteFrame>> frames;
    std::unordered_map<std::string, std::vector<Ptr<SpriteFrame>>> sheets;
};

FrameCache& FrameCache::instance() {
    // Never deleted, so its frames aren't freed while static objects are being destroyed at exit.
    static auto* cache = new FrameCache;
    return *cache;
}

FrameCache::FrameCache() : impl_(std::make_unique<Impl>()) {}
FrameCache::~FrameCache() = default;

bool FrameCache::addSheet(const std::string& plist, Texture2D* texture) {
    if (hasSheet(plist)) return true;
    const auto text = FileUtils::instance().read(plist);
    if (!text) {
        TextureCache::reportMissing(plist);
        return false;
    }
    const PropertyValue list = parsePropertyList(*text);
    if (!texture) {
        // "ui/icons.plist" gives "ui/"; without a slash rfind returns npos, which plus 1 is 0, and
        // the folder is empty.
        const std::string folder = plist.substr(0, plist.rfind('/') + 1);
        texture = TextureCache::instance().load(folder + list["metadata"]["textureFileName"].text);
    }
    if (!texture) return false;

    // Entered only once the texture is there: after a failure hasSheet stays false and a later
    // call tries again.
    auto& sheet = impl_->sheets[plist];
    for (const auto& [name, entry] : list["frames"].entries) {
        const Vec2 whole = entry["sourceSize"].pair();
        SpriteFrame* frame = SpriteFrame::create(texture,
                                                 {.place = entry["frame"].rect(),
                                                  .rotated = entry["rotated"].truth(),
                                                  .offset = entry["offset"].pair(),
                                                  .whole = {whole.x, whole.y}},
                                                 name);
        if (!frame) continue;
        // The latest sheet wins a name that is used twice; the earlier sheet still holds its own
        // frame in its list.
        impl_->frames[name] = frame;
        sheet.emplace_back(frame);
    }
    return true;
}

bool FrameCache::hasSheet(const std::string& plist) const { return impl_->sheets.count(plist) > 0; }

void FrameCache::removeSheet(const std::string& plist) {
    const auto sheet = impl_->sheets.find(plist);
    if (sheet == impl_->sheets.end()) return;
    for (const auto& frame : sheet->second) {
        // A later sheet may have a picture of the same name.
        const auto found = impl_->frames.find(frame->name());
        if (found != impl_->frames.end() && found->second.get() == frame.get()) impl_->frames.erase(found);
    }
    impl_->sheets.erase(sheet);
}

SpriteFrame* FrameCache::find(std::string_view name) const {
    const auto found = impl_->frames.find(std::string(name));
    return found == impl_->frames.end() ? nullptr : found->second.get();
}

void FrameCache::clear() {
    impl_->frames.clear();
    impl_->sheets.clear();
}

}  // namespace engine

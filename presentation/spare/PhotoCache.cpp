/*
 * Keeps downloaded photos as files and makes sprites from them. All three functions get the file's
 * name from fileOf, the MD5 of the address below "icons/" in the writable folder, so what one
 * saves the others find.
 */
#include "presentation/spare/PhotoCache.h"

#include <algorithm>

#include "common/MD5.h"
#include "engine/Files.h"
#include "engine/Texture2D.h"

using namespace engine;

namespace {

// By the whole address: those of two players may differ in any part of it.
std::string fileOf(const std::string& url) {
    MD5 digest;
    digest.ComputMd5(url);
    return FileUtils::instance().writablePath() + "icons/" + digest.GetMd5();
}

}  // namespace

bool PhotoCache::isIconInLocal(const std::string& url) { return FileUtils::instance().exists(fileOf(url)); }

bool PhotoCache::saveInLocal(const std::string& url, std::string_view picture) {
    return FileUtils::instance().write(fileOf(url), picture);
}

Sprite* PhotoCache::createWithLocal(const std::string& url, Size size) {
    // A file that can't be read becomes empty data, and so ends in the same null as a picture that
    // can't be decoded.
    const Image image = decodeImage(FileUtils::instance().read(fileOf(url)).value_or(""));
    if (image.empty()) return nullptr;
    Texture2D* texture = Texture2D::create(image);
    const auto width = static_cast<float>(texture->pixelWidth());
    const auto height = static_cast<float>(texture->pixelHeight());
    // A picture of 200 by 120 gives a side of 120, cut out from (40, 0).
    const float side = std::min(width, height);
    Sprite* photo =
        Sprite::createWithTexture(texture, {{(width - side) / 2, (height - side) / 2}, {side, side}});
    // Width and height are scaled apart, so a size that isn't square stretches the photo.
    photo->setScale(size.width / photo->size().width, size.height / photo->size().height);
    return photo;
}

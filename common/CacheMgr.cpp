/*
 * Keeps the decoded pixels of .webp pictures on disk, so that a later load can skip the decoding.
 * The constructor hooks decodedPicture into the engine and then applies the stored setting. The
 * hook reads the picture, takes the kept pixels if they still fit it, and otherwise decodes and
 * writes them anew. The flag keepsPictures links setCachable with the hook.
 */
#include <atomic>
#include <filesystem>

#include "common/FileOperation.h"
#include "common/ResourceCache.h"
#include "engine/Files.h"
#include "engine/PictureHeader.h"
#include "engine/Texture2D.h"

namespace Common {

using engine::FileUtils;
using engine::Image;

namespace {

constexpr char kSetting[] = "ResCache";
constexpr char kFolder[] = "webp/";

std::atomic<bool> keepsPictures = false;  // workers read it

// The picture's absolute path, without its root, is rebuilt below webp/, so equal names in
// different folders don't collide: /data/a.webp gets webp/data/a.webp.decode.
struct CacheFiles {
    explicit CacheFiles(const std::string& picture)
        : base(FileOperation::getPathInWRDir(kFolder) +
               std::filesystem::absolute(picture).lexically_normal().relative_path().string()),
          size(base + ".check.decode"),
          data(base + ".decode") {}
    std::string base, size, data;
};

// Equal times count as newer; a file whose time can't be read, such as an absent one, does not.
bool isNewer(const std::string& file, const std::string& than) {
    std::error_code error;
    const auto written = std::filesystem::last_write_time(file, error);
    return !error && written >= std::filesystem::last_write_time(than, error) && !error;
}

// The size file says for which picture, by the length of its file, and in which measures the pixels were
// kept.
Image decodedPicture(const std::string& path) {
    if (!keepsPictures || !path.ends_with(".webp")) return {};
    const auto& files = FileUtils::instance();
    const auto source = files.read(path);
    if (!source) return {};
    const CacheFiles cache(path);

    unsigned long length = 0;
    Image image;
    const std::string check = files.read(cache.size).value_or("");
    const bool isKnown = std::sscanf(check.c_str(), "%lu %d %d", &length, &image.width, &image.height) == 3;
    if (isKnown && length == source->size() && image.width > 0 && image.height > 0 &&
        isNewer(cache.data, path)) {
        const std::string pixels = files.read(cache.data).value_or("");
        // Four bytes a pixel: 100 by 50 needs exactly 20000. The cast widens the product before it
        // can overflow an int.
        if (!pixels.empty() && pixels.size() == static_cast<size_t>(image.width) * image.height * 4) {
            image.pixels.assign(pixels.begin(), pixels.end());
            // The size file doesn't hold the density, so it comes from the picture itself.
            if (const auto measures = engine::measuresOf(*source)) image.density = measures->density;
            return image;
        }
    }
    image = engine::decodeImage(*source);
    if (image.empty()) return image;
    // The size file is written last and removed when either write fails: without its three numbers
    // the next call decodes again.
    const bool kept =
        files.write(cache.data, {reinterpret_cast<const char*>(image.pixels.data()), image.pixels.size()}) &&
        files.write(cache.size, std::to_string(source->size()) + " " + std::to_string(image.width) + " " +
                                    std::to_string(image.height) + "\n");
    if (!kept) files.removeFile(cache.size);
    return image;
}

}  // namespace

CacheMgr::CacheMgr() {
    engine::setImageHook(decodedPicture);
    setCachable(engine::UserDefaults::instance().getBool(kSetting, true));
}

void CacheMgr::setCachable(bool cachable) {
    // The flag falls before the folder goes, so that a decode begun afterwards writes nothing into
    // it.
    cachable_ = keepsPictures = cachable;
    engine::UserDefaults::instance().setBool(kSetting, cachable);
    if (!cachable) FileUtils::instance().removeFolder(FileOperation::getPathInWRDir(kFolder));
}

}  // namespace Common

/*
 * Turns picture files into premultiplied images, puts these into graphics memory and keeps the
 * textures by full path. A load asks the hook first, then reads and decodes the file, and hands
 * the image to the texture's constructor. When loading is asynchronous, only the reading and
 * decoding happen in the background; the upload and the change of the cache follow in the
 * finishing step. A failure travels as an empty image, becomes a null texture and ends in the list
 * of missing names.
 */
#include "engine/Texture2D.h"

#include <GLES2/gl2.h>
#include <SDL2/SDL_image.h>
#include <malloc.h>
#include <webp/decode.h>

#include <algorithm>
#include <mutex>
#include <sstream>
#include <unordered_map>
#include <utility>

#include "engine/Application.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/PictureHeader.h"
#include "engine/Scheduler.h"

namespace engine {

namespace {

// The background part of loadAsync calls it too, so it must be able to run there.
std::function<Image(const std::string&)> imageHook;

// Adding 127 before the division rounds to the nearest value: 200 at an alpha of 128 gives 25727 /
// 255, which is 100. Opaque pixels would come out unchanged and are skipped.
void premultiply(std::vector<uint8_t>& pixels) {
    for (size_t i = 0; i + 3 < pixels.size(); i += 4) {
        const int alpha = pixels[i + 3];
        if (alpha == 255) continue;
        for (size_t c = i; c < i + 3; ++c)
            pixels[c] = static_cast<uint8_t>((pixels[c] * alpha + 127) / 255);
    }
}

// Straight into the image: sheets are large, and most pictures are stored like this.
Image decodeWebp(std::string_view bytes, const Measures& measures) {
    // The buffer is made to the measures found beforehand. The decoder writes straight into it and
    // fails if it is too small.
    Image image{measures.width, measures.height, {}, measures.density};
    const size_t line = static_cast<size_t>(image.width) * 4;
    image.pixels.resize(line * static_cast<size_t>(image.height));
    const auto* data = reinterpret_cast<const uint8_t*>(bytes.data());
    if (!WebPDecodeRGBAInto(data, bytes.size(), image.pixels.data(), image.pixels.size(),
                            static_cast<int>(line)))
        return {};
    premultiply(image.pixels);
    return image;
}

Image loadImage(const std::string& path) {
    if (imageHook) {
        if (Image image = imageHook(path); !image.empty()) return image;
    }
    const auto bytes = FileUtils::instance().read(path);
    // A file that can't be read looks the same to the callers as one that can't be decoded.
    return bytes ? decodeImage(*bytes) : Image{};
}

}  // namespace

Image decodeImage(std::string_view bytes) {
    constexpr int64_t kMostPixels = 4096 * 4096;
    const auto measures = measuresOf(bytes);
    // Tested before any pixels are allocated; the limit comes to 64 MB of RGBA. The product needs
    // 64 bits, as 65536 x 65536 would overflow an int.
    if (!measures || int64_t{measures->width} * measures->height > kMostPixels) return {};
    // WebP files are RIFF containers; the other kinds go through SDL_image.
    if (bytes.starts_with("RIFF")) return decodeWebp(bytes, *measures);
    static std::once_flag once;
    // Several threads may decode their first picture at the same moment.
    std::call_once(once, [] { IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG); });

    // The final 1 lets SDL close the reader, also on failure. The surface has pixels of its own
    // and doesn't need the bytes afterwards.
    SDL_Surface* surface = IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1);
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
        // The exchange keeps hold of the old surface, so it is freed even when the conversion
        // fails and leaves null.
        SDL_Surface* raw =
            std::exchange(surface, SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGBA32, 0));
        SDL_FreeSurface(raw);
    }
    if (!surface) return {};
    Image image{surface->w, surface->h, {}, measures->density};
    const size_t line = static_cast<size_t>(surface->w) * 4;
    image.pixels.reserve(line * surface->h);
    // Row by row, since a surface's pitch may be longer than its visible line.
    for (int row = 0; row < surface->h; ++row) {
        const auto* pixels =
            static_cast<const uint8_t*>(surface->pixels) + static_cast<size_t>(row) * surface->pitch;
        image.pixels.insert(image.pixels.end(), pixels, pixels + line);
    }
    SDL_FreeSurface(surface);
    premultiply(image.pixels);
    return image;
}

void setImageHook(std::function<Image(const std::string&)> hook) { imageHook = std::move(hook); }

Texture2D* Texture2D::create(const Image& image) { return image.empty() ? nullptr : make<Texture2D>(image); }

// The measures are in the game's pixels: a file 1024 wide with a density of 2 counts as 512,
// though all 1024 are uploaded.
Texture2D::Texture2D(const Image& image)
    : width_(image.width / image.density), height_(image.height / image.density), density_(image.density) {
    // Without a window the texture has its measures but an id of 0, and the other GL calls of this
    // class are skipped.
    if (!hasWindow()) return;
    glGenTextures(1, &id_);
    glBindTexture(GL_TEXTURE_2D, id_);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, image.width, image.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 image.pixels.data());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // The default filter expects mipmaps. A new texture has none and would count as incomplete,
    // which draws black.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
}

void Texture2D::smoothWhenSmall() {
    if (!id_ || isSmooth_) return;
    isSmooth_ = true;
    glBindTexture(GL_TEXTURE_2D, id_);
    glGenerateMipmap(GL_TEXTURE_2D);
    // Only after the smaller levels exist, for this filter reads them.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
}

Texture2D::~Texture2D() {
    if (id_ && hasWindow()) glDeleteTextures(1, &id_);
}

// Worked out at each call, so it follows the content scale: 512 pixels at a scale of 2 are 256
// points.
Size Texture2D::size() const {
    const float scale = 1 / Director::instance().contentScale();
    return {static_cast<float>(width_) * scale, static_cast<float>(height_) * scale};
}

// Names that lead to the same full path share a texture. The Ptr is the cache's own reference.
struct TextureCache::Impl {
    std::unordered_map<std::string, Ptr<Texture2D>> textures;  // by full path
    std::vector<std::string> missing;
};

TextureCache& TextureCache::instance() {
    static auto* cache = new TextureCache;
    return *cache;
}

// The threshold is 4 MiB, the pixels of a 1024 x 1024 picture. Setting it by hand also stops glibc
// from adapting it.
TextureCache::TextureCache() : impl_(std::make_unique<Impl>()) {
    // Blocks of this size go back to the system as soon as they are free. Otherwise those of pictures stay,
    // in pieces that the next ones don't fit into.
    mallopt(M_MMAP_THRESHOLD, 4 << 20);
}
TextureCache::~TextureCache() = default;

// Reads and decodes on the calling thread. Failures aren't remembered, so the next call tries the
// file again. The cache owns the result; who wants it to outlast a removal must hold a reference.
Texture2D* TextureCache::load(const std::string& file) {
    if (Texture2D* texture = find(file)) return texture;
    const std::string path = FileUtils::instance().fullPath(file);
    Texture2D* texture = Texture2D::create(loadImage(path));
    if (texture) {
        impl_->textures[path] = texture;
    } else {
        reportMissing(file);
    }
    return texture;
}

void TextureCache::loadAsync(const std::string& file, std::function<void(Texture2D*)> loaded) {
    if (Texture2D* texture = find(file)) {
        // Posted even though the texture is there, so the callback never runs inside this call.
        // The Ptr keeps the texture alive if the cache drops it meanwhile.
        Scheduler::instance().post(
            [loaded = std::move(loaded), texture = Ptr<Texture2D>(texture)] { loaded(texture); });
        return;
    }
    const std::string path = FileUtils::instance().fullPath(file);
    auto image = std::make_shared<Image>();
    Scheduler::instance().background([image, path] { *image = loadImage(path); },
                                     [this, image, path, file, loaded = std::move(loaded)] {
                                         // Another load of the same file may have finished in the
                                         // meantime. Its texture is then used and the new image
                                         // dropped, so that there aren't two.
                                         Texture2D* texture = find(file);
                                         if (!texture) texture = Texture2D::create(*image);
                                         if (texture) {
                                             impl_->textures[path] = texture;
                                         } else {
                                             reportMissing(file);
                                         }
                                         loaded(texture);
                                     });
}

Texture2D* TextureCache::find(const std::string& file) const {
    const auto found = impl_->textures.find(FileUtils::instance().fullPath(file));
    return found == impl_->textures.end() ? nullptr : found->second.get();
}

// Whoever still holds the texture keeps it; a later load makes a second one.
void TextureCache::remove(const std::string& file) {
    impl_->textures.erase(FileUtils::instance().fullPath(file));
}

void TextureCache::removeUnused() {
    // A count of 1 is the cache's own reference.
    std::erase_if(impl_->textures, [](const auto& entry) { return entry.second->referenceCount() == 1; });
    malloc_trim(0);  // their memory goes back to the system, also where it lies between what is used
}

void TextureCache::clear() { impl_->textures.clear(); }

size_t TextureCache::bytes() const {
    size_t sum = 0;
    for (const auto& [path, texture] : impl_->textures)
        sum += texture->bytes();
    return sum;
}

std::string TextureCache::description() const {
    std::ostringstream out;
    for (const auto& [path, texture] : impl_->textures) {
        out << path << ": " << texture->pixelWidth() << " x " << texture->pixelHeight() << ", "
            << texture->bytes() / 1024 << " KB, used " << texture->referenceCount() - 1 << " times\n";
    }
    out << impl_->textures.size() << " textures, " << bytes() / 1024 << " KB\n";
    return out.str();
}

// This is the live list, which grows with later reports.
const std::vector<std::string>& TextureCache::missingNames() { return instance().impl_->missing; }

void TextureCache::reportMissing(std::string_view name) {
    auto& missing = instance().impl_->missing;
    // A name is kept and logged once, however often its load fails.
    if (name.empty() || std::find(missing.begin(), missing.end(), name) != missing.end()) return;
    missing.emplace_back(name);
    log("not found: " + std::string(name));
}

}  // namespace engine

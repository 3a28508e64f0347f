/*
 * Turns an emoji, or the name of a sign drawn by code, into a picture cut to its visible ink.
 * signPicture() asks drawnSign() first; if that has nothing, codesOf() builds the file name,
 * contentOf() reads the file and decoded() unpacks it. A missing file, one that can't be decoded
 * and a picture without visible ink all end as null, which callers must expect.
 */
#include "Signs.h"

#include <webp/decode.h>

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <fstream>
#include <iterator>

#include "Drawings.h"

namespace sample {

namespace {

constexpr const char* kVariant = "-fe0f";  // "as a picture"; some files have it in their names, some haven't

// The files are called by their code points: "1f43b-200d-2744-fe0f".
std::string codesOf(const std::string& emoji) {
    std::string codes;
    for (size_t i = 0; i < emoji.size();) {
        const auto first = static_cast<unsigned char>(emoji[i++]);
        // UTF-8: the first byte tells how many follow and holds the highest bits, each further one
        // adds six. The bytes f0 9f 90 bb have three to follow and give 1f43b.
        const int more = first >= 0xf0 ? 3 : first >= 0xe0 ? 2 : first >= 0xc0 ? 1 : 0;
        unsigned code = more > 0 ? first & (0x3f >> more) : first;
        // The second condition stops at the end of a text that breaks off within a character.
        for (int k = 0; k < more && i < emoji.size(); ++k)
            code = code << 6 | (static_cast<unsigned char>(emoji[i++]) & 0x3f);
        char hex[16];
        std::snprintf(hex, sizeof hex, "%s%04x", codes.empty() ? "" : "-", code);
        codes += hex;
    }
    return codes;
}

std::string contentOf(const std::string& emoji) {
    const std::string codes = codesOf(emoji);
    std::string bare = codes;
    for (size_t at; (at = bare.find(kVariant)) != std::string::npos;)
        bare.erase(at, std::string(kVariant).size());
    // Tries the name as it stands, then with the variant at the end, then without any; the first
    // file that opens is taken.
    for (const std::string& name : {codes, codes + kVariant, bare}) {
        std::ifstream stream(std::string(SIGNS_FOLDER) + "/" + name + ".webp", std::ios::binary);
        if (stream) return {std::istreambuf_iterator<char>(stream), {}};
    }
    // decoded() finds no image in an empty string and gives null.
    return {};
}

Picture decoded(const std::string& bytes) {
    int width = 0, height = 0;
    if (!WebPGetInfo(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size(), &width, &height))
        return nullptr;
    const Picture picture{cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height),
                          cairo_surface_destroy};
    const int stride = cairo_image_surface_get_stride(picture.get());
    uint8_t* data = cairo_image_surface_get_data(picture.get());
    // Decodes straight into the surface's memory, so it's given the surface's own stride.
    if (!WebPDecodeBGRAInto(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size(), data,
                            static_cast<size_t>(stride) * static_cast<size_t>(height), stride))
        return nullptr;
    for (uint8_t* pixel = data; pixel < data + static_cast<ptrdiff_t>(stride) * height; pixel += 4) {
        // The file holds plain colours, but cairo wants them multiplied by opacity: 200 at opacity
        // 128 becomes 100.
        for (int channel = 0; channel < 3; ++channel)
            pixel[channel] = static_cast<uint8_t>(pixel[channel] * pixel[3] / 255);
    }
    cairo_surface_mark_dirty(picture.get());
    return picture;
}

// What lies on the ground of its file's square, or is small in it, is to be as large as the others.
Picture cutToInk(const Picture& picture) {
    constexpr int kSeen = 40;  // of 255
    const int width = cairo_image_surface_get_width(picture.get());
    const int height = cairo_image_surface_get_height(picture.get());
    const int stride = cairo_image_surface_get_stride(picture.get());
    const uint8_t* data = cairo_image_surface_get_data(picture.get());
    // The box starts inside out, so the first seen pixel sets all its sides. `right` and `bottom`
    // lie one past the ink: columns 10 to 19 give 10 and 20, a width of 10.
    int left = width, right = 0, top = height, bottom = 0;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // Fainter pixels don't widen the box, but those inside it are kept.
            if (data[static_cast<ptrdiff_t>(y) * stride + x * 4 + 3] < kSeen) continue;
            left = std::min(left, x), right = std::max(right, x + 1);
            top = std::min(top, y), bottom = std::max(bottom, y + 1);
        }
    }
    // No pixel was seen, so the box is still inside out.
    if (right <= left) return nullptr;
    const Picture ink{cairo_image_surface_create(CAIRO_FORMAT_ARGB32, right - left, bottom - top),
                      cairo_surface_destroy};
    const paint::Canvas cairo(ink);
    // Moves the box's corner to the origin; what lies outside falls off the new surface.
    cairo_set_source_surface(cairo, picture.get(), -left, -top);
    cairo_paint(cairo);
    return ink;
}

}  // namespace

Picture signPicture(const std::string& emoji) {
    // The file is looked for only when there is no drawing, so a drawn sign wins over a file.
    const Picture drawn = drawnSign(emoji), whole = drawn ? drawn : decoded(contentOf(emoji));
    return whole ? cutToInk(whole) : nullptr;
}

}  // namespace sample

/*
 * Finds the size and pixel density of a PNG, JPEG or WebP from its bytes without decoding a pixel.
 * measuresOf picks a reader by the leading signature, and the readers fetch their numbers through
 * highFirst and lowFirst, which give 0 behind the end, so such a read stays in bounds. The sizes
 * found go through measures, which turns a 0 or anything above 65536 into no answer.
 */
#include "engine/PictureHeader.h"

#include <algorithm>
#include <cstdint>

namespace engine {

namespace {

// A number of `count` bytes; 0 behind the end.
uint32_t highFirst(std::string_view bytes, size_t at, int count) {
    uint32_t number = 0;
    for (int i = 0; i < count; ++i, ++at)
        number = number << 8 | (at < bytes.size() ? static_cast<uint8_t>(bytes[at]) : 0);
    return number;
}

uint32_t lowFirst(std::string_view bytes, size_t at, int count) {
    uint32_t number = 0;
    for (int i = 0; i < count; ++i)
        number |= highFirst(bytes, at + static_cast<size_t>(i), 1) << 8 * i;
    return number;
}

std::optional<Measures> measures(uint32_t width, uint32_t height) {
    constexpr uint32_t kMost = 1 << 16;
    if (width == 0 || height == 0 || width > kMost || height > kMost) return std::nullopt;
    return Measures{static_cast<int>(width), static_cast<int>(height)};
}

std::optional<Measures> ofPng(std::string_view bytes) {
    constexpr size_t kSignature = 8, kAround = 12;  // a part's length, name and checksum
    for (size_t at = kSignature; at < bytes.size();) {
        const size_t length = highFirst(bytes, at, 4);
        if (length > bytes.size() - at) return std::nullopt;
        // Steps over 4 bytes of length, 4 of name, the data and 4 of checksum: 13 bytes of data
        // move on by 25.
        at += length + kAround;
    }
    // The first part's data begins with width and height, behind 8 bytes of signature, 4 of length
    // and 4 of name.
    return measures(highFirst(bytes, 16, 4), highFirst(bytes, 20, 4));
}

std::optional<Measures> ofJpeg(std::string_view bytes) {
    for (size_t at = 2; at + 9 < bytes.size();) {
        if (highFirst(bytes, at, 1) != 0xff) return std::nullopt;
        const uint32_t marker = highFirst(bytes, at + 1, 1);
        // Further 0xff bytes may pad the space before a marker, so move by one and look again.
        if (marker == 0xff) {
            ++at;
            continue;
        }
        const bool isFrame =
            marker >= 0xc0 && marker <= 0xcf && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
        if (isFrame) return measures(highFirst(bytes, at + 7, 2), highFirst(bytes, at + 5, 2));
        // The stored length counts its own two bytes but not the two of the marker.
        at += 2 + highFirst(bytes, at + 2, 2);
    }
    return std::nullopt;
}

std::optional<Measures> sizeOfWebp(std::string_view bytes) {
    const std::string_view kind = bytes.size() > 30 ? bytes.substr(12, 4) : "";
    if (kind == "VP8 ") return measures(lowFirst(bytes, 26, 2) & 0x3fff, lowFirst(bytes, 28, 2) & 0x3fff);
    if (kind == "VP8X") return measures(lowFirst(bytes, 24, 3) + 1, lowFirst(bytes, 27, 3) + 1);
    if (kind != "VP8L") return std::nullopt;
    // Width and height, each less one, share these four bytes: the low 14 bits and the next 14.
    const uint32_t both = lowFirst(bytes, 21, 4);
    return measures((both & 0x3fff) + 1, (both >> 14 & 0x3fff) + 1);
}

int densityOfWebp(std::string_view bytes) {
    constexpr uint32_t kMost = 4;
    for (size_t at = 12; at + 12 <= bytes.size();) {
        const uint32_t length = lowFirst(bytes, at + 4, 4);
        if (bytes.substr(at, 4) == "dens")
            return static_cast<int>(std::clamp(lowFirst(bytes, at + 8, 4), 1u, kMost));
        // Data of odd length is followed by one byte of padding: 5 bytes move on by 8 + 5 + 1 =
        // 14.
        at += 8 + size_t{length} + length % 2;
    }
    return 1;
}

std::optional<Measures> ofWebp(std::string_view bytes) {
    auto measured = sizeOfWebp(bytes);
    if (measured) measured->density = densityOfWebp(bytes);
    return measured;
}

}  // namespace

std::optional<Measures> measuresOf(std::string_view picture) {
    if (picture.starts_with("\x89PNG\r\n\x1a\n")) return ofPng(picture);
    if (picture.starts_with("\xff\xd8")) return ofJpeg(picture);
    const bool isWebp = picture.size() > 8 && picture.starts_with("RIFF") && picture.substr(8, 4) == "WEBP";
    return isWebp ? ofWebp(picture) : std::nullopt;
}

}  // namespace engine

#pragma once

#include <cmath>
#include <cstdint>

namespace engine {

struct Vec2 {
    float x = 0;
    float y = 0;

    Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    Vec2 operator*(float k) const { return {x * k, y * k}; }
    Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    bool operator==(const Vec2&) const = default;
    float length() const { return std::sqrt(x * x + y * y); }
};

struct Size {
    float width = 0;
    float height = 0;

    Size operator*(float k) const { return {width * k, height * k}; }
    bool operator==(const Size&) const = default;
};

struct Rect {
    Vec2 origin;
    Size size;

    bool contains(Vec2 p) const {
        return p.x >= origin.x && p.y >= origin.y && p.x <= origin.x + size.width &&
               p.y <= origin.y + size.height;
    }
    bool operator==(const Rect&) const = default;
};

struct Color3 {
    uint8_t r = 255;
    uint8_t g = 255;
    uint8_t b = 255;

    bool operator==(const Color3&) const = default;
};

struct Color4 {
    uint8_t r = 255;
    uint8_t g = 255;
    uint8_t b = 255;
    uint8_t a = 255;

    bool operator==(const Color4&) const = default;
};

// A 2D affine transform: x' = a x + c y + tx, y' = b x + d y + ty.
struct Transform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Vec2 apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    Transform inverted() const {
        const float k = 1 / (a * d - b * c);
        return {d * k, -b * k, -c * k, a * k, (c * ty - d * tx) * k, (b * tx - a * ty) * k};
    }
    // The transform that applies `inner` first.
    Transform operator*(const Transform& inner) const {
        return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
                a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
};

// How a drawing is mixed with what lies below, in the terms of OpenGL's blend factors. Textures hold
// premultiplied colours; `source` 770 (source alpha) is therefore drawn as one.
struct BlendMode {
    uint32_t source = 770;
    uint32_t destination = 771;

    bool operator==(const BlendMode&) const = default;
};

inline constexpr BlendMode kNormalBlend{770, 771};
inline constexpr BlendMode kAdditiveBlend{770, 1};

}  // namespace engine

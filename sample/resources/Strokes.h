#pragma once

#include <string>
#include <vector>

#include "Paint.h"
#include "motion/Props.h"

// The strokes that the sample art's own signs are drawn with, on a square of 100 by 100.
namespace sample::strokes {

using namespace paint;

struct Point {
    double x, y;
};

inline void outline(cairo_t* cairo, const std::vector<Point>& points) {
    for (const Point& point : points)
        cairo_line_to(cairo, point.x, point.y);
    cairo_close_path(cairo);
}

// Fills the path as if it were round and lit from above.
inline void fill(cairo_t* cairo, unsigned color) {
    double left, top, right, bottom;
    cairo_path_extents(cairo, &left, &top, &right, &bottom);
    const Ink body = rgb(color);
    Gradient::down(top, bottom)
        .add(0, lighter(body, 0.35))
        .add(0.45, body)
        .add(1, darker(body, 0.35))
        .use(cairo);
    cairo_fill(cairo);
}

inline void line(cairo_t* cairo, unsigned color, double width, double opacity = 1) {
    ink(cairo, rgb(color), opacity);
    cairo_set_line_width(cairo, width);
    cairo_stroke(cairo);
}

inline void disc(cairo_t* cairo, double x, double y, double radius) {
    cairo_new_sub_path(cairo);
    cairo_arc(cairo, x, y, radius, 0, kTau);
}

inline void oval(cairo_t* cairo, double x, double y, double width, double height) {
    cairo_save(cairo);
    cairo_translate(cairo, x, y);
    cairo_scale(cairo, width / 2, height / 2);
    cairo_new_sub_path(cairo);
    cairo_arc(cairo, 0, 0, 1, 0, kTau);
    cairo_restore(cairo);
}

// Its longer side measures `size`. Without the set it is the font's sign.
inline void sign(cairo_t* cairo, const char* emoji, double x, double y, double size) {
    constexpr int kDrawn = 128;
    constexpr double kFilled = 0.94;  // of the picture
    const double scale = size / (kDrawn * kFilled);
    cairo_save(cairo);
    cairo_translate(cairo, x, y);
    cairo_scale(cairo, scale, scale);
    put(cairo, props::figure(emoji, kDrawn), 0, 0);
    cairo_restore(cairo);
}

}  // namespace sample::strokes

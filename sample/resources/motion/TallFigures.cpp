#include "TallFigures.h"

#include <algorithm>
#include <cmath>
#include <string_view>

namespace sample {

using namespace paint;

namespace {

// Between these heights, parts of the sign from above, it takes so much of the growth.
struct Band {
    double from, to, share;
};

// Measured in the symbol's width, from its upper left corner.
struct Thing {
    const char* sign;
    double x, y, size;
};

// A sign that stands alone, as tall as its symbol.
struct Giant {
    std::string_view face;
    Band neck, legs;
    double above = 0, below = 0;  // room for things, in the symbol's width
    Thing behind = {}, before = {};
    double size = 0.94;  // in the symbol's width
};

constexpr Giant kGiants[] = {
    {"🦒", {0.28, 0.42, 0.8}, {0.75, 0.93, 0.2}, 0, 0, {"🌳", 0.66, 0.52, 0.6}},
    {"🐉", {0.42, 0.47, 0.6}, {0.72, 0.76, 0.4}},
    {"🧛", {}, {0.88, 0.95, 1}, 0.04, -0.04, {}, {"🌹", 0.5, 1.95, 0.5}},
    {"🧚‍♀️", {}, {0.72, 0.8, 1}, 0.04, 0.4, {}, {"🌺", 0.5, 1.84, 0.7}, 1.34},
    {"🤹", {}, {0.86, 0.95, 1}, 0.03, 0.6, {}, {"•podium", 0.5, 2.1, 0.88}},
};

// Lollipops stand upright, so that their sticks join.
constexpr std::string_view kAslant = "🍭";
constexpr double kTurn = kTau / 8, kLarger = 1.35, kLower = 0.18;

Picture grown(const Picture& figure, const Giant& giant, int height) {
    const int width = widthOf(figure);
    const double size = heightOf(figure), growth = height - size;
    const Picture picture = emptyPicture(width, height);
    const Canvas cairo(picture);
    double from = 0, top = 0;
    const auto draw = [&](double to, double share) {
        if (to <= from) return;
        const double length = (to - from) * size, bottom = std::round(top + length + share * growth);
        cairo_save(cairo);
        cairo_rectangle(cairo, 0, top, width, bottom - top);
        cairo_clip(cairo);
        cairo_translate(cairo, 0, top);
        cairo_scale(cairo, 1, (bottom - top) / length);
        cairo_set_source_surface(cairo, figure.get(), 0, -from * size);
        cairo_paint(cairo);
        cairo_restore(cairo);
        from = to, top = bottom;
    };
    for (const Band& band : {giant.neck, giant.legs}) {
        draw(band.from, 0);
        draw(band.to, band.share);
    }
    draw(1, 0);
    return picture;
}

Picture giantFigure(const Giant& giant, int width, int height) {
    const Picture picture = emptyPicture(width, height);
    const Canvas cairo(picture);
    const auto place = [&](const Thing& thing) {
        if (!thing.sign) return;
        put(cairo, props::figure(thing.sign, static_cast<int>(width * thing.size)), width * thing.x,
            width * thing.y);
    };
    place(giant.behind);
    const double top = width * giant.above, room = height - top - width * giant.below;
    const Picture sign = props::figure(std::string(giant.face), static_cast<int>(width * giant.size));
    put(cairo, grown(sign, giant, static_cast<int>(room)), width / 2.0, top + room / 2);
    place(giant.before);
    return picture;
}

}  // namespace

Picture tallFigure(const std::string& face, int width, int height, int rows) {
    for (const Giant& giant : kGiants) {
        if (giant.face == face) return giantFigure(giant, width, height);
    }
    const Picture picture = emptyPicture(width, height);
    const Canvas cairo(picture);
    const bool aslant = face == kAslant;
    const double row = static_cast<double>(height) / rows;
    const double size = std::min(width * 0.92, row * 1.1) * (aslant ? kLarger : 1);
    const Picture one = props::figure(face, static_cast<int>(size));
    for (int i = 0; i < rows; ++i)
        put(cairo, one, width / 2.0, row * (i + 0.5) + (aslant ? size * kLower : 0), aslant ? kTurn : 0);
    return picture;
}

}  // namespace sample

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

constexpr std::string_view kGiraffe = "🦒";
constexpr Band kNeckAndLegs[] = {{0.28, 0.42, 0.8}, {0.75, 0.93, 0.2}};

// Stands above and below, with a thing between. Often only the lower half is in sight: people on their heads
// would look like a fault there.
struct Court {
    std::string_view face;
    const char* between;
    double turn = 0;  // of the lower one
};
constexpr Court kCourts[] = {{"🐉", "💎", kTau / 2}, {"🧛", "🌹"}, {"🧚‍♀️", "🌺"}, {"🤹", "⭐"}};

// Lollipops stand upright, so that their sticks join.
constexpr std::string_view kAslant = "🍭";
constexpr double kTurn = kTau / 8, kLarger = 1.35, kLower = 0.18;

Picture grown(const Picture& figure, int height) {
    const int width = widthOf(figure);
    const double size = heightOf(figure), growth = height - size;
    const Picture picture = emptyPicture(width, height);
    const Canvas cairo(picture);
    double from = 0, top = 0;
    const auto draw = [&](double to, double share) {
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
    for (const Band& band : kNeckAndLegs) {
        draw(band.from, 0);
        draw(band.to, band.share);
    }
    draw(1, 0);
    return picture;
}

// As tall as its symbol, under a tree.
Picture giraffe(int width, int height) {
    const Picture picture = emptyPicture(width, height);
    const Canvas cairo(picture);
    put(cairo, props::figure("🌳", static_cast<int>(width * 0.6)), width * 0.66, width * 0.52);
    const Picture sign = props::figure(std::string(kGiraffe), static_cast<int>(width * 0.94));
    put(cairo, grown(sign, height), width / 2.0, height / 2.0);
    return picture;
}

Picture courtFigure(const Court& court, int width, int height) {
    const Picture picture = emptyPicture(width, height);
    const Canvas cairo(picture);
    const double size = std::min(width * 0.98, height * 0.42), middle = width / 2.0;
    const Picture one = props::figure(std::string(court.face), static_cast<int>(size));
    put(cairo, one, middle, size * 0.52);
    put(cairo, one, middle, height - size * 0.52, court.turn);
    put(cairo, props::figure(court.between, static_cast<int>(width * 0.3)), middle, height / 2.0);
    return picture;
}

}  // namespace

Picture tallFigure(const std::string& face, int width, int height, int rows) {
    if (face == kGiraffe) return giraffe(width, height);
    for (const Court& court : kCourts) {
        if (court.face == face) return courtFigure(court, width, height);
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

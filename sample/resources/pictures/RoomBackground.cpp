#include "RoomBackground.h"

#include <algorithm>
#include <array>
#include <utility>

#include "Landscapes.h"
#include "Sceneries.h"
#include "motion/Props.h"
#include "sample/Themes.h"

namespace sample {

using namespace paint;

namespace {

constexpr double kMiddle = kScreenWidth / 2.0;
constexpr double kGround = 452, kHigher = 300;  // where a thing's lower edge is

// Of a room only two strips are ever seen: between the tournament's bar and the board, and to its right.
struct Strip {
    double left, right;

    double middle() const { return (left + right) / 2; }
    // Of what stands there; 0 when there is no room for anything.
    int size() const {
        constexpr double kLargest = 100, kLeast = 56;
        const double size = std::min(kLargest, right - left - 2);
        return size < kLeast ? 0 : static_cast<int>(size);
    }
};

std::array<Strip, 2> stripsBeside(double board) {
    constexpr double kBar = 53, kEnd = kScreenWidth - 3;
    return {{{kBar, kMiddle - board}, {kMiddle + board, kEnd}}};
}

// Flat on the ground, away from the light.
void shadowBelow(cairo_t* cairo, double x, int size) {
    for (const double width : {0.58, 0.5, 0.42}) {
        cairo_save(cairo);
        cairo_translate(cairo, x - size * 0.12, kGround - 2);
        cairo_scale(cairo, 1, 0.18);
        cairo_arc(cairo, 0, 0, size * width, 0, kTau);
        cairo_restore(cairo);
        ink(cairo, kBlack, 0.14);
        cairo_fill(cairo);
    }
}

// A figure with a bright edge towards the light. By night there is little more of it than that edge.
Picture inLight(const std::string& emoji, int size, const Scenery& scenery) {
    const Ink light = rgb(scenery.skyBottom);
    Picture figure = props::figure(emoji, size);
    const Picture edge = silhouette(figure, lighter(light, 0.6), scenery.isDimmed ? 1 : 0.85);
    {
        const Canvas cairo(edge);
        cairo_set_operator(cairo, CAIRO_OPERATOR_DEST_OUT);
        cairo_set_source_surface(cairo, figure.get(), -1.6, 1.8);
        cairo_paint(cairo);
    }
    const Canvas cairo(figure);
    cairo_set_operator(cairo, CAIRO_OPERATOR_ATOP);
    if (scenery.isDimmed) {
        ink(cairo, darker(rgb(scenery.skyTop), 0.75), 0.8);
        cairo_paint(cairo);
    }
    cairo_set_source_surface(cairo, edge.get(), 0, 0);
    cairo_paint(cairo);
    return figure;
}

// How much of the picture's height is free below the figure: a low one has to come down to the ground.
double freeBelow(const Picture& figure) {
    cairo_surface_flush(figure.get());
    const int rows = cairo_image_surface_get_height(figure.get());
    const int width = cairo_image_surface_get_width(figure.get());
    const int stride = cairo_image_surface_get_stride(figure.get());
    const unsigned char* data = cairo_image_surface_get_data(figure.get());
    constexpr int kBytes = 4, kOpacity = 3, kSeen = 100;
    int row = rows - 1;
    const auto isEmpty = [&] {
        for (int x = 0; x < width; ++x) {
            if (data[row * stride + x * kBytes + kOpacity] > kSeen) return false;
        }
        return true;
    };
    while (row > 0 && isEmpty())
        --row;
    return static_cast<double>(rows - 1 - row) / rows * heightOf(figure);
}

void drawThings(cairo_t* cairo, const Scenery& scenery, double board) {
    const auto things = words(scenery.things);
    const auto strips = stripsBeside(board);
    for (size_t i = 0; i < things.size(); ++i) {
        const Strip& strip = strips[i % 2];
        const int size = strip.size();
        if (things[i] == kNothing || size == 0) continue;
        const Picture figure = inLight(things[i], size, scenery);
        if (i >= strips.size()) {
            put(cairo, figure, strip.middle(), kHigher - size / 2.0);
            continue;
        }
        shadowBelow(cairo, strip.middle(), size);
        put(cairo, figure, strip.middle(), kGround - size / 2.0 + freeBelow(figure) - size * 0.03);
    }
}

// Leaves in the lower corners of both strips. A meadow is also seen whole, in its bonus game, where they
// would hang in the air.
void drawLeaves(cairo_t* cairo, const Scenery& scenery, double board) {
    if (scenery.land == Land::Meadow) return;
    const Ink ground = rgb(scenery.ground);
    const bool isGreen = ground.g > ground.r && ground.g > ground.b;
    const bool isNight = scenery.isDimmed && scenery.land != Land::Stage;
    if (!isGreen && !isNight && scenery.land != Land::Sea) return;
    const Ink color = darker(ground, isNight ? 0.8 : 0.5);
    for (const auto& [x, turn] : {std::pair{54.0, 0.3},
                                  {kMiddle - board - 6, -0.3},
                                  {kMiddle + board + 8, 0.3},
                                  {kScreenWidth - 6.0, -0.3}}) {
        const Picture leaf = props::figure(scenery.land == Land::Sea ? "🪸" : "🌿", 84);
        const Canvas shade(leaf);
        cairo_set_operator(shade, CAIRO_OPERATOR_ATOP);
        ink(shade, color, 0.8);
        cairo_paint(shade);
        put(cairo, leaf, x, 432, turn);
    }
}

}  // namespace

Picture roomBackground(const std::string& room, double board) {
    const Scenery& scenery = sceneryOf(room);
    Picture picture = emptyPicture(kScreenWidth, kScreenHeight);
    const Canvas cairo(picture);
    drawLitLandscape(cairo, room);
    drawLeaves(cairo, scenery, board);
    drawThings(cairo, scenery, board);
    return picture;
}

}  // namespace sample

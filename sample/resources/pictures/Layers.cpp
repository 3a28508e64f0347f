/*
 * Turns short descriptions into pictures of windows, keys, letters and signs. readLayers() parses
 * a text into layers, each with a kind, a place, a size, a colour and perhaps words; drawLayers()
 * paints them in that order, the first at the bottom. It works out a box in pixels for each layer
 * and looks up the kind in kinds(), whose entries call the drawing functions above them, while
 * emoji go to props::figure. The drawing functions know just their box and colour. The state of a
 * key is passed along to each, but matters to buttons and plates alone.
 */
#include "Layers.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <optional>
#include <random>
#include <stdexcept>

#include "motion/Props.h"

namespace sample {

using namespace paint;

namespace {

// The game's palette.
const std::map<std::string, Ink>& palette() {
    // Built on the first call and kept. "gold" must stay, since readLayers() gives it to each new
    // layer. "own" can't be an entry here: colorNamed() answers it before it looks.
    static const std::map<std::string, Ink> colors = {
        {"purple", rgb(0x8a35d6)}, {"violet", rgb(0x5a1fa8)}, {"night", rgb(0x2a0f5c)},
        {"dark", rgb(0x160733)},   {"pink", rgb(0xf0438f)},   {"red", rgb(0xe0323c)},
        {"orange", rgb(0xf5821f)}, {"gold", rgb(0xffc22a)},   {"yellow", rgb(0xffe14d)},
        {"green", rgb(0x35b53a)},  {"teal", rgb(0x16a5a0)},   {"blue", rgb(0x2f7df0)},
        {"sky", rgb(0x6cc8ff)},    {"white", rgb(0xffffff)},  {"grey", rgb(0x8d88a0)},
        {"brown", rgb(0x8a5228)},  {"black", rgb(0x000000)},  {"facebook", rgb(0x3b66c4)},
    };
    return colors;
}

// x and y are the upper left corner, and y grows downwards. inner() takes from all four sides: 100
// by 40 with 2 becomes 96 by 36. It has no lower limit, so a tiny box can get a negative size.
struct Box {
    double x, y, w, h;
    double midX() const { return x + w / 2; }
    double midY() const { return y + h / 2; }
    Box inner(double by) const { return {x + by, y + by, w - 2 * by, h - 2 * by}; }
};

void round(cairo_t* cairo, const Box& box, double radius) {
    roundBox(cairo, box.x, box.y, box.w, box.h, radius);
}

void softShadow(cairo_t* cairo, const Box& box, double radius, double depth) {
    // Five boxes, the largest first, each with 0.09 of black. Where all of them overlap it adds up
    // to 1 - 0.91^5, about 0.38, and it fades step by step outwards. A depth of 5 reaches 2 pixels
    // to the sides and 6 below.
    for (int i = 5; i >= 1; --i) {
        const double by = depth * i / 5;
        round(cairo, {box.x - by * 0.4, box.y + by * 0.6, box.w + by * 0.8, box.h + by * 0.6},
              radius + by * 0.4);
        ink(cairo, kBlack, 0.09);
        cairo_fill(cairo);
    }
}

void goldFrame(cairo_t* cairo, const Box& box, double radius) {
    // Fills the whole shape, not just a rim. The caller paints a smaller body over it, and what
    // stays visible is the frame.
    round(cairo, box, radius);
    useGold(cairo, box.y, box.y + box.h);
    cairo_fill(cairo);
}

// The measures of a panel, kept apart from panel() because drawLayers() needs the same outline for
// its rays. Each member is computed from earlier ones, and C++ initialises them in the order of
// their declaration, so that order must stay. For 400 by 300: depth 8, box 384 by 284, radius 260
// * 0.12 = 31.2, frame 7 and body 370 by 270.
struct PanelShape {
    explicit PanelShape(const Box& whole)
        : depth(std::min(8.0, whole.h * 0.03)),
          box(whole.inner(depth)),
          radius(std::min({box.w, box.h, 260.0}) * 0.12),
          frame(std::clamp(std::min(box.w, box.h) * 0.025, 2.0, 7.0)),
          body(box.inner(frame)) {}
    // The radius shrinks along with the frame, from 31.2 to 27 in a frame of 7, so the inner
    // corners follow the outer ones.
    void traceBody(cairo_t* cairo) const { round(cairo, body, radius - frame * 0.6); }

    double depth;  // of its shadow
    Box box;
    double radius, frame;
    Box body;  // within the frame
};

// A window of the game: a golden frame around a deep colour that is lit from above.
void panel(cairo_t* cairo, const Box& whole, Ink color) {
    const PanelShape shape(whole);
    // Binds by position: a field added to PanelShape or moved there has to be added or moved here
    // too.
    const auto& [depth, box, radius, frame, body] = shape;
    softShadow(cairo, box, radius, depth);
    goldFrame(cairo, box, radius);
    shape.traceBody(cairo);
    Gradient::down(body.y, body.y + body.h)
        .add(0, lighter(color, 0.18))
        .add(0.4, color)
        .add(1, darker(color, 0.62))
        .use(cairo);
    cairo_fill_preserve(cairo);
    // The path kept by the fill becomes the clip, so that the glow can't run over the frame.
    // Restoring removes the clip for the strokes that follow.
    cairo_save(cairo);
    cairo_clip(cairo);
    // The light has its centre above the body, by a tenth of its height, so just the lower part of
    // the glow is seen.
    Gradient::round(body.midX(), body.y - body.h * 0.1, 0, std::max(body.w * 0.6, body.h))
        .add(0, lighter(color, 0.75), 0.55)
        .add(0.6, color, 0.1)
        .add(1, color, 0)
        .use(cairo);
    cairo_paint(cairo);
    cairo_restore(cairo);
    // cairo_clip has used up the path, so it is traced again.
    shape.traceBody(cairo);
    ink(cairo, darker(color, 0.75), 0.9);
    cairo_set_line_width(cairo, 1.5);
    cairo_stroke(cairo);
    round(cairo, body.inner(2), radius - frame * 0.6 - 2);
    Gradient::down(body.y, body.y + body.h).add(0, kWhite, 0.5).add(0.3, kWhite, 0.05).use(cairo);
    cairo_set_line_width(cairo, 1.2);
    cairo_stroke(cairo);
}

// A key that asks to be pressed: it stands on an edge, and sinks into it.
void key(cairo_t* cairo, const Box& whole, Ink color, double roundness, Press press) {
    // Mostly grey, with 15% of the colour left, so that a key that is off can still be told by its
    // colour.
    if (press == Press::Off) color = mixed(color, rgb(0x6d6880), 0.85);
    // A key of 200 by 60 gets a shadow of 3 and an edge of 5.4. Its box is 194 by 55, and its body
    // 49.6 high.
    const double shadow = std::min(4.0, whole.h * 0.05), edge = std::min(7.0, whole.h * 0.09);
    const Box box{whole.x + shadow, whole.y + 1, whole.w - 2 * shadow, whole.h - shadow - 2};
    const double radius = std::min(box.w, box.h) * roundness;
    softShadow(cairo, box, radius, shadow);
    // Three quarters of the edge, in the example 4.05 of 5.4, so a rest of it stays visible under
    // a pressed key. drawLayers() moves the letters by the same formula; change both together.
    const double sunk = press == Press::Down ? edge * 0.75 : 0;
    const Box body{box.x, box.y + sunk, box.w, box.h - edge};
    // The edge is a second body, set lower by its height. It ends with the box and doesn't move
    // when the key is pressed.
    round(cairo, {box.x, box.y + edge, box.w, box.h - edge}, radius);
    ink(cairo, darker(color, 0.62));
    cairo_fill(cairo);
    goldFrame(cairo, body, radius);
    const double frame = std::clamp(box.h * 0.035, 1.2, 4.0);
    const Box face = body.inner(frame);
    const double inner = radius - frame * 0.8;
    // Comes after the edge was painted, so pressing darkens the face and leaves the edge as it is.
    if (press == Press::Down) color = darker(color, 0.18);
    round(cairo, face, inner);
    Gradient::down(face.y, face.y + face.h)
        .add(0, lighter(color, 0.42))
        .add(0.45, color)
        .add(0.8, darker(color, 0.28))
        .add(1, darker(color, 0.08))
        .use(cairo);
    cairo_fill(cairo);
    // The gloss lies on the upper half.
    const Box gloss{face.x + face.h * 0.08, face.y + face.h * 0.05, face.w - face.h * 0.16, face.h * 0.42};
    round(cairo, gloss, std::min(inner, gloss.h * 0.6));
    Gradient::down(gloss.y, gloss.y + gloss.h)
        .add(0, kWhite, press == Press::Down ? 0.3 : 0.62)
        .add(1, kWhite, 0.06)
        .use(cairo);
    cairo_fill(cairo);
}

void inset(cairo_t* cairo, const Box& box, Ink color) {
    const double radius = std::min(box.h / 2, 16.0);
    // The golden line is 1.6 wide and half of it lies outside the path. One pixel inwards keeps
    // those 0.8 within the box.
    round(cairo, box.inner(1), radius);
    Gradient::down(box.y, box.y + box.h).add(0, darker(color, 0.75)).add(1, darker(color, 0.45)).use(cairo);
    cairo_fill_preserve(cairo);
    Gradient::down(box.y, box.y + box.h)
        .add(0, rgb(0x7a4208))
        .add(0.6, kGold)
        .add(1, rgb(0xffefa0))
        .use(cairo);
    cairo_set_line_width(cairo, 1.6);
    cairo_stroke(cairo);
    // A shadow under the upper rim, at most 8 pixels high, makes the field look sunk in.
    round(cairo, {box.x + 3, box.y + 2.5, box.w - 6, std::min(8.0, box.h * 0.3)}, radius);
    Gradient::down(box.y, box.y + 10).add(0, kBlack, 0.4).add(1, kBlack, 0).use(cairo);
    cairo_fill(cairo);
}

// What fills a progress bar.
void fill(cairo_t* cairo, const Box& box, Ink color) {
    // Half of the shorter side, so the ends are round. A bar narrower than it is high takes its
    // width instead.
    const double radius = std::min(box.w, box.h) / 2;
    round(cairo, box, radius);
    Gradient::down(box.y, box.y + box.h)
        .add(0, lighter(color, 0.6))
        .add(0.45, color)
        .add(1, darker(color, 0.35))
        .use(cairo);
    cairo_fill(cairo);
    // The radius is at most half the width, so the gloss keeps at least 0.6 of the width even in a
    // nearly empty bar.
    round(cairo, {box.x + radius * 0.4, box.y + box.h * 0.1, box.w - radius * 0.8, box.h * 0.3},
          box.h * 0.15);
    ink(cairo, kWhite, 0.45);
    cairo_fill(cairo);
}

// An opaque beam from edge to edge, closed by a golden line: "beam" has it below, "ledge" above. It has only
// a breath of its colour: what stands on it and the room behind are to shine.
void beam(cairo_t* cairo, const Box& box, Ink color, bool goldAbove) {
    const Ink night = rgb(0x0e0a20);
    cairo_rectangle(cairo, box.x, box.y, box.w, box.h);
    Gradient::down(box.y, box.y + box.h)
        .add(0, mixed(color, night, 0.5))
        .add(0.1, mixed(color, night, 0.66))
        .add(1, mixed(color, night, 0.88))
        .use(cairo);
    cairo_fill(cairo);
    // A beam 60 high gets a line of 4.2, and a low one still gets 2. The line lies inside the box,
    // on either side.
    const double line = std::max(2.0, box.h * 0.07);
    const double y = goldAbove ? box.y : box.y + box.h - line;
    cairo_rectangle(cairo, box.x, y, box.w, line);
    Gradient::down(y, y + line).add(0, rgb(0xfff2b0)).add(0.5, kGold).add(1, rgb(0x8a4505)).use(cairo);
    cairo_fill(cairo);
}

void ribbon(cairo_t* cairo, const Box& box, Ink color) {
    // For 300 by 40: the tails reach 22 beyond the front, which sits 6.4 higher than they do and
    // is 33.6 high.
    const double tail = box.h * 0.55, drop = box.h * 0.16, body = box.h - drop;
    // The tails come before the front, and each is half a tail longer than what shows, so that its
    // inner end is hidden behind it. inwards mirrors the same path for the right side.
    for (const double side : {0.0, 1.0}) {
        const double edge = side > 0 ? box.x + box.w : box.x, inwards = side > 0 ? -1 : 1;
        cairo_move_to(cairo, edge, box.y + drop);
        cairo_line_to(cairo, edge + inwards * tail * 1.5, box.y + drop);
        cairo_line_to(cairo, edge + inwards * tail * 1.5, box.y + box.h);
        cairo_line_to(cairo, edge, box.y + box.h);
        // This point cuts the notch into the end of the tail, half a tail deep and at half its
        // height.
        cairo_line_to(cairo, edge + inwards * tail * 0.5, box.y + drop + body / 2);
        cairo_close_path(cairo);
        Gradient::down(box.y, box.y + box.h).add(0, darker(color, 0.3)).add(1, darker(color, 0.6)).use(cairo);
        cairo_fill(cairo);
    }
    const Box front{box.x + tail, box.y, box.w - 2 * tail, body};
    round(cairo, front, 4);
    Gradient::down(front.y, front.y + front.h)
        .add(0, lighter(color, 0.35))
        .add(0.5, color)
        .add(1, darker(color, 0.35))
        .use(cairo);
    cairo_fill(cairo);
    for (const double y : {front.y + front.h * 0.1, front.y + front.h * 0.88}) {
        cairo_rectangle(cairo, front.x + 3, y, front.w - 6, 1.4);
        ink(cairo, kLightGold, 0.9);
        cairo_fill(cairo);
    }
}

void sparkles(cairo_t* cairo, const Box& box, Ink color, const std::string& seed) {
    // The words of the layer are the seed: the same words in the same box give the same sparkles,
    // and other words scatter them anew. The hash belongs to the standard library, so another
    // library may give another pattern.
    std::mt19937 random(static_cast<unsigned>(std::hash<std::string>{}(seed) + 7));
    std::uniform_real_distribution<double> part(0, 1);
    // One for each 1400 square pixels: 200 by 100 gets 14. Small boxes still get 6, and from 84000
    // on it stays at 60.
    const int count = static_cast<int>(std::clamp(box.w * box.h / 1400, 6.0, 60.0));
    for (int i = 0; i < count; ++i) {
        const double x = box.x + part(random) * box.w, y = box.y + part(random) * box.h;
        const double size = 2 + part(random) * 5;
        star(cairo, x, y, size, size * 0.16, 4);
        ink(cairo, lighter(color, 0.6), 0.35 + 0.5 * part(random));
        cairo_fill(cairo);
    }
}

// A heap of coins that fills the lower part of the box.
void coins(cairo_t* cairo, const Box& box) {
    const int size = static_cast<int>(std::clamp(box.h * 0.36, 14.0, 60.0));
    const Picture coin = props::coin(size);
    std::mt19937 random(5);
    std::uniform_real_distribution<double> jitter(-0.18, 0.18);
    // A box 100 high gets coins of 36 and 6 rows. A box lower than 0.42 of a coin gets no row and
    // stays empty.
    const int rows = static_cast<int>(box.h / (size * 0.42));
    // The top row is painted first, so the lower ones overlap it, as in a heap seen from the
    // front.
    for (int row = rows - 1; row >= 0; --row) {
        // The rows shrink upwards: of 6 rows the lowest has the full width and the highest a third
        // of it.
        const double share = 1 - 0.8 * row / std::max(1, rows);
        const int count = std::max(1, static_cast<int>(box.w * share / (size * 0.62)));
        for (int i = 0; i < count; ++i) {
            const double x =
                box.midX() + ((i + 0.5) / count - 0.5) * box.w * share + jitter(random) * size * 0.6;
            const double y = box.y + box.h - size * 0.55 - row * size * 0.4 + jitter(random) * size * 0.4;
            cairo_save(cairo);
            cairo_translate(cairo, x, y);
            cairo_rotate(cairo, jitter(random) * 2);
            // Flattens the coin in its own turned axes, so that it seems to lie at a slant.
            cairo_scale(cairo, 1, 0.72);
            ink(cairo, rgb(0x5a2a00), 0.4);
            // The coin serves as a mask for the brown ink, a little lower than the coin itself,
            // and makes its shadow. The ink has to be set before, and the coin's picture then
            // replaces it as the source.
            cairo_mask_surface(cairo, coin.get(), -size / 2.0, -size * 0.42);
            cairo_set_source_surface(cairo, coin.get(), -size / 2.0, -size / 2.0);
            cairo_paint(cairo);
            cairo_restore(cairo);
        }
    }
}

void arrow(cairo_t* cairo, const Box& box, Ink color, double turn) {
    const double r = std::min(box.w, box.h) / 2;
    cairo_save(cairo);
    cairo_translate(cairo, box.midX(), box.midY());
    // The triangle points right as drawn; turn is in radians and goes clockwise, since y grows
    // downwards.
    cairo_rotate(cairo, turn);
    for (const double y : {r * 0.1, 0.0}) {
        cairo_move_to(cairo, -r * 0.55, -r * 0.8 + y);
        cairo_line_to(cairo, r * 0.75, y);
        cairo_line_to(cairo, -r * 0.55, r * 0.8 + y);
        cairo_close_path(cairo);
        cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
        // The line is drawn in the same ink as the filling, and its round joins round off the
        // corners. It adds 0.15 of r, so the tip ends at 0.9 and stays in the box.
        cairo_set_line_width(cairo, r * 0.3);
        ink(cairo, y > 0 ? darker(color, 0.7) : color, y > 0 ? 0.6 : 1);
        cairo_stroke_preserve(cairo);
        cairo_fill(cairo);
    }
    cairo_restore(cairo);
}

void tick(cairo_t* cairo, const Box& box, Ink color) {
    const double r = std::min(box.w, box.h) / 2;
    // Two passes: first the dark, fainter copy a little lower, then the tick itself over it.
    for (const double down : {r * 0.12, 0.0}) {
        cairo_move_to(cairo, box.midX() - r * 0.7, box.midY() + r * 0.05 + down);
        cairo_line_to(cairo, box.midX() - r * 0.2, box.midY() + r * 0.55 + down);
        cairo_line_to(cairo, box.midX() + r * 0.7, box.midY() - r * 0.55 + down);
        cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
        cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
        cairo_set_line_width(cairo, r * 0.36);
        ink(cairo, down > 0 ? darker(color, 0.7) : color, down > 0 ? 0.6 : 1);
        cairo_stroke(cairo);
    }
}

// Head and shoulders, for anybody.
void person(cairo_t* cairo, const Box& box, Ink color) {
    const double r = std::min(box.w, box.h) / 2, x = box.midX(), y = box.midY();
    cairo_arc(cairo, x, y - r * 0.42, r * 0.4, 0, kTau);
    cairo_close_path(cairo);
    cairo_move_to(cairo, x - r * 0.78, y + r * 0.85);
    // Such a curve gets three quarters of the way to its control points. The shoulders so end 0.1
    // of r below the middle and the head 0.02 above it, which leaves a narrow neck of background.
    cairo_curve_to(cairo, x - r * 0.78, y - r * 0.15, x + r * 0.78, y - r * 0.15, x + r * 0.78, y + r * 0.85);
    cairo_close_path(cairo);
    Gradient::down(box.y, box.y + box.h).add(0, color).add(1, darker(color, 0.15)).use(cairo);
    cairo_fill(cairo);
}

// A table with a cloth in this colour: its top runs away from the viewer.
void table(cairo_t* cairo, const Box& box, Ink color) {
    // The top takes 0.36 of the height and the front 0.62. The last 0.02 are left for the shadow.
    const double top = box.y + box.h * 0.36, away = box.w * 0.06, right = box.x + box.w;
    softShadow(cairo, {box.x, top, box.w, box.h * 0.62}, 4, 6);
    cairo_move_to(cairo, box.x + away, box.y);
    cairo_line_to(cairo, right - away, box.y);
    cairo_line_to(cairo, right, top);
    cairo_line_to(cairo, box.x, top);
    cairo_close_path(cairo);
    Gradient::down(box.y, top).add(0, darker(color, 0.45)).add(1, color).use(cairo);
    cairo_fill(cairo);
    round(cairo, {box.x, top, box.w, box.h * 0.62}, 4);
    Gradient::down(top, box.y + box.h).add(0, rgb(0x9a4c22)).add(1, rgb(0x3c1606)).use(cairo);
    cairo_fill(cairo);
    // Covers the seam between the top and the front, from 2 pixels above it to 5 below.
    goldFrame(cairo, {box.x, top - 2, box.w, 7}, 3);
    constexpr int kFields = 3;
    for (int i = 0; i < kFields; ++i) {
        // Each field is 28 pixels narrower than its third, so the box has to be wider than 84.
        const double width = box.w / kFields;
        round(cairo, {box.x + width * i + 14, top + box.h * 0.12, width - 28, box.h * 0.42}, 6);
        ink(cairo, kBlack, 0.3);
        cairo_fill_preserve(cairo);
        ink(cairo, kGold, 0.8);
        cairo_set_line_width(cairo, 1.5);
        cairo_stroke(cairo);
    }
}

// Sectors with the first in the middle below, as on any wheel of the game.
void wheel(cairo_t* cairo, const Box& box, Ink color, int sectors) {
    const double r = std::min(box.w, box.h) / 2 - 2, rim = std::max(3.0, r * 0.04);
    for (int i = 0; i < sectors; ++i) {
        // A quarter turn points straight down, as angles grow clockwise here. Half a sector less
        // puts the middle of the first one there: with 8 sectors it runs from 67.5 to 112.5
        // degrees.
        const double from = kTau / 4 + (i - 0.5) * kTau / sectors;
        cairo_move_to(cairo, box.midX(), box.midY());
        cairo_arc(cairo, box.midX(), box.midY(), r, from, from + kTau / sectors);
        cairo_close_path(cairo);
        // Light and dark take turns, which works out around the circle for an even number. With 7,
        // the last and the first are both dark.
        const Ink own = i % 2 ? lighter(color, 0.35) : darker(color, 0.2);
        Gradient::round(box.midX(), box.midY(), 0, r)
            .add(0, darker(own, 0.55))
            .add(0.75, own)
            .add(1, lighter(own, 0.3))
            .use(cairo);
        cairo_fill_preserve(cairo);
        ink(cairo, kLightGold, 0.8);
        cairo_set_line_width(cairo, 1.5);
        cairo_stroke(cairo);
    }
    // The line is centred half its width inside, so its outer side falls on the radius of the
    // sectors.
    cairo_arc(cairo, box.midX(), box.midY(), r - rim / 2, 0, kTau);
    Gradient::down(box.y, box.y + box.h).add(0, rgb(0xfff6c0)).add(0.5, kGold).add(1, kDarkGold).use(cairo);
    cairo_set_line_width(cairo, rim);
    cairo_stroke(cairo);
}

// Lies over such a wheel and leaves the uppermost sector alone.
void exceptTop(cairo_t* cairo, const Box& box, Ink color, int sectors) {
    // With 8 sectors this leaves 45 degrees open around the top. wheel() centres its first sector
    // below, so one is centred above just when the number is even. The number must not be 0.
    const double half = kTau / sectors / 2, up = -kTau / 4;
    cairo_move_to(cairo, box.midX(), box.midY());
    cairo_arc(cairo, box.midX(), box.midY(), std::min(box.w, box.h) / 2, up + half, up + kTau - half);
    cairo_close_path(cairo);
    ink(cairo, color);
    cairo_fill(cairo);
}

void bars(cairo_t* cairo, const Box& box, Ink color, int lit) {
    for (int i = 0; i < 4; ++i) {
        // The bars are 1.5 to 4.5 parts of 5.5 high, so even the highest stays below the upper
        // edge. lit counts from the left: 0 leaves them all dark, and 4 or more lights them all.
        const double w = box.w / 5, h = box.h * (i + 1.5) / 5.5;
        round(cairo, {box.x + box.w * (i + 0.1) / 4, box.y + box.h - h, w, h}, w * 0.3);
        ink(cairo, i < lit ? color : kBlack, i < lit ? 1 : 0.45);
        cairo_fill(cairo);
    }
}

void picture(cairo_t* cairo, const Picture& what, const Box& box, double shadow = 0) {
    // The smaller of both ratios, so the picture fits whole and keeps its shape. It may also be
    // enlarged.
    const double scale = std::min(box.w / widthOf(what), box.h / heightOf(what));
    cairo_save(cairo);
    cairo_translate(cairo, box.midX(), box.midY());
    cairo_scale(cairo, scale, scale);
    const double left = -widthOf(what) / 2.0, top = -heightOf(what) / 2.0;
    if (shadow > 0) {
        const Picture shade = silhouette(what, kBlack, 0.45);
        soften(shade, 2);
        // The context is scaled by now. Dividing by the scale keeps the shadow's distance in
        // pixels of the box, whatever the size of the picture.
        cairo_set_source_surface(cairo, shade.get(), left, top + shadow / scale);
        cairo_paint(cairo);
    }
    cairo_set_source_surface(cairo, what.get(), left, top);
    cairo_paint(cairo);
    cairo_restore(cairo);
}

// The box's height is that of one line; wider words get smaller.
void words(cairo_t* cairo, const Layer& layer, const Box& box, const LetterStyle& style) {
    const Picture text = letters(layer.words, box.h, style);
    // Never enlarges: a text 250 wide in a box of 200 is drawn at 0.8, in both directions, and a
    // narrow one stays as it is.
    const double scale = std::min(1.0, box.w / widthOf(text));
    cairo_save(cairo);
    cairo_translate(cairo, box.midX(), box.midY());
    cairo_scale(cairo, scale, scale);
    cairo_set_source_surface(cairo, text.get(), -widthOf(text) / 2.0, -heightOf(text) / 2.0);
    cairo_paint(cairo);
    cairo_restore(cairo);
}

// As the game itself writes, for words that one of its own follows.
void plainWords(cairo_t* cairo, const Layer& layer, const Box& box) {
    const Text text(cairo, layer.words, "Comfortaa Bold", box.h);
    // The size of the laid out text is used to centre it. Unlike words(), this doesn't shrink, so
    // a long text runs out of its box.
    int width = 0, height = 0;
    pango_layout_get_pixel_size(text.layout, &width, &height);
    cairo_move_to(cairo, box.midX() - width / 2.0, box.midY() - height / 2.0);
    // Takes the outlines as a path instead of showing the text, so that they can be filled and
    // then stroked as well.
    pango_cairo_layout_path(cairo, text.layout);
    ink(cairo, layer.color);
    cairo_fill_preserve(cairo);
    cairo_set_line_width(cairo, 0.4);  // half the pixels make it paler
    cairo_stroke(cairo);
}

using Draw = std::function<void(cairo_t*, const Layer&, const Box&, Press)>;

const std::map<std::string, Draw>& kinds() {
    // The keys are the words that readLayers() accepts as kinds, so a new entry here can be used
    // in texts at once. "ring", "wheel", "others" and "bars" read the layer's words as a number.
    // The first two have a default, but for the others std::stoi throws if there are no words.
    static const std::map<std::string, Draw> all = {
        {"panel", [](cairo_t* c, const Layer& l, const Box& b, Press) { panel(c, b, l.color); }},
        {"button", [](cairo_t* c, const Layer& l, const Box& b, Press p) { key(c, b, l.color, 0.5, p); }},
        {"plate", [](cairo_t* c, const Layer& l, const Box& b, Press p) { key(c, b, l.color, 0.2, p); }},
        {"inset", [](cairo_t* c, const Layer& l, const Box& b, Press) { inset(c, b, l.color); }},
        {"fill", [](cairo_t* c, const Layer& l, const Box& b, Press) { fill(c, b, l.color); }},
        {"beam", [](cairo_t* c, const Layer& l, const Box& b, Press) { beam(c, b, l.color, false); }},
        {"ledge", [](cairo_t* c, const Layer& l, const Box& b, Press) { beam(c, b, l.color, true); }},
        {"ribbon", [](cairo_t* c, const Layer& l, const Box& b, Press) { ribbon(c, b, l.color); }},
        {"sparkles",
         [](cairo_t* c, const Layer& l, const Box& b, Press) { sparkles(c, b, l.color, l.words); }},
        {"coins", [](cairo_t* c, const Layer&, const Box& b, Press) { coins(c, b); }},
        {"coin", [](cairo_t* c, const Layer&, const Box& b,
                    Press) { picture(c, props::coin(static_cast<int>(std::min(b.w, b.h))), b, 1.5); }},
        {"glow",
         [](cairo_t* c, const Layer& l, const Box& b, Press) {
             // Scales the box to a square from -1 to 1, in which a round gradient becomes an
             // ellipse that just touches its sides.
             cairo_save(c);
             cairo_translate(c, b.midX(), b.midY());
             cairo_scale(c, b.w / 2, b.h / 2);
             Gradient::round(0, 0, 0, 1)
                 .add(0, lighter(l.color, 0.7), 0.9)
                 .add(0.4, l.color, 0.5)
                 .add(1, l.color, 0)
                 .use(c);
             cairo_rectangle(c, -1, -1, 2, 2);
             cairo_fill(c);
             cairo_restore(c);
         }},
        {"rays", [](cairo_t* c, const Layer&, const Box& b,
                    Press) { picture(c, props::rays(static_cast<int>(std::min(b.w, b.h))), b); }},
        {"shade",
         [](cairo_t* c, const Layer& l, const Box& b, Press) {
             // A quarter of the shorter side, but no more than 15 pixels.
             round(c, b, std::min({b.w, b.h, 60.0}) * 0.25);
             ink(c, l.color, 0.72);
             cairo_fill(c);
         }},
        {"dot",
         [](cairo_t* c, const Layer& l, const Box& b, Press) {
             // Half a pixel less than the box, to leave room for the smoothed edge.
             cairo_arc(c, b.midX(), b.midY(), std::min(b.w, b.h) / 2 - 0.5, 0, kTau);
             Gradient::down(b.y, b.y + b.h).add(0, lighter(l.color, 0.5)).add(1, l.color).use(c);
             cairo_fill(c);
         }},
        {"ring",
         [](cairo_t* c, const Layer& l, const Box& b, Press) {
             // The thickness in percent of the shorter side. On 100 by 100 the default makes a
             // line of 12 around a radius of 44, which ends at 50, the side of the box.
             const double percent = l.words.empty() ? 12 : std::stod(l.words);
             const double line = std::min(b.w, b.h) * percent / 100;
             cairo_arc(c, b.midX(), b.midY(), std::min(b.w, b.h) / 2 - line / 2, 0, kTau);
             Gradient::down(b.y, b.y + b.h).add(0, lighter(l.color, 0.6)).add(1, l.color).use(c);
             cairo_set_line_width(c, line);
             cairo_stroke(c);
         }},
        {"star",
         [](cairo_t* c, const Layer& l, const Box& b, Press) {
             const double r = std::min(b.w, b.h) / 2;
             star(c, b.midX(), b.midY(), r, r * 0.46, 5);
             Gradient::down(b.y, b.y + b.h).add(0, lighter(l.color, 0.6)).add(1, l.color).use(c);
             cairo_fill_preserve(c);
             ink(c, darker(l.color, 0.5));
             cairo_set_line_width(c, r * 0.08);
             cairo_stroke(c);
         }},
        {"wheel", [](cairo_t* c, const Layer& l, const Box& b,
                     Press) { wheel(c, b, l.color, l.words.empty() ? 8 : std::stoi(l.words)); }},
        {"others", [](cairo_t* c, const Layer& l, const Box& b,
                      Press) { exceptTop(c, b, l.color, std::stoi(l.words)); }},
        {"left", [](cairo_t* c, const Layer& l, const Box& b, Press) { arrow(c, b, l.color, kTau / 2); }},
        {"right", [](cairo_t* c, const Layer& l, const Box& b, Press) { arrow(c, b, l.color, 0); }},
        {"up", [](cairo_t* c, const Layer& l, const Box& b, Press) { arrow(c, b, l.color, -kTau / 4); }},
        {"down", [](cairo_t* c, const Layer& l, const Box& b, Press) { arrow(c, b, l.color, kTau / 4); }},
        {"tick", [](cairo_t* c, const Layer& l, const Box& b, Press) { tick(c, b, l.color); }},
        {"table", [](cairo_t* c, const Layer& l, const Box& b, Press) { table(c, b, l.color); }},
        {"person", [](cairo_t* c, const Layer& l, const Box& b, Press) { person(c, b, l.color); }},
        {"bars",
         [](cairo_t* c, const Layer& l, const Box& b, Press) { bars(c, b, l.color, std::stoi(l.words)); }},
        {"gold", [](cairo_t* c, const Layer& l, const Box& b,
                    Press) { words(c, l, b, goldLetters(darker(l.color, 0.45))); }},
        {"title",
         [](cairo_t* c, const Layer& l, const Box& b, Press) {
             // C++ wants such named members in the order in which LetterStyle declares them. Those
             // not named here keep their defaults.
             words(c, l, b,
                   {.top = kWhite,
                    .middle = kWhite,
                    .bottom = lighter(l.color, 0.7),
                    .rim = kWhite,
                    .outline = darker(l.color, 0.5),
                    .metal = false});
         }},
        {"caps",
         [](cairo_t* c, const Layer& l, const Box& b, Press) {
             words(c, l, b,
                   {.top = kWhite,
                    .middle = kWhite,
                    .bottom = lighter(l.color, 0.75),
                    .rim = kWhite,
                    .outline = darker(l.color, 0.6),
                    .font = "League Spartan Bold",
                    .metal = false});
         }},
        {"line",
         [](cairo_t* c, const Layer& l, const Box& b, Press) {
             // One colour for the whole letter, so nothing but the outline sets it off from what
             // lies behind.
             const LetterStyle style{.top = l.color,
                                     .middle = l.color,
                                     .bottom = l.color,
                                     .rim = l.color,
                                     .outline = darker(l.color, 0.85),
                                     .font = "Comfortaa Bold",
                                     .metal = false};
             words(c, l, b, style);
         }},
        {"text", [](cairo_t* c, const Layer& l, const Box& b, Press) { plainWords(c, l, b); }},
    };
    return all;
}

// Letters stand in the lower half of a pressed key, too.
bool movesWithKey(const Layer& layer, const std::vector<Layer>& all) {
    // Just the first layer can be the key, and the list must not be empty.
    const std::string& first = all.front().kind;
    // Compares addresses, so the layer must be an element of the list and not a copy. The key
    // itself is left out because key() already sinks its own body.
    return &layer != all.data() && (first == "button" || first == "plate");
}

}  // namespace

// "own" stands for the colour that the caller passes in. An unknown name throws, so a slip in a
// text shows up while it is read.
Ink colorNamed(const std::string& name, Ink own) {
    if (name == "own") return own;
    const auto found = palette().find(name);
    if (found == palette().end()) throw std::runtime_error("no colour is called " + name);
    return found->second;
}

// Layers are parted by a lone "|", and each starts with its kind. For example, plate red 120x40 |
// tick white 20 gives a red plate of 120 by 40 and a white tick with a height of 20. An empty text
// gives no layers.
std::vector<Layer> readLayers(const std::string& text, Ink own) {
    std::vector<Layer> layers;
    // True while the next word must be a kind. The branches below use layers.back(), which is the
    // right layer only once this is false.
    bool fresh = true;
    for (size_t i = 0; i < text.size();) {
        if (text[i] == ' ') {
            ++i;
            continue;
        }
        if (text[i] == '"') {
            const size_t end = text.find('"', i + 1);
            // Words belong to the kind before them. Right after a "|" they would otherwise land on
            // the previous layer, and at the start there is none.
            if (end == std::string::npos || fresh) throw std::runtime_error("a loose quote in: " + text);
            std::string words = text.substr(i + 1, end - i - 1);
            // A slash breaks the line, so it can't itself appear in the words.
            std::replace(words.begin(), words.end(), '/', '\n');
            layers.back().words = words;
            i = end + 1;
            continue;
        }
        // The last word has no space after it; find() then gives npos, and the minimum turns that
        // into the end of the text.
        const size_t end = std::min(text.find(' ', i), text.size());
        const std::string word = text.substr(i, end - i);
        i = end;
        if (word == "|") {
            fresh = true;
        } else if (fresh) {
            // Checked here so that the lookup in drawLayers() finds each kind that was read.
            if (!isEmoji(word) && !kinds().count(word))
                throw std::runtime_error("nothing is called " + word + " in: " + text);
            layers.push_back({.kind = word, .color = colorNamed("gold", own)});
            fresh = false;
        } else if (word[0] == '@') {
            // The place is given as "@0.5,0.25", without a space, since a space would end the
            // word.
            if (std::sscanf(word.c_str(), "@%lf,%lf", &layers.back().x, &layers.back().y) != 2)
                throw std::runtime_error("not a place: " + word);
        } else if (word[0] == '^') {
            layers.back().turn = std::stod(word.substr(1));
        } else if (word[0] == '%') {
            layers.back().opacity = std::stod(word.substr(1)) / 100;
        } else if (std::isdigit(static_cast<unsigned char>(word[0]))) {
            // The cast is needed because isdigit is undefined for negative values, which the bytes
            // of an emoji can have.
            const size_t by = word.find('x');
            // In "120x40" the part after the x is the height, and std::stod stops at the x when it
            // reads the width. A single "40" sets just the height.
            layers.back().height = std::stod(by == std::string::npos ? word : word.substr(by + 1));
            if (by != std::string::npos) layers.back().width = std::stod(word);
        } else {
            layers.back().color = colorNamed(word, own);
        }
    }
    return layers;
}

Picture drawLayers(const std::vector<Layer>& layers, double width, double height, Press press) {
    // The picture has half as many pixels as the size asked for, and at least one each way. The
    // sizes of the layers are halved below in the same way.
    const int w = std::max(1, static_cast<int>(std::lround(width / 2)));
    const int h = std::max(1, static_cast<int>(std::lround(height / 2)));
    Picture result = emptyPicture(w, h);
    const Canvas cairo(result);
    std::optional<PanelShape> panel;  // the last one: rays stay within its frame
    for (const Layer& layer : layers) {
        // These need just a height: the width follows it, so "coin 40" has a box of 20 by 20
        // pixels. Other kinds without a width get that of the whole picture.
        const bool isSquare = isEmoji(layer.kind) || layer.kind == "coin" || layer.kind == "rays";
        Box box{0, 0,
                layer.width > 0                ? layer.width / 2
                : isSquare && layer.height > 0 ? layer.height / 2
                                               : w * 1.0,
                layer.height > 0 ? layer.height / 2 : h * 1.0};
        // Goes by the words alone, so a ring or wheel with a number and no width also gets 0.92 of
        // the width.
        const bool isText = !layer.words.empty() && layer.width <= 0;
        if (isText) box.w = w * 0.92;
        // x and y are parts of the picture and mean the middle of the box: in a picture 200 wide,
        // 0.25 puts the middle at 50.
        box.x = layer.x * w - box.w / 2;
        box.y = layer.y * h - box.h / 2;
        // The same distance as in key(), but taken from the height of the picture. Both agree when
        // the key is as high as the picture.
        if (press == Press::Down && movesWithKey(layer, layers)) box.y += std::min(7.0, h * 0.09) * 0.75;

        // The layer is drawn on a surface of its own and then laid down as a whole, so its
        // overlapping parts don't shine through each other when it is faint. The group also saves
        // the state of the context, so clip and turn end with the layer.
        cairo_push_group(cairo);
        // Made from the same box that panel() gets, so the outline is the same. A later panel
        // takes the place of this one, and rays before the first aren't clipped.
        if (layer.kind == "panel") panel.emplace(box);
        if (layer.kind == "rays" && panel) {
            // Clips before the turn below, so that the rays turn while the outline stays upright.
            panel->traceBody(cairo);
            cairo_clip(cairo);
        }
        if (layer.turn != 0) {
            // cairo turns around its origin, so the middle of the box is moved there first and
            // moved back afterwards. The angle comes in degrees.
            cairo_translate(cairo, box.midX(), box.midY());
            cairo_rotate(cairo, layer.turn * kTau / 360);
            cairo_translate(cairo, -box.midX(), -box.midY());
        }
        if (isEmoji(layer.kind)) {
            const int size = static_cast<int>(std::min(box.w, box.h));
            picture(cairo, props::figure(layer.kind, size), box, std::max(1.0, size * 0.03));
        } else {
            // at() throws for an unknown kind, which can happen with layers that weren't made by
            // readLayers().
            kinds().at(layer.kind)(cairo, layer, box, press);
        }
        cairo_pop_group_to_source(cairo);
        cairo_paint_with_alpha(cairo, layer.opacity);
    }
    return result;
}

}  // namespace sample

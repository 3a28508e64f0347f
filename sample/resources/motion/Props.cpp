/*
 * Draws the pictures of a show with cairo: signs, letters, frames, lights and coins. Each function
 * but the last makes an empty picture of the asked size, paints it from back to front and hands it
 * to the caller; nothing is kept between calls. Sizes depend on one another through fractions of
 * the given width, height or size, so a prop keeps its look when it is drawn larger. The last
 * function paints one finished picture onto another, and changes that one in place.
 */
#include "Props.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>
#include <vector>

#include "Signs.h"

namespace sample {

using namespace paint;

namespace props {

// A ready picture for the sign is preferred; without one the emoji is drawn from the colour font.
// Both ways fit the longer side to 94% of the square and centre it, so callers can't tell them
// apart by size.
Picture figure(const std::string& emoji, int size) {
    Picture picture = emptyPicture(size, size);
    Canvas cairo(picture);
    if (const Picture sign = signPicture(emoji)) {
        const double width = cairo_image_surface_get_width(sign.get());
        const double height = cairo_image_surface_get_height(sign.get());
        // The longer side decides: for size 140 and a sign of 128 by 64, the factor is 131.6 / 128
        // = 1.03, and the shorter side keeps its proportion.
        const double fit = 0.94 * size / std::max(width, height);
        // The origin moves to the middle before scaling, so the offsets of half a width and height
        // below count in the sign's own pixels.
        cairo_translate(cairo, size / 2.0, size / 2.0);
        cairo_scale(cairo, fit, fit);
        cairo_set_source_surface(cairo, sign.get(), -width / 2, -height / 2);
        cairo_pattern_set_filter(cairo_get_source(cairo), CAIRO_FILTER_BEST);
        cairo_paint(cairo);
        return picture;
    }
    // The font size of 100 is just a measure to lay out with; the scale below brings the measured
    // box to the wanted size.
    const Text text(cairo, emoji, "Noto Color Emoji", 100);
    const double scale = 0.94 * size / std::max(text.box.width, text.box.height);
    cairo_translate(cairo, size / 2.0, size / 2.0);
    cairo_scale(cairo, scale, scale);
    // The box needn't begin at the layout's origin, so its x and y are taken off as well as half
    // its extent.
    cairo_translate(cairo, -text.box.x - text.box.width / 2.0, -text.box.y - text.box.height / 2.0);
    pango_cairo_show_layout(cairo, text.layout);
    return picture;
}

Picture lettering(const std::string& words, int height, Ink outline) {
    const auto lines = 1 + std::count(words.begin(), words.end(), '\n');
    return letters(words, height / static_cast<double>(lines) * (lines > 1 ? 0.92 : 0.86),
                   goldLetters(outline));
}

// Cuts the letters into upright strips and lowers each by the square of its distance from the
// middle. With width 200 and rise 30, the strip at x = 0 sinks by 30, at x = 50 by 7.5 and at x =
// 100 not at all. The picture is higher by `rise` to hold the lowered ends.
Picture bent(const Picture& letters, int rise) {
    const int width = widthOf(letters), height = heightOf(letters);
    Picture picture = emptyPicture(width, height + rise);
    Canvas cairo(picture);
    constexpr double kStep = 0.5;  // one pixel of the surface
    for (double x = 0; x < width; x += kStep) {
        const double aside = 2 * x / width - 1;
        // The source moves just up or down; the rectangle then lets through the one strip that
        // belongs at x.
        cairo_set_source_surface(cairo, letters.get(), 0, rise * aside * aside);
        cairo_rectangle(cairo, x, 0, kStep, height + rise);
        cairo_fill(cairo);
    }
    return picture;
}

Picture marquee(int width, int height, Ink color) {
    Picture picture = emptyPicture(width, height);
    Canvas cairo(picture);
    constexpr double kBorder = 15;
    // For 450 by 150 the radius is 36. Each plate's corner shrinks by 0.7 of its inset, so the
    // innermost, at 24, still has a radius of 19.2.
    const double radius = std::min(width, height) * 0.24;
    const auto plate = [&](double inset) {
        roundBox(cairo, inset, inset, width - 2 * inset, height - 2 * inset, radius - inset * 0.7);
    };
    // Three plates lie on one another: gold, a dark one that leaves a gold rim 3 wide, and the
    // bright field. Their order matters, as each covers the middle of the one before.
    plate(1);
    Gradient::down(0, height).add(0, rgb(0xfff6c0)).add(0.5, kGold).add(1, rgb(0x8a4505)).use(cairo);
    cairo_fill(cairo);
    plate(4);
    ink(cairo, darker(color, 0.72));
    cairo_fill(cairo);
    plate(kBorder * 1.6);
    Gradient::round(width / 2.0, height * 0.4, 0, width * 0.55)
        .add(0, lighter(color, 0.3))
        .add(0.5, color)
        .add(1, darker(color, 0.55))
        .use(cairo);
    cairo_fill_preserve(cairo);
    Gradient::down(0, height).add(0, rgb(0x8a4505)).add(1, rgb(0xffe9a0)).use(cairo);
    cairo_set_line_width(cairo, 2.5);
    cairo_stroke(cairo);
    // The bulbs stand evenly along the rounded way between the two frames.
    plate(kBorder * 0.85);
    // The flat copy has straight pieces in place of curves, so that lengths can be measured from
    // corner to corner. The copy belongs to the caller, hence the deleter.
    const std::unique_ptr<cairo_path_t, decltype(&cairo_path_destroy)> way(cairo_copy_path_flat(cairo),
                                                                           cairo_path_destroy);
    // Copying leaves the outline as the current path; it is dropped so that the bulbs' arcs don't
    // join it.
    cairo_new_path(cairo);
    std::vector<std::pair<double, double>> corners;
    // An element's length counts its header and its points, so it leads to the next header. Moves
    // and lines carry one point at i + 1; a closing element carries none and is passed over.
    for (int i = 0; i < way->num_data; i += way->data[i].header.length) {
        if (way->data[i].header.type != CAIRO_PATH_CLOSE_PATH)
            corners.emplace_back(way->data[i + 1].point.x, way->data[i + 1].point.y);
    }
    // The way back to the first corner counts as a piece too, or bulbs would be missing there.
    corners.push_back(corners.front());
    const auto length = [&](size_t i) {
        return std::hypot(corners[i].first - corners[i - 1].first, corners[i].second - corners[i - 1].second);
    };
    double whole = 0, due = 0;
    for (size_t i = 1; i < corners.size(); ++i)
        whole += length(i);
    // The gap is near 21 but divides the way into whole steps: a way of 1100 gives round(52.4) =
    // 52 bulbs, 21.15 apart.
    const double gap = whole / std::round(whole / 21) * 1.00001;  // so that the last isn't on the first
    // `due` is the distance from the start of this piece to the next bulb. After a bulb at 0 on a
    // piece 10 long, with a gap of 21, it is 21 - 10 = 11 in the next piece. It can't fall below
    // 0, so a piece without length gets no bulb and is not divided by.
    for (size_t i = 1; i < corners.size(); due -= length(i), ++i) {
        const auto& [fromX, fromY] = corners[i - 1];
        for (; due < length(i); due += gap) {
            const double share = due / length(i);
            const double x = fromX + (corners[i].first - fromX) * share;
            const double y = fromY + (corners[i].second - fromY) * share;
            glowAt(cairo, x, y, 13, rgb(0xffc83a), 0.85);
            cairo_arc(cairo, x, y, 4.2, 0, kTau);
            ink(cairo, rgb(0xfffbe0));
            cairo_fill(cairo);
        }
    }
    return picture;
}

// The coloured field covers the gold but for a frame 6 wide. At 450 by 250 the outer corners have
// a radius of 30 and the inner ones 27.
Picture panel(int width, int height, Ink color) {
    Picture picture = emptyPicture(width, height);
    Canvas cairo(picture);
    const double radius = std::min(width, height) * 0.12;
    roundBox(cairo, 1, 1, width - 2, height - 2, radius);
    Gradient::down(0, height).add(0, kLightGold).add(0.5, kGold).add(1, kDarkGold).use(cairo);
    cairo_fill(cairo);
    const double frame = 6;
    roundBox(cairo, frame, frame, width - 2 * frame, height - 2 * frame, radius - frame / 2);
    Gradient::down(0, height)
        .add(0, mixed(color, kWhite, 0.22))
        .add(0.35, color)
        .add(1, mixed(color, {0, 0, 0}, 0.5))
        .use(cairo);
    cairo_fill_preserve(cairo);
    ink(cairo, mixed(color, {0, 0, 0}, 0.7), 0.8);
    cairo_set_line_width(cairo, 2);
    cairo_stroke(cairo);
    // Light from above, and a fine edge that catches it.
    roundBox(cairo, frame + 1, frame + 1, width - 2 * frame - 2, height - 2 * frame - 2,
             radius - frame / 2 - 1);
    // The centre lies above the upper edge, so just the lower part of the round light falls on the
    // panel.
    Gradient::round(width / 2.0, -height * 0.1, 0, std::max(width * 0.55, height * 0.75))
        .add(0, mixed(color, kWhite, 0.6), 0.5)
        .add(1, color, 0)
        .use(cairo);
    cairo_fill_preserve(cairo);
    // The white edge has faded out at half the height; the lower half keeps its dark line.
    Gradient::down(frame, height * 0.5).add(0, kWhite, 0.6).add(1, kWhite, 0).use(cairo);
    cairo_set_line_width(cairo, 1.2);
    cairo_stroke(cairo);
    return picture;
}

Picture field(const std::string& caption, int width, int height) {
    Picture picture = emptyPicture(width, height);
    Canvas cairo(picture);
    // `height` includes the caption: with one, the upper 22 are kept for it and the field gets the
    // rest.
    const double top = caption.empty() ? 0 : 22;
    // A low field gets smaller corners: 45 high with a caption leaves 23, and so a radius of 9.5
    // instead of 14.
    roundBox(cairo, 1, top + 1, width - 2, height - top - 2, std::min(14.0, (height - top) / 2 - 2));
    Gradient::down(top, height).add(0, {0, 0, 0}, 0.62).add(1, {0, 0, 0}, 0.34).use(cairo);
    cairo_fill_preserve(cairo);
    ink(cairo, kGold, 0.8);
    cairo_set_line_width(cairo, 1.5);
    cairo_stroke(cairo);
    if (caption.empty()) return picture;
    const Text text(cairo, caption, "Comfortaa Bold", 15);
    cairo_move_to(cairo, (width - text.box.width) / 2.0 - text.box.x, 9 - text.box.height / 2.0 - text.box.y);
    ink(cairo, kLightGold);
    pango_cairo_show_layout(cairo, text.layout);
    return picture;
}

// Twelve wedges, wide and narrow by turns, 15.6 and 9.6 degrees. The pattern repeats after two of
// them, 60 degrees, and the turning in Scene.cpp relies on that: keep `count` and its steps in
// accord.
Picture rays(int size) {
    Picture picture = emptyPicture(size, size);
    Canvas cairo(picture);
    // They meet below a round light: as points they would flicker.
    const double middle = size / 2.0, hub = middle * 0.1;
    constexpr int count = 12;
    for (int i = 0; i < count; ++i) {
        const double angle = kTau * i / count, half = kTau / count * (i % 2 ? 0.16 : 0.26);
        // Without a new sub-path a line would run from the last wedge to this one.
        cairo_new_sub_path(cairo);
        cairo_arc(cairo, middle, middle, middle, angle - half, angle + half);
        // The inner arc runs backwards, so that the outline goes round the wedge without crossing
        // itself.
        cairo_arc_negative(cairo, middle, middle, hub, angle + half, angle - half);
        cairo_close_path(cairo);
    }
    Gradient::round(middle, middle, 0, middle)
        .add(0, {1, 0.93, 0.6}, 0.95)
        .add(0.45, {1, 0.82, 0.3}, 0.45)
        .add(1, {1, 0.7, 0.2}, 0)
        .use(cairo);
    cairo_fill(cairo);
    glowAt(cairo, middle, middle, 3 * hub, {1, 0.9, 0.5}, 1);
    return picture;
}

// The colour fades to nothing at the edge, so that no square shows when the picture is stretched.
Picture glow(int size, Ink color) {
    Picture picture = emptyPicture(size, size);
    Canvas cairo(picture);
    const double middle = size / 2.0;
    Gradient::round(middle, middle, 0, middle)
        .add(0, mixed(color, kWhite, 0.7), 0.9)
        .add(0.4, color, 0.5)
        .add(1, color, 0)
        .use(cairo);
    cairo_paint(cairo);
    return picture;
}

Picture sparkle(int size) {
    Picture picture = emptyPicture(size, size);
    Canvas cairo(picture);
    const double middle = size / 2.0;
    Gradient::round(middle, middle, 0, middle * 0.55).add(0, kWhite, 0.8).add(1, {1, 0.9, 0.5}, 0).use(cairo);
    cairo_paint(cairo);
    star(cairo, middle, middle, middle, middle * 0.12, 4);
    Gradient::round(middle, middle, 0, middle)
        .add(0, kWhite)
        .add(0.5, {1, 0.95, 0.7})
        .add(1, {1, 0.85, 0.4}, 0.2)
        .use(cairo);
    cairo_fill(cairo);
    return picture;
}

Picture coin(int size) {
    Picture picture = emptyPicture(size, size);
    Canvas cairo(picture);
    // Face and edge together fill the height: size 36 gives thick 3.24, r 15.88 and y 16.38, so
    // the edge ends at 35.5 and half a unit stays free above and below.
    const double x = size / 2.0, thick = size * 0.09, r = (size - thick) / 2 - 0.5, y = r + 0.5;
    const auto disc = [&](double radius, double below = 0) {
        cairo_arc(cairo, x, y + below, radius, 0, kTau);
    };
    // The edge with its ribs, seen from slightly below.
    disc(r, thick);
    ink(cairo, rgb(0x8a4a06));
    cairo_fill(cairo);
    // With y pointing down, angles from 0 to half a round run along the lower rim, where the edge
    // shows.
    for (double angle = 0.12; angle < kTau / 2; angle += 0.16) {
        const double from = x + r * std::cos(angle), top = y + r * std::sin(angle);
        cairo_move_to(cairo, from, top);
        cairo_line_to(cairo, from, top + thick * 0.9);
    }
    ink(cairo, rgb(0xf2b030));
    cairo_set_line_width(cairo, size * 0.022);
    cairo_stroke(cairo);
    // A raised rim around a sunken field.
    disc(r);
    Gradient::down(y - r, y + r).add(0, rgb(0xfffbd8)).add(0.45, kGold).add(1, rgb(0xc87408)).use(cairo);
    cairo_fill(cairo);
    disc(r * 0.8);
    // Dark above and light below, the reverse of the rim, makes the field look sunken.
    Gradient::down(y - r, y + r).add(0, rgb(0x9a5204)).add(0.8, rgb(0xffe894)).use(cairo);
    cairo_fill(cairo);
    disc(r * 0.74);
    Gradient::round(x - r * 0.2, y - r * 0.35, 0, r * 1.2)
        .add(0, rgb(0xffe06a))
        .add(0.5, rgb(0xfbb31c))
        .add(1, rgb(0xd98208))
        .use(cairo);
    cairo_fill(cairo);
    // A dark star slightly lower goes first and remains visible as the shadow of the bright one.
    star(cairo, x, y + r * 0.07, r * 0.54, r * 0.25, 5);
    ink(cairo, rgb(0x9a5204), 0.8);
    cairo_fill(cairo);
    star(cairo, x, y, r * 0.54, r * 0.25, 5);
    Gradient::down(y - r * 0.5, y + r * 0.5).add(0, rgb(0xfffde4)).add(1, rgb(0xffd24a)).use(cairo);
    cairo_fill(cairo);
    // A sickle of light lies on the upper left.
    cairo_arc(cairo, x, y, r * 0.93, kTau * 0.47, kTau * 0.74);
    // The way back follows a smaller circle set off to the lower right, which makes the sickle
    // widest in its middle.
    cairo_arc_negative(cairo, x + r * 0.1, y + r * 0.12, r * 0.9, kTau * 0.72, kTau * 0.49);
    cairo_close_path(cairo);
    ink(cairo, kWhite, 0.75);
    cairo_fill(cairo);
    return picture;
}

Picture ring(int width, int height, Ink color) {
    Picture picture = emptyPicture(width, height);
    Canvas cairo(picture);
    // From wide and faint to thin and solid, the strokes add up to a glow. The widest reaches 8 to
    // each side, within the margin of 9. A stroke uses up its path, so the box is made anew each
    // time.
    for (const auto& [line, opacity] : {std::pair{16.0, 0.16}, {10.0, 0.3}, {5.0, 0.7}, {2.0, 1.0}}) {
        roundBox(cairo, 9, 9, width - 18, height - 18, std::min(width, height) * 0.14);
        ink(cairo, mixed(color, kWhite, opacity * 0.8), opacity);
        cairo_set_line_width(cairo, line);
        cairo_stroke(cairo);
    }
    return picture;
}

// A narrow strip is enough, as the colour changes just from top to bottom.
Picture gradient(Ink top, Ink bottom, double opacity) {
    Picture picture = emptyPicture(8, 64);
    Canvas cairo(picture);
    Gradient::down(0, 64).add(0, top, opacity).add(1, bottom, opacity).use(cairo);
    cairo_paint(cairo);
    return picture;
}

void place(const Picture& under, const Picture& picture, double x, double y, double widest) {
    Canvas cairo(under);
    // Capped at 1, so a small picture is not enlarged: 300 wide with `widest` 150 is halved, 100
    // wide stays as it is.
    const double scale = std::min(1.0, widest / widthOf(picture));
    cairo_translate(cairo, x, y);
    cairo_scale(cairo, scale, scale);
    cairo_set_source_surface(cairo, picture.get(), -widthOf(picture) / 2.0, -heightOf(picture) / 2.0);
    cairo_paint(cairo);
}

}  // namespace props

}  // namespace sample

/*
 * Draws the posts of a room's board, each in one of the materials of kMaterials. drawPost packs
 * the canvas, the room's colour and the post's rectangle into a Pillar, runs the material's body
 * clipped to that rectangle, strokes the outline and then runs the trim, if there is one, without
 * the clip. Bodies may therefore paint freely past the edges, while lights, leaves and rings that
 * should reach beyond the post belong in a trim. Patterns count from the post's top and repeat
 * down to its end, and several trims rely on the spacing of their body. Irregular details come
 * from sines and remainders instead of random numbers, so the same post looks the same in every
 * run.
 */
#include "Posts.h"

#include <algorithm>
#include <cmath>

#include "motion/Props.h"

namespace sample {

using namespace paint;

namespace {

constexpr Ink kBrass = rgb(0xe8a21c), kSteel = rgb(0xa9b2c4), kIron = rgb(0x4a4250);

// As far as the board's picture reaches.
void shine(cairo_t* cairo, double x, double y, Ink color, double opacity) {
    constexpr double kReach = 37;
    // The opacity falls to 0 at kReach, so the circle that is filled shows no rim.
    Gradient::round(x, y, 0, kReach)
        .add(0, lighter(color, 0.4), opacity)
        .add(0.35, color, opacity * 0.45)
        .add(0.7, color, opacity * 0.12)
        .add(1, color, 0)
        .use(cairo);
    cairo_arc(cairo, x, y, kReach, 0, kTau);
    cairo_fill(cairo);
}

// What a body or trim needs to draw: the canvas, the post's rectangle and brushes that measure
// themselves by it. Of the bodies, lamps and tube use the room's colour; the others bring their
// own.
struct Pillar {
    cairo_t* cairo;
    Ink color;  // the room's
    double x, y, w, h;

    double mid() const { return x + w / 2; }
    double end() const { return y + h; }

    // Round in the light from the left.
    void fill(Ink own) const {
        Gradient::across(x, x + w)
            .add(0, darker(own, 0.55))
            .add(0.3, lighter(own, 0.3))
            .add(0.6, own)
            .add(1, darker(own, 0.6))
            .use(cairo);
        // Paints everything the clip lets through, so this is for bodies; in a trim it would cover
        // the whole picture.
        cairo_paint(cairo);
    }
    // A metal band across the post, lit from the left like fill. A positive wider makes it jut out
    // on both sides, a negative one draws it in: -5 on a post 30 wide gives a band of 20.
    void ring(double top, double height, Ink metal, double wider = 0) const {
        roundBox(cairo, x - wider, top, w + 2 * wider, height, std::min(3.0, height / 3));
        Gradient::across(x - wider, x + w + wider)
            .add(0, darker(metal, 0.5))
            .add(0.28, lighter(metal, 0.8))
            .add(0.55, metal)
            .add(1, darker(metal, 0.65))
            .use(cairo);
        cairo_fill_preserve(cairo);
        ink(cairo, kBlack, 0.45);
        cairo_set_line_width(cairo, 0.8);
        cairo_stroke(cairo);
    }
    void line(double top, double height, Ink own, double opacity) const {
        cairo_rectangle(cairo, x, top, w, height);
        ink(cairo, own, opacity);
        cairo_fill(cairo);
    }
    void dot(double atX, double atY, double radius, Ink own) const {
        cairo_arc(cairo, atX, atY, radius, 0, kTau);
        // The light's centre lies up and to the left of the dot's, which makes a flat circle look
        // like a ball. The gradient reaches 1.3 radii, so it still covers the far edge.
        Gradient::round(atX - radius * 0.35, atY - radius * 0.4, 0, radius * 1.3)
            .add(0, lighter(own, 0.85))
            .add(0.45, own)
            .add(1, darker(own, 0.5))
            .use(cairo);
        cairo_fill(cairo);
    }
    void sign(const char* emoji, double atX, double atY, int size, double turn = 0) const {
        put(cairo, props::figure(emoji, size), atX, atY, turn, 1.5);
    }
    void grain(Ink dark) const {
        for (int i = 0; i < 7; ++i) {
            // Seven strands, each an eighth of the width further: their upper ends run from 0.1 to
            // 0.85 of it.
            const auto at = [&](double share) { return x + w * (share + 0.125 * i); };
            cairo_move_to(cairo, at(0.1), y);
            cairo_curve_to(cairo, at(0.2), y + h * 0.3, at(0.02), y + h * 0.6, at(0.12), end());
            ink(cairo, dark, 0.35);
            cairo_set_line_width(cairo, 1);
            cairo_stroke(cairo);
        }
    }
    // Blocks on each other, the joints lit from above.
    void blocks(double height) const {
        for (double top = y; top < end(); top += height) {
            // A dark joint with a light edge right below it, so each block seems to catch the
            // light on its upper rim.
            line(top, 2, kBlack, 0.5);
            line(top + 2, 1.5, kWhite, 0.3);
        }
    }
};

void lamps(const Pillar& post) {
    post.fill(darker(post.color, 0.45));
    for (double y = post.y + 14; y < post.end(); y += 26) {
        glowAt(post.cairo, post.mid(), y, 12, rgb(0xffe28a), 0.9);
        post.dot(post.mid(), y, 4.8, rgb(0xfff1b8));
    }
}
void lampLight(const Pillar& post) {
    // Twice the lamps' step of 26 from the same start, so every second lamp shines: lamps sit at
    // 14, 40 and 66, lights at 14 and 66. Change the two loops together.
    for (double y = post.y + 14; y < post.end(); y += 52)
        shine(post.cairo, post.mid(), y, rgb(0xffd36a), 0.3);
}

void wood(const Pillar& post) {
    post.fill(rgb(0xa8652c));
    post.grain(rgb(0x4a2408));
    for (double y = post.y + 30; y < post.end(); y += 92) {
        // The band is 12 high, so the nails at y + 6 sit on its middle.
        post.ring(y, 12, kBrass);
        for (const double share : {0.25, 0.75})
            post.dot(post.x + post.w * share, y + 6, 2.2, rgb(0x6a3a08));
    }
}

void ropes(const Pillar& post) {
    post.fill(rgb(0x8a5a34));
    post.grain(rgb(0x3a1c08));
    for (double y = post.y + 16; y < post.end(); y += 78) {
        // One winding is four turns of 6.5, so 26 high. Each turn is a dark strip with slanted
        // strands over it, and the dark that stays between them parts the fibres.
        for (int turn = 0; turn < 4; ++turn) {
            const double top = y + 6.5 * turn;
            post.line(top, 6.5, rgb(0x5a3a14), 1);
            // Starts left of the post so that the slanted strands cover its edge too; the clip
            // cuts off what juts out.
            for (double x = post.x - 4; x < post.x + post.w; x += 4.4) {
                cairo_move_to(post.cairo, x, top + 5.5);
                cairo_line_to(post.cairo, x + 4, top + 1.2);
                ink(post.cairo, mixed(rgb(0xf0cf8a), rgb(0xa87838), (x - post.x) / post.w));
                cairo_set_line_width(post.cairo, 3);
                cairo_set_line_cap(post.cairo, CAIRO_LINE_CAP_ROUND);
                cairo_stroke(post.cairo);
            }
        }
    }
}
void lanterns(const Pillar& post) {
    // The step is twice that of the ropes, 78, so the lanterns hang in the gaps. The first reaches
    // from 57 to 85 below the top, between windings that end at 42 and begin at 94; the next,
    // around 226, lies between 198 and 250.
    for (double y = post.y + 70; y < post.end() - 20; y += 156) {
        shine(post.cairo, post.mid(), y, rgb(0xffb02a), 1);
        post.ring(y - 13, 5, kBrass, -5);
        roundBox(post.cairo, post.mid() - 8, y - 9, 16, 20, 5);
        Gradient::round(post.mid(), y + 2, 0, 13)
            .add(0, kWhite)
            .add(0.4, rgb(0xffe27a))
            .add(1, rgb(0xf08a1a))
            .use(post.cairo);
        cairo_fill(post.cairo);
        post.ring(y + 10, 5, kBrass, -4);
    }
}

void planks(const Pillar& post) {
    // The dark ground shows through the gaps: boards are 0.31 of the width wide and stand 0.33
    // apart.
    post.line(post.y, post.h, rgb(0x1a0c1c), 1);
    for (int i = 0; i < 3; ++i) {
        cairo_save(post.cairo);
        cairo_translate(post.cairo, post.x + post.w * (0.17 + 0.33 * i), post.y + post.h / 2);
        // The outer boards lean one way and the middle one the other.
        cairo_rotate(post.cairo, 0.012 * (i == 1 ? 1 : -1));
        const double half = post.w * 0.155;
        // Twice as long as the post, so a tilted board still covers both ends; the clip trims it.
        cairo_rectangle(post.cairo, -half, -post.h, 2 * half, 2 * post.h);
        Gradient::across(-half, half)
            .add(0, rgb(0x9a6a6e))
            .add(0.3, rgb(0x74484e))
            .add(1, rgb(0x45262e))
            .use(post.cairo);
        cairo_fill(post.cairo);
        cairo_restore(post.cairo);
    }
    for (double y = post.y + 34; y < post.end(); y += 88) {
        post.line(y, 13, rgb(0x5a363c), 1);
        post.line(y, 1.5, kWhite, 0.3);
        post.line(y + 13, 2, kBlack, 0.5);
        for (const double share : {0.18, 0.5, 0.82})
            post.dot(post.x + post.w * share, y + 6.5, 1.8, kSteel);
    }
}
void webs(const Pillar& post) {
    post.sign("🕸️", post.mid(), post.y + 66, 34);
    post.sign("🕷️", post.mid() + 2, post.y + 118, 17);
    post.sign("🕸️", post.mid(), post.end() - 38, 30, 2);
}

void bark(const Pillar& post) {
    post.fill(rgb(0x6b5248));
    for (double y = post.y + 3; y < post.end(); y += 9) {
        for (int i = 0; i < 3; ++i) {
            // The sine shifts each stroke by up to 3 to either side. Strokes are 14 long but start
            // every 9, so they run into each other as furrows.
            const double x = post.x + post.w * (0.06 + 0.32 * i) + 3 * std::sin(y * 1.7 + i);
            cairo_move_to(post.cairo, x, y);
            cairo_curve_to(post.cairo, x + 3, y + 4, x - 2, y + 8, x + 2, y + 14);
            ink(post.cairo, rgb(0x2a1c1a), 0.6);
            cairo_set_line_width(post.cairo, 1.6);
            cairo_stroke(post.cairo);
        }
    }
}
void snow(const Pillar& post) {
    for (double y = post.y + 48; y < post.end(); y += 66) {  // on knots and stumps
        // The step of 66 is half of 132, so neighbours fall into different halves and change
        // sides: y = 48 goes left, 114 right and 180, which leaves 48 again, left.
        const double side = std::fmod(y, 132) < 66 ? -1 : 1, x = post.mid() + side * post.w * 0.32;
        post.dot(x, y + 5, 8, rgb(0x7c6156));
        cairo_save(post.cairo);
        cairo_translate(post.cairo, x, y);
        // Squashes the ball of snow to a flat cap. The move comes first, so the cap's centre stays
        // where the stump is.
        cairo_scale(post.cairo, 1, 0.55);
        post.dot(0, 0, 10.5, rgb(0xeaf4ff));
        cairo_restore(post.cairo);
    }
}

void carved(const Pillar& post) {
    constexpr Ink kPaint[] = {rgb(0x1d5fb0), rgb(0xb8321c), rgb(0x12857a)};
    post.fill(rgb(0xe0b060));
    int band = 0;
    for (double y = post.y + 6; y < post.end(); y += 46, ++band) {
        cairo_rectangle(post.cairo, post.x, y, post.w, 9);
        ink(post.cairo, kPaint[band % 3], 0.85);
        cairo_fill(post.cairo);
        post.line(y, 1.5, rgb(0xffe9a0), 0.9);
        post.line(y + 8, 1.5, rgb(0x5a3a10), 0.8);
        const double x = post.mid(), top = y + 15;  // the sign of life, cut into the stone
        // Drawn twice: a light copy one unit down and to the right, then the dark one over it.
        // What remains of the light looks like the lit edge of a groove.
        for (const double light : {1.0, 0.0}) {
            cairo_save(post.cairo);
            cairo_translate(post.cairo, x + light, top + light);
            cairo_scale(post.cairo, 4.2, 5.2);
            cairo_arc(post.cairo, 0, 1, 1, 0, kTau);
            // The scale is dropped before the stroke, while the path stays: the loop remains an
            // oval 10.4 high, but the pen is equally thick all round. The stem starts at 10.5,
            // right below the loop.
            cairo_restore(post.cairo);
            cairo_move_to(post.cairo, x + light, top + 10.5 + light);
            cairo_line_to(post.cairo, x + light, top + 25 + light);
            cairo_move_to(post.cairo, x - 7 + light, top + 14 + light);
            cairo_line_to(post.cairo, x + 7 + light, top + 14 + light);
            ink(post.cairo, light > 0 ? rgb(0xfff0c0) : rgb(0x7a4a12), 0.9);
            cairo_set_line_width(post.cairo, 2.6);
            cairo_stroke(post.cairo);
        }
    }
}

void castle(const Pillar& post) {
    post.fill(rgb(0x7d84a6));
    post.blocks(26);
    // Each step covers two courses of 26. The upper one has its joint at 0.36 of the width and the
    // lower one at 0.68, so joints never stand above each other in neighbouring courses.
    for (double y = post.y; y < post.end(); y += 52) {  // the joints between the blocks
        for (const auto& [share, below] : {std::pair{0.36, 0.0}, {0.68, 26.0}}) {
            cairo_rectangle(post.cairo, post.x + post.w * share, y + below, 1.6, 26);
            ink(post.cairo, kBlack, 0.45);
            cairo_fill(post.cairo);
        }
    }
}
// Serves both the carved stone and the castle. The glow is drawn first, then the holder, and the
// flame last, so it stands in front of both.
void torches(const Pillar& post) {
    for (double y = post.y + 82; y < post.end() - 60; y += 138) {
        shine(post.cairo, post.mid(), y, rgb(0xff8a1a), 1);
        cairo_move_to(post.cairo, post.mid() - 7, y + 9);
        cairo_line_to(post.cairo, post.mid() + 7, y + 9);
        cairo_line_to(post.cairo, post.mid() + 2.5, y + 36);
        cairo_line_to(post.cairo, post.mid() - 2.5, y + 36);
        cairo_close_path(post.cairo);
        Gradient::across(post.mid() - 7, post.mid() + 7).add(0, kBrass).add(1, rgb(0x6a3a08)).use(post.cairo);
        cairo_fill(post.cairo);
        post.sign("🔥", post.mid(), y - 4, 30);
    }
}

void ruin(const Pillar& post) {
    post.fill(rgb(0x8f9a78));
    post.blocks(42);
    // Twice the block height of 42, so every second block has a face: the first, around 22, sits
    // in the block from 0 to 42, the next, around 106, in the one from 84 to 126.
    for (double y = post.y + 22; y < post.end(); y += 84) {  // carved faces: two eyes and a mouth
        for (const double side : {-1.0, 1.0})
            post.dot(post.mid() + side * 5.5, y - 3, 2.8, rgb(0x2f3a22));
        roundBox(post.cairo, post.mid() - 6, y + 5, 12, 4, 2);
        ink(post.cairo, rgb(0x2f3a22), 0.9);
        cairo_fill(post.cairo);
    }
}

// A climbing stem with leaves, and now and then what blossoms on it.
void climber(const Pillar& post, Ink leaf, const char* blossom, double every, int size) {
    // Where the stem is at height y: it swings 0.36 of the width to each side and repeats about
    // every 132. Stem, leaves and blossoms share it, so the leaves and blossoms stay on the stem.
    const auto x = [&](double y) { return post.mid() + post.w * 0.36 * std::sin((y - post.y) / 21); };
    for (double y = post.y; y <= post.end(); y += 3)
        y == post.y ? cairo_move_to(post.cairo, x(y), y) : cairo_line_to(post.cairo, x(y), y);
    ink(post.cairo, darker(leaf, 0.5));
    cairo_set_line_width(post.cairo, 2.4);
    cairo_stroke(post.cairo);
    int side = 1;
    for (double y = post.y + 4; y < post.end(); y += 8.5, side = -side) {
        cairo_save(post.cairo);
        cairo_translate(post.cairo, x(y), y);
        // Both turns point a leaf up and outward, one to the right and one to the left, and side
        // flips after each leaf.
        cairo_rotate(post.cairo, side > 0 ? -0.5 : kTau / 2 + 0.5);
        cairo_move_to(post.cairo, 0, 0);
        cairo_curve_to(post.cairo, 3, -7, 10, -6, 13, 0);
        cairo_curve_to(post.cairo, 10, 5, 3, 5, 0, 0);
        Gradient::across(0, 13).add(0, darker(leaf, 0.45)).add(1, lighter(leaf, 0.3)).use(post.cairo);
        cairo_fill(post.cairo);
        cairo_restore(post.cairo);
    }
    // The blossoms come last and cover stem and leaves. every has to be above zero, or the loop
    // wouldn't end; with 128 the first sits at 76.8 and the next at 204.8.
    for (double y = post.y + every * 0.6; y < post.end() - 8; y += every)
        post.sign(blossom, x(y), y, size);
}

void drum(const Pillar& post) {
    post.fill(rgb(0xfff4de));
    for (double y = post.y + 6; y < post.end(); y += 15) {  // a zebra's stripes meet in the middle
        for (const double side : {-1.0, 1.0}) {
            // Each stripe runs 2 past the middle, so the two halves overlap there and leave no
            // gap.
            const double edge = post.mid() + side * post.w / 2, tip = post.mid() - side * 2;
            // Bends each pair of stripes a little differently, so they don't look ruled.
            const double bow = 5 * std::sin(y * 0.35);
            cairo_move_to(post.cairo, edge, y - 4);
            cairo_curve_to(post.cairo, post.mid() + side * 6, y - 4 + bow, post.mid(), y + 4, tip, y + 7);
            cairo_curve_to(post.cairo, post.mid(), y + 7, post.mid() + side * 6, y + 5 + bow, edge, y + 4);
            cairo_close_path(post.cairo);
            ink(post.cairo, rgb(0x1c120e), 0.92);
            cairo_fill(post.cairo);
        }
    }
    // The stripes are flat colour over the shaded ground, so the round shading is laid over
    // everything once more.
    Gradient::across(post.x, post.x + post.w)
        .add(0, kBlack, 0.4)
        .add(0.35, kWhite, 0)
        .add(1, kBlack, 0.5)
        .use(post.cairo);
    cairo_paint(post.cairo);
}
void drumBands(const Pillar& post) {
    constexpr Ink kBeads[] = {rgb(0xe23b2e), rgb(0xffc02e), rgb(0x18a08a)};
    for (double y = post.y + 34; y < post.end() - 10; y += 104) {
        post.ring(y, 20, rgb(0x9a5220), 1.5);
        // Four beads and three colours, so the fourth repeats the first.
        for (int i = 0; i < 4; ++i)
            post.dot(post.x + post.w * (0.14 + 0.24 * i), y + 10, 3, kBeads[i % 3]);
    }
}

void ice(const Pillar& post) {
    post.fill(rgb(0x7fc8f2));
    int side = 1;
    // Facets point right and left in turn. Each is 40 high but they start every 34, so neighbours
    // overlap, and the first starts above the post to leave no bare top.
    for (double y = post.y - 10; y < post.end(); y += 34, side = -side) {  // facets
        const double from = side > 0 ? post.x : post.x + post.w, to = side > 0 ? post.x + post.w : post.x;
        cairo_move_to(post.cairo, from, y);
        cairo_line_to(post.cairo, to, y + 24);
        cairo_line_to(post.cairo, from, y + 40);
        cairo_close_path(post.cairo);
        Gradient::down(y, y + 40).add(0, kWhite, 0.75).add(1, rgb(0x3a8fd6), 0.25).use(post.cairo);
        cairo_fill(post.cairo);
    }
}
void icicles(const Pillar& post) {
    for (double y = post.y + 56; y < post.end() - 20; y += 112) {
        for (int i = 0; i < 4; ++i) {
            // Short and long icicles take turns, 17 and 26.
            const double x = post.x + post.w * (0.12 + 0.25 * i), long_ = i % 2 ? 26 : 17;
            cairo_move_to(post.cairo, x - 4, y + 3);
            cairo_line_to(post.cairo, x + 4, y + 3);
            cairo_line_to(post.cairo, x, y + long_);
            cairo_close_path(post.cairo);
            Gradient::down(y, y + long_).add(0, kWhite).add(1, rgb(0x6cc0f0)).use(post.cairo);
            cairo_fill(post.cairo);
        }
        // The snow comes after the icicles, because it has to hide their flat tops at y + 3.
        roundBox(post.cairo, post.x - 4, y - 7, post.w + 8, 13, 6);
        Gradient::down(y - 7, y + 6).add(0, kWhite).add(1, rgb(0xc4def2)).use(post.cairo);
        cairo_fill(post.cairo);
    }
}

void lacquer(const Pillar& post) {
    post.fill(rgb(0xd8201c));
    cairo_rectangle(post.cairo, post.x + post.w * 0.2, post.y, post.w * 0.1, post.h);
    ink(post.cairo, kWhite, 0.35);
    cairo_fill(post.cairo);
}
void lacquerRings(const Pillar& post) {
    for (double y = post.y + 20; y < post.end() - 8; y += 108) {
        post.ring(y, 30, rgb(0x2a1620), 1);
        // Brass rings lie over both edges of the dark band, which is 30 high, and the star sits at
        // its middle.
        post.ring(y - 2, 5, kBrass, 2);
        post.ring(y + 27, 5, kBrass, 2);
        star(post.cairo, post.mid(), y + 15, 8, 4.4, 5);
        ink(post.cairo, rgb(0xffc94a));
        cairo_fill(post.cairo);
    }
}

void iron(const Pillar& post) {
    post.fill(kIron);
    // Starts a post's width above the top, so slanted grooves already cross the upper corner.
    for (double y = post.y - post.w; y < post.end(); y += 13) {  // twisted
        cairo_move_to(post.cairo, post.x, y + post.w * 0.7);
        cairo_line_to(post.cairo, post.x + post.w, y);
        ink(post.cairo, kBlack, 0.5);
        cairo_set_line_width(post.cairo, 4);
        cairo_stroke(post.cairo);
    }
}

void chrome(const Pillar& post) {
    // Uses its own stops instead of fill: the dark one at 0.52 between bright ones looks like a
    // mirrored horizon, which the soft shading can't give.
    Gradient::across(post.x, post.x + post.w)
        .add(0, rgb(0x3a4252))
        .add(0.18, kWhite)
        .add(0.4, rgb(0xb4c2d8))
        .add(0.52, rgb(0x2e3646))
        .add(0.62, rgb(0x8d9ab2))
        .add(0.85, rgb(0xf2f7ff))
        .add(1, rgb(0x4a5364))
        .use(post.cairo);
    cairo_paint(post.cairo);
}
void tailLights(const Pillar& post) {
    for (double y = post.y + 70; y < post.end() - 40; y += 140) {
        shine(post.cairo, post.mid(), y + 17, rgb(0xff2a1a), 0.8);
        post.ring(y, 34, kSteel, 1.5);
        // The glass is inset by 4 on each side, so the post has to be wider than 8. It runs from y
        // + 6 to y + 28, and the glow at y + 17 has the same middle.
        roundBox(post.cairo, post.x + 4, y + 6, post.w - 8, 22, 6);
        Gradient::down(y + 6, y + 28)
            .add(0, rgb(0xffb09a))
            .add(0.35, rgb(0xff3a22))
            .add(1, rgb(0x9a0808))
            .use(post.cairo);
        cairo_fill(post.cairo);
    }
}

void tube(const Pillar& post) {
    post.fill(darker(post.color, 0.2));
    Gradient::across(post.x, post.x + post.w)
        .add(0, kBlack, 0.4)
        .add(0.5, rgb(0xb6ffd0), 0.55)
        .add(1, kBlack, 0.5)
        .use(post.cairo);
    cairo_paint(post.cairo);
    for (int i = 0; i < 26; ++i) {
        // The remainder folds a long step back into the post, which scatters the bubbles over its
        // height: on a post 400 high, number 7 lands at 432.6 - 400 = 32.6.
        const double x = post.mid() + 8 * std::sin(i * 2.4), y = post.y + std::fmod(i * 61.8, post.h);
        cairo_arc(post.cairo, x, y, 1.5 + i % 4, 0, kTau);
        ink(post.cairo, kWhite, 0.35);
        cairo_fill_preserve(post.cairo);
        ink(post.cairo, kWhite, 0.8);
        cairo_set_line_width(post.cairo, 0.8);
        cairo_stroke(post.cairo);
    }
    // The streak of light comes last, because it lies on the glass in front of the bubbles.
    roundBox(post.cairo, post.x + 4, post.y, 4, post.h, 2);
    ink(post.cairo, kWhite, 0.55);
    cairo_fill(post.cairo);
}
void tubeRings(const Pillar& post) {
    for (double y = post.y + 14; y < post.end() - 8; y += 84)
        post.ring(y, 13, kSteel, 2);
}

// Only the dark ground; the tubes are a trim, so that the clip doesn't cut their glow.
void neon(const Pillar& post) { post.fill(rgb(0x241338)); }
void neonLight(const Pillar& post) {
    // cairo_stroke empties the path, so each pass has to trace the zigzag anew.
    const auto trace = [&] {
        int side = 1;
        cairo_move_to(post.cairo, post.mid(), post.y + 10);
        for (double y = post.y + 24; y < post.end() - 8; y += 22, side = -side)
            cairo_line_to(post.cairo, post.mid() + side * post.w * 0.27, y);
    };
    cairo_set_line_join(post.cairo, CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_cap(post.cairo, CAIRO_LINE_CAP_ROUND);
    // From wide and faint to thin and white: the layers add up to a glow with a bright core, so
    // the order matters. The first entry names its type, and the braced ones after it are
    // converted to that.
    for (const auto& [width, color, opacity] : {std::tuple{22.0, rgb(0xff2fb4), 0.1},
                                                {13.0, rgb(0xff2fb4), 0.2},
                                                {6.5, rgb(0xff4fc4), 0.9},
                                                {2.4, kWhite, 1.0}}) {
        trace();
        ink(post.cairo, color, opacity);
        cairo_set_line_width(post.cairo, width);
        cairo_stroke(post.cairo);
    }
    // A blue tube just inside each edge, as a wide faint stroke below a thin bright one. The round
    // caps set above hold here too.
    for (const double x : {post.x + 1.5, post.x + post.w - 1.5}) {
        for (const auto& [width, opacity] : {std::pair{9.0, 0.18}, {3.0, 0.95}}) {
            cairo_move_to(post.cairo, x, post.y + 3);
            cairo_line_to(post.cairo, x, post.end() - 3);
            ink(post.cairo, rgb(0x3ae8ff), opacity);
            cairo_set_line_width(post.cairo, width);
            cairo_stroke(post.cairo);
        }
    }
}

void coral(const Pillar& post) {
    post.fill(rgb(0xf2745c));
    for (int i = 0; i < 90; ++i) {
        // Two steps that are folded back by the width and the height scatter the dots, and later
        // ones cover earlier ones.
        const double x = post.x + std::fmod(i * 16.18, post.w), y = post.y + std::fmod(i * 37.7, post.h);
        post.dot(x, y, 1.4 + i % 3, i % 2 ? rgb(0xffb59a) : rgb(0xc4473e));
    }
}
void shells(const Pillar& post) {
    constexpr const char* kShells[] = {"🐚", "🪸", "⭐", "🪸"};
    int i = 0;
    // Size, shift and tilt go by whether i is odd, and so do the entries of kShells: the odd ones
    // are the larger, upright corals. Reordering the list would give them to other signs.
    for (double y = post.y + 60; y < post.end() - 10; y += 62, ++i)
        post.sign(kShells[i % 4], post.mid() + (i % 2 ? 4 : -3), y, i % 2 ? 34 : 25, i % 2 ? 0 : 0.3);
}

void velvet(const Pillar& post) { post.fill(rgb(0x6a1a9a)); }
void pearls(const Pillar& post) {
    int i = 0;
    for (double y = post.y + 12; y < post.end() - 6; y += 15.5, ++i) {
        // Every sixth place, from the fourth on, holds a clasp with a stone instead of a pearl.
        // Red comes at i = 3 and 15, green at 9 and 21.
        if (i % 6 == 3) {
            post.ring(y - 9, 18, kBrass, -2);
            post.dot(post.mid(), y, 6.5, i % 12 == 3 ? rgb(0xe0183c) : rgb(0x1a9a5a));
        } else {
            post.dot(post.mid(), y, 7, rgb(0xf4e8f4));
        }
    }
}

void trellis(const Pillar& post) {
    post.fill(rgb(0xf6f0e6));
    // Each step draws one slat down and one up across the width. They start a width above the
    // post, so the lattice is already complete at its top.
    for (double y = post.y - post.w; y < post.end(); y += 18) {
        for (const bool up : {false, true}) {
            cairo_move_to(post.cairo, post.x, up ? y + post.w : y);
            cairo_line_to(post.cairo, post.x + post.w, up ? y : y + post.w);
            ink(post.cairo, rgb(0x9a8a78), 0.5);
            cairo_set_line_width(post.cairo, 1.6);
            cairo_stroke(post.cairo);
        }
    }
}

void collar(const Pillar& post) {
    post.fill(rgb(0xd2382e));
    for (const double share : {0.12, 0.88}) {  // seams
        cairo_move_to(post.cairo, post.x + post.w * share, post.y);
        cairo_line_to(post.cairo, post.x + post.w * share, post.end());
        const double dash[] = {5, 4};
        cairo_set_dash(post.cairo, dash, 2, 0);
        ink(post.cairo, rgb(0xffe6c8), 0.9);
        cairo_set_line_width(post.cairo, 1.3);
        cairo_stroke(post.cairo);
        // Dashes are part of cairo's state, so they are turned off again after each seam.
        cairo_set_dash(post.cairo, nullptr, 0, 0);
    }
    for (double y = post.y + 12; y < post.end(); y += 27)
        post.dot(post.mid(), y, 5, kSteel);
}
void tags(const Pillar& post) {
    // The step is five times the studs' 27, so each tag hangs in the same place among them.
    for (double y = post.y + 78; y < post.end() - 10; y += 135) {
        post.ring(y - 17, 9, kBrass, 2);
        post.dot(post.mid(), y + 5, 14, kBrass);
        post.sign("🐾", post.mid(), y + 5, 17);
    }
}

void candy(const Pillar& post) {
    post.fill(rgb(0xfff4fa));
    constexpr double kStripe = 17;
    // A stripe is 17 high and the step twice that, so colour and ground are equally wide. Stripes
    // slant by the post's width, hence the start above the top and the end below the bottom.
    for (double y = post.y - post.w; y < post.end() + post.w; y += 2 * kStripe) {
        cairo_move_to(post.cairo, post.x, y + post.w);
        cairo_line_to(post.cairo, post.x + post.w, y);
        cairo_line_to(post.cairo, post.x + post.w, y + kStripe);
        cairo_line_to(post.cairo, post.x, y + post.w + kStripe);
        cairo_close_path(post.cairo);
        // Shaded by itself, since the stripe covers the shading of the ground.
        Gradient::across(post.x, post.x + post.w)
            .add(0, rgb(0xa01040))
            .add(0.3, rgb(0xff6a9a))
            .add(1, rgb(0xa01040))
            .use(post.cairo);
        cairo_fill(post.cairo);
    }
}

// How one Post is drawn. drawPost runs body inside the clip and trim after it; a trim left out is
// null and skipped.
struct Material {
    Post post;
    void (*body)(const Pillar&);
    void (*trim)(const Pillar&) = nullptr;  // reaches beyond the post
};

// Rows are found by their post, so their order is free, but each Post that reaches drawPost needs
// one. The lambdas hand climber its leaf, blossom, spacing and size, and mustn't capture, since
// the fields are plain function pointers.
constexpr Material kMaterials[] = {
    {Post::Lamps, lamps, lampLight},
    {Post::Wood, wood},
    {Post::Ropes, ropes, lanterns},
    {Post::Planks, planks, webs},
    {Post::Bark, bark, snow},
    {Post::Carved, carved, torches},
    {Post::Ruin, ruin, [](const Pillar& post) { climber(post, rgb(0x3fa04a), "🌺", 128, 24); }},
    {Post::Castle, castle, torches},
    {Post::Drum, drum, drumBands},
    {Post::Ice, ice, icicles},
    {Post::Lacquer, lacquer, lacquerRings},
    {Post::Iron, iron, [](const Pillar& post) { climber(post, rgb(0x3a6a3a), "🌹", 74, 26); }},
    {Post::Chrome, chrome, tailLights},
    {Post::Tube, tube, tubeRings},
    {Post::Neon, neon, neonLight},
    {Post::Coral, coral, shells},
    {Post::Pearls, velvet, pearls},
    {Post::Ivy, trellis, [](const Pillar& post) { climber(post, rgb(0x52b43c), "🌸", 62, 22); }},
    {Post::Collar, collar, tags},
    {Post::Candy, candy},
};

}  // namespace

void drawPost(cairo_t* cairo, Post post, Ink color, double x, double y, double width, double height) {
    const Pillar pillar{cairo, color, x, y, width, height};
    // The result is used without a check, so a Post without a row in kMaterials must not get here.
    const Material& material = *std::find_if(std::begin(kMaterials), std::end(kMaterials),
                                             [&](const Material& each) { return each.post == post; });
    cairo_save(cairo);
    roundBox(cairo, x, y, width, height, 6);
    cairo_clip(cairo);
    material.body(pillar);
    // Lifts the clip and takes back what the body set, such as line widths. The outline is stroked
    // only now, because the clip would cut away its outer half.
    cairo_restore(cairo);
    roundBox(cairo, x, y, width, height, 6);
    ink(cairo, kBlack, 0.5);
    cairo_set_line_width(cairo, 1.5);
    cairo_stroke(cairo);
    // Last, so that rings and lights lie over the outline. No save surrounds it, so line settings
    // made by a trim stay on the caller's canvas.
    if (material.trim) material.trim(pillar);
}

}  // namespace sample

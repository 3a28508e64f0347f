/*
 * Paints objects such as chests, doors, dolls and flowers with cairo, each laid out on a square of
 * 100 by 100 with y growing downwards. A drawing lays a path, fills or strokes it and goes on to
 * the next, and later shapes cover earlier ones, so the order of the calls runs from back to
 * front. Pictures that come in halves draw the whole thing through a clip and leave that clip set
 * when they return. The functions leave the file only through the table at the end, which gives
 * each one its name.
 */
#include "BonusDrawings.h"

#include <cmath>

#include "Strokes.h"

namespace sample {

using namespace paint;
using namespace strokes;

namespace {

// A heap around x, its lowest row at height y. Each row has two coins fewer than the one below:
// with three rows 7, 5 and 3. More than four rows add nothing, as the count then falls below one.
void drawCoins(cairo_t* cairo, double x, double y, double width, int rows) {
    // From the top row down, so that the lower and nearer coins cover the feet of the upper ones.
    for (int row = rows - 1; row >= 0; --row) {
        const int count = 7 - row * 2;
        for (int i = 0; i < count; ++i) {
            // Counted from the middle of the row: seven coins at a width of 78 stand from 33.4
            // left of x to 33.4 right of it, about 11 apart.
            const double at = x + (i - (count - 1) / 2.0) * width / 7;
            oval(cairo, at, y - row * 6.5 + (i % 2) * 1.5, width / 5.4, width / 7.4);
            fill(cairo, 0xffc41e);
            oval(cairo, at, y - row * 6.5 + (i % 2) * 1.5, width / 8.4, width / 12);
            line(cairo, 0xfff0a0, 1.1);
        }
    }
}

// Shows the whole chest through a band from top to bottom. The clip isn't lifted again, so
// whatever the same picture draws afterwards is cut as well: call it last or save the state around
// it.
void drawChestPart(cairo_t* cairo, double top, double bottom) {
    cairo_rectangle(cairo, 0, top, 100, bottom - top);
    cairo_clip(cairo);
    sign(cairo, "•chest", 50, 50, 100);
}

// The lid leans back, so that one sees its hollow inside above the gold.
void drawOpenChest(cairo_t* cairo) {
    cairo_move_to(cairo, 8, 44);
    cairo_curve_to(cairo, 6, 8, 14, 4, 26, 4);
    cairo_line_to(cairo, 74, 4);
    cairo_curve_to(cairo, 86, 4, 94, 8, 92, 44);
    cairo_close_path(cairo);
    fill(cairo, 0xb8682c);
    // The hollow lies inside the lid's outline and leaves a rim of about 7 at the sides and 8 at
    // the top.
    cairo_move_to(cairo, 15, 44);
    cairo_curve_to(cairo, 14, 16, 20, 12, 29, 12);
    cairo_line_to(cairo, 71, 12);
    cairo_curve_to(cairo, 80, 12, 86, 16, 85, 44);
    cairo_close_path(cairo);
    Gradient::down(10, 46).add(0, rgb(0x2a1006)).add(1, rgb(0x7a3c14)).use(cairo);
    cairo_fill(cairo);
    for (const double x : {14.0, 76.0}) {
        roundBox(cairo, x, 4, 10, 9, 2);
        fill(cairo, 0xffc42c);
    }
    glowAt(cairo, 50, 40, 40, kLightGold, 0.8);
    drawCoins(cairo, 50, 45, 78, 3);
    // Both stars go into one path and are filled together.
    star(cairo, 33, 28, 7, 1.4, 4);
    star(cairo, 66, 22, 9, 1.8, 4);
    ink(cairo, kWhite);
    cairo_fill(cairo);
    cairo_translate(cairo, 2.5, 6.5);
    // Shrunk a little and moved, still centred: 2.5 + 0.95 * 50 = 50. The box's edge at 42 comes
    // to 0.95 * 42 + 6.5 = 46.4, just under the middle of the lowest coins, whose feet it covers.
    cairo_scale(cairo, 0.95, 0.95);
    drawChestPart(cairo, 42, 100);
}

// Lid and box meet at 44; change the number in both, or the chest gets a gap or a doubled strip.
void drawChestLid(cairo_t* cairo) { drawChestPart(cairo, 0, 44); }
void drawChestBox(cairo_t* cairo) { drawChestPart(cairo, 44, 100); }

void drawBarrel(cairo_t* cairo) {
    // Goes on from the current point, which must already be at (x, from). Both control points are
    // pushed out by belly, and the curve reaches three quarters of that: the left side, at 17 with
    // a belly of -12, bulges to 8.
    const auto side = [cairo](double x, double belly, double from, double to) {
        cairo_curve_to(cairo, x + belly, from + (to - from) * 0.3, x + belly, from + (to - from) * 0.7, x,
                       to);
    };
    cairo_move_to(cairo, 17, 10);
    side(17, -12, 10, 92);
    cairo_curve_to(cairo, 30, 99, 70, 99, 83, 92);
    // The right side runs upwards, so that the outline goes round in one direction and can be
    // closed at the top.
    side(83, 12, 92, 10);
    cairo_close_path(cairo);
    cairo_save(cairo);
    // Wood, seams and hoops may now run past the edge and are cut to the barrel's shape.
    cairo_clip(cairo);
    Gradient::across(5, 95)
        .add(0, rgb(0x5a2a0e))
        .add(0.3, rgb(0xd88a44))
        .add(0.6, rgb(0xa85c24))
        .add(1, rgb(0x4a200a))
        .use(cairo);
    cairo_paint(cairo);
    // Share is the place between the middle and a side. Position and bulge both grow with it, so
    // that a seam near the middle is almost straight and one at 1 would lie on the barrel's own
    // side, at 83 with a belly of 12.
    for (const double share : {-0.72, -0.42, -0.14, 0.14, 0.42, 0.72}) {
        cairo_move_to(cairo, 50 + 33 * share, 8);
        side(50 + 33 * share, 12 * share, 8, 98);
        line(cairo, 0x3a1606, 1.1, 0.6);
    }
    for (const double y : {22.0, 38.0, 66.0, 82.0}) {
        cairo_move_to(cairo, 0, y);
        cairo_curve_to(cairo, 25, y + 7, 75, y + 7, 100, y);
        line(cairo, 0x3a4050, 7.5);
        cairo_move_to(cairo, 0, y - 1.5);
        cairo_curve_to(cairo, 25, y + 5.5, 75, y + 5.5, 100, y - 1.5);
        line(cairo, 0xa8b2c8, 2, 0.8);
    }
    // The clip has to go before the top is drawn: its oval reaches up to 2.5, while the barrel's
    // outline begins at 10.
    cairo_restore(cairo);
    oval(cairo, 50, 10, 66, 15);
    fill(cairo, 0x8a4a1c);
    oval(cairo, 50, 10.5, 56, 10);
    fill(cairo, 0xc88040);
    star(cairo, 50, 54, 15, 6.5, 5);
    fill(cairo, 0xffc41e);
}

void drawWateringCan(cairo_t* cairo) {
    // Handles and spout come before the body, which covers the ends where they join it.
    cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
    cairo_move_to(cairo, 66, 44);
    cairo_curve_to(cairo, 104, 34, 104, 82, 70, 82);
    line(cairo, 0x1b6fb8, 7);
    cairo_move_to(cairo, 34, 42);
    cairo_curve_to(cairo, 34, 8, 72, 8, 72, 42);
    line(cairo, 0x2f9ae8, 7);
    outline(cairo, {{36, 76}, {30, 62}, {9, 27}, {16, 22}, {38, 52}});
    fill(cairo, 0x2f9ae8);
    cairo_save(cairo);
    // The head of the spout is drawn level around its own origin and then turned by 0.6, about 34
    // degrees. Without the save and restore the body would be moved and turned too.
    cairo_translate(cairo, 13, 24);
    cairo_rotate(cairo, -0.6);
    roundBox(cairo, -11, -7, 22, 9, 4);
    fill(cairo, 0xffc41e);
    cairo_restore(cairo);
    cairo_move_to(cairo, 32, 42);
    cairo_line_to(cairo, 76, 42);
    cairo_line_to(cairo, 80, 90);
    cairo_curve_to(cairo, 70, 96, 38, 96, 28, 90);
    cairo_close_path(cairo);
    Gradient::across(28, 80)
        .add(0, rgb(0x2a8ade))
        .add(0.3, rgb(0x8fd4ff))
        .add(0.6, rgb(0x2f9ae8))
        .add(1, rgb(0x135c9e))
        .use(cairo);
    cairo_fill(cairo);
    oval(cairo, 54, 42, 44, 10);
    fill(cairo, 0x1b6fb8);
    oval(cairo, 54, 43, 34, 6);
    ink(cairo, rgb(0x0a2c50));
    cairo_fill(cairo);
    for (const double y : {56.0, 82.0}) {
        // The can widens downwards, so each band has ends of its own: 31.5 to 77 at the height of
        // 56, and 29 to 79 at 82. They stay close to the body's edges.
        cairo_move_to(cairo, y < 60 ? 31.5 : 29, y);
        cairo_curve_to(cairo, 44, y + 5, 66, y + 5, y < 60 ? 77 : 79, y);
        line(cairo, 0xffc41e, 3);
    }
    sign(cairo, "🌼", 54, 70, 20);
}

// What a hit leaves of the galleon, up to the water.
void drawWreck(cairo_t* cairo) {
    cairo_save(cairo);
    // Cuts off what the tilted ship would show below 76. The restore lifts the cut again before
    // fire and waves, and the waves come last, over the line where the ship ends.
    cairo_rectangle(cairo, 0, 0, 100, 76);
    cairo_clip(cairo);
    cairo_translate(cairo, 50, 62);
    cairo_rotate(cairo, 0.4);
    sign(cairo, "•galleon", 0, 0, 92);
    cairo_restore(cairo);
    sign(cairo, "🔥", 27, 34, 40);
    sign(cairo, "🔥", 66, 48, 30);
    sign(cairo, "•waves", 50, 82, 100);
}

// Half a shell as a fan that opens upwards, around its hinge.
void drawFan(cairo_t* cairo, double x, double y, double radius, double tall, unsigned color) {
    constexpr int kRibs = 7;
    // A point on the rim, from rib 0 at the left to rib 7 at the right; halves lie between two
    // ribs. The angles run from 1.06 to 1.94 half turns, where the sine is negative and so points
    // up. Rib 3.5 is straight above the hinge: with y 84, radius 47 and tall 1.2 it lies at 84 -
    // 56.4 = 27.6.
    const auto rim = [&](double rib) {
        const double angle = kTau / 2 + kTau / 2 * (0.06 + 0.88 * rib / kRibs);
        return Point{x + radius * std::cos(angle), y + radius * tall * std::sin(angle)};
    };
    cairo_move_to(cairo, x, y);
    for (int rib = 0; rib < kRibs; ++rib) {
        const Point from = rim(rib), to = rim(rib + 1), over = rim(rib + 0.5);
        cairo_line_to(cairo, from.x, from.y);
        // Both control points lie 1.16 times as far from the hinge as the rim between two ribs,
        // which makes each section bulge outwards.
        const double out = 1.16;
        cairo_curve_to(cairo, x + (over.x - x) * out, y + (over.y - y) * out, x + (over.x - x) * out,
                       y + (over.y - y) * out, to.x, to.y);
    }
    cairo_close_path(cairo);
    fill(cairo, color);
    // The two outer edges get no rib line; they belong to the outline.
    for (int rib = 1; rib < kRibs; ++rib) {
        const Point end = rim(rib);
        cairo_move_to(cairo, x, y);
        cairo_line_to(cairo, end.x, end.y);
        line(cairo, 0x7a2a6a, 1.6, 0.45);
    }
}

void drawClam(cairo_t* cairo) {
    drawFan(cairo, 50, 84, 47, 1.2, 0xff9ac4);
    oval(cairo, 50, 86, 30, 13);
    fill(cairo, 0xe86aa4);
}

// It opens over the closed one, and hides it.
void drawOpenClam(cairo_t* cairo) {
    // The same fan as in drawClam, at the same place, so that the closed shell is covered. The
    // second fan is the raised half, with its hinge at 66 and its top at about 12.
    drawFan(cairo, 50, 84, 47, 1.2, 0xffc4dc);
    drawFan(cairo, 50, 66, 47, 1.15, 0xffc4dc);
    oval(cairo, 50, 70, 88, 30);
    fill(cairo, 0xd8508c);
    oval(cairo, 50, 68, 78, 21);
    Gradient::down(58, 80).add(0, rgb(0x7a2a5a)).add(1, rgb(0xffd8e8)).use(cairo);
    cairo_fill(cairo);
    // The front lip comes last and covers the lower part of the mouth, so that it looks deep.
    cairo_move_to(cairo, 6, 70);
    cairo_curve_to(cairo, 8, 104, 92, 104, 94, 70);
    cairo_curve_to(cairo, 80, 88, 20, 88, 6, 70);
    fill(cairo, 0xff9ac4);
}

void drawCartridge(cairo_t* cairo) {
    cairo_move_to(cairo, 36, 36);
    cairo_curve_to(cairo, 36, 14, 44, 4, 50, 2);
    cairo_curve_to(cairo, 56, 4, 64, 14, 64, 36);
    cairo_close_path(cairo);
    // Fills the path laid just before, dark at both sides and brightest at 30 percent. The range
    // of 32 to 68 is the same for all parts, so the bright streak stands at about 43 on each of
    // them. The fill uses the path up, and the next part begins with a clean one.
    const auto metal = [cairo](unsigned dark, unsigned middle, unsigned light) {
        Gradient::across(32, 68)
            .add(0, rgb(dark))
            .add(0.3, rgb(light))
            .add(0.55, rgb(middle))
            .add(1, rgb(dark))
            .use(cairo);
        cairo_fill(cairo);
    };
    metal(0x7a3416, 0xd0703a, 0xffc49a);
    // The case begins at 34 and so hides the foot of the tip, which ends at 36.
    roundBox(cairo, 34, 34, 32, 54, 3);
    metal(0x8a5a08, 0xf0b020, 0xfff4b0);
    roundBox(cairo, 36, 86, 28, 5, 1);
    metal(0x5a3804, 0xa87410, 0xe0b850);
    roundBox(cairo, 31, 90, 38, 8, 2);
    metal(0x8a5a08, 0xf0b020, 0xfff4b0);
}

// Narrow and high; its two wings meet below the sun.
void drawTempleDoor(cairo_t* cairo) {
    roundBox(cairo, 20, 1, 60, 98, 5);
    Gradient::down(0, 100).add(0, rgb(0xf2c878)).add(0.5, rgb(0xd89a48)).add(1, rgb(0x9a5e24)).use(cairo);
    cairo_fill(cairo);
    // Two panels of 25.5, one ending at 49 and the other beginning at 51. The door has to stay
    // even around 50, where drawWing cuts it in two.
    for (const double x : {23.5, 51.0}) {
        roundBox(cairo, x, 5, 25.5, 90, 3);
        line(cairo, 0x7a4214, 1.6);
        for (const double y : {44.0, 62.0, 80.0}) {
            cairo_move_to(cairo, x + 2, y);
            cairo_line_to(cairo, x + 23.5, y);
            line(cairo, 0x7a4214, 1, 0.7);
        }
    }
    cairo_move_to(cairo, 50, 1);
    cairo_line_to(cairo, 50, 99);
    line(cairo, 0x4a2408, 1.8);
    disc(cairo, 50, 25, 14.5);
    fill(cairo, 0x1c8a9a);
    // The disc is laid a second time, now for its golden rim.
    disc(cairo, 50, 25, 14.5);
    line(cairo, 0xffd860, 2);
    sign(cairo, "☀️", 50, 25, 22);
    sign(cairo, "🐪", 36.5, 53, 14);
    sign(cairo, "🐍", 63.5, 53, 13);
    sign(cairo, "🏺", 36.5, 71, 13);
    sign(cairo, "🪲", 63.5, 71, 13);
    for (const double x : {45.0, 55.0}) {
        disc(cairo, x, 87, 2.6);
        fill(cairo, 0xffd860);
    }
}

// Shows one half of the whole door, 0 to 50 or 50 to 100. The half stays at its place in the full
// square, so both wings laid over each other give the closed door. The clip remains set.
void drawWing(cairo_t* cairo, double left) {
    cairo_rectangle(cairo, left, 0, 50, 100);
    cairo_clip(cairo);
    drawTempleDoor(cairo);
}
void drawLeftWing(cairo_t* cairo) { drawWing(cairo, 0); }
void drawRightWing(cairo_t* cairo) { drawWing(cairo, 50); }

void drawWingMirror(cairo_t* cairo) {
    // The arm comes first, so that the housing covers its inner end.
    cairo_move_to(cairo, 64, 58);
    cairo_line_to(cairo, 96, 84);
    cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
    line(cairo, 0x3a3e50, 11);
    cairo_move_to(cairo, 4, 34);
    cairo_curve_to(cairo, 4, 16, 20, 14, 40, 15);
    cairo_curve_to(cairo, 70, 15, 90, 20, 88, 42);
    cairo_curve_to(cairo, 86, 70, 60, 74, 34, 72);
    cairo_curve_to(cairo, 10, 71, 4, 58, 4, 34);
    fill(cairo, 0xe8243c);
    cairo_move_to(cairo, 11, 36);
    cairo_curve_to(cairo, 11, 23, 22, 22, 40, 22);
    cairo_curve_to(cairo, 66, 22, 82, 26, 80, 42);
    cairo_curve_to(cairo, 78, 62, 58, 66, 35, 65);
    cairo_curve_to(cairo, 16, 64, 11, 54, 11, 36);
    cairo_save(cairo);
    // The sky and the two slanting glints are drawn larger than the glass and cut to it; the
    // glints run from 15 to 75, the glass only from about 22 to 65. The dark cleft between them
    // and the rim is left by the smaller outline.
    cairo_clip(cairo);
    Gradient::down(22, 66).add(0, rgb(0xe8f8ff)).add(0.55, rgb(0x8ccaf4)).add(1, rgb(0x4a80b8)).use(cairo);
    cairo_paint(cairo);
    outline(cairo, {{30, 15}, {44, 15}, {24, 75}, {10, 75}});
    outline(cairo, {{51, 15}, {56, 15}, {36, 75}, {31, 75}});
    ink(cairo, kWhite, 0.6);
    cairo_fill(cairo);
    cairo_restore(cairo);
}

// The set's doll stands in an open half: below its edge begins the lower one.
constexpr double kDollSize = 100, kDollEdge = 61;

// The same whole doll for both halves, cut at kDollEdge: the head keeps 0 to 61 and the body 61 to
// 100, so they fit together without a seam. The clip stays set on return.
void drawHalfDoll(cairo_t* cairo, double top, double bottom) {
    cairo_rectangle(cairo, 0, top, 100, bottom - top);
    cairo_clip(cairo);
    sign(cairo, "🪆", 50, 50, kDollSize);
}
void drawDollHead(cairo_t* cairo) { drawHalfDoll(cairo, 0, kDollEdge); }
void drawDollBody(cairo_t* cairo) { drawHalfDoll(cairo, kDollEdge, 100); }

// Another doll's half, and it has a crack.
void drawWrongBody(cairo_t* cairo) {
    // The body is drawn into a group of its own, since it is needed twice: as the picture and
    // later as its mask. Popping the group also ends the clip that drawDollBody leaves behind.
    cairo_push_group(cairo);
    drawDollBody(cairo);
    cairo_pattern_t* body = cairo_pop_group(cairo);
    cairo_push_group(cairo);
    cairo_set_source(cairo, body);
    cairo_paint(cairo);
    // Takes only the hue from the blue and keeps the body's own light and shade.
    cairo_set_operator(cairo, CAIRO_OPERATOR_HSL_HUE);
    ink(cairo, rgb(0x2a7ae0));
    cairo_paint(cairo);
    // The blue has also covered the empty ground around the body. This operator keeps only what
    // lies within the body's shape; without it a blue square would remain.
    cairo_set_operator(cairo, CAIRO_OPERATOR_DEST_IN);
    cairo_set_source(cairo, body);
    cairo_paint(cairo);
    // Popping brings back the operator from before the group, so the finished body is painted over
    // the ground in the normal way.
    cairo_pop_group_to_source(cairo);
    cairo_paint(cairo);
    // A popped group belongs to the caller; it may go only now that both uses are done.
    cairo_pattern_destroy(body);
    cairo_move_to(cairo, 38, kDollEdge);
    for (const Point& corner : {Point{43, 68}, {37, 75}, {45, 82}, {41, 90}})
        cairo_line_to(cairo, corner.x, corner.y);
    line(cairo, 0x14204a, 1.8);
}

// Without its lid: four flaps hang out over the edge.
void drawOpenGift(cairo_t* cairo) {
    // The dark inside comes first, then the front of the box, which covers its lower edge from 42
    // on.
    outline(cairo, {{16, 30}, {84, 30}, {90, 44}, {10, 44}});
    Gradient::down(28, 46).add(0, rgb(0x6a3a08)).add(1, rgb(0x2c1404)).use(cairo);
    cairo_fill(cairo);
    roundBox(cairo, 10, 42, 80, 56, 5);
    Gradient::across(10, 90).add(0, rgb(0xffa62c)).add(0.5, rgb(0xffd23a)).add(1, rgb(0xffe94a)).use(cairo);
    cairo_fill(cairo);
    // The side flap hinges on the corners of the opening, (10, 43) and (16, 30), and hangs out
    // past the square to -2. The right one mirrors it and reaches 102.
    outline(cairo, {{10, 43}, {16, 30}, {3, 22}, {-2, 36}});
    fill(cairo, 0xffb836);
    outline(cairo, {{90, 43}, {84, 30}, {97, 22}, {102, 36}});
    fill(cairo, 0xffe04a);
    cairo_rectangle(cairo, 41, 42, 18, 56);
    fill(cairo, 0xc42a78);
    // The front flap falls over the box and its ribbon, so the ribbon is drawn once more on it,
    // narrowing downwards with the flap.
    outline(cairo, {{10, 42}, {90, 42}, {86, 53}, {14, 53}});
    fill(cairo, 0xffd84a);
    outline(cairo, {{41, 42}, {59, 42}, {58, 53}, {42, 53}});
    fill(cairo, 0xe0408c);
}

// A flower that sleeps.
void drawBud(cairo_t* cairo) {
    cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
    cairo_move_to(cairo, 50, 98);
    cairo_curve_to(cairo, 48, 80, 52, 70, 50, 54);
    line(cairo, 0x4aa838, 5);
    // Side mirrors the leaf around the stalk at 50: the tips lie at 18 and 82.
    for (const double side : {-1.0, 1.0}) {
        cairo_move_to(cairo, 50, 90);
        cairo_curve_to(cairo, 50 + 6 * side, 70, 50 + 26 * side, 68, 50 + 32 * side, 72);
        cairo_curve_to(cairo, 50 + 26 * side, 88, 50 + 12 * side, 92, 50, 90);
        fill(cairo, 0x5cc048);
    }
    cairo_move_to(cairo, 50, 8);
    cairo_curve_to(cairo, 72, 26, 74, 50, 50, 60);
    cairo_curve_to(cairo, 26, 50, 28, 26, 50, 8);
    fill(cairo, 0xff8ec4);
    cairo_move_to(cairo, 50, 8);
    cairo_curve_to(cairo, 44, 28, 48, 44, 60, 54);
    line(cairo, 0xc43a80, 1.6, 0.6);
    // These come after the blossom and wrap its lower part, with their tips at 33 and 67.
    for (const double side : {-1.0, 1.0}) {
        cairo_move_to(cairo, 50, 64);
        cairo_curve_to(cairo, 50 + 22 * side, 60, 50 + 24 * side, 44, 50 + 17 * side, 30);
        cairo_curve_to(cairo, 50 + 12 * side, 46, 50 + 4 * side, 50, 50, 64);
        fill(cairo, 0x5cc048);
    }
}

// A lidded case of steel; open, one looks into it below the lid.
void drawToolCase(cairo_t* cairo, bool open) {
    // The upper edge of the box. Its height is reckoned from it, so that the box ends at 96
    // whether open or closed and doesn't jump when one picture replaces the other.
    const double edge = open ? 46 : 40;
    if (open) {
        outline(cairo, {{12, 8}, {88, 8}, {93, edge}, {7, edge}});
        fill(cairo, 0xf59a1c);
        // The lid's inside ends at the same edge as the lid itself, and the steel rim drawn later
        // covers that line.
        outline(cairo, {{17, 13}, {83, 13}, {87, edge}, {13, edge}});
        Gradient::down(13, edge).add(0, rgb(0x2a3048)).add(1, rgb(0x0c0e18)).use(cairo);
        cairo_fill(cairo);
    } else {
        roundBox(cairo, 30, 6, 40, 24, 9);
        line(cairo, 0x3a4050, 7);
        roundBox(cairo, 5, 20, 90, 26, 7);
        fill(cairo, 0xffc04a);
    }
    roundBox(cairo, 5, edge, 90, 96 - edge, 6);
    fill(cairo, 0xf59a1c);
    roundBox(cairo, 3, edge - 3, 94, 8, 3);
    fill(cairo, 0xc8d0e0);
    // Latches and sign belong to the closed case alone.
    if (open) return;
    for (const double x : {20.0, 68.0}) {
        roundBox(cairo, x, edge - 6, 12, 17, 3);
        fill(cairo, 0xffc41e);
    }
    sign(cairo, "🔧", 50, 71, 36);
}
void drawToolbox(cairo_t* cairo) { drawToolCase(cairo, false); }
void drawOpenToolbox(cairo_t* cairo) { drawToolCase(cairo, true); }

// Seen from slightly above, so that something may lie on it.
void drawPillow(cairo_t* cairo) {
    // The golden knobs come first, so that the cushion covers their inner parts and they seem sewn
    // to its corners.
    for (const Point& corner : {Point{4, 44}, {96, 44}, {7, 66}, {93, 66}}) {
        disc(cairo, corner.x, corner.y, 4);
        fill(cairo, 0xffc41e);
    }
    cairo_move_to(cairo, 5, 43);
    cairo_curve_to(cairo, 30, 34, 70, 34, 95, 43);
    cairo_curve_to(cairo, 91, 52, 92, 60, 94, 67);
    cairo_curve_to(cairo, 70, 76, 30, 76, 6, 67);
    cairo_curve_to(cairo, 8, 60, 9, 52, 5, 43);
    fill(cairo, 0xa8183c);
    // Darker at the back and lighter in front, so that the middle looks pressed in.
    oval(cairo, 50, 49, 80, 17);
    Gradient::down(40, 58).add(0, rgb(0x8a0c30)).add(1, rgb(0xe8406a)).use(cairo);
    cairo_fill(cairo);
    // The piping follows the front edge one unit above it, with the same curve.
    cairo_move_to(cairo, 6, 66);
    cairo_curve_to(cairo, 30, 75, 70, 75, 94, 66);
    line(cairo, 0xffc41e, 1.6);
}

void drawSoil(cairo_t* cairo) {
    cairo_move_to(cairo, 2, 62);
    cairo_curve_to(cairo, 8, 36, 30, 30, 50, 31);
    cairo_curve_to(cairo, 70, 30, 92, 36, 98, 62);
    cairo_curve_to(cairo, 92, 76, 8, 76, 2, 62);
    fill(cairo, 0x8a5026);
    oval(cairo, 50, 47, 62, 20);
    ink(cairo, rgb(0x4a240c), 0.55);
    cairo_fill(cairo);
    // The clods lie over the mound and its dark hollow, most of them along the front.
    for (const Point& clod :
         {Point{14, 60}, {28, 66}, {44, 69}, {62, 68}, {78, 64}, {88, 57}, {22, 51}, {79, 50}}) {
        oval(cairo, clod.x, clod.y, 10, 6);
        fill(cairo, 0xa8683a);
    }
}

// An ear stands on its stalk, from the foot of the sheaf.
void drawEar(cairo_t* cairo, double lean) {
    cairo_save(cairo);
    // The foot of the stalk becomes the origin, and the lean turns the ear around it. From here on
    // up is negative: the stalk ends at -84.
    cairo_translate(cairo, 50, 100);
    cairo_rotate(cairo, lean);
    cairo_move_to(cairo, 0, 0);
    cairo_line_to(cairo, 0, -84);
    line(cairo, 0xb98a1e, 3);
    for (int row = 0; row < 5; ++row) {
        for (const int side : {-1, 1}) {
            cairo_save(cairo);
            // Five pairs of grains, 9 apart, from -44 up to -80; the single one at -89 closes the
            // ear.
            cairo_translate(cairo, side * 5, -44 - row * 9);
            cairo_rotate(cairo, side * 0.5);
            oval(cairo, 0, 0, 9.5, 16);
            // Given in the grain's own coordinates after the move and turn, so that every grain is
            // shaded alike.
            Gradient::across(-5, 5)
                .add(0, rgb(0xffe27a))
                .add(0.5, rgb(0xf7b52c))
                .add(1, rgb(0xc77a14))
                .use(cairo);
            cairo_fill(cairo);
            cairo_restore(cairo);
        }
    }
    oval(cairo, 0, -89, 9, 16);
    fill(cairo, 0xfcc63e);
    cairo_restore(cairo);
}

void drawWheat(cairo_t* cairo) {
    // The upright ear comes last and stands before the two that lean by about 24 degrees to either
    // side. The red band then covers all three stalks.
    for (const double lean : {-0.42, 0.42, 0.0})
        drawEar(cairo, lean);
    roundBox(cairo, 40, 74, 20, 7, 3);
    fill(cairo, 0xd2452e);
}

// A carved pole with a face, in the colours of the savanna.
void drawTotem(cairo_t* cairo) {
    cairo_move_to(cairo, 24, 14);
    cairo_curve_to(cairo, 26, 2, 74, 2, 76, 14);
    cairo_line_to(cairo, 72, 92);
    cairo_curve_to(cairo, 62, 99, 38, 99, 28, 92);
    cairo_close_path(cairo);
    fill(cairo, 0xa85a24);
    // The ears at the sides begin at 26, a little inside the pole's edge, so that no gap shows.
    outline(cairo, {{8, 24}, {26, 30}, {26, 50}, {4, 44}});
    fill(cairo, 0x1ca89a);
    outline(cairo, {{92, 24}, {74, 30}, {74, 50}, {96, 44}});
    fill(cairo, 0x1ca89a);
    for (const double side : {-1.0, 1.0}) {
        oval(cairo, 50 + 12 * side, 34, 17, 14);
        fill(cairo, 0xfff2d0);
        disc(cairo, 50 + 12 * side, 35, 3.6);
        ink(cairo, rgb(0x2a1006));
        cairo_fill(cairo);
    }
    outline(cairo, {{50, 36}, {58, 58}, {42, 58}});
    fill(cairo, 0xffb02a);
    roundBox(cairo, 34, 64, 32, 15, 7);
    fill(cairo, 0x5a1a10);
    // Four teeth, at 38, 45, 52 and 59, with gaps of 2.5; the last ends at 63.5, within the mouth
    // that reaches to 66.
    for (double x = 38; x < 62; x += 7) {
        cairo_rectangle(cairo, x, 65.5, 4.5, 5);
        fill(cairo, 0xfff2d0);
    }
    for (const double y : {18.0, 86.0}) {
        // The pole narrows downwards, so the upper stripe runs from 25 to 75 and the lower from 29
        // to 71.
        cairo_move_to(cairo, y < 50 ? 25 : 29, y);
        cairo_curve_to(cairo, 40, y + 4, 60, y + 4, y < 50 ? 75 : 71, y);
        line(cairo, 0xe8303c, 5);
    }
}

// A new drawing needs a row here, as the functions can't be reached from outside this file in any
// other way.
constexpr Drawing kBonusDrawings[] = {
    {"•openchest", drawOpenChest}, {"•chestlid", drawChestLid},
    {"•chestbox", drawChestBox},   {"•barrel", drawBarrel},
    {"•can", drawWateringCan},     {"•clam", drawClam},
    {"•openclam", drawOpenClam},   {"•cartridge", drawCartridge},
    {"•door", drawTempleDoor},     {"•leftwing", drawLeftWing},
    {"•rightwing", drawRightWing}, {"•mirror", drawWingMirror},
    {"•dollhead", drawDollHead},   {"•dollbody", drawDollBody},
    {"•opengift", drawOpenGift},   {"•bud", drawBud},
    {"•wreck", drawWreck},         {"•wrongbody", drawWrongBody},
    {"•toolbox", drawToolbox},     {"•opentoolbox", drawOpenToolbox},
    {"•pillow", drawPillow},       {"•soil", drawSoil},
    {"•totem", drawTotem},         {"•wheat", drawWheat},
};

}  // namespace

// A view of a constant table, which stays valid as long as the program runs.
std::span<const Drawing> bonusDrawings() { return kBonusDrawings; }

}  // namespace sample

/*
 * Paints named signs as vector pictures, so that a name gives a finished image instead of a file
 * to load. drawnSign looks the name up in the table kDrawings, then among the bonus drawings, and
 * runs the function it finds on a new surface scaled so that 100 units span the picture. The
 * functions paint from back to front with plain cairo calls and the shared stroke helpers, so the
 * order of their steps decides what covers what. Some leave a clip, a mirrored axis or a line
 * style behind, which works because each call of drawnSign makes its own surface and canvas.
 */
#include "Drawings.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "BonusDrawings.h"
#include "Strokes.h"

namespace sample {

using namespace paint;
using namespace strokes;

namespace {

constexpr int kPixels = 256;   // as wide and high as the set's pictures
constexpr double kSize = 100;  // what the drawings below measure

// A cut stone seen from above: each facet is as bright as it looks towards the light.
void drawGem(cairo_t* cairo, const std::vector<Point>& rim, unsigned color) {
    const Ink body = rgb(color);
    constexpr double kSteps[] = {1, 0.78, 0.52};
    // Corner i pulled towards the centre: x 98 at share 0.52 becomes 50 + 48 * 0.52 = 74.96. The
    // modulo lets the last facet ask for corner i + 1 and get the first one, which closes the
    // ring.
    const auto at = [&](size_t i, double share) {
        const Point& point = rim[i % rim.size()];
        return Point{50 + (point.x - 50) * share, 50 + (point.y - 50) * share};
    };
    for (size_t step = 0; step + 1 < std::size(kSteps); ++step) {
        for (size_t i = 0; i < rim.size(); ++i) {
            const Point a = at(i, 1), b = at(i + 1, 1);
            // The direction from the centre to the middle of this rim edge. With y growing
            // downwards, -108 degrees is up and a little to the left, and there the cosine below
            // is 1.
            const double towards = std::atan2((a.y + b.y) / 2 - 50, (a.x + b.x) / 2 - 50);
            // The inner ring gets the opposite sign and less strength, as if it sloped the other
            // way. In the ruby, edge 6 faces -108 degrees: its outer facet has light 1 and is
            // lightened by 0.62, its inner one has -0.6 and is darkened by 0.33.
            const double light = std::cos(towards + kTau * 0.3) * (step ? -0.6 : 1);
            outline(cairo, {at(i, kSteps[step]), at(i + 1, kSteps[step]), at(i + 1, kSteps[step + 1]),
                            at(i, kSteps[step + 1])});
            const Ink facet = light > 0 ? lighter(body, 0.62 * light) : darker(body, -0.55 * light);
            ink(cairo, facet);
            // The path is kept so that the stroke below can trace the same facet with a slightly
            // lighter edge.
            cairo_fill_preserve(cairo);
            ink(cairo, lighter(facet, 0.25));
            cairo_set_line_width(cairo, 0.7);
            cairo_stroke(cairo);
        }
    }
    // The table uses the same corners as the inner edge of the second ring, so no gap shows
    // between them.
    std::vector<Point> table;
    for (size_t i = 0; i < rim.size(); ++i)
        table.push_back(at(i, kSteps[2]));
    outline(cairo, table);
    Gradient::down(30, 75).add(0, lighter(body, 0.75)).add(0.5, lighter(body, 0.2)).add(1, body).use(cairo);
    cairo_fill(cairo);
    star(cairo, 31, 24, 11, 2, 4);
    ink(cairo, kWhite, 0.95);
    cairo_fill(cairo);
}

void drawRuby(cairo_t* cairo) {
    std::vector<Point> rim;
    // The half step turns the ten corners so that an edge, not a corner, faces right, and the
    // edges' middles fall on multiples of 36 degrees.
    for (int i = 0; i < 10; ++i)
        rim.push_back({50 + 48 * std::cos(kTau * (i + 0.5) / 10), 50 + 48 * std::sin(kTau * (i + 0.5) / 10)});
    drawGem(cairo, rim, 0xe0143c);
}

void drawEmerald(cairo_t* cairo) {
    drawGem(cairo, {{28, 3}, {72, 3}, {88, 19}, {88, 81}, {72, 97}, {28, 97}, {12, 81}, {12, 19}}, 0x0fae5c);
}

// x is the middle of the tower, top the tip of its dome, and the wall always ends at y 96. The
// dome takes 1.25 widths in height: with top 6 and width 36 the shoulder lies at 6 + 45 = 51.
void drawOnionTower(cairo_t* cairo, double x, double top, double width, unsigned dome, unsigned stripe) {
    const double half = width / 2, shoulder = top + width * 1.25;
    cairo_rectangle(cairo, x - half * 0.72, shoulder - 1, half * 1.44, 97 - shoulder);
    fill(cairo, 0xd8503c);
    // Windows every 17 units as long as they start above y 90. A shoulder at 51 gives windows at
    // 55, 72 and 89.
    for (double y = shoulder + 4; y < 90; y += 17) {
        roundBox(cairo, x - half * 0.26, y, half * 0.52, 10, half * 0.26);
        ink(cairo, rgb(0x5a1430));
        cairo_fill(cairo);
    }
    // This band runs from shoulder - 3 to shoulder + 1.5 and so covers the joint: the wall starts
    // at shoulder - 1 and the dome ends at shoulder - 3.
    cairo_rectangle(cairo, x - half * 0.86, shoulder - 3, half * 1.72, 4.5);
    fill(cairo, 0xfff0d0);
    cairo_save(cairo);
    cairo_move_to(cairo, x - half * 0.62, shoulder - 3);
    cairo_curve_to(cairo, x - half * 1.75, shoulder - width * 0.5, x - half * 0.4, top + width * 0.35, x,
                   top);
    cairo_curve_to(cairo, x + half * 0.4, top + width * 0.35, x + half * 1.75, shoulder - width * 0.5,
                   x + half * 0.62, shoulder - 3);
    cairo_close_path(cairo);
    // The dome's outline becomes the clip, so the stripes and the shading can be painted roughly
    // and still end at its edge. The control points reach 1.75 halves to each side, so the box
    // below, two halves to each side, covers the whole dome.
    cairo_clip(cairo);
    cairo_rectangle(cairo, x - width, top, 2 * width, shoulder - top);
    fill(cairo, dome);
    // The stripes sink by 0.8 widths from left to right. They therefore start a full width above
    // the tip, or the upper right of the dome would stay bare.
    for (double y = top - width; y < shoulder; y += width * 0.42) {
        cairo_move_to(cairo, x - width, y);
        cairo_curve_to(cairo, x - half * 0.4, y + width * 0.5, x + half * 0.4, y + width * 0.7, x + width,
                       y + width * 0.8);
        line(cairo, stripe, width * 0.16);
    }
    Gradient::across(x - half, x + half)
        .add(0, kBlack, 0.2)
        .add(0.35, kWhite, 0.35)
        .add(0.6, kWhite, 0)
        .add(1, kBlack, 0.35)
        .use(cairo);
    cairo_paint(cairo);
    // The clip has to go before the ball is drawn, because half of the ball stands above the tip.
    cairo_restore(cairo);
    disc(cairo, x, top, 2.4);
    fill(cairo, 0xffc21a);
}

void drawOnionDomes(cairo_t* cairo) {
    drawOnionTower(cairo, 20, 32, 27, 0x20a86a, 0xffe27a);
    drawOnionTower(cairo, 80, 32, 27, 0x2a7ae0, 0xffffff);
    // The middle tower comes last to stand in front of the other two. The door then covers its
    // windows at 72 and 89.
    drawOnionTower(cairo, 50, 6, 36, 0xf0b020, 0xe0343c);
    roundBox(cairo, 39, 70, 22, 32, 10);
    fill(cairo, 0x4a1028);
}

// Fills everything from a wavy line near y down to the bottom of the picture. shift moves the
// crests sideways and should lie between 0 and 20, the length of one wave, so that the first curve
// ends inside the picture.
void drawWave(cairo_t* cairo, double y, double shift, unsigned color) {
    cairo_move_to(cairo, 0, 100);
    cairo_line_to(cairo, 0, y + 4);
    // Starts one wave early and goes on until a curve ends at 100 or beyond. With shift 9 the
    // curves end at 9, 29 and so on up to 109, and the part beyond the edge is lost.
    for (double x = -20 + shift; x < 100; x += 20)
        cairo_curve_to(cairo, x + 7, y + 8, x + 12, y - 7, x + 20, y + 4);
    cairo_line_to(cairo, 100, 100);
    cairo_close_path(cairo);
    fill(cairo, color);
}

// x is the middle and y the upper edge. The right side swells out to 0.62 widths while the left
// side curves inwards, so the sail looks filled by wind from the left. The yard is drawn last to
// hide the straight upper edge.
void drawSail(cairo_t* cairo, double x, double y, double width, double height) {
    cairo_move_to(cairo, x - width * 0.44, y);
    cairo_line_to(cairo, x + width * 0.44, y);
    cairo_curve_to(cairo, x + width * 0.62, y + height * 0.5, x + width * 0.6, y + height * 0.8,
                   x + width * 0.5, y + height);
    cairo_curve_to(cairo, x + width * 0.2, y + height * 0.84, x - width * 0.2, y + height * 0.84,
                   x - width * 0.5, y + height);
    cairo_curve_to(cairo, x - width * 0.34, y + height * 0.7, x - width * 0.34, y + height * 0.4,
                   x - width * 0.44, y);
    fill(cairo, 0xf6e6c4);
    roundBox(cairo, x - width * 0.52, y - 1.5, width * 1.04, 2.6, 1.3);
    fill(cairo, 0x7a4420);
}

void drawGalleon(cairo_t* cairo) {
    // The masts come first: their feet, at y 66 and 76, later vanish behind the hull, whose deck
    // lies at 65.
    for (const double x : {22.0, 50.0, 77.0}) {
        cairo_rectangle(cairo, x - 1.2, x == 50 ? 4 : 14, 2.4, 62);
        fill(cairo, 0x8a5024);
    }
    cairo_move_to(cairo, 51, 4);
    cairo_curve_to(cairo, 58, 1, 62, 8, 70, 5);
    cairo_line_to(cairo, 70, 14);
    cairo_curve_to(cairo, 62, 17, 58, 10, 51, 13);
    fill(cairo, 0xd01c34);
    drawSail(cairo, 22, 20, 22, 17);
    drawSail(cairo, 22, 39, 25, 20);
    drawSail(cairo, 77, 20, 22, 17);
    drawSail(cairo, 77, 39, 25, 20);
    // The middle sails are wider and overlap those beside them, so they are drawn after them.
    drawSail(cairo, 50, 16, 28, 17);
    drawSail(cairo, 50, 35, 33, 26);
    sign(cairo, "☠️", 50, 46, 15);
    // The hull, high at the stern.
    cairo_move_to(cairo, 2, 56);
    cairo_line_to(cairo, 15, 57);
    cairo_line_to(cairo, 19, 65);
    cairo_line_to(cairo, 78, 65);
    cairo_line_to(cairo, 84, 58);
    cairo_line_to(cairo, 99, 54);
    cairo_curve_to(cairo, 94, 76, 86, 90, 76, 94);
    cairo_line_to(cairo, 20, 94);
    cairo_curve_to(cairo, 10, 88, 5, 74, 2, 56);
    fill(cairo, 0x9a5224);
    // The hull narrows downwards, so the lower rail is shorter. The portholes at y 76 sit between
    // the two.
    for (const double y : {70.0, 82.0}) {
        cairo_move_to(cairo, y == 70 ? 6 : 11, y);
        cairo_line_to(cairo, y == 70 ? 92 : 86, y);
        line(cairo, 0xffc840, 2);
    }
    for (double x = 22; x < 82; x += 13.5) {
        disc(cairo, x, 76, 3.4);
        ink(cairo, rgb(0x2a1030));
        cairo_fill(cairo);
    }
    cairo_save(cairo);
    // The waves would fill the full width. The clip keeps the sea to x 4 to 96 and below y 80, and
    // is taken off again afterwards.
    cairo_rectangle(cairo, 4, 80, 92, 20);
    cairo_clip(cairo);
    drawWave(cairo, 88, 0, 0x28a8e8);
    drawWave(cairo, 93, 9, 0x1878c8);
    cairo_restore(cairo);
}

void drawTreasureMap(cairo_t* cairo) {
    cairo_move_to(cairo, 6, 14);
    cairo_curve_to(cairo, 30, 20, 60, 6, 94, 13);
    cairo_curve_to(cairo, 90, 34, 97, 62, 93, 87);
    cairo_curve_to(cairo, 64, 80, 36, 95, 7, 87);
    cairo_curve_to(cairo, 11, 62, 3, 40, 6, 14);
    fill(cairo, 0xf0cc88);
    oval(cairo, 7.5, 50, 8, 76);
    fill(cairo, 0xcf9a50);
    oval(cairo, 92.5, 50, 8, 76);
    fill(cairo, 0xcf9a50);
    cairo_move_to(cairo, 22, 62);
    cairo_curve_to(cairo, 16, 44, 34, 30, 50, 34);
    cairo_curve_to(cairo, 72, 26, 88, 44, 80, 62);
    cairo_curve_to(cairo, 76, 78, 46, 78, 38, 72);
    cairo_curve_to(cairo, 30, 76, 24, 70, 22, 62);
    fill(cairo, 0x6ab04a);
    const double dashes[] = {5, 4};
    // Dashes of 5 with gaps of 4 for the trail. The setting stays in the context, so it is
    // switched off below, or the cross would be dashed too.
    cairo_set_dash(cairo, dashes, 2, 0);
    cairo_move_to(cairo, 30, 62);
    cairo_curve_to(cairo, 40, 44, 48, 70, 62, 52);
    line(cairo, 0x6a2c10, 3);
    cairo_set_dash(cairo, nullptr, 0, 0);
    cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
    // Both strokes go into one path and cross at (68, 44).
    for (const double side : {-1.0, 1.0}) {
        cairo_move_to(cairo, 68 - 8 * side, 36);
        cairo_line_to(cairo, 68 + 8 * side, 52);
    }
    line(cairo, 0xe01028, 6);
    sign(cairo, "🌴", 34, 42, 22);
}

void drawPyramid(cairo_t* cairo) {
    oval(cairo, 50, 86, 98, 18);
    fill(cairo, 0xe0a850);
    outline(cairo, {{46, 8}, {64, 90}, {3, 84}});
    fill(cairo, 0xffcf58);
    outline(cairo, {{46, 8}, {97, 80}, {64, 90}});
    fill(cairo, 0xb06a24);
    // Each course of stones is the base line shrunk towards the tip (46, 8). Row 7 would be the
    // base itself, so the loop stops at 6.
    for (int row = 1; row < 7; ++row) {
        const double share = row / 7.0;
        const auto down = [&](double x, double y) {
            return Point{46 + (x - 46) * share, 8 + (y - 8) * share};
        };
        const Point left = down(3, 84), edge = down(64, 90), right = down(97, 80);
        cairo_move_to(cairo, left.x, left.y);
        cairo_line_to(cairo, edge.x, edge.y);
        cairo_line_to(cairo, right.x, right.y);
        line(cairo, 0x8a4a10, 1.4, 0.6);
    }
    // The bright cap ends at a share of about 0.27. It covers the line of row 1, at 0.14, and
    // stops just short of row 2, at 0.29.
    outline(cairo, {{46, 8}, {50.9, 30.4}, {34.3, 28.7}});
    fill(cairo, 0xfff6b0);
    outline(cairo, {{46, 8}, {59.9, 27.6}, {50.9, 30.4}});
    fill(cairo, 0xf0a81c);
}

void drawSheriff(cairo_t* cairo) {
    star(cairo, 50, 60, 39, 21, 6);
    cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
    fill(cairo, 0xffc020);
    for (int i = 0; i < 6; ++i) {
        // The quarter turn puts the first ball at the top, at (50, 22), where the crown of the hat
        // later covers it.
        const double angle = kTau * i / 6 - kTau / 4;
        disc(cairo, 50 + 38 * std::cos(angle), 60 + 38 * std::sin(angle), 5);
        fill(cairo, 0xffd850);
    }
    star(cairo, 50, 60, 28, 15, 6);
    line(cairo, 0xa85a08, 1.8, 0.8);
    star(cairo, 50, 64, 12, 5, 5);
    fill(cairo, 0xb8660c);
    // The hat.
    cairo_move_to(cairo, 2, 27);
    cairo_curve_to(cairo, 10, 44, 90, 44, 98, 27);
    cairo_curve_to(cairo, 88, 34, 76, 33, 70, 31);
    cairo_line_to(cairo, 30, 31);
    cairo_curve_to(cairo, 24, 33, 12, 34, 2, 27);
    fill(cairo, 0x9a5a2c);
    cairo_move_to(cairo, 28, 33);
    cairo_curve_to(cairo, 30, 6, 38, 0, 50, 7);
    cairo_curve_to(cairo, 62, 0, 70, 6, 72, 33);
    cairo_curve_to(cairo, 60, 37, 40, 37, 28, 33);
    fill(cairo, 0xb46e38);
    cairo_move_to(cairo, 28.5, 29);
    cairo_curve_to(cairo, 40, 33, 60, 33, 71.5, 29);
    line(cairo, 0x4a2010, 5);
}

void drawCastle(cairo_t* cairo) {
    disc(cairo, 50, 44, 43);
    Gradient::round(42, 34, 5, 48).add(0, rgb(0xfff8d8)).add(1, rgb(0xf0b860)).use(cairo);
    cairo_fill(cairo);
    // x is the middle of the tower and top is where its wall ends. The roof rises 1.35 widths
    // above that: the middle tower has top 26 and width 17, so its tip is at about y 3.
    struct Tower {
        double x, top, width;
    };
    cairo_rectangle(cairo, 16, 62, 68, 34);
    fill(cairo, 0x3a2450);
    // Listed from the outside inwards, because each later tower overlaps the one before it.
    for (const Tower& tower : {Tower{20, 48, 17}, {80, 48, 17}, {36, 36, 14}, {64, 36, 14}, {50, 26, 17}}) {
        cairo_rectangle(cairo, tower.x - tower.width / 2, tower.top, tower.width, 97 - tower.top);
        Gradient::across(tower.x - tower.width / 2, tower.x + tower.width / 2)
            .add(0, rgb(0x5a3c78))
            .add(1, rgb(0x1c1030))
            .use(cairo);
        cairo_fill(cairo);
        const double roof = tower.width * 0.72;
        outline(cairo, {{tower.x, tower.top - tower.width * 1.35},
                        {tower.x + roof, tower.top + 1},
                        {tower.x - roof, tower.top + 1}});
        fill(cairo, 0x8a1034);
        // The middle tower gets windows at 32, 49, 66 and 83. The gate, drawn after the loop,
        // covers the last one.
        for (double y = tower.top + 6; y < 84; y += 17) {
            roundBox(cairo, tower.x - 2.4, y, 4.8, 8, 2.4);
            ink(cairo, rgb(0xffd83c));
            cairo_fill(cairo);
        }
    }
    roundBox(cairo, 42, 78, 16, 24, 8);
    ink(cairo, rgb(0xff9a20));
    cairo_fill(cairo);
}

void drawNorthernLights(cairo_t* cairo) {
    disc(cairo, 50, 50, 48);
    cairo_save(cairo);
    // Clipping uses up the disc's path, and everything up to the restore stays within the round
    // picture.
    cairo_clip(cairo);
    Gradient::down(0, 100).add(0, rgb(0x0c1450)).add(1, rgb(0x2a5a9a)).use(cairo);
    cairo_paint(cairo);
    constexpr unsigned kCurtains[] = {0x8a4cff, 0x20e0c0, 0x58ff90};
    for (int i = 0; i < 3; ++i) {
        // Each curtain is made of 100 upright strips, each with its own gradient, because the foot
        // moves from strip to strip. At x 0 the first curtain has its foot at 44 and reaches up to
        // 2.
        for (double x = 0; x < 100; x += 1) {
            const double foot = 44 + 11 * i + 9 * std::sin(x * 0.085 + 1.9 * i);
            // Strips are one unit apart but 1.1 wide. The overlap keeps thin gaps from showing
            // where their edges fall between pixels.
            cairo_rectangle(cairo, x, foot - 42, 1.1, 42);
            const Ink color = rgb(kCurtains[i]);
            // Swings between 0.32 and 0.92, which gives the curtains their folds and stays a valid
            // opacity.
            const double strength = 0.62 + 0.3 * std::sin(x * 0.5 + i);
            Gradient::down(foot - 42, foot)
                .add(0, color, 0)
                .add(0.85, color, strength)
                .add(1, lighter(color, 0.5), strength * 0.5)
                .use(cairo);
            cairo_fill(cairo);
        }
    }
    for (const Point& place : {Point{20, 26}, {36, 12}, {64, 10}, {82, 30}, {50, 22}}) {
        star(cairo, place.x, place.y, 3.4, 0.8, 4);
        ink(cairo, kWhite);
        cairo_fill(cairo);
    }
    // The snow runs past the picture on three sides, so that only its ridge is seen as an edge.
    outline(cairo, {{-5, 92}, {22, 62}, {40, 82}, {66, 56}, {105, 96}, {105, 110}, {-5, 110}});
    fill(cairo, 0xd8ecff);
    outline(cairo, {{66, 56}, {105, 96}, {80, 96}, {70, 78}});
    ink(cairo, rgb(0x6a94c8), 0.7);
    cairo_fill(cairo);
    cairo_restore(cairo);
    // Drawn without the clip: the ring covers radius 46 to 49 and so hides the clipped edge at 48.
    disc(cairo, 50, 50, 47.5);
    line(cairo, 0xbfe8ff, 3);
}

void drawGargoyle(cairo_t* cairo) {
    for (const double side : {-1.0, 1.0}) {
        // Measures x from the middle line, so one set of numbers draws both halves: x(49) is 1 on
        // the left and 99 on the right.
        const auto x = [&](double from) { return 50 + side * from; };
        // Wing, horn and ear.
        cairo_move_to(cairo, x(16), 70);
        cairo_curve_to(cairo, x(24), 30, x(36), 16, x(49), 12);
        cairo_curve_to(cairo, x(46), 30, x(50), 44, x(48), 62);
        cairo_curve_to(cairo, x(42), 56, x(38), 60, x(38), 74);
        cairo_curve_to(cairo, x(32), 66, x(27), 72, x(26), 86);
        cairo_line_to(cairo, x(14), 84);
        fill(cairo, 0x6a6488);
        cairo_move_to(cairo, x(20), 52);
        cairo_line_to(cairo, x(46), 20);
        line(cairo, 0x3c3858, 1.6, 0.7);
        cairo_move_to(cairo, x(8), 27);
        cairo_curve_to(cairo, x(12), 14, x(20), 12, x(20), 1);
        cairo_curve_to(cairo, x(30), 12, x(27), 26, x(20), 33);
        fill(cairo, 0xe8dcc0);
    }
    // The head comes after both wings and horns and covers their inner ends.
    cairo_move_to(cairo, 24, 38);
    cairo_curve_to(cairo, 26, 14, 74, 14, 76, 38);
    cairo_curve_to(cairo, 82, 62, 70, 72, 66, 84);
    cairo_curve_to(cairo, 58, 98, 42, 98, 34, 84);
    cairo_curve_to(cairo, 30, 72, 18, 62, 24, 38);
    fill(cairo, 0x9c98b4);
    for (const double side : {-1.0, 1.0}) {
        const auto x = [&](double from) { return 50 + side * from; };
        outline(cairo, {{x(5), 47}, {x(22), 37}, {x(21), 50}, {x(10), 54}});
        Gradient::round(x(13), 47, 0, 10).add(0, rgb(0xfff0a0)).add(1, rgb(0xff3010)).use(cairo);
        cairo_fill(cairo);
        cairo_move_to(cairo, x(3), 44);
        cairo_line_to(cairo, x(24), 32);
        line(cairo, 0x4c4868, 5);
    }
    oval(cairo, 50, 61, 17, 12);
    fill(cairo, 0x807c9c);
    cairo_move_to(cairo, 32, 71);
    cairo_curve_to(cairo, 42, 78, 58, 78, 68, 71);
    cairo_curve_to(cairo, 64, 90, 36, 90, 32, 71);
    ink(cairo, rgb(0x3a1030));
    cairo_fill(cairo);
    for (const double x : {38.0, 62.0}) {
        outline(cairo, {{x - 4, 74}, {x + 4, 74}, {x, 85}});
        ink(cairo, kWhite);
        cairo_fill(cairo);
    }
}

void drawChest(cairo_t* cairo) {
    cairo_move_to(cairo, 5, 46);
    cairo_curve_to(cairo, 5, 14, 20, 10, 30, 10);
    cairo_line_to(cairo, 70, 10);
    cairo_curve_to(cairo, 80, 10, 95, 14, 95, 46);
    cairo_close_path(cairo);
    fill(cairo, 0xb8682c);
    roundBox(cairo, 5, 46, 90, 44, 5);
    fill(cairo, 0x94501f);
    for (const double y : {24.0, 34.0, 60.0, 74.0}) {
        cairo_move_to(cairo, 7, y);
        cairo_line_to(cairo, 93, y);
        line(cairo, 0x4a2008, 1.2, 0.55);
    }
    for (const double x : {14.0, 76.0}) {
        roundBox(cairo, x, 11, 10, 79, 2);
        fill(cairo, 0xffc42c);
    }
    // The band spans y 42 to 51 and hides the joint of lid and box at 46. It has to follow the
    // straps, and the lock has to follow it.
    roundBox(cairo, 3, 42, 94, 9, 3);
    fill(cairo, 0xffc42c);
    roundBox(cairo, 39, 38, 22, 27, 6);
    fill(cairo, 0xffd860);
    // The colour stays set after a fill, so the round hole and the slot below share it.
    ink(cairo, rgb(0x4a2008));
    disc(cairo, 50, 49, 4);
    cairo_fill(cairo);
    outline(cairo, {{48, 49}, {52, 49}, {54, 60}, {46, 60}});
    cairo_fill(cairo);
}

void drawBomb(cairo_t* cairo) {
    cairo_move_to(cairo, 62, 26);
    cairo_curve_to(cairo, 68, 8, 80, 10, 84, 18);
    cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
    line(cairo, 0xd8b070, 5);
    disc(cairo, 44, 60, 38);
    Gradient::round(30, 42, 2, 56)
        .add(0, rgb(0x9aa4c8))
        .add(0.25, rgb(0x4a4e70))
        .add(1, rgb(0x12101e))
        .use(cairo);
    cairo_fill(cairo);
    cairo_save(cairo);
    // The collar is drawn around its own middle, then moved to (62, 28) and turned by about 29
    // degrees. It covers the start of the fuse, and the restore puts the axes back for what
    // follows.
    cairo_translate(cairo, 62, 28);
    cairo_rotate(cairo, 0.5);
    roundBox(cairo, -11, -6, 22, 13, 3);
    fill(cairo, 0x5a5e80);
    cairo_restore(cairo);
    oval(cairo, 28, 44, 13, 9);
    ink(cairo, kWhite, 0.75);
    cairo_fill(cairo);
    star(cairo, 86, 18, 14, 6, 8);
    fill(cairo, 0xff8a10);
    star(cairo, 86, 18, 8, 4, 8);
    ink(cairo, rgb(0xfff6a0));
    cairo_fill(cairo);
}

void drawWaves(cairo_t* cairo) {
    // Box and oval form one clip. Below y 72 only the oval counts, so the water ends in a round
    // bottom at y 95. The clip is never removed, so nothing can be drawn outside it afterwards.
    cairo_rectangle(cairo, 0, 60, 100, 12);
    oval(cairo, 50, 72, 100, 46);
    cairo_clip(cairo);
    drawWave(cairo, 72, 0, 0x58c8f4);
    drawWave(cairo, 79, 10, 0x2c98e0);
    drawWave(cairo, 87, 3, 0x1864b4);
}

// The set has a wolf's head only: a grey dog runs with it, through dust.
void drawRunningWolf(cairo_t* cairo) {
    for (const Point& puff : {Point{93, 88}, {84, 91}, {75, 93}, {97, 80}}) {
        // The puffs shrink with distance: radius 6.5 at x 75, but 4.3 at x 97.
        disc(cairo, puff.x, puff.y, 6.5 - (puff.x - 75) * 0.1);
        ink(cairo, rgb(0xd8e0f8), 0.75);
        cairo_fill(cairo);
    }
    cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
    for (const double y : {34.0, 50.0, 66.0}) {
        cairo_move_to(cairo, y == 50 ? 82 : 86, y);
        cairo_line_to(cairo, 99, y);
        line(cairo, 0xe4ecff, 2.4, 0.8);
    }
    // The dog is drawn into a group of its own, because its shape is needed three times: once as
    // the picture and twice as a mask.
    cairo_push_group(cairo);
    sign(cairo, "🐕", 50, 57, 76);
    cairo_pattern_t* dog = cairo_pop_group(cairo);
    cairo_set_source(cairo, dog);
    cairo_paint(cairo);
    cairo_set_operator(cairo, CAIRO_OPERATOR_HSL_COLOR);  // its light and shade stay
    ink(cairo, rgb(0x8890a4), 1);
    // Masking with the dog's own opacity recolours the dog alone and leaves the dust and the lines
    // behind it as they are.
    cairo_mask(cairo, dog);
    // Back to normal painting, or the dark tone and the wolf's head would only change the colours
    // below them.
    cairo_set_operator(cairo, CAIRO_OPERATOR_OVER);
    ink(cairo, rgb(0x3c4258), 0.3);
    cairo_mask(cairo, dog);
    // cairo_pop_group handed the pattern over to this function, which therefore has to release it.
    cairo_pattern_destroy(dog);
    sign(cairo, "🐺", 27, 40, 50);
}

// As the set has it, but looking to the other side.
void drawRabbit(cairo_t* cairo) {
    // Together these two calls turn x into 100 - x. In the other order the rabbit would land left
    // of the picture.
    cairo_translate(cairo, kSize, 0);
    cairo_scale(cairo, -1, 1);
    sign(cairo, "🐇", 50, 50, 98);
}

// A magician looks out of his hat.
void drawWizard(cairo_t* cairo) {
    outline(cairo, {{27, 68}, {73, 68}, {69, 98}, {31, 98}});
    Gradient::across(27, 73)
        .add(0, rgb(0x3c3858))
        .add(0.3, rgb(0x6c6890))
        .add(0.6, rgb(0x2c2844))
        .add(1, rgb(0x14101f))
        .use(cairo);
    cairo_fill(cairo);
    outline(cairo, {{27.5, 75}, {72.5, 75}, {71.5, 83}, {28.5, 83}});
    fill(cairo, 0xe0204c);
    oval(cairo, 50, 67, 66, 15);
    fill(cairo, 0x5a5680);
    oval(cairo, 50, 66, 50, 9);
    ink(cairo, rgb(0x0c0818));
    cairo_fill(cairo);
    cairo_save(cairo);
    // The clip is all above y 66 plus the hat's opening, which dips to 70.5 in the middle. The
    // magician is thus cut along the front edge of the opening and seems to stand inside.
    cairo_rectangle(cairo, 0, 0, 100, 66);
    oval(cairo, 50, 66, 50, 9);
    cairo_clip(cairo);
    sign(cairo, "🧙", 52, 37, 68);
    cairo_restore(cairo);
}

void drawSnowball(cairo_t* cairo) {
    disc(cairo, 50, 50, 49);
    Gradient::round(36, 30, 4, 66)
        .add(0, kWhite)
        .add(0.5, rgb(0xe2f2ff))
        .add(0.85, rgb(0x9cc4ee))
        .add(1, rgb(0x6a98d0))
        .use(cairo);
    cairo_fill(cairo);
    for (const Point& lump : {Point{34, 62}, {64, 34}, {60, 72}, {28, 36}, {78, 56}}) {
        // With y growing downwards, the angles 0.4 to 2.6 run along the lower side of each lump,
        // like a shadow.
        cairo_arc(cairo, lump.x, lump.y, 8, 0.4, 2.6);
        line(cairo, 0x8ab4e4, 3, 0.6);
    }
    oval(cairo, 34, 24, 26, 14);
    ink(cairo, kWhite, 0.9);
    cairo_fill(cairo);
}

// A queen looks over the wall of her temple.
void drawQueen(cairo_t* cairo) {
    sign(cairo, "👸🏾", 50, 38, 74);
    // The wall is drawn over the queen and hides her lower part.
    roundBox(cairo, 4, 70, 92, 28, 3);
    fill(cairo, 0xe0b468);
    roundBox(cairo, 0, 66, 100, 8, 3);
    fill(cairo, 0xf6d890);
    constexpr unsigned kTiles[] = {0x1c78c8, 0xd83a2c, 0x18a090};
    for (int i = 0; i < 9; ++i) {
        // Nine tiles of width 8 go from x 8 to 92, which leaves 4 units free at both ends of the
        // wall.
        const double x = 8 + 9.5 * i;
        outline(cairo, {{x, 92}, {x + 4, 79}, {x + 8, 92}});
        fill(cairo, kTiles[i % 3]);
    }
}

void drawEmptyBattery(cairo_t* cairo) {
    // Cap and body go into one path, so that a single fill and a single line serve both.
    roundBox(cairo, 36, 2, 28, 8, 3);
    roundBox(cairo, 20, 12, 60, 86, 12);
    ink(cairo, kBlack, 0.5);
    cairo_fill_preserve(cairo);
    line(cairo, 0x8af0b8, 3, 0.6);
}

// The bullet is part of each name, and a lookup has to match the whole name exactly.
constexpr Drawing kDrawings[] = {
    {"•ruby", drawRuby},         {"•emerald", drawEmerald},      {"•domes", drawOnionDomes},
    {"•galleon", drawGalleon},   {"•map", drawTreasureMap},      {"•pyramid", drawPyramid},
    {"•sheriff", drawSheriff},   {"•castle", drawCastle},        {"•lights", drawNorthernLights},
    {"•gargoyle", drawGargoyle}, {"•chest", drawChest},          {"•bomb", drawBomb},
    {"•waves", drawWaves},       {"•wolf", drawRunningWolf},     {"•rabbit", drawRabbit},
    {"•wizard", drawWizard},     {"•battery", drawEmptyBattery}, {"•snowball", drawSnowball},
    {"•queen", drawQueen},
};

}  // namespace

// Returns a null picture for a name in neither table, so callers have to check. Nothing is kept
// between calls: asking twice paints twice.
Picture drawnSign(const std::string& name) {
    // The result points into the table behind the span, so that table has to outlive the span
    // itself.
    const auto find = [&name](std::span<const Drawing> all) -> const Drawing* {
        const auto known = std::find_if(all.begin(), all.end(),
                                        [&name](const Drawing& drawing) { return drawing.name == name; });
        return known == all.end() ? nullptr : &*known;
    };
    const Drawing* drawing = find(kDrawings);
    // Asked second, so a bonus drawing cannot replace one of the same name from the table above.
    if (!drawing) drawing = find(bonusDrawings());
    if (!drawing) return nullptr;
    // A new ARGB surface starts fully transparent, so whatever a drawing leaves unpainted lets the
    // background through.
    const Picture picture{cairo_image_surface_create(CAIRO_FORMAT_ARGB32, kPixels, kPixels),
                          cairo_surface_destroy};
    const Canvas cairo(picture);
    // kSize is a double, which makes the factor 2.56. With two integers the division would give 2
    // and the drawing would not fill the picture.
    cairo_scale(cairo, kPixels / kSize, kPixels / kSize);
    drawing->draw(cairo);
    return picture;
}

}  // namespace sample

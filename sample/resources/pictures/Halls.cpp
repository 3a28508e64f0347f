/*
 * Paints two backdrops with cairo, each from back to front, so the order of the calls decides what
 * covers what. The boulevard's town is first drawn into a picture of its own, because it is needed
 * twice: upright, and flipped as the reflection in the street. The theatre goes straight onto the
 * caller's canvas: wall, floor, machine, cloth and coins. Several helpers hand on cairo's current
 * path, so one sets an outline and the next fills, strokes or follows it. Chance comes from fixed
 * seeds, so the scene doesn't change from run to run.
 */
#include "Halls.h"

#include <cmath>
#include <memory>
#include <random>

#include "Landscapes.h"
#include "Layers.h"
#include "motion/Props.h"

namespace sample {

using namespace paint;

namespace {

constexpr double kWidth = kScreenWidth, kHeight = kScreenHeight;

// Each call moves the generator on. One call more or less changes everything drawn after it from
// the same dice.
class Dice {
  public:
    explicit Dice(unsigned seed) : random_(seed) {}
    double operator()(double from = 0, double to = 1) {
        return std::uniform_real_distribution<double>(from, to)(random_);
    }

  private:
    std::mt19937 random_;
};

void bulb(cairo_t* cairo, double x, double y, double size) {
    glowAt(cairo, x, y, size * 3.2, rgb(0xffc24a), 0.75);
    cairo_arc(cairo, x, y, size, 0, kTau);
    Gradient::round(x - size * 0.3, y - size * 0.3, 0, size * 1.3)
        .add(0, kWhite)
        .add(0.5, rgb(0xfff0b8))
        .add(1, rgb(0xffc24a))
        .use(cairo);
    cairo_fill(cairo);
}

// --- the boulevard

constexpr double kStreet = 318;  // where the houses end and the wet street begins
constexpr unsigned kWater = 0x1a0a48;

struct Air {
    unsigned middle, low, horizon, haze, far, near;  // the sky's colours, and the houses'
};
constexpr Air kSummer{0x3a1180, 0x9a2fa8, 0xff6fa0, 0xff5fb0, 0x4a1c86, 0x1c0a48};
constexpr Air kWinter{0x1c2c8a, 0x4a6fd0, 0xa8d8ff, 0x8fd0ff, 0x3c3a96, 0x16164e};

// Here top is no height but the x at which the beam meets the upper edge. From 473 to 330 with a
// width of 30, it starts 6 points wide at the street and ends between 300 and 360, fading to
// nothing on the way up.
void searchlight(cairo_t* cairo, double x, double top, double width) {
    cairo_move_to(cairo, x - 3, kStreet);
    cairo_line_to(cairo, top - width, 0);
    cairo_line_to(cairo, top + width, 0);
    cairo_line_to(cairo, x + 3, kStreet);
    cairo_close_path(cairo);
    Gradient::down(0, kStreet).add(0, rgb(0xc9a6ff), 0).add(1, rgb(0xe6d2ff), 0.3).use(cairo);
    cairo_fill(cairo);
}

struct Wall {
    double x, top, width;
};

// Somebody is at home in a few of them.
void lightWindows(cairo_t* cairo, const Wall& wall, Dice& dice) {
    // The limits keep the windows within the wall: a house 34 wide has columns at 7, 16 and 25,
    // and the last ends 5.4 points before its edge.
    for (double y = wall.top + 9; y < kStreet - 10; y += 11) {
        for (double x = wall.x + 7; x < wall.x + wall.width - 7; x += 9) {
            if (dice() > 0.3) continue;
            cairo_rectangle(cairo, x, y, 3.6, 5);
            ink(cairo, rgb(dice() < 0.8 ? 0xffc978 : 0xff8fd0), dice(0.25, 0.8));
            cairo_fill(cairo);
        }
    }
}

// One row of houses, side by side from beyond the left edge until the right one is passed. Lowest
// and highest are heights above the street, so a greater value means a roof with a smaller y.
void houses(cairo_t* cairo, double lowest, double highest, Ink wall, unsigned seed, bool hasSnow) {
    Dice dice(seed);
    for (double x = -20; x < kWidth;) {
        const double width = dice(34, 78), roof = kStreet - dice(lowest, highest), middle = x + width / 2;
        // One point wider than its share, so that no sky shines through between neighbours.
        cairo_rectangle(cairo, x, roof, width + 1, kStreet - roof);
        // The dice give 0 to 4, and 3 and 4 have no case: two houses in five keep a flat roof.
        switch (static_cast<int>(dice(0, 5))) {
            case 0:  // a dome
                // Without a new sub-path cairo would join the arc to the rectangle's corner by a
                // line.
                cairo_new_sub_path(cairo);
                cairo_arc(cairo, middle, roof + 2, width * 0.36, kTau / 2, kTau);
                break;
            case 1:  // a spire
                cairo_move_to(cairo, middle - 7, roof);
                cairo_line_to(cairo, middle, roof - 46);
                cairo_line_to(cairo, middle + 7, roof);
                break;
            case 2:  // steps
                cairo_rectangle(cairo, x + width * 0.2, roof - 14, width * 0.6, 15);
                cairo_rectangle(cairo, x + width * 0.36, roof - 26, width * 0.28, 13);
                break;
            default:
                break;
        }
        // The shade runs from the row's greatest height, not from this roof, so that houses of one
        // row have the same colour at the same height.
        Gradient::down(kStreet - highest, kStreet).add(0, wall).add(1, darker(wall, 0.45)).use(cairo);
        cairo_fill(cairo);
        // The windows draw from the same dice as the houses, so a change to their grid also
        // changes the widths and roofs of the houses that follow.
        lightWindows(cairo, {x, roof, width}, dice);
        if (hasSnow) {
            roundBox(cairo, x - 1, roof - 3, width + 3, 6, 3);
            ink(cairo, lighter(wall, 0.75));
            cairo_fill(cairo);
        }
        x += width;
    }
}

// In the gaps beside the lobby's tiles.
constexpr double kGaps[] = {221, 473, 728, 978};
// One light for each gap, by index; drawStreet counts the gaps and reads both.
constexpr unsigned kLights[] = {0xff9a3f, 0xff3fa0, 0x35d6ff, 0xff9a3f};

// What the wet street makes of a light: a long soft streak.
void streak(cairo_t* cairo, double x, Ink color) {
    // The clip cuts off the upper half of the glow, and the scale draws out the rest: a radius of
    // 32 reaches 32 * 4.2, about 134 points, down the street.
    cairo_save(cairo);
    cairo_translate(cairo, x, kStreet);
    cairo_scale(cairo, 1, 4.2);
    cairo_rectangle(cairo, -40, 0, 80, 40);
    cairo_clip(cairo);
    glowAt(cairo, 0, 0, 32, color, 0.42);
    cairo_restore(cairo);
}

void palm(cairo_t* cairo, double x, double foot, double height, bool leansLeft) {
    const double lean = (leansLeft ? -1 : 1) * height * 0.12, top = foot - height;
    cairo_move_to(cairo, x - 4, foot);
    cairo_curve_to(cairo, x - 3, foot - height * 0.5, x + lean - 3, top + height * 0.3, x + lean - 1.5, top);
    cairo_line_to(cairo, x + lean + 1.5, top);
    cairo_curve_to(cairo, x + lean + 3, top + height * 0.3, x + 5, foot - height * 0.5, x + 5, foot);
    cairo_close_path(cairo);
    for (int leaf = 0; leaf < 9; ++leaf) {
        // Nine leaves fan out over the upper half, from about 194 to 346 degrees, since y grows
        // downwards. The more a leaf points sideways, the further its tip drops: half a turn to
        // the side of upright adds up to 0.5 of its length to the 0.25 that each has.
        const double angle = kTau / 2 * (1.08 + 0.84 * leaf / 8), length = height * 0.36;
        const double endX = x + lean + std::cos(angle) * length, endY = top + std::sin(angle) * length * 0.55;
        const double drop = length * (0.25 + 0.5 * std::abs(std::cos(angle)));
        cairo_move_to(cairo, x + lean, top);
        cairo_curve_to(cairo, x + lean + (endX - x - lean) * 0.5, endY - 4, endX, endY, endX, endY + drop);
        cairo_curve_to(cairo, endX - (endX - x - lean) * 0.2, endY + 6, x + lean + (endX - x - lean) * 0.4,
                       endY + 8, x + lean, top + 4);
        cairo_close_path(cairo);
    }
    ink(cairo, rgb(0x0c0424));
    cairo_fill(cairo);
}

// The town without its street. Stars, beams and haze come before the houses, which hide their
// lower parts; the far row is the taller one, so that it shows above the near row.
Picture townBy(Season season) {
    const bool isWinter = season == Season::Winter;
    const Air& air = isWinter ? kWinter : kSummer;
    const Picture town = emptyPicture(kScreenWidth, kScreenHeight);
    const Canvas cairo(town);
    Gradient::down(0, kStreet)
        .add(0, rgb(0x12063c))
        .add(0.5, rgb(air.middle))
        .add(0.85, rgb(air.low))
        .add(1, rgb(air.horizon))
        .use(cairo);
    cairo_rectangle(cairo, 0, 0, kWidth, kStreet);
    cairo_fill(cairo);
    Dice dice(11);
    for (int i = 0; i < 90; ++i) {
        const double size = dice(0.4, 1.5);
        cairo_arc(cairo, dice(0, kWidth), dice(50, 220), size, 0, kTau);
        ink(cairo, kWhite, dice(0.25, 0.8));
        cairo_fill(cairo);
    }
    searchlight(cairo, kGaps[1], 330, 30);
    searchlight(cairo, kGaps[2], 810, 30);
    glowAt(cairo, kWidth / 2, kStreet, 330, rgb(air.haze), 0.55);
    houses(cairo, 70, 150, rgb(air.far), 5, isWinter);
    houses(cairo, 40, 105, rgb(air.near), 8, isWinter);
    return town;
}

// It mirrors the town, and is calm where the lobby writes.
void drawStreet(cairo_t* cairo, const Picture& town) {
    const Picture mirrored = emptyPicture(kScreenWidth, static_cast<int>(kHeight - kStreet));
    {
        const Canvas water(mirrored);
        // Maps the street's edge to the top of this picture and turns what stood above it
        // downwards, a fifth shorter: a roof 100 points above the street appears 80 below it.
        cairo_scale(water, 1, -0.8);
        cairo_translate(water, 0, -kStreet);
        cairo_set_source_surface(water, town.get(), 0, 0);
        cairo_paint(water);
    }
    soften(mirrored, 3);
    cairo_save(cairo);
    cairo_rectangle(cairo, 0, kStreet, kWidth, kHeight - kStreet);
    cairo_clip(cairo);
    // The solid water also covers what the town's haze left below the street's edge; the
    // reflection then lies on it at half strength.
    ink(cairo, rgb(kWater));
    cairo_paint(cairo);
    cairo_set_source_surface(cairo, mirrored.get(), 0, kStreet);
    cairo_paint_with_alpha(cairo, 0.5);
    // Beyond its last stop the gradient keeps its colour, so from 120 points down the reflection
    // is nearly gone.
    Gradient::down(kStreet, kStreet + 120).add(0, rgb(kWater), 0.1).add(1, rgb(kWater), 0.95).use(cairo);
    cairo_paint(cairo);
    cairo_restore(cairo);
    for (size_t i = 0; i < std::size(kGaps); ++i)
        streak(cairo, kGaps[i], rgb(kLights[i]));
    cairo_rectangle(cairo, 0, kStreet - 1, kWidth, 2);
    Gradient::across(0, kWidth)
        .add(0, rgb(0xff9ad0), 0.1)
        .add(0.5, rgb(0xffd6f0), 0.8)
        .add(1, rgb(0xff9ad0), 0.1)
        .use(cairo);
    cairo_fill(cairo);
}

// --- the theatre

constexpr double kStage = 448;                                     // the floor's far edge
constexpr double kReelsTop = 92, kReelsBottom = 386, kFoot = 456;  // the bar of progress lies in the foot
constexpr double kReelWidth = 132, kReelsLeft = kWidth / 2 - kReelWidth * 1.5;

// Folds of velvet that end in a golden fringe on the floor.
void curtain(cairo_t* cairo, bool right) {
    constexpr int kFolds = 7;
    constexpr double kHem = 492, kCloth = 200, kFringe = 18, kSlice = 1;
    cairo_save(cairo);
    if (right) {
        // The right curtain is the left one mirrored: x now counts from the right edge inwards.
        cairo_translate(cairo, kWidth, 0);
        cairo_scale(cairo, -1, 1);
    }
    // Cut into slices one point high, each with its own width and its own gradient, so the folds
    // narrow with the cloth. It is 200 wide at the top and 200 * 0.7 = 140 halfway down, at 246.
    for (double y = 0; y < kHem; y += kSlice) {
        const double width = kCloth * (1 - 0.3 * std::sin(y / kHem * kTau / 2));  // tied back a little
        auto folds = Gradient::across(0, width);
        for (int fold = 0; fold < kFolds; ++fold) {
            const auto at = [&](double part) { return (fold + part) / kFolds; };
            folds.add(at(0), rgb(0x4a0620)).add(at(0.4), rgb(0xd2224f)).add(at(0.6), rgb(0xa8143e));
        }
        // Ends the last fold as dark as each begins.
        folds.add(1, rgb(0x4a0620)).use(cairo);
        cairo_rectangle(cairo, 0, y, width, kSlice);
        cairo_fill(cairo);
    }
    cairo_rectangle(cairo, 0, kHem - kFringe, kCloth, kFringe);
    Gradient::down(kHem - kFringe, kHem)
        .add(0, rgb(0xfff0a8))
        .add(0.3, kGold)
        .add(1, rgb(0x9a5208))
        .use(cairo);
    cairo_fill(cairo);
    for (double x = 4; x < kCloth; x += 5) {
        cairo_rectangle(cairo, x, kHem - 12, 1.2, 12);
        ink(cairo, rgb(0x7a3c05), 0.7);
        cairo_fill(cairo);
    }
    cairo_restore(cairo);
}

// The cloth above, in bows.
void valance(cairo_t* cairo) {
    constexpr int kBows = 5;
    constexpr double kBow = kWidth / kBows, kDeep = 44;
    for (int i = 0; i < kBows; ++i) {
        const double left = i * kBow;
        // The deepest fold comes first, as each shallower one covers its upper part. With handles
        // at 1.3 of the depth the curve hangs to 0.75 * 1.3, so the fold of 44 reaches almost 43.
        for (int fold = 4; fold >= 0; --fold) {
            const double deep = kDeep * (fold + 1) / 5;
            cairo_move_to(cairo, left, 0);
            cairo_curve_to(cairo, left + kBow * 0.2, deep * 1.3, left + kBow * 0.8, deep * 1.3, left + kBow,
                           0);
            cairo_close_path(cairo);
            Gradient::down(0, deep)
                .add(0, rgb(0x5a0824))
                .add(0.6, rgb(0xc41c4c))
                .add(1, rgb(0x6a0a2a))
                .use(cairo);
            if (fold == 4) {
                cairo_fill_preserve(cairo);
                Gradient::down(0, deep).add(0, kDarkGold).add(1, rgb(0xffe27a)).use(cairo);
                cairo_set_line_width(cairo, 5);
                cairo_stroke(cairo);
                // The stroke has used up the path, so there is nothing left to fill.
                continue;
            }
            cairo_fill(cairo);
        }
    }
}

void reel(cairo_t* cairo, double left, const char* above, const char* below) {
    const double right = left + kReelWidth, middle = left + kReelWidth / 2;
    cairo_save(cairo);
    // Three points less on each side let the machine show as a bar of 6 between two reels.
    roundBox(cairo, left + 3, kReelsTop, kReelWidth - 6, kReelsBottom - kReelsTop, 10);
    cairo_clip(cairo);
    Gradient::across(left, right).add(0, rgb(0xc9b6e6)).add(0.5, kWhite).add(1, rgb(0xc9b6e6)).use(cairo);
    cairo_paint(cairo);
    put(cairo, props::figure(above, 92), middle, kReelsTop + 50, 0, 3);
    put(cairo, props::figure(below, 92), middle, kReelsBottom - 50, 0, 3);
    // Painted over the symbols too, so they darken with the reel towards its upper and lower edge,
    // as if it were round.
    Gradient::down(kReelsTop, kReelsBottom)
        .add(0, rgb(0x1a0540), 0.7)
        .add(0.2, rgb(0x1a0540), 0)
        .add(0.8, rgb(0x1a0540), 0)
        .add(1, rgb(0x1a0540), 0.7)
        .use(cairo);
    cairo_paint(cairo);
    cairo_restore(cairo);
}

// The machine's outline: it ends above in an arch. Or a line so far within it.
void arch(cairo_t* cairo, double within) {
    // Sets the path only; the caller paints it or runs along it. At 0 the line lies 34 points
    // outside the reels and its foot at 456; at 16 it lies 18 outside, with the foot at 440. The
    // shoulders stay at one height, and the arch gets flatter.
    const double out = 34 - within, left = kReelsLeft - out, right = kWidth - left;
    const double shoulder = kReelsTop + 14;
    cairo_new_path(cairo);
    cairo_move_to(cairo, left, kFoot - within);
    cairo_line_to(cairo, left, shoulder);
    cairo_curve_to(cairo, left + 60, shoulder - 62 - out * 0.8, right - 60, shoulder - 62 - out * 0.8, right,
                   shoulder);
    cairo_line_to(cairo, right, kFoot - within);
    cairo_close_path(cairo);
}

// At equal distances along the path.
void bulbs(cairo_t* cairo, double distance) {
    // Flattening leaves only straight pieces, so no curves have to be handled below.
    const std::unique_ptr<cairo_path_t, decltype(&cairo_path_destroy)> path(cairo_copy_path_flat(cairo),
                                                                            cairo_path_destroy);
    // The path is copied by now and must go, or the first bulb would be filled together with the
    // whole outline.
    cairo_new_path(cairo);
    double x = 0, y = 0, gone = 0;
    for (int i = 0; i < path->num_data; i += path->data[i].header.length) {
        // The closing line is the machine's foot, which gets no bulbs.
        if (path->data[i].header.type == CAIRO_PATH_CLOSE_PATH) break;
        const double nextX = path->data[i + 1].point.x, nextY = path->data[i + 1].point.y;
        if (path->data[i].header.type == CAIRO_PATH_LINE_TO) {
            const double length = std::hypot(nextX - x, nextY - y);
            // What is gone is the way from this piece's start to the next bulb. At a distance of
            // 25, a piece of 60 has bulbs at 0, 25 and 50; 75 - 60 leaves 15 for the next piece. A
            // piece without length is skipped, so nothing is divided by zero.
            for (; gone < length; gone += distance)
                bulb(cairo, x + (nextX - x) * gone / length, y + (nextY - y) * gone / length, 4.6);
            gone -= length;
        }
        x = nextX;
        y = nextY;
    }
}

void drawMachine(cairo_t* cairo) {
    arch(cairo, 0);
    Gradient::down(20, kReelsBottom)
        .add(0, rgb(0xe0325c))
        .add(0.5, rgb(0x9a1040))
        .add(1, rgb(0x4a0620))
        .use(cairo);
    cairo_fill_preserve(cairo);
    Gradient::down(20, kReelsBottom).add(0, rgb(0xfff6c0)).add(0.5, kGold).add(1, rgb(0x8a4505)).use(cairo);
    cairo_set_line_width(cairo, 6);
    cairo_stroke(cairo);
    reel(cairo, kReelsLeft, "🍒", "🔔");
    reel(cairo, kReelsLeft + kReelWidth, "👑", "💎");
    reel(cairo, kReelsLeft + 2 * kReelWidth, "🍋", "🍀");
    // A second, inner outline, never painted itself: it only leads the bulbs.
    arch(cairo, 16);
    bulbs(cairo, 25);
}

}  // namespace

void drawBoulevard(cairo_t* cairo, Season season) {
    const Picture town = townBy(season);
    cairo_set_source_surface(cairo, town.get(), 0, 0);
    cairo_paint(cairo);
    drawStreet(cairo, town);
    if (season == Season::Winter) {
        put(cairo, props::figure("🎄", 84), kGaps[0], kStreet - 32, 0, 3);
        return;
    }
    // They stand in the outer gaps and lean away from each other; in winter the one tree takes
    // their place.
    palm(cairo, kGaps[0], kStreet, 180, true);
    palm(cairo, kGaps[3], kStreet, 205, false);
}

void drawTheatre(cairo_t* cairo) {
    Gradient::round(kWidth / 2, 220, 60, 560)
        .add(0, rgb(0xb04be8))
        .add(0.45, rgb(0x5a1fa8))
        .add(1, rgb(0x1a0745))
        .use(cairo);
    cairo_paint(cairo);
    cairo_rectangle(cairo, 0, kStage, kWidth, kHeight - kStage);
    Gradient::down(kStage, kHeight).add(0, rgb(0x7a3ac0)).add(1, rgb(0x1c0848)).use(cairo);
    cairo_fill(cairo);
    // The machine's foot, at 456, lies 8 points below the floor's far edge, so it stands on the
    // floor. The cloth comes later and hangs in front.
    drawMachine(cairo);
    valance(cairo);
    curtain(cairo, false);
    curtain(cairo, true);
    // Drawn once and put down twice, as far from the left edge as from the right, over the hems of
    // the curtains.
    const Picture heap = drawLayers(readLayers("coins 420x170", kGold), 480, 210);
    put(cairo, heap, 196, 468);
    put(cairo, heap, kWidth - 196, 468);
}

}  // namespace sample

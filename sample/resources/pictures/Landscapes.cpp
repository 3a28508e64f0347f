/*
 * Paints whole-screen scenery with cairo, from the colours and the kind of land that sceneryOf
 * gives for a name. The functions at the end build a Landscape of the fixed screen size; its
 * draw() lays the sky, then hands over to helpers that paint that land from back to front. The
 * helpers share one random generator, seeded from two of the scenery's colours, so a scenery looks
 * the same each time. One more random number taken early on shifts those that follow and changes
 * the rest of the picture. nightLights() and vignette() go on top, after draw().
 */
#include "Landscapes.h"

#include <algorithm>
#include <cmath>
#include <random>

#include "Halls.h"
#include "Sceneries.h"
#include "motion/Props.h"
#include "sample/Themes.h"

namespace sample {

using namespace paint;

namespace {

constexpr double kLightX = 0.953, kLightY = 0.32;  // parts of the screen

// The scenery is held by reference and the context as a bare pointer, so both must outlive this
// object. draw() has to come first: it starts by painting over the whole surface.
class Landscape {
  public:
    // The seed is the exclusive or of two colours, so changing either of them moves the clouds,
    // ridges and stars too, not just their tint.
    Landscape(cairo_t* cairo, double width, double height, const Scenery& scenery)
        : cairo_(cairo),
          w_(width),
          h_(height),
          scenery_(scenery),
          ground_(rgb(scenery.ground)),
          random_(static_cast<unsigned>(scenery.skyTop ^ scenery.ground)) {}

    void draw() {
        const Ink top = rgb(scenery_.skyTop), bottom = rgb(scenery_.skyBottom);
        // The lower colour is reached at 0.85 of the height, which is 459 of 540 pixels.
        Gradient::down(0, h_ * 0.85).add(0, top).add(1, bottom).use(cairo_);
        cairo_paint(cairo_);
        // Within a case the order is the depth: a later call covers an earlier one. The cabin, the
        // temple and the open sea bring their own surfaces, the first two up to the upper edge.
        switch (scenery_.land) {
            case Land::Hills:
                glowAt(cairo_, w_ * 0.5, h_ * 0.5, h_ * 0.7, bottom, 0.8);
                if (scenery_.isDimmed) stars(90);
                // A dimmed scenery gets a moon here, and a larger one than the sun: a radius of
                // 29.7 against 22.7 pixels on a height of 540.
                light(scenery_.isDimmed ? 0.055 : 0.042);
                if (!scenery_.isDimmed) clouds();
                ridges(0.6, 0.1, 3);
                break;
            case Land::Meadow:
                clouds();
                ridges(0.32, 0.03, 4);
                break;
            case Land::Dunes:
                glowAt(cairo_, w_ * 0.5, h_ * 0.5, h_ * 0.55, lighter(bottom, 0.6), 0.9);
                if (scenery_.isDimmed) stars(90);
                light(0.055);
                ridges(0.64, 0.05, 4);
                break;
            case Land::Sea:
                underwater();
                break;
            case Land::City:
                stars(60);
                glowAt(cairo_, w_ * 0.5, h_ * 0.75, h_ * 0.8, bottom, 0.55);
                // The far houses come first, higher up and nearer to the sky's colour; the near
                // ones stand lower and are darker. The other way round, the far row would cover
                // the near one.
                skyline(0.46, 0.35);
                skyline(0.66, 0.7);
                bokeh();
                break;
            case Land::Stage:
                stage();
                break;
            case Land::Snow:
                aurora();
                ridges(0.62, 0.09, 3);
                snow();
                break;
            case Land::Night:
                stars(110);
                light(0.055);
                ridges(0.55, 0.14, 3);
                break;
            case Land::Cabin:
                boards();
                break;
            case Land::Waves:
                openSea();
                break;
            case Land::Temple:
                stones();
                break;
            case Land::Boulevard:
                drawBoulevard(cairo_, Season::Summer);
                break;
            case Land::WinterBoulevard:
                drawBoulevard(cairo_, Season::Winter);
                break;
            case Land::Theatre:
                drawTheatre(cairo_);
                break;
        }
    }

    // Fireflies, lanterns and camp fires.
    void nightLights() {
        // Needs a dimmed scenery, and a stage has no fireflies even then. It goes on with the
        // random numbers where draw() stopped, so the landscape below is the same with and without
        // the lights.
        if (!scenery_.isDimmed || scenery_.land == Land::Stage) return;
        for (int i = 0; i < 110; ++i) {
            const double x = part() * w_, y = part(0.56, 0.84) * h_, size = part(0.8, 1.7);
            glowAt(cairo_, x, y, size * 9, rgb(0xffb02a), 0.8);
            cairo_arc(cairo_, x, y, size, 0, kTau);
            ink(cairo_, rgb(0xfff2b8));
            cairo_fill(cairo_);
        }
    }

    // A darker rim leads the eye to the middle.
    void vignette() {
        // On 960 by 540 the rim starts 243 pixels from the middle and would be strongest at 653. A
        // lower corner is about 556 away, so it gets three quarters of the 0.2, about 0.15.
        Gradient::round(w_ / 2, h_ * 0.48, h_ * 0.45, w_ * 0.68)
            .add(0, kBlack, 0)
            .add(1, darker(rgb(scenery_.skyTop), 0.7), 0.2)
            .use(cairo_);
        cairo_paint(cairo_);
    }

  private:
    // Changes random_ on each call, so the order of the calls is part of the picture.
    double part(double from = 0, double to = 1) {
        return std::uniform_real_distribution<double>(from, to)(random_);
    }

    void clouds() {
        for (int i = 0; i < 7; ++i) {
            const double x = part() * w_, y = part(0.06, 0.42) * h_, size = part(0.05, 0.1) * h_;
            for (int puff = -2; puff <= 2; ++puff) {
                // The middle puff has 1.1 of the size, its neighbours 0.82 and the outer two 0.54,
                // so the cloud tapers to both sides.
                const double r = size * (1.1 - std::abs(puff) * 0.28);
                // Without a new sub-path cairo would draw a line from the end of the last circle
                // to the start of this one.
                cairo_new_sub_path(cairo_);
                cairo_arc(cairo_, x + puff * size * 0.8, y - r * 0.3, r, 0, kTau);
            }
            // The five puffs are one path and are filled in one go. Filled one by one, the half
            // transparent white would add up where they overlap.
            Gradient::down(y - size * 1.5, y + size).add(0, kWhite, 0.75).add(1, kWhite, 0.12).use(cairo_);
            cairo_fill(cairo_);
        }
    }

    struct Ridge {
        double base, height, phase, waves;  // waves across the screen
    };

    // Gives a y in pixels, so a larger result lies lower on the screen. With 2 waves the main sine
    // runs through one full period across the width and the small one through 3.4. The result
    // stays within 1.35 times the height around the base.
    double crest(const Ridge& ridge, double x) const {
        const double way = x / w_ * kTau;
        return ridge.base + ridge.height * (std::sin(way * ridge.waves / 2 + ridge.phase) +
                                            0.35 * std::sin(way * ridge.waves * 1.7 + ridge.phase * 2));
    }

    void ridges(double top, double swing, int count) {
        std::vector<Ridge> ridges;
        // The shapes of the ridges are settled before anything is painted. standOn() takes random
        // numbers too, and one for each figure; drawn in between, they would change the ridges
        // that follow.
        for (int i = 0; i < count; ++i) {
            const double phase = part() * kTau;
            // With a top of 0.6 and 3 ridges the bases lie at 0.6, 0.7 and 0.8 of the height.
            ridges.push_back({h_ * (top + (1 - top) * 0.75 * i / count), h_ * swing, phase, part(1.2, 2.4)});
        }
        for (int i = 0; i < count; ++i) {
            const Ridge& ridge = ridges[static_cast<size_t>(i)];
            // Ridge 0 is painted by now and ridge 1 isn't, so the shapes stand before the first
            // and the second hides their feet. With a count of 1 they would never appear.
            if (i == 1) standOn(ridge);
            // With 3 ridges the share of the ground colour is 0.57, 0.78 and 1: the farther away,
            // the more of the sky's colour.
            const Ink color = mixed(rgb(scenery_.skyBottom), ground_, 0.35 + 0.65 * (i + 1.0) / count);
            cairo_move_to(cairo_, 0, h_);
            // One step beyond the right edge, so that no gap stays there if the width isn't a
            // multiple of 4.
            for (double x = 0; x <= w_ + 4; x += 4)
                cairo_line_to(cairo_, x, crest(ridge, x));
            cairo_line_to(cairo_, w_, h_);
            cairo_close_path(cairo_);
            Gradient::down(ridge.base - ridge.height, h_)
                .add(0, lighter(color, 0.25))
                .add(1, darker(color, 0.35))
                .use(cairo_);
            cairo_fill(cairo_);
        }
    }

    // Shapes in the haze, behind the nearer ridges.
    void standOn(const Ridge& ridge) {
        const auto shapes = words(scenery_.far);
        // Without this return an empty list would lead to a remainder by zero below.
        if (shapes.empty()) return;
        const Ink haze = darker(mixed(rgb(scenery_.skyBottom), ground_, 0.45), 0.12);
        size_t next = 0;
        // The steps give 13 places, from 0.015 to 0.951 of the width. The shapes take turns: with
        // three of them, the fourth place shows the first again.
        for (double x = 0.015 * w_; x < w_; x += 0.078 * w_, ++next) {
            const std::string& shape = shapes[next % shapes.size()];
            const double size = h_ * part(0.13, 0.19), foot = size * 0.35;
            // The lower of the crests under both feet counts, and a little more, so that on a
            // slope neither foot hangs in the air. The next ridge covers what is sunk.
            const double ground = std::max(crest(ridge, x - foot), crest(ridge, x + foot)) + 0.015 * h_;
            if (shape == kPyramid || shape == kMesa) {
                rock(x, ground + 0.02 * h_, size * 1.6, shape == kMesa ? 0.6 : 0, haze);
                continue;
            }
            const Picture far = silhouette(props::figure(shape, static_cast<int>(size)), haze, 1);
            put(cairo_, far, x, ground - size / 2);
        }
    }

    // With its right side in the light; `flat` is how much of its width the top has.
    void rock(double x, double ground, double size, double flat, Ink color) {
        // A size of 100 with a flat of 0 gives a pyramid 100 wide and 72 high, whose edge meets
        // the ground 12.5 left of the middle. A flat of 0.6 gives a mesa 50 high with a top of 60.
        const double top = ground - size * (flat > 0 ? 0.5 : 0.72), half = size / 2, edge = x - half * 0.25;
        const auto face = [&](double from, double to, double topFrom, double topTo, Ink own) {
            cairo_move_to(cairo_, from, ground);
            cairo_line_to(cairo_, topFrom, top);
            cairo_line_to(cairo_, topTo, top);
            cairo_line_to(cairo_, to, ground);
            cairo_close_path(cairo_);
            ink(cairo_, own);
            cairo_fill(cairo_);
        };
        face(x - half, x + half, x - half * flat, x + half * flat, lighter(color, 0.28));
        // Lies over the left part of the bright face, so it has to come second.
        face(x - half, edge, x - half * flat, x - half * flat * 0.5, darker(color, 0.16));
    }

    void openSea() {
        const double horizon = h_ * 0.24;
        glowAt(cairo_, w_ * 0.7, horizon, h_ * 0.5, rgb(0xfff2b0), 0.9);
        constexpr int kRows = 11;
        for (int row = 0; row < kRows; ++row) {
            const double share = static_cast<double>(row) / kRows, phase = part() * kTau;
            // The rows spread as they come nearer: of the water's height, the first gap takes
            // 0.054 and the last 0.121, which is 22 and 50 pixels on a screen of 540.
            const double top = horizon + (h_ - horizon) * share * (0.55 + 0.45 * share);
            const double length = 14 + 60 * share, height = 1 + 8 * share;
            // Each row is filled down to the lower edge and the next one covers most of it. The
            // absolute sine makes round humps that meet in sharp notches.
            cairo_move_to(cairo_, 0, h_);
            for (double x = 0; x <= w_ + 2; x += 2)
                cairo_line_to(cairo_, x, top - height * std::abs(std::sin(x / length + phase)));
            cairo_line_to(cairo_, w_, h_);
            cairo_close_path(cairo_);
            const Ink water = mixed(lighter(ground_, 0.45), darker(ground_, 0.25), share);
            Gradient::down(top - height, top + 60).add(0, lighter(water, 0.3)).add(1, water).use(cairo_);
            cairo_fill_preserve(cairo_);
            ink(cairo_, kWhite, 0.16 + 0.2 * share);
            cairo_set_line_width(cairo_, 0.6 + share);
            cairo_stroke(cairo_);
        }
    }

    // A wall of planks in lamplight, and a floor that runs towards the viewer.
    void boards() {
        const double floor = h_ * 0.7, plank = w_ / 22;
        for (int i = 0; i < 22; ++i) {
            // The missing pixel leaves a gap between two planks, through which the sky's gradient
            // shows as a joint.
            cairo_rectangle(cairo_, i * plank, 0, plank - 1, floor);
            ink(cairo_, part() < 0.5 ? kBlack : kWhite, part(0.02, 0.1));
            cairo_fill(cairo_);
        }
        glowAt(cairo_, w_ / 2, h_ * 0.35, h_ * 0.8, rgb(scenery_.skyBottom), 0.6);
        for (int i = -13; i < 13; ++i) {
            // Each board is twice as wide at the viewer as at the wall. At the wall the 26 boards
            // reach 14.3 planks to either side, and the screen ends at 11, so no corner stays
            // bare.
            const double far = w_ / 2 + i * plank * 1.1, near = w_ / 2 + i * plank * 2.2;
            cairo_move_to(cairo_, far, floor);
            cairo_line_to(cairo_, far + plank * 1.1, floor);
            cairo_line_to(cairo_, near + plank * 2.2, h_);
            cairo_line_to(cairo_, near, h_);
            cairo_close_path(cairo_);
            const Ink wood = darker(ground_, part(0, 0.25));
            Gradient::down(floor, h_).add(0, darker(wood, 0.4)).add(1, lighter(wood, 0.15)).use(cairo_);
            cairo_fill(cairo_);
        }
        // The skirting ends where the floor begins and covers the lower end of the wall planks, so
        // it comes after them.
        cairo_rectangle(cairo_, 0, floor - 9, w_, 9);
        Gradient::down(floor - 9, floor)
            .add(0, lighter(ground_, 0.3))
            .add(1, darker(ground_, 0.6))
            .use(cairo_);
        cairo_fill(cairo_);
    }

    // A wall of hewn blocks in torchlight, on worn slabs.
    void stones() {
        constexpr int kRows = 12;
        const double floor = h_ * 0.86, high = floor / kRows;
        // This dark coat is what shows as mortar, since each block is drawn 2 pixels smaller than
        // its place.
        ink(cairo_, darker(ground_, 0.65));
        cairo_paint(cairo_);
        // One row more than the wall has: the last, at row == kRows, starts exactly at the floor
        // and holds the slabs, which are wider and fill the rest of the height.
        for (int row = 0; row <= kRows; ++row) {
            // Each row starts at its own random place left of the screen, so the upright joints
            // are staggered. The step is at the end of the body, as each block has its own width.
            for (double x = -part(0, 0.1) * w_; x < w_;) {
                const double wide = (row == kRows ? 0.16 : part(0.07, 0.13)) * w_, y = row * high;
                const Ink stone = darker(lighter(ground_, part(0, 0.12)), part(0.05, 0.3));
                roundBox(cairo_, x + 1, y + 1, wide - 2, (row == kRows ? h_ - floor : high) - 2, 4);
                Gradient::down(y, y + high)
                    .add(0, lighter(stone, 0.16))
                    .add(1, darker(stone, 0.25))
                    .use(cairo_);
                cairo_fill(cairo_);
                x += wide;
            }
        }
        for (const double x : {0.08, 0.5, 0.92})
            glowAt(cairo_, x * w_, h_ * 0.3, h_ * 0.55, rgb(scenery_.skyBottom), 0.5);
    }

    void stars(int count) {
        for (int i = 0; i < count; ++i) {
            const double size = part(0.5, 2.2);
            star(cairo_, part() * w_, part(0, 0.6) * h_, size * 1.6, size * 0.4, 4);
            ink(cairo_, kWhite, part(0.3, 0.9));
            cairo_fill(cairo_);
        }
    }

    // The sun or the moon, right of the board, where every room can see it.
    void light(double size) {
        const double x = kLightX * w_, y = kLightY * h_, r = h_ * size;
        // Land::Night gets a moon even if its scenery isn't marked as dimmed.
        const bool isMoon = scenery_.land == Land::Night || scenery_.isDimmed;
        const double haze = scenery_.isDimmed ? 0.3 : 0.8;  // the darker the sky, the brighter the moon
        glowAt(cairo_, x, y, r * 6, lighter(rgb(scenery_.skyBottom), 0.5), haze);
        glowAt(cairo_, x, y, r * 2.4, isMoon ? rgb(0xf4f0ff) : rgb(0xfff3b8), haze);
        cairo_arc(cairo_, x, y, r, 0, kTau);
        Gradient::round(x - r * 0.3, y - r * 0.3, 0, r * 1.5)
            .add(0, kWhite)
            .add(1, isMoon ? rgb(0xf2ecd2) : rgb(0xffe27a))
            .use(cairo_);
        cairo_fill(cairo_);
        if (!isMoon) return;
        // Places and radii are parts of the moon's radius, so the spots grow with it. The farthest
        // reaches 0.39 + 0.26 = 0.65 from the middle and stays on the disc. The first entry names
        // the type for the other two.
        for (const auto& [atX, atY, wide] :
             {std::tuple{-0.3, -0.2, 0.2}, {0.25, 0.3, 0.26}, {0.3, -0.4, 0.13}}) {
            cairo_arc(cairo_, x + atX * r, y + atY * r, wide * r, 0, kTau);
            ink(cairo_, rgb(0xb9b094), 0.35);
            cairo_fill(cairo_);
        }
    }

    void skyline(double top, double dark) {
        const Ink wall = darker(mixed(rgb(scenery_.skyBottom), ground_, dark), 0.3);
        for (double x = -10; x < w_;) {
            const double width = part(0.035, 0.075) * w_, roof = (top + part(-0.08, 0.16)) * h_;
            cairo_rectangle(cairo_, x, roof, width, h_ - roof);
            Gradient::down(roof, h_).add(0, lighter(wall, 0.12)).add(1, darker(wall, 0.5)).use(cairo_);
            cairo_fill(cairo_);
            for (double y = roof + 7; y < h_ * 0.95; y += 11) {
                // The last window starts more than 6 pixels before the wall ends and is 4 wide, so
                // at least 2 pixels of wall remain.
                for (double window = x + 5; window < x + width - 6; window += 9) {
                    // Nearly half of the windows stay dark. A dark one takes one random number and
                    // a lit one three.
                    if (part() < 0.45) continue;
                    cairo_rectangle(cairo_, window, y, 4, 5.5);
                    ink(cairo_, part() < 0.25 ? lighter(rgb(scenery_.skyBottom), 0.5) : rgb(0xffdf8a),
                        part(0.08, 0.5));
                    cairo_fill(cairo_);
                }
            }
            x += width;
        }
    }

    void stage() {
        const Ink cloth = rgb(scenery_.skyBottom);
        glowAt(cairo_, w_ / 2, h_ * 0.4, h_ * 0.9, cloth, 0.8);
        for (int i = -4; i <= 4; ++i) {
            // Nine beams start above the upper edge, 0.05 of the width apart, and spread to 0.19
            // apart. The floor, painted later, covers their lower ends.
            cairo_move_to(cairo_, w_ / 2 + i * w_ * 0.05, -h_ * 0.1);
            cairo_line_to(cairo_, w_ / 2 + i * w_ * 0.19 - w_ * 0.05, h_ * 0.9);
            cairo_line_to(cairo_, w_ / 2 + i * w_ * 0.19 + w_ * 0.05, h_ * 0.9);
            cairo_close_path(cairo_);
            Gradient::down(0, h_ * 0.9).add(0, kWhite, 0.2).add(1, lighter(cloth, 0.5), 0).use(cairo_);
            cairo_fill(cairo_);
        }
        const double floor = h_ * 0.81;
        cairo_rectangle(cairo_, 0, floor, w_, h_ - floor);
        Gradient::down(floor, h_).add(0, lighter(ground_, 0.12)).add(1, darker(ground_, 0.4)).use(cairo_);
        cairo_fill(cairo_);
        glowAt(cairo_, w_ / 2, floor + 6, w_ * 0.36, cloth, 0.5);
        // Curtains in folds, wider towards the edge.
        const double width = w_ * 0.17, folds = 7;
        for (const bool right : {false, true}) {
            for (int fold = 0; fold < folds; ++fold) {
                // A fold reaches a quarter of its width into the next, which is painted over it.
                // So no slit opens between them where the curves bend.
                const double from = width * fold / folds, to = width * (fold + 1.25) / folds;
                // Mirrors the place for the right curtain, so both sides share the same path and
                // gradient.
                const auto x = [&](double at) { return right ? w_ - at : at; };
                cairo_move_to(cairo_, x(from), 0);
                cairo_line_to(cairo_, x(to), 0);
                cairo_curve_to(cairo_, x(to * 1.05), h_ * 0.4, x(to * 0.8), h_ * 0.7, x(to * 0.9), h_ * 0.9);
                cairo_line_to(cairo_, x(from * 0.9), h_ * 0.9);
                cairo_curve_to(cairo_, x(from * 0.8), h_ * 0.7, x(from * 1.05), h_ * 0.4, x(from), 0);
                const Ink deep = darker(mixed(cloth, rgb(scenery_.skyTop), 0.35), 0.25);
                Gradient::across(x(from), x(to))
                    .add(0, darker(deep, 0.45))
                    .add(0.45, lighter(deep, 0.14))
                    .add(1, darker(deep, 0.5))
                    .use(cairo_);
                cairo_fill(cairo_);
            }
        }
        bokeh();
        // Where a game is played, it would hang behind the boards.
        if (!scenery_.isDimmed && *scenery_.things) garland(0.17 * h_);
    }

    // Bulbs on a cord along both curtains.
    void garland(double top) {
        const double width = w_ * 0.17, size = h_ * 0.0085;
        constexpr int kBulbs = 11;
        for (int i = 0; i <= kBulbs; ++i) {
            // A parabola for the cord: 0 at both ends and 1 in the middle, where it hangs 0.07 of
            // the height lower, about 38 of 540 pixels.
            const double share = static_cast<double>(i) / kBulbs, hang = 4 * share * (1 - share);
            for (const double x : {share * width, w_ - share * width}) {
                const double y = top + hang * h_ * 0.07;
                glowAt(cairo_, x, y, size * 4.5, rgb(0xffa52a), 0.7);
                cairo_arc(cairo_, x, y, size, 0, kTau);
                ink(cairo_, rgb(0xfff6d0));
                cairo_fill(cairo_);
            }
        }
    }

    void bokeh() {
        const Ink light = lighter(rgb(scenery_.skyBottom), 0.4);
        for (int i = 0; i < 46; ++i)
            glowAt(cairo_, part() * w_, part(0, 0.85) * h_, part(4, 22), light, part(0.08, 0.32));
    }

    void aurora() {
        stars(80);
        for (int band = 0; band < 3; ++band) {
            const double base = h_ * (0.16 + 0.1 * band), phase = part() * kTau;
            for (double x = 0; x < w_; x += 3) {
                // Each column gets its own height, which makes the ragged upper fringe; the sine
                // moves its foot.
                const double y = base + std::sin(x / w_ * 9 + phase) * h_ * 0.05, tall = h_ * part(0.12, 0.2);
                Gradient::down(y - tall, y)
                    .add(0, rgb(scenery_.skyBottom), 0)
                    .add(0.8, lighter(rgb(scenery_.skyBottom), 0.2), 0.28)
                    .add(1, kWhite, 0)
                    .use(cairo_);
                // As wide as the step of the loop: wider columns would overlap, and the
                // transparent light would show stripes.
                cairo_rectangle(cairo_, x, y - tall, 3, tall);
                cairo_fill(cairo_);
            }
        }
    }

    void snow() {
        for (int i = 0; i < 140; ++i) {
            cairo_arc(cairo_, part() * w_, part() * h_, part(0.7, 3), 0, kTau);
            ink(cairo_, kWhite, part(0.3, 0.9));
            cairo_fill(cairo_);
        }
    }

    void underwater() {
        for (int i = 0; i < 9; ++i) {
            // A ray leans away from the middle: one that starts 240 pixels to its right ends 120
            // farther right, and one in the middle falls straight.
            const double x = part(-0.1, 1.1) * w_, lean = (x - w_ / 2) * 0.5, width = part(0.02, 0.06) * w_;
            cairo_move_to(cairo_, x - width / 2, 0);
            cairo_line_to(cairo_, x + width / 2, 0);
            cairo_line_to(cairo_, x + lean + width * 1.8, h_ * 0.9);
            cairo_line_to(cairo_, x + lean - width * 1.8, h_ * 0.9);
            cairo_close_path(cairo_);
            // The light has faded out at 0.85 of the height, before the path ends at 0.9, so no
            // lower edge can be seen.
            Gradient::down(0, h_ * 0.85).add(0, kWhite, 0.3).add(1, kWhite, 0).use(cairo_);
            cairo_fill(cairo_);
        }
        ridges(0.84, 0.03, 2);
        for (int i = 0; i < 60; ++i) {
            const double x = part() * w_, y = part(0.05, 0.95) * h_, r = part(1.5, 8);
            cairo_arc(cairo_, x, y, r, 0, kTau);
            ink(cairo_, kWhite, 0.14);
            cairo_fill_preserve(cairo_);
            ink(cairo_, kWhite, 0.5);
            cairo_set_line_width(cairo_, 0.8);
            cairo_stroke(cairo_);
        }
    }

    cairo_t* cairo_;
    double w_, h_;
    const Scenery& scenery_;
    Ink ground_;
    std::mt19937 random_;
};

Landscape landscapeOf(cairo_t* cairo, const std::string& name) {
    // The size is that of the screen, whatever surface the context belongs to.
    return Landscape(cairo, kScreenWidth, kScreenHeight, sceneryOf(name));
}

}  // namespace

void drawLandscape(cairo_t* cairo, const std::string& name) { landscapeOf(cairo, name).draw(); }

void drawLitLandscape(cairo_t* cairo, const std::string& name) {
    // Both steps need the same object: a second one would start the random numbers anew.
    Landscape land = landscapeOf(cairo, name);
    land.draw();
    land.nightLights();
}

Picture sceneBackground(const std::string& name) {
    Picture picture = emptyPicture(kScreenWidth, kScreenHeight);
    const Canvas cairo(picture);
    Landscape land = landscapeOf(cairo, name);
    land.draw();
    // The rim is added only here, and the lights of the night are left out.
    land.vignette();
    return picture;
}

}  // namespace sample

/*
 * Paints single pictures of animated effects with cairo. seriesMoment finds the painter by name in
 * a table, makes an empty picture at half the asked size and hands over a Moment with the canvas,
 * colour, size and time. Painters work out the whole scene from that time and keep nothing between
 * pictures, so these can be asked for in any order. Where chance places things, a generator with a
 * fixed seed starts anew in each call, so that a light keeps its path and size through the series.
 */
#include "Series.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <random>
#include <stdexcept>

#include "motion/Props.h"

namespace sample {

using namespace paint;

namespace {

struct Moment {
    cairo_t* cairo;
    Ink color;
    // Sizes in pixels, t as a share of the effect's time. Painters also pass changed copies on:
    // atFoot gives a square, "flare" a faster time.
    double w, h, t;

    double swell() const { return std::sin(t * kTau / 2); }  // from nothing to full and back
};

void spot(const Moment& m, double x, double y, double radius, double opacity, Ink color) {
    // Callers let lights fade or shrink to nothing and leave it to this line to skip them.
    if (radius <= 0 || opacity <= 0) return;
    Gradient::round(x, y, 0, radius)
        .add(0, kWhite, opacity)
        .add(0.25, lighter(color, 0.5), opacity * 0.8)
        .add(1, color, 0)
        .use(m.cairo);
    // The last stop is fully transparent at the radius, so the filled square shows no corners.
    cairo_rectangle(m.cairo, x - radius, y - radius, 2 * radius, 2 * radius);
    cairo_fill(m.cairo);
}

// The point at `share` of the way around a rectangle.
std::pair<double, double> around(double x, double y, double w, double h, double share) {
    // Whole turns are taken off first, so -0.1 counts as 0.9. The way runs clockwise from the top
    // left corner, and each test takes off the side already passed. With w = 100, h = 50 and a
    // share of 0.4, way is 120: past the top and 20 down the right side.
    double way = (share - std::floor(share)) * 2 * (w + h);
    if (way < w) return {x + way, y};
    if ((way -= w) < h) return {x + w, y + way};
    if ((way -= h) < w) return {x + w - way, y + h};
    // Here way has lost the top and the right side but not yet the bottom.
    return {x, y + h - (way - w)};
}

// Four strokes on one outline, from wide and faint to narrow and bright, add up to a glow. The
// widest reaches 6 pixels beyond the outline, so an inset below 6 would cut it at the picture's
// edge. The box is laid again each time because cairo_stroke uses up the path.
void glowingBorder(const Moment& m, double inset, double radius, double strength) {
    for (const auto& [line, opacity] : {std::pair{12.0, 0.12}, {7.0, 0.26}, {3.5, 0.7}, {1.5, 1.0}}) {
        roundBox(m.cairo, inset, inset, m.w - 2 * inset, m.h - 2 * inset, radius);
        ink(m.cairo, lighter(m.color, opacity * 0.75), opacity * strength);
        cairo_set_line_width(m.cairo, line);
        cairo_stroke(m.cairo);
    }
}

void ball(const Moment& m) {
    const double r = m.w * 0.36, x = m.w / 2, y = m.h - r - 2;
    // From the far end of the tail to the near one, so that brighter spots lie over fainter ones.
    for (int i = 7; i >= 0; --i) {
        // Twice in a loop each spot moves up an eighth of the tail, to where the next one stood,
        // and the fraction starts over. For i = 3 and t = 0.25 way is 3.5 / 8 = 0.44. At way 1 the
        // opacity is 0, so the last spot goes unseen.
        const double way = (i + m.t * 2 - std::floor(m.t * 2)) / 8;
        spot(m, x + std::sin(way * 9 + m.t * kTau) * r * 0.3, y - way * (m.h - 2 * r), r * (1.5 - way),
             0.9 * (1 - way), m.color);
    }
    cairo_arc(m.cairo, x, y, r, 0, kTau);
    Gradient::round(x - r * 0.35, y - r * 0.4, 0, r * 1.4)
        .add(0, rgb(0xaab2c4))
        .add(0.4, rgb(0x4a5064))
        .add(1, rgb(0x12141c))
        .use(m.cairo);
    cairo_fill(m.cairo);
}

void frame(const Moment& m) {
    // A share of the outline: 3.2 / (w + h) of a way of about 2 (w + h) is some 6 pixels between
    // the lights of a tail. On small pictures 0.011 is less and draws the tail together.
    const double inset = 8, step = std::min(0.011, 3.2 / (m.w + m.h));
    glowingBorder(m, inset, std::min(m.w, m.h) * 0.1, 0.85 + 0.15 * std::cos(m.t * kTau * 2));
    for (const double start : {0.0, 0.5}) {
        for (int i = 0; i < 9; ++i) {
            // Light i lags i steps behind its head. Near t = 0 this gives shares below 0, which
            // around wraps.
            const auto [x, y] =
                around(inset, inset, m.w - 2 * inset, m.h - 2 * inset, start + m.t - i * step);
            spot(m, x, y, 11 - i, 0.9 * (1 - i / 9.0), m.color);
        }
    }
}

void halo(const Moment& m) {
    // Leaves the 9 pixels that a light's radius needs, so that none is cut at the edge.
    const double r = std::min(m.w, m.h) / 2 - 9;
    for (const auto& [line, opacity] : {std::pair{9.0, 0.12}, {5.0, 0.26}, {2.0, 0.7}}) {
        cairo_arc(m.cairo, m.w / 2, m.h / 2, r, 0, kTau);
        ink(m.cairo, lighter(m.color, opacity), opacity);
        cairo_set_line_width(m.cairo, line);
        cairo_stroke(m.cairo);
    }
    constexpr int kLights = 6;
    for (int i = 0; i < kLights; ++i) {
        // In a loop each light goes a sixth of the circle, to where the next one began: light 2
        // moves from 120 to 180 degrees. As all are alike, the ring closes without a jump.
        const double angle = (m.t + i) * kTau / kLights;
        spot(m, m.w / 2 + r * std::cos(angle), m.h / 2 + r * std::sin(angle), 9, 0.9, m.color);
    }
}

// A thin light that rises along one edge of a reel.
void edge(const Moment& m) {
    const double reach = std::min(m.w / 2, 13.0), middle = m.w / 2;
    // Two pulses a loop, between 0.6 and 1; whole turns of the cosine let the end meet the start.
    const double strength = 0.8 + 0.2 * std::cos(m.t * kTau * 2);
    Gradient::across(middle - reach, middle + reach)
        .add(0, m.color, 0)
        .add(0.36, m.color, 0.35 * strength)
        .add(0.47, lighter(m.color, 0.6), strength)
        .add(0.53, lighter(m.color, 0.6), strength)
        .add(0.64, m.color, 0.35 * strength)
        .add(1, m.color, 0)
        .use(m.cairo);
    cairo_rectangle(m.cairo, middle - reach, 0, 2 * reach, m.h);
    cairo_fill(m.cairo);
    constexpr int kSparks = 9;
    for (int i = 0; i < kSparks; ++i) {
        const double climb = (i + m.t) / kSparks;
        spot(m, middle, m.h * (1 - climb), i % 2 ? 8 : 12, 0.9, m.color);
    }
}

// Around a whole reel.
void column(const Moment& m) {
    Gradient::across(0, m.w)
        .add(0, m.color, 0.3)
        .add(0.3, m.color, 0.06)
        .add(0.7, m.color, 0.06)
        .add(1, m.color, 0.3)
        .use(m.cairo);
    roundBox(m.cairo, 7, 7, m.w - 14, m.h - 14, 9);
    cairo_fill(m.cairo);
    glowingBorder(m, 7, 9, 0.8 + 0.2 * std::cos(m.t * kTau * 2));
    // Each light takes three numbers in turn, for place, start and size, so another draw inside
    // the loop would move the lights after it.
    std::mt19937 random(3);
    std::uniform_real_distribution<double> part(0, 1);
    for (int i = 0; i < 14; ++i) {
        const double x = 8 + part(random) * (m.w - 16), start = part(random), size = 3 + part(random) * 5;
        // A light that passes the top comes in again at the bottom. The sine in its opacity is 0
        // at both ends, which hides the leap.
        const double climb = start + m.t - std::floor(start + m.t);
        spot(m, x, m.h - 8 - climb * (m.h - 16), size, std::sin(climb * kTau / 2), m.color);
    }
}

// On a key; a square one lies on something round, a photo or a wheel, and leaves it to be seen.
void glint(const Moment& m) {
    const bool isRound = m.w == m.h;
    // For a square, this is half the side of the clip box below, which makes that clip a true
    // circle.
    const double radius = isRound ? m.w / 2 - 8 : std::min(m.w, m.h) * 0.3;
    glowingBorder(m, 7, radius, 0.75 * m.swell());
    cairo_save(m.cairo);
    roundBox(m.cairo, 8, 8, m.w - 16, m.h - 16, radius);
    cairo_clip(m.cairo);
    // Starts and ends outside the picture. With w = 200 and h = 100 the band is 60 wide and leans
    // by 40; x goes from -100, where its top right corner just touches 0, to 260, beyond the right
    // side.
    const double band = m.h * 0.6, x = -band - m.h * 0.4 + m.t * (m.w + 2 * band + m.h * 0.4);
    cairo_translate(m.cairo, x, 0);
    // Gives x - 0.4 y + 0.4 h: the top is pushed to the right by 0.4 h and the foot stays.
    const cairo_matrix_t leaning{1, 0, -0.4, 1, m.h * 0.4, 0};
    cairo_transform(m.cairo, &leaning);
    Gradient::across(0, band)
        .add(0, kWhite, 0)
        .add(0.5, lighter(m.color, 0.8), isRound ? 0.3 : 0.75)
        .add(1, kWhite, 0)
        .use(m.cairo);
    cairo_rectangle(m.cairo, 0, 0, band, m.h);
    cairo_fill(m.cairo);
    cairo_restore(m.cairo);
}

void burst(const Moment& whole) {
    // Drawn in a square that is stretched, so that a wide place gets a wide flare.
    const double size = std::min(whole.w, whole.h), reach = size / 2;
    cairo_save(whole.cairo);
    cairo_scale(whole.cairo, whole.w / size, whole.h / size);
    const Moment m{whole.cairo, whole.color, size, size, whole.t};
    // Empty in the last picture, which some effects stay on.
    const double open = 1 - (1 - m.t) * (1 - m.t), fade = std::max(0.0, 1 - m.t / 0.9);
    // open rushes out and then slows down, while fade falls evenly to 0 at t = 0.9. At t = 0.5
    // they are 0.75 and 0.44.
    spot(m, reach, reach, reach * (0.35 + 0.65 * open), fade, m.color);
    star(m.cairo, reach, reach, reach * open, reach * open * 0.12, 8, m.t * 0.8);
    ink(m.cairo, lighter(m.color, 0.5), fade * 0.8);
    cairo_fill(m.cairo);
    cairo_restore(whole.cairo);
    // After the restore, so that the sparks spread over the whole place but stay round themselves.
    // far stays below 0.47, which keeps their centres inside.
    std::mt19937 random(11);
    std::uniform_real_distribution<double> part(0, 1);
    for (int i = 0; i < 26; ++i) {
        const double angle = part(random) * kTau, far = (0.45 + 0.55 * part(random)) * open * 0.47;
        spot(whole, whole.w * (0.5 + std::cos(angle) * far), whole.h * (0.5 + std::sin(angle) * far),
             2 + 6 * part(random), fade, m.color);
    }
}

// A square at the foot of a high picture.
void atFoot(const Moment& m, void (*draw)(const Moment&)) {
    cairo_save(m.cairo);
    // In a picture of 100 by 300 the square begins at 200.
    cairo_translate(m.cairo, 0, m.h - m.w);
    draw({m.cairo, m.color, m.w, m.w, m.t});
    cairo_restore(m.cairo);
}

void beams(const Moment& m) {
    for (int i = 0; i < 5; ++i) {
        // The half width swings between 0.06 and 0.2 of the picture. The beam's place shifts its
        // phase, and shifts that of the brightness twice as far, so that the five don't swell
        // together.
        const double place = 0.2 + 0.15 * i, width = m.w * (0.13 + 0.07 * std::sin((m.t + place) * kTau));
        const double x = m.w * place;
        Gradient::across(x - width, x + width)
            .add(0, m.color, 0)
            .add(0.5, lighter(m.color, 0.5), 0.6 + 0.3 * std::sin((m.t + place * 2) * kTau))
            .add(1, m.color, 0)
            .use(m.cairo);
        cairo_rectangle(m.cairo, x - width, 0, 2 * width, m.h);
        cairo_fill(m.cairo);
    }
}

void smoke(const Moment& m) {
    std::mt19937 random(17);
    std::uniform_real_distribution<double> part(0, 1);
    for (int i = 0; i < 12; ++i) {
        // The numbers drawn are the same at any time and only their factors grow, so each puff
        // keeps its direction as it leaves the shared middle. The swell in its opacity hides the
        // first and the last moment.
        const double angle = part(random) * kTau, far = part(random) * m.t * m.w * 0.42;
        const double size = std::min(m.w, m.h) * (0.12 + 0.2 * m.t) * (0.6 + part(random) * 0.6);
        const double x = m.w / 2 + std::cos(angle) * far;
        const double y = m.h * (0.62 - 0.2 * m.t) + std::sin(angle) * far * 0.7;
        Gradient::round(x, y, 0, size)
            .add(0, lighter(m.color, 0.5), 0.26 * m.swell())
            .add(1, m.color, 0)
            .use(m.cairo);
        cairo_rectangle(m.cairo, x - size, y - size, 2 * size, 2 * size);
        cairo_fill(m.cairo);
    }
}

void coin(const Moment& m) {
    const int size = static_cast<int>(std::min(m.w, m.h));
    const double turned = std::cos(m.t * kTau), thickness = size * 0.08 * std::abs(std::sin(m.t * kTau));
    // The face narrows with the cosine but keeps 4 percent, since cairo can't work with a scale of
    // 0. The factor 0.92 leaves room for the rim: at t = 0.125 the face takes 0.65 of the size and
    // the rim 0.057.
    const double wide = std::max(std::abs(turned), 0.04) * (1 - 0.08);
    const Picture face = props::coin(size);
    const Picture edge = silhouette(face, kDarkGold, 1);
    // The rim changes sides at each quarter turn, when the coin is seen flat or edge on.
    const double side = std::sin(m.t * kTau) * turned > 0 ? 1 : -1;
    const auto place = [&](double by) {
        // by is 0 at the face and thickness at the back; taking off half the thickness keeps the
        // two centred together.
        cairo_translate(m.cairo, m.w / 2 + side * (by - thickness / 2), m.h / 2);
        cairo_scale(m.cairo, wide, 1);
    };
    // From the back to the front by half pixels, so that the copies close up into a solid rim and
    // the face can go on top.
    for (double by = thickness; by > 0; by -= 0.5) {
        cairo_save(m.cairo);
        place(by);
        cairo_set_source_surface(m.cairo, edge.get(), -size / 2.0, -size / 2.0);
        cairo_paint(m.cairo);
        cairo_restore(m.cairo);
    }
    // This shift and scale stay on the canvas, so a caller that draws on afterwards must keep its
    // own state, as coins does with a group.
    place(0);
    cairo_set_source_surface(m.cairo, face.get(), -size / 2.0, -size / 2.0);
    cairo_paint(m.cairo);
    // A turned coin catches more or less light.
    ink(m.cairo, turned > 0 ? kWhite : kBlack, 0.25 * std::abs(std::sin(m.t * kTau)));
    cairo_mask_surface(m.cairo, face.get(), -size / 2.0, -size / 2.0);
}

// They leap out to both sides and fall, so that what stands in the middle can be read.
void coins(const Moment& m) {
    std::mt19937 random(31);
    std::uniform_real_distribution<double> part(0, 1);
    constexpr int kCoins = 14;
    const double size = std::min(m.w, m.h) * 0.19;
    for (int i = 0; i < kCoins; ++i) {
        // All four numbers are drawn before the continue, so that a coin out of flight doesn't
        // change the others. Coins leave before 0.35 and fly for 0.65 of the time: at t = 0 none
        // has left, at t = 1 all are gone.
        const double leaves = 0.35 * part(random), far = 0.3 + 0.7 * part(random), high = part(random);
        const double turns = part(random), way = (m.t - leaves) / (1 - 0.35);
        if (way <= 0 || way >= 1) continue;
        const double out = (i % 2 ? 1 : -1) * (0.12 + 0.88 * way) * far;
        // A leap that peaks half way, less a fall that grows with the square. With high = 1 it is
        // 0.775 half way and -0.9 at the end, which puts the coin at 0.22 and 0.93 of the
        // picture's height.
        const double up = (0.5 + 0.5 * high) * 4 * way * (1 - way) - 0.9 * way * way;
        // A group lets the finished coin fade as one; if its overlapping copies faded singly, they
        // would show through each other.
        cairo_push_group(m.cairo);
        cairo_translate(m.cairo, m.w / 2 + out * (m.w - size) / 2 - size / 2,
                        m.h * (0.55 - 0.42 * up) - size / 2);
        coin({m.cairo, m.color, size, size, turns + 2 * way});
        cairo_pop_group_to_source(m.cairo);
        cairo_paint_with_alpha(m.cairo, std::min(1.0, 5 * (1 - way)));
    }
}

void wave(const Moment& m) {
    roundBox(m.cairo, 0, 0, m.w, m.h, m.h / 2);
    cairo_clip(m.cairo);
    for (const double layer : {0.0, 1.0}) {
        cairo_move_to(m.cairo, 0, m.h);
        for (double x = 0; x <= m.w; x += 3) {
            // Two waves fit in the width and shift by one in a loop, so the last picture joins the
            // first.
            const double swing = std::sin((x / m.w * 2 + m.t + layer * 0.4) * kTau);
            cairo_line_to(m.cairo, x, m.h * (0.12 + 0.06 * layer) + swing * m.h * 0.07);
        }
        cairo_line_to(m.cairo, m.w, m.h);
        cairo_close_path(m.cairo);
        Gradient::down(0, m.h)
            .add(0, lighter(m.color, 0.5), 0.9)
            .add(0.4, m.color, 0.8)
            .add(1, darker(m.color, 0.4), 0.8)
            .use(m.cairo);
        cairo_fill(m.cairo);
    }
}

void spark(const Moment& m) {
    const double pulse = 0.75 + 0.25 * std::sin(m.t * kTau * 2);
    Gradient::across(0, m.w).add(0, m.color, 0).add(1, lighter(m.color, 0.7), 0.85 * pulse).use(m.cairo);
    roundBox(m.cairo, 0, m.h * 0.14, m.w, m.h * 0.72, m.h * 0.3);
    cairo_fill(m.cairo);
    std::mt19937 random(23);
    std::uniform_real_distribution<double> part(0, 1);
    for (int i = 0; i < 7; ++i) {
        const double start = part(random), y = m.h * (0.2 + 0.6 * part(random));
        // Lights run from the right end to the left, where they wrap at opacity 0.
        const double way = start + m.t - std::floor(start + m.t);
        spot(m, m.w * (1 - way), y, 3.5 * (1 - way) + 1, 1 - way, m.color);
    }
}

// Only to the sides and down, so that what stands in the middle and above can be read.
void party(const Moment& m) {
    std::mt19937 random(29);
    std::uniform_real_distribution<double> part(0, 1);
    constexpr Ink kPaper[] = {{1, 0.3, 0.45}, {1, 0.8, 0.2}, {0.3, 0.75, 1}, {0.5, 0.9, 0.35}, {0.8, 0.5, 1}};
    const double open = 1 - (1 - m.t) * (1 - m.t), size = std::max(3.0, std::min(m.w, m.h) * 0.035);
    for (int i = 0; i < 60; ++i) {
        // Half a turn, in which the sine isn't negative; y grows downwards in cairo, so no paper
        // flies up.
        const double angle = part(random) * kTau / 2;
        const double far = (0.4 + 0.6 * part(random)) * (0.4 + 0.6 * open);
        const double x = m.w / 2 + std::cos(angle) * far * m.w * 0.48;
        const double y = m.h / 2 + std::sin(angle) * far * m.h * 0.42 + m.t * m.t * m.h * 0.12;
        cairo_save(m.cairo);
        cairo_translate(m.cairo, x, y);
        // The third number for each piece is its spin, up to 3 radians either way.
        cairo_rotate(m.cairo, angle + m.t * 6 * (part(random) - 0.5));
        cairo_rectangle(m.cairo, -size, -size / 2, 2 * size, size);
        ink(m.cairo, kPaper[i % 5], std::min(1.0, 3 * (1 - m.t)));
        cairo_fill(m.cairo);
        cairo_restore(m.cairo);
    }
}

// Symbols that turn too fast to be seen.
void reel(const Moment& m) {
    constexpr Ink kFruits[] = {{0.9, 0.2, 0.25}, {1, 0.8, 0.2}, {0.5, 0.25, 0.8}, {0.95, 0.55, 0.1}};
    const double high = m.h / 2;
    cairo_rectangle(m.cairo, 0, 0, m.w, m.h);
    cairo_clip(m.cairo);
    for (int i = -1; i < 3; ++i) {
        const double y = (i + m.t * 4 - std::floor(m.t * 4)) * high;
        // When a symbol reaches the next place, i grows by one and so does the whole part of 4t,
        // so it keeps its fruit: i = 0 just before t = 0.25 and i = 1 from then on both give 5 % 4
        // = 1. The 5 keeps the index from going negative at i = -1 and t = 1.
        const Ink fruit = kFruits[(i + 5 - static_cast<int>(m.t * 4)) % 4];
        Gradient::down(y, y + high).add(0, fruit, 0).add(0.5, fruit, 0.75).add(1, fruit, 0).use(m.cairo);
        roundBox(m.cairo, m.w * 0.18, y, m.w * 0.64, high, m.w * 0.2);
        cairo_fill(m.cairo);
    }
}

// A lever that is pulled down and springs back.
void lever(const Moment& m) {
    const double down = m.swell(), knob = m.w * 0.24, foot = m.h * 0.8;
    const double y = knob + 4 + down * (m.h * 0.62);
    cairo_set_line_cap(m.cairo, CAIRO_LINE_CAP_ROUND);
    // A dark rod, then a narrower light one on it, which leaves a shaded rim. The foot and the
    // knob are painted later, over its ends.
    for (const auto& [line, shade] : {std::pair{0.17, 0.6}, {0.11, 0.0}}) {
        cairo_move_to(m.cairo, m.w / 2, foot);
        cairo_line_to(m.cairo, m.w / 2, y);
        ink(m.cairo, darker({0.85, 0.86, 0.92}, shade));
        cairo_set_line_width(m.cairo, m.w * line);
        cairo_stroke(m.cairo);
    }
    roundBox(m.cairo, m.w * 0.2, foot - m.h * 0.06, m.w * 0.6, m.h * 0.16, m.w * 0.12);
    Gradient::down(foot - m.h * 0.06, foot + m.h * 0.1).add(0, kLightGold).add(1, kDarkGold).use(m.cairo);
    cairo_fill(m.cairo);
    cairo_arc(m.cairo, m.w / 2, y, knob, 0, kTau);
    Gradient::round(m.w / 2 - knob * 0.35, y - knob * 0.4, 0, knob * 1.4)
        .add(0, lighter(m.color, 0.8))
        .add(0.4, m.color)
        .add(1, darker(m.color, 0.5))
        .use(m.cairo);
    cairo_fill(m.cairo);
}

// Beside what stands on the picture.
void climbing(const Moment& m, bool up) {
    const double r = m.h * 0.14, x = m.w - 2 * r;
    for (int i = 0; i < 3; ++i) {
        // Three arrows a third of the way apart: at t = 0.5 they are at 0.5, 0.83 and 0.17. Their
        // opacity is 0 at both ends, which hides the jump back.
        const double way = std::fmod(m.t + i / 3.0, 1.0), y = up ? m.h * (1 - way) : m.h * way;
        const double tip = up ? -1 : 1;
        cairo_move_to(m.cairo, x - r, y - tip * r * 0.5);
        cairo_line_to(m.cairo, x, y + tip * r * 0.5);
        cairo_line_to(m.cairo, x + r, y - tip * r * 0.5);
        ink(m.cairo, m.color, std::sin(way * kTau / 2));
        cairo_set_line_width(m.cairo, r * 0.5);
        cairo_set_line_join(m.cairo, CAIRO_LINE_JOIN_ROUND);
        cairo_set_line_cap(m.cairo, CAIRO_LINE_CAP_ROUND);
        cairo_stroke(m.cairo);
    }
}

const std::map<std::string, std::function<void(const Moment&)>>& effects() {
    static const std::map<std::string, std::function<void(const Moment&)>> all = {
        {"frame", frame},
        {"halo", halo},
        {"column", column},
        {"edge", edge},
        {"glint", glint},
        {"glance",
         [](const Moment& m) {
             // Twice as fast, then held at t = 1, where the band has left and the border has
             // faded.
             glint({m.cairo, m.color, m.w, m.h, std::min(1.0, 2 * m.t)});
         }},
        {"burst", burst},
        {"twinkle", burst},
        {"flare",
         [](const Moment& m) {
             // From a third of the time on burst gets t = 1, where its fade is 0.
             burst({m.cairo, m.color, m.w, m.h, std::min(1.0, 3 * m.t)});
         }},
        {"strike", [](const Moment& m) { atFoot(m, burst); }},
        {"nest", [](const Moment& m) { atFoot(m, frame); }},
        {"beams", beams},
        {"smoke", smoke},
        {"coin", coin},
        {"coins", coins},
        {"wave", wave},
        {"spark", spark},
        {"party", party},
        {"ball", ball},
        {"reel", reel},
        {"lever", lever},
        {"climb", [](const Moment& m) { climbing(m, true); }},
        {"fall", [](const Moment& m) { climbing(m, false); }},
    };
    return all;
}

}  // namespace

Picture seriesMoment(const std::string& effect, Ink color, double width, double height, double time) {
    const auto found = effects().find(effect);
    // An unknown name ends here, before a picture is made.
    if (found == effects().end()) throw std::runtime_error("no effect is called " + effect);
    // One pixel for two points; the fixed insets and radii of the painters count in these pixels.
    // Painters get the rounded sizes, so that edges fit the surface: 185 points become 93 pixels.
    const int w = static_cast<int>(std::lround(width / 2)), h = static_cast<int>(std::lround(height / 2));
    Picture picture = emptyPicture(w, h);
    const Canvas cairo(picture);
    found->second({cairo, color, static_cast<double>(w), static_cast<double>(h), time});
    return picture;
}

}  // namespace sample

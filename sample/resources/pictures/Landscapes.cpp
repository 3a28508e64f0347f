#include "Landscapes.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <random>
#include <stdexcept>

#include "Halls.h"
#include "motion/Props.h"
#include "sample/Themes.h"

namespace sample {

using namespace paint;

namespace {

enum class Land {
    Hills,
    Meadow,
    Dunes,
    Sea,
    City,
    Stage,
    Snow,
    Night,
    Cabin,
    Waves,
    Temple,
    Boulevard,
    WinterBoulevard,
    Theatre
};

struct Scenery {
    const char* name;
    Land land;
    unsigned skyTop, skyBottom, ground;
    const char* things;        // stand left and right of the reels, from below
    const char* far = "";      // stand on the horizon, as mere shapes
    const char* covered = "";  // the places, by number, where the machine has something of its own
    bool isDimmed = false;     // the game shows it at half its light: night, with lamps in full white
};

constexpr const char *kPyramid = "△", *kMesa = "▬";  // of what stands far away, these are no signs

constexpr Scenery kSceneries[] = {
    {"farm", Land::Hills, 0x3fa9f5, 0xdff6ff, 0x5cb531, "🌳 🏡 🌻 🐖 🌾 🐓", "🌳 🏡 🌳 🌲"},
    {"classic", Land::Stage, 0xd01838, 0xff3a48, 0xb02038, "🍒 🔔 🍋 💎 🍇 🍉", "", "01", true},
    {"africa", Land::Dunes, 0xf2622e, 0xffd66b, 0xb5651d, "🌴 🦒 🌵 🐘 🌿 🦓",
     "🌳 🐘 🌴 🦒"},
    {"cars", Land::City, 0x0c1d4f, 0x4a8bf5, 0x1b2238, "🏁 🏎️ 🚦 🚗 🏆 🏍️"},
    {"jewelry", Land::Stage, 0x1d0b4a, 0x8a3fe0, 0x30125f, "💎 💍 👑 📿 🔮 💖"},
    {"russia", Land::Snow, 0x1b4f9c, 0xbfe4ff, 0xe9f6ff, "🌲 •domes 🎄 🪆 🌲 🐻", "🌲 🌲 •domes 🌲"},
    {"sea", Land::Sea, 0x37c4e8, 0x05386b, 0xd9b36a, "🪸 🐠 🐚 🐢 🌿 🐙", "🪸 🌿 🪸 🌿"},
    {"cowboy", Land::Dunes, 0xe9743a, 0xffe0a3, 0xc07a3c, "🌵 🐎 🤠 🐂 🌵 🦅", "▬ 🌵 ▬ 🌵"},
    {"pirate", Land::Hills, 0x2450b8, 0x8fb8ff, 0x6f86c8, "🌴 🦜 🏝️ ⚓ 🌴 ⛵",
     "🌴 🏝️ 🌴 🌴", "", true},
    {"egypt", Land::Dunes, 0x2a38b0, 0xe08ad0, 0xc8925a, "🌴 🐪 🏺 🐍 🌴 🐈", "△ 🌴 △ 🌴", "",
     true},
    {"exploration", Land::Hills, 0x0a5a5a, 0x8af0c0, 0x2f9a5c, "🌿 🛕 🌴 🐒 🌿 🦜",
     "🌴 🌳 🛕 🌴", "", true},
    {"sword", Land::Night, 0x141c46, 0x6a78c8, 0x232a52, "🏰 🐉 🛡️ 🦄 🗡️ 🏹", "🏰 🌲 🌲 🏰"},
    {"science", Land::City, 0x06251f, 0x1f9e74, 0x0d2f29, "🧪 🤖 🔬 🚀 💡 🧬", ""},
    {"wolf", Land::Night, 0x0b1030, 0x4b5aa8, 0x16204a, "🌲 🐺 🌲 🦉 🍄 🦌", "🌲 🌲 🌲 🌲"},
    {"flower", Land::Hills, 0xff9ecb, 0xfff0f6, 0x6cc24a, "🌷 🌺 🌻 🌸 🌹 🦋", "🌳 🌷 🌳 🏡"},
    {"circus", Land::Stage, 0x7a0f1f, 0xffb33c, 0x8a2a1a, "🎪 🐘 🎠 🎈 🎈 🦁", "", "0"},
    {"dog", Land::Hills, 0x62c5ff, 0xfff7d6, 0x7cc65a, "🏠 🐕 🌳 🐩 🦴 🎾", "🌳 🏠 🌳 🌲"},
    {"tandry", Land::Hills, 0xff7fc0, 0xffeaf5, 0xb56be0, "🍭 🧁 🍬 🍩 🍦 🍰",
     "🍭 🍦 🍭 🧁"},
    {"vampire", Land::Night, 0x22061c, 0xa01838, 0x2b0a20, "•castle 🦇 🌹 🐈 🕯️ 🦇",
     "🪦 🏰 🌲 🪦"},
    {"japan", Land::Hills, 0xf48fb1, 0xfff0e6, 0x4f9a5a, "🌸 🏯 🏮 ⛩️ 🌸 🎏",
     "🗻 ⛩️ 🏯 🌲", "01"},
    {"halloween", Land::Night, 0x1b0b33, 0xe0701c, 0x23112f, "🎃 👻 🕸️ 🦇 🎃 🌽",
     "🏚️ 🌲 🪦 🌲"},
    {"polar", Land::Snow, 0x0b2a5c, 0x6fe0d2, 0xdff4ff, "🐧 🧊 ⛄ 🦭 🧊 🐋",
     "🌲 🏔️ 🌲 🌲", "01"},
    {"hiphop", Land::City, 0x1f0a3d, 0xd13fb0, 0x1d1030, "🎤 🎧 📻 👟 🎸 💿"},
    {"magic", Land::Stage, 0x12083b, 0x5b3fd6, 0x2b1566, "🎩 🐇 🔮 🃏 🪄 🎲", "", "0"},
    {"diamond777", Land::Stage, 0x2b0010, 0xe01f4f, 0x47061c, "💎 🔔 🍒 💎 ⭐ 🎰"},
    {"login", Land::Theatre, 0x1a0745, 0x9b3be0, 0x2d0f66, ""},
    {"lobby", Land::Boulevard, 0x14063f, 0x8f35d0, 0x1a0b3f, ""},
    {"christmas", Land::WinterBoulevard, 0x14063f, 0x8f35d0, 0x1a0b3f, ""},
    {"table", Land::Stage, 0x063322, 0x1c8a54, 0x0b3f2a, ""},
    {"africa_bonus", Land::Meadow, 0x7a2350, 0xff9d4d, 0x8a4a1c, ""},
    {"sea_bonus", Land::Sea, 0x1f86c9, 0x0a1f5c, 0xc9a05c, ""},
    {"cars_bonus", Land::Cabin, 0x16243f, 0x6d9ad6, 0x4a5164, ""},
    {"egypt_bonus", Land::Temple, 0x3a1f0c, 0xffc25a, 0xb9822f, ""},
    {"exploration_bonus", Land::Temple, 0x0c2f22, 0xa8d87a, 0x4f7a46, ""},
    {"farm_bonus", Land::Meadow, 0x3fa9f5, 0xdff6ff, 0x5cb531, ""},
    {"flower_bonus", Land::Meadow, 0x8fd0ff, 0xffe3f3, 0x6cc24a, ""},
    {"jewelry_bonus", Land::Stage, 0x0b0b3a, 0x2f62c9, 0x161a5a, ""},
    {"classic_bonus", Land::Stage, 0x3b0712, 0xc4202e, 0x5a0c18, ""},
    {"cowboy_bonus", Land::Cabin, 0x4a2a12, 0xe8a552, 0x7a4a20, ""},
    {"hiphop_bonus", Land::Stage, 0x12062e, 0x7a2bd0, 0x2b0f5a, ""},
    {"pirate_bonus", Land::Waves, 0x2f7fc8, 0xffe9c4, 0x0a7cd0, ""},
    {"pirate_beach", Land::Dunes, 0x2ba6d6, 0xc8f4ef, 0xe8bf6a, ""},
    {"russia_bonus", Land::Cabin, 0x5c1d1a, 0xd9813f, 0x7a3b1c, ""},
};

const Scenery& sceneryOf(const std::string& name) {
    for (const Scenery& scenery : kSceneries) {
        if (scenery.name == name) return scenery;
    }
    throw std::runtime_error("no scenery is called " + name);
}

constexpr double kLightX = 0.953, kLightY = 0.32;  // parts of the screen

class Landscape {
  public:
    Landscape(cairo_t* cairo, double width, double height, const Scenery& scenery)
        : cairo_(cairo),
          w_(width),
          h_(height),
          scenery_(scenery),
          ground_(rgb(scenery.ground)),
          random_(static_cast<unsigned>(scenery.skyTop ^ scenery.ground)) {}

    void draw() {
        const Ink top = rgb(scenery_.skyTop), bottom = rgb(scenery_.skyBottom);
        Gradient::down(0, h_ * 0.85).add(0, top).add(1, bottom).use(cairo_);
        cairo_paint(cairo_);
        switch (scenery_.land) {
            case Land::Hills:
                glowAt(cairo_, w_ * 0.5, h_ * 0.5, h_ * 0.7, bottom, 0.8);
                if (scenery_.isDimmed) stars(90);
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
        Gradient::round(w_ / 2, h_ * 0.48, h_ * 0.45, w_ * 0.68)
            .add(0, kBlack, 0)
            .add(1, darker(rgb(scenery_.skyTop), 0.7), 0.2)
            .use(cairo_);
        cairo_paint(cairo_);
    }

  private:
    double part(double from = 0, double to = 1) {
        return std::uniform_real_distribution<double>(from, to)(random_);
    }

    void clouds() {
        for (int i = 0; i < 7; ++i) {
            const double x = part() * w_, y = part(0.06, 0.42) * h_, size = part(0.05, 0.1) * h_;
            for (int puff = -2; puff <= 2; ++puff) {
                const double r = size * (1.1 - std::abs(puff) * 0.28);
                cairo_new_sub_path(cairo_);
                cairo_arc(cairo_, x + puff * size * 0.8, y - r * 0.3, r, 0, kTau);
            }
            Gradient::down(y - size * 1.5, y + size).add(0, kWhite, 0.75).add(1, kWhite, 0.12).use(cairo_);
            cairo_fill(cairo_);
        }
    }

    struct Ridge {
        double base, height, phase, waves;  // waves across the screen
    };

    double crest(const Ridge& ridge, double x) const {
        const double way = x / w_ * kTau;
        return ridge.base + ridge.height * (std::sin(way * ridge.waves / 2 + ridge.phase) +
                                            0.35 * std::sin(way * ridge.waves * 1.7 + ridge.phase * 2));
    }

    void ridges(double top, double swing, int count) {
        std::vector<Ridge> ridges;
        for (int i = 0; i < count; ++i) {
            const double phase = part() * kTau;
            ridges.push_back({h_ * (top + (1 - top) * 0.75 * i / count), h_ * swing, phase, part(1.2, 2.4)});
        }
        for (int i = 0; i < count; ++i) {
            const Ridge& ridge = ridges[static_cast<size_t>(i)];
            if (i == 1) standOn(ridge);
            const Ink color = mixed(rgb(scenery_.skyBottom), ground_, 0.35 + 0.65 * (i + 1.0) / count);
            cairo_move_to(cairo_, 0, h_);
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
        if (shapes.empty()) return;
        const Ink haze = darker(mixed(rgb(scenery_.skyBottom), ground_, 0.45), 0.12);
        size_t next = 0;
        for (double x = 0.015 * w_; x < w_; x += 0.078 * w_, ++next) {
            const std::string& shape = shapes[next % shapes.size()];
            const double size = h_ * part(0.13, 0.19), foot = size * 0.35;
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
        face(x - half, edge, x - half * flat, x - half * flat * 0.5, darker(color, 0.16));
    }

    void openSea() {
        const double horizon = h_ * 0.24;
        glowAt(cairo_, w_ * 0.7, horizon, h_ * 0.5, rgb(0xfff2b0), 0.9);
        constexpr int kRows = 11;
        for (int row = 0; row < kRows; ++row) {
            const double share = static_cast<double>(row) / kRows, phase = part() * kTau;
            const double top = horizon + (h_ - horizon) * share * (0.55 + 0.45 * share);
            const double length = 14 + 60 * share, height = 1 + 8 * share;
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
            cairo_rectangle(cairo_, i * plank, 0, plank - 1, floor);
            ink(cairo_, part() < 0.5 ? kBlack : kWhite, part(0.02, 0.1));
            cairo_fill(cairo_);
        }
        glowAt(cairo_, w_ / 2, h_ * 0.35, h_ * 0.8, rgb(scenery_.skyBottom), 0.6);
        for (int i = -13; i < 13; ++i) {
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
        ink(cairo_, darker(ground_, 0.65));
        cairo_paint(cairo_);
        for (int row = 0; row <= kRows; ++row) {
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
                for (double window = x + 5; window < x + width - 6; window += 9) {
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
            cairo_move_to(cairo_, w_ / 2 + i * w_ * 0.05, -h_ * 0.1);
            cairo_line_to(cairo_, w_ / 2 + i * w_ * 0.19 - w_ * 0.05, h_ * 0.9);
            cairo_line_to(cairo_, w_ / 2 + i * w_ * 0.19 + w_ * 0.05, h_ * 0.9);
            cairo_close_path(cairo_);
            Gradient::down(0, h_ * 0.9).add(0, kWhite, 0.2).add(1, lighter(cloth, 0.5), 0).use(cairo_);
            cairo_fill(cairo_);
        }
        const double floor = h_ * 0.82;
        cairo_rectangle(cairo_, 0, floor, w_, h_ - floor);
        Gradient::down(floor, h_).add(0, lighter(ground_, 0.35)).add(1, darker(ground_, 0.4)).use(cairo_);
        cairo_fill(cairo_);
        glowAt(cairo_, w_ / 2, floor + 6, w_ * 0.36, cloth, 0.5);
        // Curtains in folds, wider towards the edge.
        const double width = w_ * 0.17, folds = 7;
        for (const bool right : {false, true}) {
            for (int fold = 0; fold < folds; ++fold) {
                const double from = width * fold / folds, to = width * (fold + 1.25) / folds;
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
                const double y = base + std::sin(x / w_ * 9 + phase) * h_ * 0.05, tall = h_ * part(0.12, 0.2);
                Gradient::down(y - tall, y)
                    .add(0, rgb(scenery_.skyBottom), 0)
                    .add(0.8, lighter(rgb(scenery_.skyBottom), 0.2), 0.28)
                    .add(1, kWhite, 0)
                    .use(cairo_);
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
            const double x = part(-0.1, 1.1) * w_, lean = (x - w_ / 2) * 0.5, width = part(0.02, 0.06) * w_;
            cairo_move_to(cairo_, x - width / 2, 0);
            cairo_line_to(cairo_, x + width / 2, 0);
            cairo_line_to(cairo_, x + lean + width * 1.8, h_ * 0.9);
            cairo_line_to(cairo_, x + lean - width * 1.8, h_ * 0.9);
            cairo_close_path(cairo_);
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

struct Stand {
    double x, ground;
    int size;
};

// Of a room only two strips are ever seen: between the tournament's bar and the board, and to its right.
// Things stand there on the ground, and in the sea some swim above it.
std::vector<Stand> standsBeside(double board, Land land) {
    constexpr double kBar = 53, kEnd = kScreenWidth - 3, kGround = 452, kHigher = 300;
    constexpr double kLargest = 100, kLeast = 56;
    const double middle = kScreenWidth / 2.0;
    const std::pair<double, double> strips[] = {{kBar, middle - board}, {middle + board, kEnd}};
    std::vector<Stand> stands;
    for (const double ground : {kGround, kHigher}) {
        if (ground == kHigher && land != Land::Sea) break;
        for (const auto& [from, to] : strips) {
            const double size = std::min(kLargest, to - from - 2);
            stands.push_back({(from + to) / 2, ground, size < kLeast ? 0 : static_cast<int>(size)});
        }
    }
    return stands;
}

// Flat on the ground, away from the light.
void shadowBelow(cairo_t* cairo, const Stand& stand) {
    for (const double width : {0.58, 0.5, 0.42}) {
        cairo_save(cairo);
        cairo_translate(cairo, stand.x - stand.size * 0.12, stand.ground - 2);
        cairo_scale(cairo, 1, 0.18);
        cairo_arc(cairo, 0, 0, stand.size * width, 0, kTau);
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

// Leaves in the lower corners of both strips.
void drawLeaves(cairo_t* cairo, const Scenery& scenery, double board) {
    const Ink ground = rgb(scenery.ground);
    const bool isGreen = ground.g > ground.r && ground.g > ground.b;
    const bool isNight = scenery.isDimmed && scenery.land != Land::Stage;
    if (!isGreen && !isNight && scenery.land != Land::Sea) return;
    const Ink color = darker(ground, isNight ? 0.8 : 0.5);
    const double middle = kScreenWidth / 2.0;
    for (const auto& [x, turn] : {std::pair{54.0, 0.3},
                                  {middle - board - 6, -0.3},
                                  {middle + board + 8, 0.3},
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

Picture sceneBackground(const std::string& name, double board) {
    constexpr double kUsualBoard = 370;
    const Scenery& scenery = sceneryOf(name);
    Picture picture = emptyPicture(kScreenWidth, kScreenHeight);
    const Canvas cairo(picture);
    Landscape land(cairo, kScreenWidth, kScreenHeight, scenery);
    land.draw();
    if (scenery.isDimmed && scenery.land != Land::Stage) land.nightLights();
    board > 0 ? drawLeaves(cairo, scenery, board) : land.vignette();
    const auto things = words(scenery.things);
    const auto stands = standsBeside(board > 0 ? board : kUsualBoard, scenery.land);
    for (size_t i = 0; i < std::min(things.size(), stands.size()); ++i) {
        const Stand& stand = stands[i];
        if (std::strchr(scenery.covered, static_cast<int>('0' + i)) || stand.size == 0) continue;
        if (i < 2) shadowBelow(cairo, stand);
        const Picture figure = inLight(things[i], stand.size, scenery);
        const double down = i < 2 ? freeBelow(figure) - stand.size * 0.03 : 0;
        put(cairo, figure, stand.x, stand.ground - stand.size / 2.0 + down);
    }
    return picture;
}

void drawLandscape(cairo_t* cairo, const std::string& name) {
    Landscape(cairo, kScreenWidth, kScreenHeight, sceneryOf(name)).draw();
}

}  // namespace sample

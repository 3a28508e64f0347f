#include "SymbolFigure.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "Motions.h"

namespace sample {

namespace {

constexpr int kSparkles = 6;
constexpr double kTurn = 1.4;   // seconds; a symbol and the wild one that replaces it turn over as one
constexpr double kFlips = 0.6;  // so much of it the card turns; then it shows itself

// In these rooms a wild symbol can grow until it covers its reel.
bool growsOverReel(const Theme& theme) {
    return theme.name == std::string_view("cars") || theme.name == std::string_view("russia");
}

// In this one it can turn into the best of them.
bool improves(const Theme& theme) { return theme.name == std::string_view("jewelry"); }

void shine(Animation& animation, double start, double seconds) {
    motion::flash(animation, "light", start, seconds);
    animation.scale("light", start, 0.7, 0.7);
    animation.scale("light", start + seconds, 1.15, 1.15);
    for (int i = 0; i < kSparkles; ++i) {
        const std::string name = "sparkle" + std::to_string(i);
        const double angle = 0.3 + 6.2832 * i / kSparkles;
        motion::fly(animation, name, name, start + 0.08 * i, seconds * 0.55,
                    {std::cos(angle) * 45, std::sin(angle) * 45});
    }
}

// How far the room's symbols swing: wide ones would knock against their neighbours.
double swingOf(const SymbolFamily& family) {
    return std::min(1.0, 1.3 * family.cellHeight / family.cellWidth);
}

// Every symbol of a room has its own way to be glad.
void finish(Animation& animation, const Symbol& symbol, double seconds, double swing) {
    shine(animation, 0, seconds);
    if (symbol.kind != Kind::Plain) {
        motion::pulse(animation, "symbol", 0, seconds, 1.1);
        motion::swing(animation, "symbol", 0, seconds, 5 * swing);
    } else if (symbol.length > 1) {
        motion::pulse(animation, "symbol", 0, seconds, 1.06);
    } else if (symbol.id % 3 == 0) {
        motion::swing(animation, "symbol", 0, seconds, 14 * swing);
        motion::pulse(animation, "symbol", 0, seconds, 1.1);
    } else if (symbol.id % 3 == 1) {
        motion::hop(animation, "symbol", 0, seconds, 34);
    } else {
        motion::pulse(animation, "symbol", 0, seconds * 0.5, 1.16);
        motion::pulse(animation, "symbol", seconds * 0.5, seconds * 0.5, 1.1);
    }
}

void turnOver(Animation& animation, double seconds) {
    shine(animation, seconds * 0.2, seconds * 0.8);
    motion::flip(animation, "symbol", 0, seconds * kFlips, 2);
    motion::pulse(animation, "symbol", seconds * kFlips, seconds * (1 - kFlips), 1.15);
}

// The card shows its other face when it is thin for the last time.
void showOtherFace(Animation& animation, const char* from, const char* to) {
    constexpr double kThin = kTurn * kFlips * 0.75;
    animation.fade(from, 0, 1, Ease::Jump);
    animation.fade(from, kThin, 0, Ease::Jump);
    animation.fade(to, 0, 0, Ease::Jump);
    animation.fade(to, kThin, 1, Ease::Jump);
}

void breathe(Animation& animation, double seconds) { motion::pulse(animation, "symbol", 0, seconds, 1.05); }

// Wild symbols know every change, whichever their room plays.
void addWildAnimations(Figure& figure, const Symbol& symbol, bool grows, double swing) {
    finish(figure.animation("finish1"), symbol, 1.4, swing);
    finish(figure.animation("finish_special"), symbol, 2, swing);
    for (const char* name : {"change_to_wild", "tox4", "start"})
        turnOver(figure.animation(name), kTurn);
    // It rocks until the wave that brought it has gone.
    for (const double time : {1.4, 2.35})
        motion::pulse(figure.animation("change_to_wild"), "symbol", time, 0.95, 1.08);
    breathe(figure.animation("breath"), 1.6);
    auto& change = figure.animation("change");
    auto& after = figure.animation("change_breath");
    if (!grows) {
        turnOver(change, 1.2);
        return breathe(after, 1.6);
    }
    // The strip grows in the card's place.
    for (Animation* animation : {&change, &after}) {
        animation->fade("symbol", 0, 0);
        animation->fade("strip", 0, 1);
        shine(*animation, 0, 1.6);
    }
    change.scale("strip", 0, 1, 0, Ease::Over);
    change.scale("strip", 0.5, 1, 1);
    after.scale("strip", 0, 1, 1);
}

}  // namespace

Figure symbolFigure(Atlas& atlas, const Theme& theme, const Symbol& symbol) {
    const SymbolFamily& family = familyOf(theme);
    const double width = family.cellWidth, height = family.cellHeight * symbol.length;
    const bool wild = symbol.kind == Kind::Wild, grows = wild && growsOverReel(theme);
    if (!atlas.has("light")) {
        atlas.add("light", props::glow(80, family.color));
        atlas.add("sparkle", props::sparkle(36));
    }

    Figure figure;
    figure.bone("light", {0, 0});
    figure.bone("strip", {0, 0});
    figure.bone("symbol", {0, 0});
    figure.picture("light", "light", {"light", width * 1.25, height * 1.25}, 0, true);
    if (grows) {
        if (!atlas.has("strip")) {
            atlas.add("strip",
                      symbolPicture(theme, {symbol.id, symbol.suffix, Kind::Wild, true, theme.rows}));
        }
        figure.picture("strip", "strip", atlas.get("strip"), 0);
    }
    figure.picture("symbol", "symbol", atlas.add("symbol " + symbol.suffix, symbolPicture(theme, symbol)));
    const Symbol best = symbolsOf(theme).back();
    const bool improving = wild && improves(theme) && symbol.id != best.id;
    if (improving)
        figure.picture("best", "symbol", atlas.add("symbol " + best.suffix, symbolPicture(theme, best)), 0);
    for (int i = 0; i < kSparkles; ++i) {
        const std::string name = "sparkle" + std::to_string(i);
        const double angle = 0.3 + 6.2832 * i / kSparkles;
        figure.bone(name, {std::cos(angle) * width * 0.32, std::sin(angle) * height * 0.32});
        figure.picture(name, name, atlas.get("sparkle"), 0, true);
    }

    const double swing = swingOf(family);
    finish(figure.animation("finish"), symbol, 1, swing);
    finish(figure.animation("0"), symbol, 1, swing);
    if (wild) addWildAnimations(figure, symbol, grows, swing);
    if (improving) showOtherFace(figure.animation("tox4"), "symbol", "best");
    if (symbol.suffix == "1" || symbol.suffix == "scatter1") {
        turnOver(figure.animation("start"), 1);
        breathe(figure.animation("breath"), 1.6);
        turnOver(figure.animation("change_to_wild"), kTurn);
    }
    return figure;
}

}  // namespace sample

#include "Rooms.h"

#include <algorithm>

#include "Landscapes.h"
#include "motion/Props.h"
#include "motion/SymbolPictures.h"

namespace sample {

using namespace paint;

namespace {

// Where the reels stand, in points from the middle of the board's upper edge.
struct Place {
    const char* room;
    double left, top;
    bool centred = false;  // the board stands in the screen's middle, and isn't hung from its upper edge
};

constexpr Place kPlaces[] = {
    {"farm", -695, 90},          {"classic", -695, 100},     {"africa", -695, 100},
    {"cars", -710, 100},         {"jewelry", -695, 90},      {"russia", -710, 100},
    {"sea", -710, 100},          {"cowboy", -670, 85},       {"pirate", -710, 180},
    {"egypt", -635, 100},        {"exploration", -680, 100}, {"sword", -660, 105},
    {"science", -555, 160},      {"wolf", -700, 105},        {"flower", -620, 150},
    {"circus", -700, 205},       {"dog", -695, 90},          {"tandry", -685, 90},
    {"vampire", -700, 113},      {"japan", -665, 182.5},     {"halloween", -525, 320},
    {"polar", -550, 37.5, true}, {"hiphop", -550, 225},      {"magic", -550, 37.5, true},
    {"diamond777", -675, 415},
};

const Place& placeOf(const Theme& theme) {
    return *std::find_if(std::begin(kPlaces), std::end(kPlaces),
                         [&](const Place& place) { return place.room == std::string_view(theme.name); });
}

void frameAround(cairo_t* cairo, double x, double y, double w, double h, double radius, double line) {
    Gradient::down(y, y + h)
        .add(0, rgb(0xfff6c0))
        .add(0.2, kGold)
        .add(0.5, rgb(0xb86a0a))
        .add(0.8, kGold)
        .add(1, rgb(0x8a4505))
        .use(cairo);
    roundBox(cairo, x, y, w, h, radius);
    cairo_set_line_width(cairo, line);
    cairo_stroke(cairo);
}

}  // namespace

Picture roomBoard(const Theme& theme) {
    const SymbolFamily& family = familyOf(theme);
    const Place& place = placeOf(theme);
    constexpr double kFrame = 11, kMargin = 4;
    const double cellW = family.cellWidth / 2.0, cellH = family.cellHeight / 2.0;
    const double left = place.left / 2, right = left + cellW * theme.reels;
    const double top = place.top / 2, bottom = top + cellH * theme.rows;
    const int width = 2 * static_cast<int>(std::max(-left, right) + kFrame + kMargin);
    const int height = static_cast<int>(bottom + (place.centred ? top : kFrame + kMargin));
    Picture picture = emptyPicture(width, height);
    const Canvas cairo(picture);
    cairo_translate(cairo, width / 2.0, 0);

    const double x = left - kMargin, y = top - kMargin;
    const double w = right - left + 2 * kMargin, h = bottom - top + 2 * kMargin;
    roundBox(cairo, x - kFrame + 3, y - kFrame + 3, w + 2 * kFrame - 6, h + 2 * kFrame - 6, 14);
    Gradient::down(y, y + h)
        .add(0, darker(family.color, 0.5))
        .add(0.5, darker(family.color, 0.72))
        .add(1, darker(family.color, 0.6))
        .use(cairo);
    cairo_fill(cairo);
    for (int reel = 0; reel < theme.reels; ++reel) {
        const double from = left + cellW * reel;
        roundBox(cairo, from + 1.5, top - 1, cellW - 3, bottom - top + 2, 5);
        Gradient::across(from, from + cellW)
            .add(0, mixed(family.color, kWhite, 0.55))
            .add(0.5, mixed(family.color, kWhite, 0.86))
            .add(1, mixed(family.color, kWhite, 0.55))
            .use(cairo);
        cairo_fill_preserve(cairo);
        // The reels are round: darker towards both ends.
        Gradient::down(top, bottom)
            .add(0, darker(family.color, 0.7), 0.65)
            .add(0.16, darker(family.color, 0.5), 0.1)
            .add(0.84, darker(family.color, 0.5), 0.1)
            .add(1, darker(family.color, 0.7), 0.65)
            .use(cairo);
        cairo_fill(cairo);
    }
    frameAround(cairo, x - 4, y - 4, w + 8, h + 8, 11, 7);
    roundBox(cairo, x - 0.5, y - 0.5, w + 1, h + 1, 8);
    ink(cairo, darker(family.color, 0.8), 0.8);
    cairo_set_line_width(cairo, 1.2);
    cairo_stroke(cairo);
    return picture;
}

Picture roomTile(const Theme& theme) {
    // The tile ends above the picture's lower edge: the lobby writes the tournament's name there.
    constexpr int kWidth = 200, kWhole = 280, kHeight = 256;
    constexpr double kInset = 7, kRadius = 20;
    const SymbolFamily& family = familyOf(theme);
    const auto faces = thingsIn(theme.name);
    Picture picture = emptyPicture(kWidth, kWhole);
    const Canvas cairo(picture);
    for (int i = 4; i >= 1; --i) {
        roundBox(cairo, kInset - i, kInset - i + 3, kWidth - 2 * kInset + 2 * i,
                 kHeight - 2 * kInset + 2 * i - 3, kRadius + i);
        ink(cairo, kBlack, 0.1);
        cairo_fill(cairo);
    }
    cairo_save(cairo);
    roundBox(cairo, kInset, kInset, kWidth - 2 * kInset, kHeight - 2 * kInset, kRadius);
    cairo_clip(cairo);
    // Its landscape, seen through a window.
    cairo_save(cairo);
    const double scale = kHeight / 540.0;
    cairo_translate(cairo, kWidth / 2.0 - kScreenWidth / 2.0 * scale, 0);
    cairo_scale(cairo, scale, scale);
    drawLandscape(cairo, theme.name);
    cairo_restore(cairo);
    put(cairo, props::rays(300), kWidth / 2.0, 106);
    glowAt(cairo, kWidth / 2.0, 106, 105, family.color, 0.75);

    std::vector<std::string> heroes;  // the symbols that are pictures, the most valuable first
    for (const std::string& face : words(family.faces)) {
        if (isEmoji(face)) heroes.push_back(face);
    }
    put(cairo, props::figure(heroes[1], 80), 50, 78, -0.2, 3);
    put(cairo, props::figure(heroes[2], 80), 150, 78, 0.2, 3);
    put(cairo, props::figure(faces[0], 58), 38, 150, -0.1, 3);
    put(cairo, props::figure(faces[1], 58), 162, 150, 0.1, 3);
    put(cairo, props::figure(heroes[0], 118), kWidth / 2.0, 112, 0, 5);

    cairo_rectangle(cairo, 0, 150, kWidth, kHeight - 150);
    Gradient::down(150, kHeight)
        .add(0, darker(family.color, 0.7), 0)
        .add(0.42, darker(family.color, 0.75), 0.85)
        .add(1, darker(family.color, 0.85), 0.96)
        .use(cairo);
    cairo_fill(cairo);
    cairo_restore(cairo);

    std::string title = theme.title;
    std::replace(title.begin(), title.end(), ' ', '\n');
    const Picture name = letters(title, 40, goldLetters(darker(family.color, 0.7)));
    const double fit = std::min({1.0, 172.0 / widthOf(name), 74.0 / heightOf(name)});
    cairo_save(cairo);
    cairo_translate(cairo, kWidth / 2.0, 206);
    cairo_scale(cairo, fit, fit);
    put(cairo, name, 0, 0);
    cairo_restore(cairo);

    frameAround(cairo, kInset, kInset, kWidth - 2 * kInset, kHeight - 2 * kInset, kRadius, 7);
    roundBox(cairo, kInset + 4, kInset + 4, kWidth - 2 * kInset - 8, kHeight - 2 * kInset - 8, kRadius - 4);
    ink(cairo, darker(family.color, 0.75), 0.8);
    cairo_set_line_width(cairo, 1.2);
    cairo_stroke(cairo);
    return picture;
}

}  // namespace sample

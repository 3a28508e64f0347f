/*
 * Paints the upright tiles of the rooms, and one with a lock for a room to come. roomTile looks up
 * the room's colour, hero and poster row, then paints from back to front: shadow, landscape,
 * frame, hero, the dark foot, posts and name. This order matters, as the hero overlaps the frame
 * and the foot covers his lower end. Both tiles share the constants for the frame and the helpers
 * that draw it, so they match in size and outline.
 */
#include <algorithm>

#include "Landscapes.h"
#include "Rooms.h"
#include "motion/Props.h"
#include "motion/SymbolPictures.h"

namespace sample {

using namespace paint;

namespace {

// The frame leaves room above for the prize and below for the lock's edge, which the lobby puts there.
constexpr int kWidth = 200, kHeight = 280;
constexpr double kLeft = 7, kTop = 49, kFrameWidth = kWidth - 2 * kLeft, kFrameHeight = 198, kRadius = 20;
constexpr double kMiddle = kWidth / 2.0, kBottom = kTop + kFrameHeight;
constexpr double kGround = 179;  // where heroes stand

struct Poster {
    const char* room;
    const char* behind;  // a thing of the hero's world
    // In pixels of the tile; a negative value lifts the hero, as in the last row.
    double lower = 0;    // for heroes that don't reach from the ground to the frame
};

constexpr Poster kPosters[] = {
    {"farm", "🏡"},
    {"classic", "🎰"},
    {"africa", "🌴"},
    {"cars", "🏁", 26},
    {"jewelry", "👑"},
    {"russia", "•domes"},
    {"sea", "🪸"},
    {"cowboy", "🌵"},
    {"pirate", "•galleon"},
    {"egypt", "•pyramid"},
    {"exploration", "🛕"},
    {"sword", "🏰"},
    {"science", "🧪"},
    {"wolf", "🌕"},
    {"flower", "🌸"},
    {"circus", "🎪"},
    {"dog", "🏠"},
    {"tandry", "🍩"},
    {"vampire", "•castle"},
    {"japan", "⛩️"},
    {"halloween", "🌕"},
    {"polar", "🧊"},
    {"hiphop", "📀"},
    {"magic", "🎪"},
    {"diamond777", "💎", -12},
};
// roomTile uses the row it finds without a null check, so a room missing above has to stop the
// build.
static_assert(hasAllMachines(kPosters));

// The shift comes before the scale, so x and y count in the tile's own pixels whatever the scale
// is.
void putScaled(cairo_t* cairo, const Picture& picture, double x, double y, double scale, double shadow = 0) {
    cairo_save(cairo);
    cairo_translate(cairo, x, y);
    cairo_scale(cairo, scale, scale);
    put(cairo, picture, 0, 0, 0, shadow);
    cairo_restore(cairo);
}

// Lays a path and leaves it to the caller to fill, stroke or clip it. The radius shrinks with the
// margin, so that corners stay parallel; a margin of -5 gives a box 10 wider with a radius of 25.
void inside(cairo_t* cairo, double margin) {
    roundBox(cairo, kLeft + margin, kTop + margin, kFrameWidth - 2 * margin, kFrameHeight - 2 * margin,
             kRadius - margin);
}

void drawShadow(cairo_t* cairo) {
    // Five boxes, each a pixel smaller all around, add up from 0.1 at the rim to 1 - 0.9^5 = 0.41
    // in the middle, which makes a soft edge.
    for (int i = 5; i >= 1; --i) {
        cairo_save(cairo);
        cairo_translate(cairo, 0, 3);
        inside(cairo, -i);
        // The path keeps its shifted place, since cairo stores it already transformed.
        cairo_restore(cairo);
        ink(cairo, kBlack, 0.1);
        cairo_fill(cairo);
    }
}

void drawFrame(cairo_t* cairo, Ink color) {
    const auto line = [&](double margin, double width) {
        inside(cairo, margin);
        cairo_set_line_width(cairo, width);
        cairo_stroke(cairo);
    };
    // line strokes with whatever colour was set last. Gold 7 wide over dark 10 leaves a dark seam
    // of 1.5 on both sides, and the thin white line lies within the gold.
    ink(cairo, darker(color, 0.75));
    line(0, 10);
    useGold(cairo, kTop, kBottom);
    line(0, 7);
    ink(cairo, kWhite, 0.5);
    line(-2.2, 0.9);
}

// As beside the machine's reels, but small.
void drawPosts(cairo_t* cairo, Post post, Ink color) {
    constexpr double kScale = 0.46, kPost = 26, kOut = 4, kCorner = 12;
    for (const double x : {kLeft - kOut, kLeft + kFrameWidth + kOut - kPost * kScale}) {
        cairo_save(cairo);
        cairo_translate(cairo, x, kTop + kCorner);
        cairo_scale(cairo, kScale, kScale);
        // The height is divided by the scale that will shrink it: 174 / 0.46 = 378 units come out
        // as 174 pixels.
        drawPost(cairo, post, color, 0, 0, kPost, (kFrameHeight - 2 * kCorner) / kScale);
        cairo_restore(cairo);
    }
}

// The name's ground: the lower part of the frame's inside, dark in the room's colour.
void drawFoot(cairo_t* cairo, Ink color) {
    constexpr double kFrom = 152;
    cairo_save(cairo);
    // 3.5 is half of the gold line, so the clip keeps the gold from being darkened.
    inside(cairo, 3.5);
    cairo_clip(cairo);
    cairo_rectangle(cairo, 0, kFrom, kWidth, kHeight);
    // Begins transparent, so that no edge shows, and is 0.88 dense at 182, just below the line
    // where heroes stand.
    Gradient::down(kFrom, kBottom)
        .add(0, darker(color, 0.7), 0)
        .add(0.32, darker(color, 0.75), 0.88)
        .add(1, darker(color, 0.85), 0.97)
        .use(cairo);
    cairo_fill(cairo);
    cairo_restore(cairo);
}

// Hazy and out of focus, so that the hero stands before it.
void drawWorld(cairo_t* cairo, const Theme& theme, const char* behind, Ink color) {
    cairo_save(cairo);
    inside(cairo, 0);
    cairo_clip(cairo);
    // A second save, so that the landscape's scale can be undone while the clip to the frame stays
    // for the glow and the thing.
    cairo_save(cairo);
    const double scale = kFrameHeight / kScreenHeight;
    cairo_translate(cairo, kMiddle - kScreenWidth / 2.0 * scale, kTop);
    cairo_scale(cairo, scale, scale);
    drawLandscape(cairo, theme.name);
    cairo_restore(cairo);
    constexpr double kY = 113;
    glowAt(cairo, kMiddle, kY - 8, 125, color, 0.7);
    const Picture thing = props::figure(behind, 154);
    soften(thing, 1);
    put(cairo, thing, kMiddle, kY);
    put(cairo, silhouette(thing, lighter(color, 0.25), 0.5), kMiddle, kY);
    cairo_restore(cairo);
}

void drawHero(cairo_t* cairo, const std::string& face, double lower) {
    constexpr double kWidest = 184, kHighest = 134;
    const Picture hero = isEmoji(face) ? props::figure(face, static_cast<int>(kWidest))
                                       : props::lettering(face, 200, rgb(0x5a0010));
    // The smaller ratio fits both limits and keeps the proportions. A hero of 200 by 200 gets
    // 0.67, so he is 134 high and his middle lies at 179 - 67 = 112.
    const double scale = std::min(kWidest / widthOf(hero), kHighest / heightOf(hero));
    putScaled(cairo, hero, kMiddle, kGround + lower - heightOf(hero) * scale / 2, scale, 5);
}

}  // namespace

Picture roomTile(const Theme& theme) {
    const SymbolFamily& family = familyOf(theme);
    const Poster& poster = *rowOf(kPosters, theme);
    Picture picture = emptyPicture(kWidth, kHeight);
    const Canvas cairo(picture);
    drawShadow(cairo);
    drawWorld(cairo, theme, poster.behind, family.color);
    drawFrame(cairo, family.color);
    drawHero(cairo, heroOf(theme), poster.lower);
    drawFoot(cairo, family.color);
    drawPosts(cairo, postOf(theme), family.color);

    std::string title = theme.title;
    // Each word gets its own line, which lets the letters be larger in a narrow tile.
    std::replace(title.begin(), title.end(), ' ', '\n');
    const double clearOfLock = theme.title == title ? 9 : 0;  // a single word is long and ends beside it
    const Picture name = letters(title, 44, goldLetters(darker(family.color, 0.7)));
    // Long names shrink but short ones aren't enlarged: 240 by 60 gives min(1, 0.67, 1.17) = 0.67.
    putScaled(cairo, name, kMiddle, 204 - clearOfLock,
              std::min({1.0, 160.0 / widthOf(name), 70.0 / heightOf(name)}));
    return picture;
}

Picture comingSoonTile() {
    const Ink color = rgb(0x5a1fa8);
    Picture picture = emptyPicture(kWidth, kHeight);
    const Canvas cairo(picture);
    drawShadow(cairo);
    inside(cairo, 0);
    Gradient::down(kTop, kBottom).add(0, lighter(color, 0.1)).add(1, darker(color, 0.8)).use(cairo);
    cairo_fill(cairo);
    glowAt(cairo, kMiddle, 148, 100, rgb(0x8a35d6), 0.8);
    drawFrame(cairo, color);
    put(cairo, props::figure("🔒", 78), kMiddle, 145, 0, 4);
    return picture;
}

}  // namespace sample

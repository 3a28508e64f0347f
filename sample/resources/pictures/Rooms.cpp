/*
 * Paints a room's board, on which the reels stand, and its window panels, both in the colour of
 * the theme's family and with the same kind of post. A table row for each room tells where the
 * grid of reels begins, which colour it has and which post stands beside it. The board is painted
 * from back to front, from the shadow through backing, reels, gold frame and posts to a last thin
 * line, so later steps cover the edges of earlier ones.
 */
#include "Rooms.h"

#include <algorithm>

#include "Posts.h"
#include "motion/Props.h"
#include "motion/SymbolPictures.h"

namespace sample {

using namespace paint;

namespace {

constexpr unsigned kNight = 0x2a1f66;

// Where the reels stand, in points from the middle of the board's upper edge.
struct Place {
    const char* room;
    // Twice the picture's pixels, as roomBoard halves them: farm's -695 puts the first reel's left
    // edge 347.5 pixels left of the middle.
    double left, top;
    unsigned reels = kNight;  // their colour
    Post post = Post::Lamps;
    bool centred = false;  // the board stands in the screen's middle, and isn't hung from its upper edge
    // Halved as well: diamond777's 55 and 55 open the window 27.5 pixels further at either end,
    // while the rows are still reckoned from top.
    double above = 0, below = 0;  // the window shows so much more than its rows
};

constexpr Place kPlaces[] = {
    {"farm", -695, 90, 0x14563c, Post::Wood},
    {"classic", -695, 100, 0x5e1226},
    {"africa", -695, 100, 0x5a1a3c, Post::Drum},
    {"cars", -710, 100, kNight, Post::Chrome},
    {"jewelry", -695, 90, kNight, Post::Pearls},
    {"russia", -710, 100, kNight, Post::Ice},
    {"sea", -710, 100, kNight, Post::Coral},
    {"cowboy", -670, 85, 0x1c4a5e, Post::Wood},
    {"pirate", -710, 180, kNight, Post::Ropes, false, 15},
    {"egypt", -635, 100, 0x17457e, Post::Carved},
    {"exploration", -680, 100, 0x0f4f4a, Post::Ruin, false, 15},
    {"sword", -660, 105, kNight, Post::Castle},
    {"science", -555, 160, kNight, Post::Tube},
    {"wolf", -700, 105, kNight, Post::Bark},
    {"flower", -620, 150, kNight, Post::Ivy},
    {"circus", -700, 205},
    {"dog", -695, 90, 0x1f4a86, Post::Collar},
    {"tandry", -685, 90, kNight, Post::Candy},
    {"vampire", -700, 113, 0x5a1030, Post::Iron},
    {"japan", -665, 182.5, kNight, Post::Lacquer},
    {"halloween", -525, 320, 0x43197a, Post::Planks},
    {"polar", -550, 37.5, kNight, Post::Ice, true},
    {"hiphop", -550, 225, kNight, Post::Neon},
    {"magic", -550, 37.5, kNight, Post::Lamps, true},
    {"diamond777", -675, 415, kNight, Post::Lamps, false, 55, 55},
};
static_assert(hasAllMachines(kPlaces));

// The result is dereferenced unchecked, so a theme must have its row in kPlaces.
const Place& placeOf(const Theme& theme) { return *rowOf(kPlaces, theme); }

void frameAround(cairo_t* cairo, double x, double y, double w, double h, double radius, double line) {
    useGold(cairo, y, y + h);
    roundBox(cairo, x, y, w, h, radius);
    cairo_set_line_width(cairo, line);
    cairo_stroke(cairo);
}

}  // namespace

Post postOf(const Theme& theme) { return placeOf(theme).post; }

Picture roomPanel(const Theme& theme, int width, int height) {
    constexpr int kSmall = 300, kPost = 26, kLight = 14;
    const Ink color = familyOf(theme).color;
    const Picture panel = props::panel(width, height, darker(color, 0.6));
    // Narrow panels come back without posts. From 300 on the picture is 54 pixels wider than
    // asked, 27 at each side, which matters to whoever places it by its left edge.
    if (width < kSmall) return panel;
    Picture picture = emptyPicture(width + kPost + 2 * kLight, height);
    const Canvas cairo(picture);
    const double middle = widthOf(picture) / 2.0;
    put(cairo, panel, middle, height / 2.0);
    // Each post straddles an edge of the panel: at width 300 the left one covers 14 to 40, which
    // leaves kLight's 14 pixels for its glow.
    for (const double x : {middle - width / 2.0, middle + width / 2.0})
        drawPost(cairo, postOf(theme), color, x - kPost / 2.0, 12, kPost, height - 24);
    return picture;
}

Picture roomBoard(const Theme& theme) {
    const SymbolFamily& family = familyOf(theme);
    const Place& place = placeOf(theme);
    constexpr double kFrame = 11, kMargin = 4, kPost = 26;
    const Ink reels = rgb(place.reels);
    const double cellW = family.cellWidth / 2.0, cellH = family.cellHeight / 2.0;
    const double left = place.left / 2, right = left + cellW * theme.reels;
    const double top = (place.top - place.above) / 2;
    const double bottom = (place.top + place.below) / 2 + cellH * theme.rows;
    // The wider side counts for both, so x = 0 stays in the middle even when the grid isn't
    // symmetric. Doubling after the cast makes the width even, and the middle falls between two
    // pixels.
    const int width = 2 * static_cast<int>(std::max(-left, right) + kFrame + kMargin + kPost + kBoardShadow);
    // A centred board gets the same space below as above, 18.75 for polar's 37.5; a hanging one
    // needs 39 for its frame, margin and shadow.
    const int height = static_cast<int>(bottom + (place.centred ? top : kFrame + kMargin + kBoardShadow));
    Picture picture = emptyPicture(width, height);
    const Canvas cairo(picture);
    cairo_translate(cairo, width / 2.0, 0);

    const double x = left - kMargin, y = top - kMargin;
    const double w = right - left + 2 * kMargin, h = bottom - top + 2 * kMargin;
    // The layers pile up from the widest, which has no ink at all at i = 24, to the narrowest and
    // darkest. The widest reaches 9.6 further up but 24 further down, so the shadow falls
    // downwards.
    for (int i = kBoardShadow; i > 0; --i) {  // on the landscape, a little deeper than the board
        roundBox(cairo, x - kPost - 6 - i, y - 4 - i * 0.4, w + 2 * (kPost + 6 + i), h + 8 + i * 1.4, 6 + i);
        ink(cairo, kBlack, 0.04 * (1 - static_cast<double>(i) / kBoardShadow));
        cairo_fill(cairo);
    }
    roundBox(cairo, x - kFrame + 3, y - kFrame + 3, w + 2 * kFrame - 6, h + 2 * kFrame - 6, 14);
    Gradient::down(y, y + h)
        .add(0, darker(family.color, 0.5))
        .add(0.5, darker(family.color, 0.72))
        .add(1, darker(family.color, 0.6))
        .use(cairo);
    cairo_fill(cairo);
    for (int reel = 0; reel < theme.reels; ++reel) {
        const double from = left + cellW * reel;
        // Three pixels stay free between neighbouring reels, where the backing shows as a divider.
        roundBox(cairo, from + 1.5, top - 1, cellW - 3, bottom - top + 2, 5);
        Gradient::across(from, from + cellW)
            .add(0, darker(reels, 0.55))
            .add(0.5, reels)
            .add(1, darker(reels, 0.55))
            .use(cairo);
        // Keeps the path, because the shading fills the same box again.
        cairo_fill_preserve(cairo);
        // The reels are round: darker towards both ends.
        Gradient::down(top, bottom)
            .add(0, darker(reels, 0.8), 0.75)
            .add(0.16, darker(reels, 0.6), 0.1)
            .add(0.84, darker(reels, 0.6), 0.1)
            .add(1, darker(reels, 0.8), 0.75)
            .use(cairo);
        cairo_fill(cairo);
    }
    frameAround(cairo, x - 4, y - 4, w + 8, h + 8, 11, 7);
    // Drawn after the frame: the gold reaches 7.5 beyond the box and the posts begin at 6, so they
    // hide its outer rim.
    drawPost(cairo, place.post, family.color, x - 6 - kPost, y - 4, kPost, h + 8);
    drawPost(cairo, place.post, family.color, x + w + 6, y - 4, kPost, h + 8);
    roundBox(cairo, x - 0.5, y - 0.5, w + 1, h + 1, 8);
    ink(cairo, darker(family.color, 0.8), 0.8);
    cairo_set_line_width(cairo, 1.2);
    cairo_stroke(cairo);
    return picture;
}

}  // namespace sample

#include "Rooms.h"

#include <algorithm>

#include "Landscapes.h"
#include "motion/Props.h"
#include "motion/SymbolPictures.h"

namespace sample {

using namespace paint;

namespace {

constexpr unsigned kNight = 0x2a1f66;

enum class Post { Lamps, Wood, Stone, Candy };  // left and right of a board

// Where the reels stand, in points from the middle of the board's upper edge.
struct Place {
    const char* room;
    double left, top;
    unsigned reels = kNight;  // their colour
    Post post = Post::Lamps;
    bool centred = false;  // the board stands in the screen's middle, and isn't hung from its upper edge
};

constexpr Place kPlaces[] = {
    {"farm", -695, 90, 0x14563c, Post::Wood},
    {"classic", -695, 100, 0x5e1226},
    {"africa", -695, 100, 0x5a1a3c, Post::Stone},
    {"cars", -710, 100},
    {"jewelry", -695, 90},
    {"russia", -710, 100},
    {"sea", -710, 100},
    {"cowboy", -670, 85, 0x1c4a5e, Post::Wood},
    {"pirate", -710, 180, kNight, Post::Wood},
    {"egypt", -635, 100, 0x17457e, Post::Stone},
    {"exploration", -680, 100, 0x0f4f4a, Post::Stone},
    {"sword", -660, 105},
    {"science", -555, 160},
    {"wolf", -700, 105},
    {"flower", -620, 150},
    {"circus", -700, 205, kNight, Post::Candy},
    {"dog", -695, 90, 0x1f4a86},
    {"tandry", -685, 90, kNight, Post::Candy},
    {"vampire", -700, 113, 0x5a1030},
    {"japan", -665, 182.5},
    {"halloween", -525, 320, 0x43197a},
    {"polar", -550, 37.5, kNight, Post::Lamps, true},
    {"hiphop", -550, 225},
    {"magic", -550, 37.5, kNight, Post::Lamps, true},
    {"diamond777", -675, 415},
};

const Place& placeOf(const Theme& theme) {
    return *std::find_if(std::begin(kPlaces), std::end(kPlaces),
                         [&](const Place& place) { return place.room == std::string_view(theme.name); });
}

void frameAround(cairo_t* cairo, double x, double y, double w, double h, double radius, double line) {
    useGold(cairo, y, y + h);
    roundBox(cairo, x, y, w, h, radius);
    cairo_set_line_width(cairo, line);
    cairo_stroke(cairo);
}

struct Box {
    double x, y, w, h;
};

// Round in the light from the left.
void fillRound(cairo_t* cairo, const Box& box, Ink color) {
    Gradient::across(box.x, box.x + box.w)
        .add(0, darker(color, 0.55))
        .add(0.3, lighter(color, 0.3))
        .add(0.6, color)
        .add(1, darker(color, 0.6))
        .use(cairo);
    cairo_paint(cairo);
}

void drawWood(cairo_t* cairo, const Box& box) {
    fillRound(cairo, box, rgb(0xa8652c));
    for (int i = 0; i < 7; ++i) {
        const auto x = [&](double share) { return box.x + box.w * (share + 0.125 * i); };
        cairo_move_to(cairo, x(0.1), box.y);
        cairo_curve_to(cairo, x(0.2), box.y + box.h * 0.3, x(0.02), box.y + box.h * 0.6, x(0.12),
                       box.y + box.h);
        ink(cairo, rgb(0x4a2408), 0.35);
        cairo_set_line_width(cairo, 1);
        cairo_stroke(cairo);
    }
    for (double y = box.y + 30; y < box.y + box.h; y += 92) {  // bands of brass with nails
        cairo_rectangle(cairo, box.x, y, box.w, 12);
        Gradient::down(y, y + 12).add(0, rgb(0xfff0b0)).add(0.4, kGold).add(1, rgb(0x7a4405)).use(cairo);
        cairo_fill(cairo);
        for (const double share : {0.25, 0.75}) {
            cairo_arc(cairo, box.x + box.w * share, y + 6, 2.2, 0, kTau);
            ink(cairo, rgb(0x5a3005));
            cairo_fill(cairo);
        }
    }
}

void drawStone(cairo_t* cairo, const Box& box) {
    fillRound(cairo, box, rgb(0xd9ac62));
    for (double y = box.y; y < box.y + box.h; y += 44) {
        cairo_rectangle(cairo, box.x, y, box.w, 2);
        ink(cairo, rgb(0x5a3a10), 0.7);
        cairo_fill(cairo);
        cairo_rectangle(cairo, box.x, y + 2, box.w, 2);
        ink(cairo, kWhite, 0.35);
        cairo_fill(cairo);
        star(cairo, box.x + box.w / 2, y + 23, 8, 3, 4);
        ink(cairo, rgb(0x17457e), 0.85);
        cairo_fill(cairo);
    }
}

void drawCandy(cairo_t* cairo, const Box& box) {
    fillRound(cairo, box, rgb(0xfff4fa));
    constexpr double kStripe = 17;
    for (double y = box.y - box.w; y < box.y + box.h + box.w; y += 2 * kStripe) {
        cairo_move_to(cairo, box.x, y + box.w);
        cairo_line_to(cairo, box.x + box.w, y);
        cairo_line_to(cairo, box.x + box.w, y + kStripe);
        cairo_line_to(cairo, box.x, y + box.w + kStripe);
        cairo_close_path(cairo);
        Gradient::across(box.x, box.x + box.w)
            .add(0, rgb(0xa01040))
            .add(0.3, rgb(0xff6a9a))
            .add(1, rgb(0xa01040))
            .use(cairo);
        cairo_fill(cairo);
    }
}

void drawLamps(cairo_t* cairo, const Box& box, Ink color) {
    fillRound(cairo, box, darker(color, 0.45));
    for (double y = box.y + 14; y < box.y + box.h; y += 26) {
        glowAt(cairo, box.x + box.w / 2, y, 12, rgb(0xffe28a), 0.9);
        cairo_arc(cairo, box.x + box.w / 2, y, 4.5, 0, kTau);
        ink(cairo, rgb(0xfff8d8));
        cairo_fill(cairo);
    }
}

void drawPost(cairo_t* cairo, Post post, Ink color, const Box& box) {
    cairo_save(cairo);
    roundBox(cairo, box.x, box.y, box.w, box.h, 6);
    cairo_clip(cairo);
    post == Post::Wood    ? drawWood(cairo, box)
    : post == Post::Stone ? drawStone(cairo, box)
    : post == Post::Candy ? drawCandy(cairo, box)
                          : drawLamps(cairo, box, color);
    cairo_restore(cairo);
    roundBox(cairo, box.x, box.y, box.w, box.h, 6);
    ink(cairo, kBlack, 0.5);
    cairo_set_line_width(cairo, 1.5);
    cairo_stroke(cairo);
}

}  // namespace

Picture roomBoard(const Theme& theme) {
    const SymbolFamily& family = familyOf(theme);
    const Place& place = placeOf(theme);
    constexpr double kFrame = 11, kMargin = 4, kPost = 26;
    const Ink reels = rgb(place.reels);
    const double cellW = family.cellWidth / 2.0, cellH = family.cellHeight / 2.0;
    const double left = place.left / 2, right = left + cellW * theme.reels;
    const double top = place.top / 2, bottom = top + cellH * theme.rows;
    const int width = 2 * static_cast<int>(std::max(-left, right) + kFrame + kMargin + kPost);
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
            .add(0, darker(reels, 0.55))
            .add(0.5, reels)
            .add(1, darker(reels, 0.55))
            .use(cairo);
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
    drawPost(cairo, place.post, family.color, {x - 6 - kPost, y - 4, kPost, h + 8});
    drawPost(cairo, place.post, family.color, {x + w + 6, y - 4, kPost, h + 8});
    roundBox(cairo, x - 0.5, y - 0.5, w + 1, h + 1, 8);
    ink(cairo, darker(family.color, 0.8), 0.8);
    cairo_set_line_width(cairo, 1.2);
    cairo_stroke(cairo);
    return picture;
}

}  // namespace sample

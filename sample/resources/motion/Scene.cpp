/*
 * Reads a show from two lines of text: the parts become bones and pictures of a figure, the
 * animations become keys on those bones. A picture hangs on two bones, an outer one for coming and
 * going and an inner one for its steady movement, so that both can run at once. Parts must all be
 * there before the animations, which go through the whole list and choose the movement by each
 * part's kind. The animations' own order counts too, since a flag remembers whether the scene has
 * already entered.
 */
#include "Scene.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <stdexcept>

#include "Motions.h"

namespace sample {

namespace {

// Sparkles are started in steps of 3 and coins get their heights in steps of 7. Each step shares
// no divisor with its count, so no two of a set get the same value; keep that when changing a
// number.
constexpr int kSparkles = 7;
constexpr int kCoins = 10;
constexpr int kLargestSign = 140;  // pixels; the signs' own pictures have no more

// Empty pieces are dropped, so doubled separators do no harm. "start in 1, over out 0.4" split at
// the comma leaves a blank before "over", which the later split at blanks swallows.
std::vector<std::string> split(std::string_view text, char separator) {
    std::vector<std::string> result;
    for (size_t from = 0; from <= text.size();) {
        const size_t end = std::min(text.find(separator, from), text.size());
        if (end > from) result.emplace_back(text.substr(from, end - from));
        from = end + 1;
    }
    return result;
}

std::string spoken(std::string text) {
    std::replace(text.begin(), text.end(), '_', ' ');
    std::replace(text.begin(), text.end(), '/', '\n');
    return text;
}

// Spreads points evenly on an ellipse whose height is 0.7 of its width; the 0.5 turns the first
// one off the horizontal.
Place around(int index, int count, double reach) {
    const double angle = 0.5 + 6.2832 * index / count;
    return {std::cos(angle) * reach, std::sin(angle) * reach * 0.7};
}

}  // namespace

void Scene::build(std::string_view parts, std::string_view animations) {
    for (const std::string& part : split(parts, ' '))
        addPart(part);
    // Sparkles come after the parts, since they need the final reach and the first picture's
    // place.
    addSparkles();
    for (const std::string& animation : split(animations, ','))
        animate(animation);
}

void Scene::addPart(std::string_view text) {
    // The last "@" counts, so the words themselves may contain one.
    const size_t at = text.rfind('@');
    Place place;
    double width = 0, height = 0;
    // x and y are required; width and height stay 0 when left out, as in "coin@0,0*60", which has
    // no height.
    if (at == std::string_view::npos || std::sscanf(std::string(text.substr(at)).c_str(), "@%lf,%lf*%lfx%lf",
                                                    &place.x, &place.y, &width, &height) < 2)
        throw std::runtime_error("a part without a place: " + std::string(text));
    const std::string what(text.substr(0, at));
    // Points become pixels, two to one, cut to whole numbers.
    const int w = static_cast<int>(width / 2), h = static_cast<int>(height / 2);
    // Draws a picture just the first time its name and size occur; "rays@0,0*600" is kept as "rays
    // 300 0", and an equal part takes that region again. What else changes the look must be in the
    // name.
    const auto once = [&](const std::string& name, const auto& draw) {
        const std::string region = name + " " + std::to_string(w) + " " + std::to_string(h);
        return atlas_.has(region) ? atlas_.get(region) : atlas_.add(region, draw());
    };
    // Shows a picture at the size from the text, whatever its pixels; without a height it becomes
    // a square.
    const auto stretched = [&](Attachment picture) {
        picture.width = width;
        picture.height = height > 0 ? height : width;
        return picture;
    };

    if (what[0] == '=') {
        const auto names = split(what.substr(1), ':');
        figure_.bone(names[0], place);
        // Without a size it is a bare bone. It isn't entered in `parts_`, so no animation here
        // touches it.
        if (w == 0) return;
        const std::string caption = names.size() > 1 ? spoken(names[1]) : "";
        if (!caption.empty()) place.y += 22;  // half the caption's height, so that the field lies at the bone
        addPicture(once("field " + caption, [&] { return props::field(caption, w, h); }), place, Beat::Still);
    } else if (what == "tilt") {
        // The tilt is given in place of x, but a y must be written too, or the part is refused.
        figure_.tilt(place.x);
    } else if (what == "rays") {
        // Soft pictures are stored small and stretched.
        addPicture(stretched(once(what, [&] { return props::rays(w / 2); })), place, Beat::Turn);
    } else if (what == "glow") {
        // A glow 400 points wide has w = 200 and is drawn with just 50 pixels.
        addPicture(stretched(once(what, [&] { return props::glow(w / 4, color_); })), place, Beat::Shine);
    } else if (what == "ring") {
        addPicture(once(what, [&] { return props::ring(w, h, color_); }), place, Beat::Shine);
    } else if (what == "sky") {
        const auto night = [] { return props::gradient({0.02, 0.02, 0.14}, {0.22, 0.05, 0.3}, 0.86); };
        addPicture(stretched(once(what, night)), place, Beat::Still);
    } else if (what == "panel") {
        // The panel comes from the function given to the constructor, asked for in pixels.
        addPicture(once(what, [&] { return drawPanel_(w, h); }), place, Beat::Still);
    } else if (what.starts_with("marquee") || what.starts_with("gala")) {
        const size_t colon = what.find(':');
        const std::string kind = what.substr(0, colon);
        const Ink color = kind == "gala" ? Ink{0.78, 0.05, 0.12} : color_;
        // The region's name has no size: one picture of 450 by 150 serves every sign of its kind,
        // and is stretched to the part's size.
        const Attachment sign =
            atlas_.has(kind) ? atlas_.get(kind) : atlas_.add(kind, props::marquee(450, 150, color));
        addPicture(stretched(sign), place, Beat::Still,
                   colon == std::string::npos ? "" : what.substr(colon + 1));
    } else if (what == "coin") {
        addPicture(once(what, [&] { return props::coin(w); }), place, Beat::Still);
    } else if (what == "coins") {
        const Attachment coin = atlas_.has("coin") ? atlas_.get("coin") : atlas_.add("coin", props::coin(36));
        for (int i = 0; i < kCoins; ++i) {
            addPicture(coin, place, Beat::Toss);
            // Coins go left and right by turns, each further out than the last: with width 300,
            // the first gets -75 and the second 102.
            const double side = (i % 2 ? 1 : -1) * (0.25 + 0.09 * i);
            // The remainder mixes the heights: with width 300, the second coin gets 300 * (0.45 +
            // 0.55 * 0.7) = 250.5. `back()` is the part just added, so this must directly follow
            // `addPicture`.
            parts_.back().way = {side * width, width * (0.45 + 0.55 * ((i * 7) % kCoins) / kCoins)};
        }
    } else if (what[0] == '~' || what[0] == '^') {
        // The last piece holds the words; a piece before it names an animation, or a skin if it
        // begins with "#".
        const auto words = split(what.substr(1), ':');
        const auto draw = [&] {
            // For letters the one size given is their height, so `w` is a height here.
            const Picture flat = props::lettering(spoken(words.back()), w, paint::darker(color_, 0.62));
            return what[0] == '^' ? props::bent(flat, w / 3) : flat;
        };
        // The first sign is part of the name, which keeps flat and bowed letters with the same
        // words apart.
        const Attachment letters = once(what[0] + words.back(), draw);
        if (words.size() < 2 || words[0][0] != '#')
            return addPicture(letters, place, Beat::Swell, words.size() > 1 ? words[0] : "");
        // The first skin's title makes the slot, which the other skins use too.
        if (titleSlot_.empty()) {
            addPicture(letters, place, Beat::Swell);
            titleSlot_ = parts_.back().name;
        }
        // Later titles use the first one's slot, and with it its place and movement; their own
        // place has no effect. The first skin is entered here as well.
        figure_.skin(words[0].substr(1), titleSlot_, letters);
    } else {
        const bool stands = what[0] == '!';
        const size_t colon = what.find(':');
        // `stands` counts as 0 or 1 and skips the "!". Upright and swaying signs thus share a
        // region.
        const std::string sign = what.substr(stands, colon == std::string::npos ? colon : colon - stands);
        // 600 points would need 300 pixels; the sign is drawn with 140 and stretched.
        const int size = std::min(w, kLargestSign);
        const std::string region = sign + " " + std::to_string(size);
        addPicture(stretched(atlas_.has(region) ? atlas_.get(region)
                                                : atlas_.add(region, props::figure(sign, size))),
                   place, stands ? Beat::Swell : Beat::Sway,
                   colon == std::string::npos ? "" : what.substr(colon + 1));
    }
}

// The outer bone has the place and shares its name with the slot; the inner one hangs on it at (0,
// 0). Names come from the list's length, so parts may be added but not removed.
void Scene::addPicture(const Attachment& picture, Place place, Beat kind, const std::string& only) {
    const std::string name = "part" + std::to_string(parts_.size());
    parts_.push_back({name, name + "_beat", kind, only, place});
    figure_.bone(name, place);
    figure_.bone(name + "_beat", {0, 0}, name);
    const bool light = kind == Beat::Turn || kind == Beat::Twinkle;
    // Sparkles and coins start invisible, until an animation sends them off.
    const bool hidden = kind == Beat::Twinkle || kind == Beat::Toss;
    figure_.picture(name, name + "_beat", picture, hidden ? 0 : 1, light);
    if (parts_.size() == 1) focus_ = place;
    // Rays, glows, rings, coins and sparkles don't count. A sign 200 wide at x = 300 gives 90 +
    // 150 = 240; the reach doesn't fall below its first value of 100.
    if (kind == Beat::Still || kind == Beat::Swell || kind == Beat::Sway)
        reach_ = std::max(reach_, picture.width * 0.45 + std::abs(place.x) * 0.5);
}

void Scene::addSparkles() {
    const Attachment sparkle =
        atlas_.has("sparkle") ? atlas_.get("sparkle") : atlas_.add("sparkle", props::sparkle(36));
    for (int i = 0; i < kSparkles; ++i) {
        const Place end = around(i, kSparkles, reach_);
        // A sparkle starts at 0.8 of the reach and has 0.5 more to go in the same direction.
        addPicture(sparkle, {focus_.x + end.x * 0.8, focus_.y + end.y * 0.8}, Beat::Twinkle);
        parts_.back().way = {end.x * 0.5, end.y * 0.5};
    }
}

void Scene::enter(Animation& animation, const Part& part, size_t index, bool sceneComes,
                  double seconds) const {
    // In a scene that stands, the next words follow those that have just gone.
    const double start = sceneComes ? std::min(0.05 * static_cast<double>(index), 0.3) : 0;
    switch (part.kind) {
        case Beat::Twinkle:
            motion::fly(animation, part.beat, part.name, 0.3 + start * 0.5, 0.7, part.way);
            break;
        case Beat::Toss:
            motion::toss(animation, part.beat, part.name, 0.1 + 0.06 * static_cast<double>(index % kCoins),
                         1.3, part.way);
            break;
        default: {
            // The latest part starts at 0.3 and takes 0.4, 0.7 s together. An animation of 0.35 s
            // halves both, so that part stands exactly at the end.
            const double pace = std::min(seconds / 0.7, 1.0);  // all must stand when a short animation ends
            motion::appear(animation, part.name, start * pace, 0.4 * pace);
        }
    }
}

void Scene::beat(Animation& animation, const Part& part, size_t index, double from, double to) const {
    const double seconds = to - from;
    // A whole number of rounds, each near 1.4 s, fills the time, so that a movement ends as it
    // began: 3 s give two rounds of 1.5 s.
    const int times = std::max(1, static_cast<int>(std::lround(seconds / 1.4)));
    switch (part.kind) {
        case Beat::Still:
            break;
        case Beat::Shine:
            // Even keys are bright and odd ones dim; the last index is even, so the light ends as
            // bright as it started.
            for (int i = 0; i <= 2 * times; ++i)
                animation.fade(part.name, from + seconds * i / (2 * times), i % 2 ? 0.5 : 1, Ease::Soft);
            break;
        // The rays look the same after a sixth of a round.
        case Beat::Turn:
            // Hence whole steps of 60 degrees: 6 s give 120, and the repeat shows no jump.
            motion::spin(animation, part.beat, from, to, 60.0 * std::max(1L, std::lround(seconds / 3)));
            break;
        case Beat::Swell:
            for (int i = 0; i < times; ++i)
                motion::pulse(animation, part.beat, from + seconds * i / times, seconds / times, 1.05);
            break;
        case Beat::Sway:
            for (int i = 0; i < times; ++i) {
                // Neighbours in the list lean to opposite sides first.
                const double start = from + seconds * i / times, turn = index % 2 ? 5 : -5;
                animation.turn(part.beat, start, 0);
                animation.turn(part.beat, start + seconds / times * 0.25, turn);
                animation.turn(part.beat, start + seconds / times * 0.75, -turn);
                animation.turn(part.beat, start + seconds / times, 0);
            }
            break;
        case Beat::Twinkle: {
            // The start times lie within the first 0.8 of the span, out of order, and a flash is
            // cut short rather than run past `to`.
            const double start =
                from + seconds * 0.8 * static_cast<double>(index * 3 % kSparkles) / kSparkles;
            motion::flash(animation, part.name, start, std::min(0.6, to - start));
            break;
        }
        case Beat::Toss:
            // A coin is thrown just when it can land in time. In 2 s the one with remainder 7
            // starts at 0.63 and lands at 1.93, while 8 would land at 2.02 and stays away.
            for (double start = from + 0.09 * static_cast<double>(index % kCoins); start + 1.3 <= to;
                 start += 1.4)
                motion::toss(animation, part.beat, part.name, start, 1.3, part.way);
            break;
    }
}

void Scene::animate(std::string_view text) {
    const auto items = split(text, ' ');
    if (items.size() < 3) throw std::runtime_error("an animation without its length: " + std::string(text));
    const std::string &name = items[0], &role = items[1];
    const double seconds = std::stod(items[2]);
    Animation& animation = figure_.animation(name);
    animation.last(seconds);
    for (size_t i = 3; i < items.size(); ++i) {
        const size_t at = items[i].find('@');
        animation.event(std::stod(items[i].substr(at + 1)), items[i].substr(0, at));
    }

    // These roles return before `entered_` is set, so a "stage" after them still counts as the
    // first and brings the scene in.
    if (role == "run" || role == "wilt" || role == "burst" || role == "open" || role == "day" ||
        role == "night" || role == "dusk" || role == "dawn")
        return playSpecial(animation, role, seconds);

    // Just the first "stage" brings the whole scene in; in later ones the common parts stand and
    // the stage's own words appear.
    const bool comes = role == "in" || role == "whole" || (role == "stage" && !entered_);
    const bool goes = role == "out" || role == "whole";
    const bool hurries = role == "in" && seconds < 0.9;  // no time for coins and sparkles
    entered_ = true;
    for (size_t i = 0; i < parts_.size(); ++i) {
        const Part& part = parts_[i];
        const bool own = part.only == name, always = part.only.empty();
        if (!own && !always) {
            // Parts of another animation are shrunk to nothing from the first moment.
            animation.scale(part.name, 0, 0, 0, Ease::Jump);
            continue;
        }
        const bool shines = part.kind == Beat::Twinkle || part.kind == Beat::Toss;
        if (shines && hurries) {
            animation.fade(part.name, 0, 0);
            continue;
        }
        // What vanishes stops moving 0.3 s before the end, which is the time the vanishing takes.
        const double end = goes && !shines ? seconds - 0.3 : seconds;
        // Besides a coming scene, an animation's own parts enter in any role here but "idle", and
        // coins and sparkles in any but "idle" and "out".
        const bool enters = comes || (own && role != "idle") || (shines && role != "idle" && role != "out");
        if (enters) {
            enter(animation, part, i, comes, seconds);
        } else if (!shines && role != "out") {
            // A standing part gets its full size and upright pose as keys, since other animations,
            // such as "wilt", leave the same bone smaller and turned.
            animation.scale(part.name, 0, 1, 1);
            animation.turn(part.name, 0, 0);
        }
        // The steady movement waits for the entrance: 0.7 s covers the slowest appearance. Coins
        // are first thrown until 1.4 to 1.94 s, and are thrown again at 1.5 to 2.31, each after
        // its own landing. Rays turn from the start.
        const double from = enters && part.kind != Beat::Turn ? (shines ? 1.5 : 0.7) : 0;
        // Half a second or less is too short for a round: "in 1" leaves 0.3 s, so parts that have
        // entered simply stand.
        if (end - from > 0.5) beat(animation, part, i, from, end);
        if (goes && !shines) motion::vanish(animation, part.name, std::max(end, 0.0), std::min(0.3, seconds));
        if (role == "out" && shines) animation.fade(part.name, 0, 0);
        // A stage's own words clear the place in its last 0.2 s, before the next stage brings its
        // own.
        if (own && role == "stage") motion::vanish(animation, part.name, seconds - 0.2, 0.2);
        if (role == "act" && part.kind == Beat::Sway)
            motion::hop(animation, part.name, 0.05, std::min(seconds, 0.9), 40);
    }
}

// Parts are told apart by kind alone here; the one animation a part may be tied to isn't looked
// at.
void Scene::playSpecial(Animation& animation, const std::string& role, double seconds) const {
    for (const Part& part : parts_) {
        const bool shines = part.kind == Beat::Twinkle || part.kind == Beat::Toss;
        if (role == "burst") {
            // The moment that the coins, sparkles, rays and signs below are all timed by.
            constexpr double bang = 1.8;
            if (part.kind == Beat::Toss)
                motion::toss(animation, part.beat, part.name, bang, 1.2 + part.way.y * 0.0012, part.way);
            if (part.kind == Beat::Twinkle) motion::fly(animation, part.beat, part.name, bang, 0.7, part.way);
            if (part.kind == Beat::Turn) {
                // The rays stay hidden until the bang, then open within 0.3 s.
                animation.scale(part.name, 0, 0, 0, Ease::Jump);
                animation.scale(part.name, bang, 0, 0, Ease::Out);
                animation.scale(part.name, bang + 0.3, 1, 1);
                motion::spin(animation, part.beat, 0, seconds, 60);
            }
            if (part.kind == Beat::Swell) motion::strike(animation, part.name, bang);
            // What follows is for the swaying sign, the one that bursts: it jumps to 1.25 of its
            // size and is gone 0.05 s later.
            if (part.kind != Beat::Sway) continue;
            animation.scale(part.name, 0, 1, 1);
            motion::shake(animation, part.beat, 0.5, bang - 0.5, 26);
            animation.scale(part.name, bang, 1.25, 1.25, Ease::Jump);
            animation.scale(part.name, bang + 0.05, 0, 0);
        } else if (shines) {
            animation.fade(part.name, 0, 0);
        } else if (role == "run") {
            animation.scale(part.name, 0, 1, 1);
            animation.turn(part.name, 0, 0);
            // Whole hops of about 0.6 s: 1.2 s give two, 0.6 s a single one, after which the part
            // stays.
            const int hops = std::max(1, static_cast<int>(std::lround(seconds / 0.6)));
            for (int i = 0; i < hops; ++i)
                motion::hop(animation, part.beat, seconds * i / hops, seconds / hops, 36);
            // Who runs for longer than a step leaves at its end.
            if (hops > 1) motion::vanish(animation, part.name, seconds - 0.3, 0.3);
        } else if (role == "open") {
            // Wings that meet in the middle turn on their outer edges.
            animation.scale(part.beat, 0, 1, 1);
            animation.scale(part.beat, seconds, 0.08, 1);
            animation.move(part.beat, 0, {0, 0});
            // The wing moves on by its own distance from the middle: one at x = -200 ends at -400,
            // which is its outer edge if it is 400 wide. Together with the narrowing this looks
            // like a hinge.
            animation.move(part.beat, seconds, {part.place.x, 0});
            animation.fade(part.name, seconds * 0.8, 1);
            animation.fade(part.name, seconds, 0);
        } else if (role == "wilt") {
            animation.turn(part.name, 0, 0, Ease::In);
            animation.turn(part.name, seconds, 78);
            animation.scale(part.name, 0, 1, 1, Ease::In);
            animation.scale(part.name, seconds, 0.8, 0.8);
        } else {
            // As opacities at start and end: "day" 0 and 0, "dusk" 0 and 1, "night" 1 and 1,
            // "dawn" 1 and 0. The pictures thus belong to the night, and each role ends where the
            // next begins.
            const bool before = role == "night" || role == "dawn", after = role == "night" || role == "dusk";
            animation.fade(part.name, 0, before, Ease::Soft);
            animation.fade(part.name, seconds, after);
            if (part.kind == Beat::Sway) motion::swing(animation, part.beat, 0, seconds, 4);
        }
    }
}

}  // namespace sample

/*
 * Translates a start and a length into keys on an Animation, most of them at fixed fractions of
 * the length. Nothing is played or checked here; the calls just append, so motions can be chained
 * on one bone or combined from smaller ones, as strike does with appear, fly with flash and toss
 * with flip. Where two motions on a bone meet at one time, the call made later decides the key.
 */
#include "Motions.h"

namespace sample::motion {

void pulse(Animation& animation, const std::string& bone, double start, double seconds, double size) {
    animation.scale(bone, start, 1, 1);
    animation.scale(bone, start + seconds * 0.35, size, size);
    animation.scale(bone, start + seconds, 1, 1);
}

void hop(Animation& animation, const std::string& bone, double start, double seconds, double height) {
    // Crouch, jump, land softly.
    animation.scale(bone, start, 1, 1);
    animation.scale(bone, start + seconds * 0.15, 1.1, 0.86);
    animation.scale(bone, start + seconds * 0.35, 0.94, 1.08);
    animation.scale(bone, start + seconds * 0.7, 1, 1);
    animation.scale(bone, start + seconds * 0.8, 1.08, 0.9);
    animation.scale(bone, start + seconds, 1, 1);
    // The moves run against the scales above: with a height of 100 the bone sinks to -20 while
    // squashed, peaks at 100 after 45% of the time, touches down at 75% and dips to -15 just after
    // the landing squash.
    animation.move(bone, start, {0, 0});
    animation.move(bone, start + seconds * 0.15, {0, -height * 0.2}, Ease::Out);
    animation.move(bone, start + seconds * 0.45, {0, height}, Ease::In);
    animation.move(bone, start + seconds * 0.75, {0, 0});
    animation.move(bone, start + seconds * 0.82, {0, -height * 0.15});
    animation.move(bone, start + seconds, {0, 0});
}

void swing(Animation& animation, const std::string& bone, double start, double seconds, double degrees) {
    // Each swing is weaker than the one before. For 10 degrees the keys are 0, 10, -8, 5, -2.5 and
    // 0, a fifth of the time apart.
    const double turns[] = {0, 1, -0.8, 0.5, -0.25, 0};
    for (int i = 0; i < 6; ++i)
        animation.turn(bone, start + seconds * i / 5, degrees * turns[i]);
}

// Odd keys are the narrow ones, so 3 flips make 7 keys with the picture edge-on at keys 1, 3 and
// 5. The count divides the time and must be at least 1.
void flip(Animation& animation, const std::string& bone, double start, double seconds, int times) {
    for (int i = 0; i <= 2 * times; ++i)
        animation.scale(bone, start + seconds * i / (2 * times), i % 2 ? 0.06 : 1, 1);
}

void shake(Animation& animation, const std::string& bone, double start, double seconds, double width) {
    constexpr int steps = 8;
    for (int i = 0; i <= steps; ++i) {
        // Falls from 1 to 0, so the last key is at rest, while the factor (i > 0) does the same
        // for the first. A width of 10 gives 0, 8.75, -7.5, 6.25 and so on.
        const double fading = 1 - static_cast<double>(i) / steps;
        animation.move(bone, start + seconds * i / steps, {(i % 2 ? width : -width) * fading * (i > 0), 0});
    }
}

void spin(Animation& animation, const std::string& bone, double start, double end, double degrees) {
    // A turn goes the shorter way round, so no step may reach half a round.
    const int steps = 1 + static_cast<int>(degrees / 150);
    for (int i = 0; i <= steps; ++i)
        animation.turn(bone, start + (end - start) * i / steps, degrees * i / steps, Ease::Even);
}

// Needs an end of at least 1, or the first keys fall before time zero. Growing takes until end -
// 0.6, just when the backswing starts; 0.2 after the blow the bone is gone.
void strike(Animation& animation, const std::string& bone, double end) {
    appear(animation, bone, end - 1);
    animation.turn(bone, end - 0.6, 0);
    animation.turn(bone, end - 0.15, -45, Ease::In);
    animation.turn(bone, end, 35);
    animation.move(bone, end - 0.6, {0, 0});
    animation.move(bone, end - 0.15, {50, 50}, Ease::In);
    animation.move(bone, end, {-50, -50});
    animation.scale(bone, end + 0.1, 1, 1);
    animation.scale(bone, end + 0.2, 0, 0);
}

void appear(Animation& animation, const std::string& bone, double start, double seconds) {
    // Holds the bone at nothing from the beginning until start. With a start of 0 the next key
    // takes the place of this one.
    animation.scale(bone, 0, 0, 0, Ease::Jump);
    animation.scale(bone, start, 0, 0, Ease::Over);
    animation.scale(bone, start + seconds, 1, 1);
}

void vanish(Animation& animation, const std::string& bone, double start, double seconds) {
    animation.scale(bone, start, 1, 1);
    animation.scale(bone, start + seconds * 0.35, 1.1, 1.1, Ease::In);
    animation.scale(bone, start + seconds, 0, 0);
}

// Peaks after 30% of the time. The key at 0 keeps the slot dark beforehand, and repeated flashes
// on a slot merge theirs into one.
void flash(Animation& animation, const std::string& slot, double start, double seconds, double opacity) {
    animation.fade(slot, 0, 0, Ease::Jump);
    animation.fade(slot, start, 0, Ease::Out);
    animation.fade(slot, start + seconds * 0.3, opacity, Ease::Soft);
    animation.fade(slot, start + seconds, 0);
}

void fly(Animation& animation, const std::string& bone, const std::string& slot, double start, double seconds,
         Place way) {
    flash(animation, slot, start, seconds);
    animation.move(bone, start, {0, 0}, Ease::Out);
    animation.move(bone, start + seconds, way);
    animation.scale(bone, start, 0.3, 0.3, Ease::Out);
    animation.scale(bone, start + seconds, 1, 1);
}

void toss(Animation& animation, const std::string& bone, const std::string& slot, double start,
          double seconds, Place top) {
    animation.fade(slot, 0, 0, Ease::Jump);
    // Appears at full opacity in a single step, without fading in, and stays so until 80% of the
    // time.
    animation.fade(slot, start, 1, Ease::Jump);
    animation.fade(slot, start + seconds * 0.8, 1);
    animation.fade(slot, start + seconds, 0);
    animation.move(bone, start, {0, 0}, Ease::Out);
    animation.move(bone, start + seconds * 0.4, top, Ease::In);
    // Ends well below the starting point: a top of {100, 200} leads to {190, -180}.
    animation.move(bone, start + seconds, {top.x * 1.9, -top.y * 0.9});
    flip(animation, bone, start, seconds, 3);
}

}  // namespace sample::motion

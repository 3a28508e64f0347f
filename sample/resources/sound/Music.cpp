/*
 * Composes a loop from a seed and renders it through Recording. Composer picks a chord
 * progression, lays down pad, bass, a plucked figure and, in lively tunes, a shaker, then sings
 * two random motifs of two bars over it. All chance comes from one generator, so the order of the
 * picks is part of the result: one more pick changes what follows it.
 */
#include "Music.h"

#include <algorithm>
#include <array>
#include <cstdlib>

namespace sample {

namespace {

constexpr int kBars = 8;

struct Chord {
    int root, third, fifth;  // half-tones above c
};

constexpr Chord C{0, 4, 7}, Dm{2, 5, 9}, Em{4, 7, 11}, F{5, 9, 12}, G{7, 11, 14}, Am{9, 12, 16};

constexpr std::array<std::array<Chord, 4>, 6> kProgressions = {{
    {C, Am, F, G},
    {C, F, Am, G},
    {Am, F, C, G},
    {F, G, Em, Am},
    {C, Em, F, G},
    {Dm, G, C, Am},
}};

// Eighths of two bars in which the melody sounds.
constexpr std::array<const char*, 6> kRhythms = {"x..xx.x.x...x...", "x.x.x..xx.......", "x...x.xxx..x....",
                                                 "x.xx..x.x..x..x.", "..x.x.x.x.x.....", "x..x..x.x..x..x."};

class Composer {
  public:
    // Members are set up in the order of their declaration: pick() for the chords needs random_ to
    // be seeded already. At 120 beats per minute an eighth lasts 0.25 s and the 64 eighths 16 s.
    explicit Composer(const Tune& tune)
        : tune_(tune),
          random_(tune.seed * 2654435761u + 97),
          eighth_(30.0 / tune.beatsPerMinute),
          recording_(kBars * 8 * eighth_, true),
          chords_(kProgressions[pick(kProgressions.size())]) {}

    std::vector<float> compose() {
        accompany();
        const auto first = motif(), second = motif();
        // A A B A: what comes back is what one remembers.
        for (int part = 0; part < 4; ++part)
            sing(part == 2 ? second : first, part * 16);
        return recording_.finish(0.5, tune_.lively ? 0.42 : 0.3);
    }

  private:
    struct Step {
        int eighth;
        int move;  // along the scale, from the step before
    };

    // A linear congruential generator that wraps at 32 bits. The upper half is used, since the low
    // bits of such a generator repeat after few steps.
    unsigned pick(size_t count) {
        random_ = random_ * 1664525u + 1013904223u;
        return (random_ >> 16) % static_cast<unsigned>(count);
    }

    const Chord& chordAt(int eighth) const { return chords_[static_cast<size_t>(eighth / 8 % 4)]; }

    std::vector<Step> motif() {
        constexpr std::array<int, 8> moves = {-2, -1, -1, 0, 1, 1, 2, 3};
        std::vector<Step> steps;
        const char* rhythm = kRhythms[pick(kRhythms.size())];
        for (int i = 0; i < 16; ++i) {
            if (rhythm[i] == 'x') steps.push_back({i, moves[pick(moves.size())]});
        }
        return steps;
    }

    void accompany() {
        for (int bar = 0; bar < kBars; ++bar) {
            const Chord& chord = chordAt(bar * 8);
            const double start = bar * 8 * eighth_;
            for (const int tone : {chord.root, chord.third, chord.fifth})
                recording_.play(Voice::Pad, 48 + tone, start, 7 * eighth_, 0.22);
            const int beats = tune_.lively ? 4 : 2;
            // The integer division puts the beats on eighths 0, 2, 4 and 6, or on 0 and 4 in a
            // calm tune. Odd beats take the fifth below the root: over C, 31 after 36.
            for (int beat = 0; beat < beats; ++beat)
                recording_.play(Voice::Bass, 36 + (beat % 2 ? chord.fifth - 12 : chord.root),
                                start + beat * 8 / beats * eighth_, eighth_, 0.5);
            constexpr std::array<int, 8> figure = {0, 1, 2, 1, 3, 2, 1, 2};
            const int tones[] = {chord.root, chord.third, chord.fifth, chord.root + 12};
            for (int i = 0; i < 8; ++i) {
                recording_.play(Voice::Pluck, 60 + tones[figure[static_cast<size_t>(i)]], start + i * eighth_,
                                eighth_, i % 4 ? 0.13 : 0.18);
                if (tune_.lively)
                    recording_.play(Voice::Shaker, 60, start + i * eighth_, 0, i % 2 ? 0.22 : 0.1);
            }
        }
    }

    // `place` counts steps of a five-note scale: 7 is scale[2] one octave up, so 60 + 4 + 12 = 76.
    // The limits 4 and 12 keep the pitch between 69 and 88. Every fourth eighth is then moved to a
    // tone of the chord, but `place` stays, so the steps after it aren't shifted.
    void sing(const std::vector<Step>& steps, int from) {
        constexpr std::array<int, 5> scale = {0, 2, 4, 7, 9};
        int place = 7;
        for (const Step& step : steps) {
            place = std::clamp(place + step.move, 4, 12);
            const int eighth = from + step.eighth;
            int pitch = 60 + scale[static_cast<size_t>(place % 5)] + 12 * (place / 5);
            if (step.eighth % 4 == 0) pitch = nearest(chordAt(eighth), pitch);
            recording_.play(tune_.lead, pitch, eighth * eighth_, 1.7 * eighth_, 0.42);
        }
    }

    // Of two tones equally near, the lower one is found first and stays: 74 over C lies between 72
    // and 76 and becomes 72.
    static int nearest(const Chord& chord, int pitch) {
        int best = pitch + 12;
        for (int octave = 48; octave <= 84; octave += 12) {
            for (const int tone : {chord.root, chord.third, chord.fifth}) {
                if (std::abs(octave + tone - pitch) < std::abs(best - pitch)) best = octave + tone;
            }
        }
        return best;
    }

    // Only referred to, so the tune must outlive the composer.
    const Tune& tune_;
    unsigned random_;
    double eighth_;
    Recording recording_;
    std::array<Chord, 4> chords_;
};

}  // namespace

std::vector<float> compose(const Tune& tune) { return Composer(tune).compose(); }

}  // namespace sample

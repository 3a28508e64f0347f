/*
 * Adds notes into a buffer of fixed length and finishes it into a sound of given loudness. A voice
 * is either a sum of sine waves, struck or held, or filtered noise; play() with a string splits it
 * and calls play() for single notes. finish() comes last, as it adds the echo, trims, scales and
 * gives the buffer away. loudnessOf() also levels the speech, so both are measured alike.
 */
#include "Synth.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <numbers>

namespace sample {

namespace {

struct Partial {
    double ratio, gain, fade;  // the upper ones of a struck voice fade faster
};

struct Timbre {
    Voice voice;
    double attack;
    double fade;     // seconds until a struck voice has lost 60 dB; 0: sounds as long as it is held
    double release;  // of a held voice
    std::vector<Partial> partials;
};

const std::vector<Timbre>& timbres() {
    static const std::vector<Timbre> all = {
        {Voice::Bell, 0.004, 1.6, 0, {{1, 1, 1}, {2.01, 0.35, 0.7}, {3.01, 0.16, 0.4}, {5.4, 0.07, 0.2}}},
        {Voice::Marimba, 0.003, 0.5, 0, {{1, 1, 1}, {3.93, 0.22, 0.25}, {9.2, 0.05, 0.1}}},
        {Voice::Pluck, 0.003, 0.9, 0, {{1, 1, 1}, {2, 0.45, 0.6}, {3, 0.25, 0.4}, {4, 0.12, 0.3}}},
        {Voice::Flute, 0.05, 0, 0.12, {{1, 1, 1}, {2, 0.16, 1}, {3, 0.06, 1}}},
        {Voice::Brass, 0.035, 0, 0.14, {{1, 1, 1}, {2, 0.55, 1}, {3, 0.33, 1}, {4, 0.18, 1}, {5, 0.08, 1}}},
        {Voice::Coin, 0.001, 0.35, 0, {{1, 1, 1}, {1.51, 0.5, 0.8}, {2.76, 0.25, 0.5}}},
    };
    return all;
}

struct Noise {
    Voice voice;
    double attack, fade;
    double from, to;  // the band's centre, in hertz
    double width;     // of the band: small is a whistle
};

constexpr Noise kNoises[] = {
    {Voice::Tick, 0.001, 0.05, 2400, 1500, 0.6}, {Voice::Shaker, 0.004, 0.08, 6500, 6000, 0.9},
    {Voice::Boom, 0.003, 0.7, 220, 55, 0.5},     {Voice::Whoosh, 0.18, 0.5, 500, 2200, 0.5},
    {Voice::Roll, 0.02, 0.12, 700, 500, 0.6},
};

constexpr double kTau = 2 * std::numbers::pi;

size_t samplesIn(double seconds) { return static_cast<size_t>(std::max(seconds, 0.0) * kSampleRate); }

}  // namespace

float loudnessOf(const std::vector<float>& samples) {
    // Power is averaged over the loudest 0.4 s. A shorter sound is still divided by the whole
    // window and counts as quieter: 0.1 s at a level of 0.4 measures 0.2.
    constexpr size_t kHeard = kSampleRate * 2 / 5;
    double power = 0, loudest = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        power += samples[i] * samples[i];
        if (i >= kHeard) power -= samples[i - kHeard] * samples[i - kHeard];
        loudest = std::max(loudest, power);
    }
    return static_cast<float>(std::sqrt(loudest / kHeard));
}

double pitchOf(std::string_view note) {
    // The place of a letter is its distance from c in half-tones. "a4" is 12 * 5 + 9 = 69 and
    // "f#5" is 12 * 6 + 5 + 1 = 78. The octave must be a single digit.
    constexpr std::string_view names = "c d ef g a b";
    const double sharp = note.size() > 2 && note[1] == '#' ? 1 : 0;
    return 12.0 * (note.back() - '0' + 1) + static_cast<double>(names.find(note[0])) + sharp;
}

Recording::Recording(double seconds) : samples_(samplesIn(seconds)) {}

// How many samples of a sound fit: one that runs past the end is cut, one that starts there gets
// 0. The loops that write into the buffer rely on this bound.
size_t Recording::room(double start, double length) const {
    const size_t wanted = samplesIn(length), first = samplesIn(start);
    return first < samples_.size() ? std::min(wanted, samples_.size() - first) : 0;
}

void Recording::play(Voice voice, double pitch, double start, double length, double volume) {
    // The enumeration must list the voices with a Timbre before Tick and those with a Noise from
    // Tick on; the searches in both methods expect to find an entry.
    if (voice < Voice::Tick) {
        playTone(voice, pitch, start, length, volume);
    } else {
        playNoise(voice, pitch, start, length, volume);
    }
}

double Recording::play(Voice voice, std::string_view notes, double start, double step, double volume) {
    double time = start;
    // A space moves on by one step, + keeps the time and a dot is silent. "c4+e4 . g4" puts g4 two
    // steps after the start, and that time, not the end of the note, is returned. Exactly one
    // separator may stand between notes.
    for (size_t from = 0; from < notes.size();) {
        const size_t end = std::min(notes.find_first_of(" +", from), notes.size());
        if (notes[from] != '.') play(voice, pitchOf(notes.substr(from, end - from)), time, step, volume);
        if (end < notes.size() && notes[end] == ' ') time += step;
        from = end + 1;
    }
    return time;
}

void Recording::playTone(Voice voice, double pitch, double start, double length, double volume) {
    const Timbre& timbre = *std::find_if(timbres().begin(), timbres().end(),
                                         [&](const Timbre& each) { return each.voice == voice; });
    const double frequency = 440 * std::exp2((pitch - 69) / 12);
    const bool struck = timbre.fade > 0;
    // High notes of struck instruments are shorter.
    const double fade = timbre.fade * std::clamp(std::exp2((72 - pitch) / 24), 0.5, 1.6);
    const size_t count = room(start, struck ? fade : length + timbre.release);
    const size_t first = samplesIn(start), attack = samplesIn(timbre.attack), held = samplesIn(length);
    for (const Partial& partial : timbre.partials) {
        const double turn = kTau * frequency * partial.ratio / kSampleRate;
        // Half the sample rate is at pi. Partials beyond it would come out as false lower tones,
        // so they are left out a little before.
        if (turn > 2.8) continue;
        // exp(-6.9) is about 0.001, so 60 dB are lost over the fading time.
        const double loss = struck ? std::exp(-6.9 / (fade * partial.fade * kSampleRate)) : 1;
        const std::complex<double> step = std::polar(loss, turn);
        // Each multiplication by `step` turns and shrinks this number, which saves a sine and an
        // exponential per sample. It has no imaginary part at first, so the wave starts at zero.
        std::complex<double> wave = volume * partial.gain * 0.25;
        for (size_t i = 0; i < count; ++i) {
            double gain = i < attack ? static_cast<double>(i) / static_cast<double>(attack) : 1;
            if (!struck && i > held)
                gain *= 1 - static_cast<double>(i - held) / (timbre.release * kSampleRate);
            samples_[first + i] += static_cast<float>(wave.imag() * std::max(gain, 0.0));
            wave *= step;
        }
    }
}

void Recording::playNoise(Voice voice, double pitch, double start, double length, double volume) {
    const Noise& noise = *std::find_if(std::begin(kNoises), std::end(kNoises),
                                       [&](const Noise& each) { return each.voice == voice; });
    const double transposed = std::exp2((pitch - 60) / 12);
    const double whole = noise.attack + std::max(noise.fade, length);
    const size_t count = room(start, whole), first = samplesIn(start);
    // A fixed seed, so the same call gives the same noise in each run.
    unsigned seed = 12345;
    double low = 0, band = 0;
    for (size_t i = 0; i < count; ++i) {
        seed = seed * 1664525u + 1013904223u;
        const double white = static_cast<double>(seed >> 8) / (1 << 23) - 1;
        const double time = static_cast<double>(i) / kSampleRate, share = time / whole;
        // Glides by equal ratios: at pitch 60, Boom goes from 220 to 55 Hz and is at 110 halfway.
        const double centre = noise.from * std::pow(noise.to / noise.from, share) * transposed;
        // The limit keeps the filter stable; Shaker at pitch 60, with its 6000 Hz and more, is
        // held to 5000.
        const double cut = 2 * std::sin(std::numbers::pi * std::min(centre, 5000.0) / kSampleRate);
        low += cut * band;
        band += cut * (white - low - noise.width * band);
        const double gain = time < noise.attack
                                ? time / noise.attack
                                : std::exp(-4 * (time - noise.attack) / (whole - noise.attack));
        samples_[first + i] += static_cast<float>(band * gain * volume * 0.5);
    }
}

std::vector<float> Recording::finish(double echo, double loudness) {
    // Four comb filters of lengths without common factors.
    size_t count = samples_.size();
    std::vector<float> wet(count, 0);
    for (const size_t length : {1637u, 1951u, 2207u, 2579u}) {
        std::vector<float> line(length, 0);
        size_t place = 0;
        // Each line feeds 0.72 of what comes out back into itself, so the echoes die away. They
        // end with the buffer, which must therefore be longer than the notes. An echo of 0 skips
        // the loop.
        for (size_t i = 0; echo > 0 && i < count; ++i) {
            const float heard = line[place];
            line[place] = samples_[i] + heard * 0.72f;
            place = (place + 1) % length;
            wet[i] += heard;
        }
    }
    float peak = 1e-6f;
    for (size_t i = 0; i < count; ++i) {
        samples_[i] += wet[i] * static_cast<float>(echo * 0.25);
        peak = std::max(peak, std::abs(samples_[i]));
    }
    // What can't be heard any more is not stored.
    while (count > 1 && std::abs(samples_[count - 1]) < peak * 0.003f)
        --count;
    samples_.resize(count);
    // The last 30 ms run down in a straight line, so that the cut doesn't click.
    const size_t closing = std::min(count, samplesIn(0.03));
    const float gain = static_cast<float>(loudness) / loudnessOf(samples_);
    for (size_t i = 0; i < count; ++i) {
        samples_[i] *= gain;
        if (i + closing >= count) samples_[i] *= static_cast<float>(count - i) / static_cast<float>(closing);
    }
    // Hands over the buffer without a copy and leaves the recording empty, so finish() is for one
    // call.
    return std::move(samples_);
}

}  // namespace sample

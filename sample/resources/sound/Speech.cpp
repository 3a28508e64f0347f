/*
 * Speaks a text with Flite and works it over into samples at the common rate. One thread at a time
 * makes speech; the steps after it in speak() need no lock, as they touch only their own samples.
 * Levelling comes last, because resampling, treble and trimming change the loudness it measures.
 */
#include "Speech.h"

#include <flite/flite.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <mutex>

#include "Synth.h"

// The library's headers leave its voices out.
extern "C" cst_voice* register_cmu_us_slt(const char* folder);
extern "C" cst_voice* register_cmu_us_rms(const char* folder);

namespace sample {

namespace {

// Reading the wave 1.06 times as fast raises it by about a half-tone and shortens it. With kSlower
// the speech lasts 1.1 / 1.06, about 1.04 times as long as the voice's own.
constexpr double kHigher = 1.06;
constexpr float kSlower = 1.1f;
constexpr float kDull = 0.27f;  // what isn't treble
constexpr float kLoudness = 0.18f;

using Wave = std::unique_ptr<cst_wave, void (*)(cst_wave*)>;

// The library isn't made for several threads.
Wave spoken(Speaker speaker, const char* words) {
    static std::mutex mutex;
    const std::lock_guard lock(mutex);
    flite_init();
    cst_voice* voice =
        speaker == Speaker::Woman ? register_cmu_us_slt(nullptr) : register_cmu_us_rms(nullptr);
    feat_set_float(voice->features, "duration_stretch", kSlower);
    return {flite_text_to_wave(words, voice), delete_wave};
}

// The library's own way copies overlapping memory.
std::vector<float> atOurRate(const cst_wave& wave) {
    constexpr int kReach = 8;  // samples on either side
    const double step = wave.sample_rate * kHigher / kSampleRate;
    std::vector<float> samples(static_cast<size_t>(wave.num_samples / step));
    for (size_t i = 0; i < samples.size(); ++i) {
        const double place = static_cast<double>(i) * step;
        const int before = static_cast<int>(place);
        for (int j = std::max(0, before - kReach + 1); j <= std::min(before + kReach, wave.num_samples - 1);
             ++j) {
            const double x = M_PI * (place - j);
            // A windowed sinc: the weight is 1 at the sample itself, set apart because the formula
            // would divide 0 by 0 there, and falls to 0 eight samples away.
            const double share = x == 0 ? 1 : std::sin(x) * std::sin(x / kReach) * kReach / (x * x);
            samples[i] += static_cast<float>(share * wave.samples[j] / 32768);
        }
    }
    return samples;
}

void brighten(std::vector<float>& samples, float treble) {
    float low = 0;
    for (float& sample : samples) {
        // `low` trails the signal, so the difference is the treble: 1.2 makes it 2.2 times as
        // strong, -0.5 halves it.
        low += kDull * (sample - low);
        sample += treble * (sample - low);
    }
}

void trim(std::vector<float>& samples) {
    const auto isHeard = [](float sample) { return std::abs(sample) > 0.005f; };
    // If nothing is loud enough, this already empties the vector and the next line finds nothing
    // to do.
    samples.erase(std::find_if(samples.rbegin(), samples.rend(), isHeard).base(), samples.end());
    samples.erase(samples.begin(), std::ranges::find_if(samples, isHeard));
}

void level(std::vector<float>& samples) {
    // After the gain, tanh keeps values within 1: a peak of 1.0 becomes 0.76, while quiet samples
    // hardly change.
    const float gain = kLoudness / loudnessOf(samples);
    // Bends the peaks instead of clipping them.
    for (float& sample : samples)
        sample = std::tanh(sample * gain);
}

}  // namespace

std::vector<float> speak(Speaker speaker, const char* words) {
    std::vector<float> samples = atOurRate(*spoken(speaker, words));
    brighten(samples, speaker == Speaker::Woman ? 1.2f : -0.5f);  // the man's s is sharp
    trim(samples);
    level(samples);
    return samples;
}

}  // namespace sample

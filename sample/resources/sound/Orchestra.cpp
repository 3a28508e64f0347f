/*
 * Renders a score to interleaved stereo with FluidSynth. play() turns the notes into a sorted list
 * of on and off events, has seat() prepare the synthesizer, and renders the stretch up to each
 * event before sending it. A score that loops is played twice and the second round is kept, so
 * that notes ringing over the end are heard at the beginning. The synthesizer is reused between
 * calls, which is why seat() begins with a reset.
 */
#include "Orchestra.h"

#include <fluidsynth.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <mutex>
#include <stdexcept>
#include <tuple>

#include "Synth.h"

namespace sample {

namespace {

constexpr const char* kFont = "/usr/share/sounds/sf3/FluidR3Mono_GM.sf3";
constexpr double kRingsOn = 0.6, kFadesOut = 0.15;  // seconds, of what is played once
constexpr int kSeam = 256;                          // samples
constexpr int kLoudness = 7, kPlace = 10;           // controllers

struct Event {
    int sample;
    bool isOn;  // a note ends before the next one of its key begins
    const Note* note;
    // At the same sample false sorts before true, so the off goes first. The other way round it
    // would silence the note just begun on that key.
    auto order() const { return std::tuple(sample, isOn); }
};

int samplesIn(double seconds) { return static_cast<int>(std::lround(seconds * kSampleRate)); }

// Some instruments swing beside zero: without this, music clicks when it begins and when it stops.
void centre(std::vector<float>& heard) {
    constexpr float kKept = 0.998f;  // of what is slower than 10 Hz, nothing stays
    float last[2] = {}, centred[2] = {};
    for (size_t i = 0; i < heard.size(); ++i) {
        const size_t side = i % 2;
        // Passes changes on and lets a constant level die away: a steady 0.5 gives 0.5, then
        // 0.499, then 0.498.
        centred[side] = kKept * centred[side] + heard[i] - last[side];
        last[side] = heard[i];
        heard[i] = centred[side];
    }
}

}  // namespace

struct Orchestra::Impl {
    Impl() {
        const std::lock_guard lock(ownOrder());
        fluid_settings_setnum(settings.get(), "synth.sample-rate", kSampleRate);
        fluid_settings_setint(settings.get(), "synth.chorus.active", 0);
        synth.reset(new_fluid_synth(settings.get()));
        if (!synth || fluid_synth_sfload(synth.get(), kFont, 1) < 0)
            throw std::runtime_error(std::string("can't play ") + kFont);
    }

    ~Impl() {
        const std::lock_guard lock(ownOrder());
        // Done here and not left to the member, which would be destroyed after the lock is
        // released.
        synth.reset();
    }

    // The library shares its standard settings and its samples: synthesizers come and go one by one.
    static std::mutex& ownOrder() {
        static std::mutex mutex;
        return mutex;
    }

    void seat(const Score& score) {
        // Clears the notes and controllers of the score before. Programs and levels must come
        // after it, or they would be reset too.
        fluid_synth_system_reset(synth.get());
        fluid_synth_set_gain(synth.get(), static_cast<float>(score.gain));
        for (const Part& part : score.parts) {
            fluid_synth_program_change(synth.get(), part.channel, part.program);
            fluid_synth_cc(synth.get(), part.channel, kLoudness, part.loudness);
            fluid_synth_cc(synth.get(), part.channel, kPlace, part.place);
        }
    }

    Impl(const Impl&) = delete;
    Impl& operator=(const Impl&) = delete;

    std::unique_ptr<fluid_settings_t, void (*)(fluid_settings_t*)> settings{new_fluid_settings(),
                                                                            delete_fluid_settings};
    std::unique_ptr<fluid_synth_t, void (*)(fluid_synth_t*)> synth{nullptr, delete_fluid_synth};
};

Orchestra::Orchestra() : impl_(std::make_unique<Impl>()) {}
Orchestra::~Orchestra() = default;

bool Orchestra::hasInstruments() { return std::filesystem::exists(kFont); }

std::vector<float> Orchestra::play(const Score& score) {
    const int whole = samplesIn(score.seconds), rounds = score.loops ? 2 : 1;
    std::vector<Event> events;
    for (int round = 0; round < rounds; ++round) {
        for (const Note& note : score.notes) {
            events.push_back({round * whole + samplesIn(note.start), true, &note});
            events.push_back({round * whole + samplesIn(note.start + note.length), false, &note});
        }
    }
    std::ranges::stable_sort(events, {}, &Event::order);

    impl_->seat(score);
    fluid_synth_t* synth = impl_->synth.get();
    const int end = score.loops ? 2 * whole : whole + samplesIn(kRingsOn);
    std::vector<float> heard(static_cast<size_t>(end) * 2);
    int now = 0;
    const auto playUntil = [&](int sample) {
        // Both sides go into one buffer, two apart: from sample 100 on, left starts at index 200
        // and right at 201. Events at the same sample, as in a chord, need no rendering between
        // them.
        if (sample > now)
            fluid_synth_write_float(synth, sample - now, heard.data(), 2 * now, 2, heard.data(), 2 * now + 1,
                                    2);
        now = std::max(now, sample);
    };
    for (const Event& event : events) {
        playUntil(std::min(event.sample, end));
        const Note& note = *event.note;
        event.isOn ? fluid_synth_noteon(synth, note.channel, note.key, note.strength)
                   : fluid_synth_noteoff(synth, note.channel, note.key);
    }
    playUntil(end);
    // Run over both rounds before the cut, so the filter has settled when the kept round begins.
    centre(heard);

    if (!score.loops) {
        // Counts values of both sides, backwards from the end, where the factor is 0. The tail of
        // 0.6 s is longer than the fade, so the index stays in the buffer even if the score lasts
        // 0 s.
        const int fade = 2 * samplesIn(kFadesOut);
        for (int i = 0; i < fade; ++i)
            heard[heard.size() - 1 - static_cast<size_t>(i)] *=
                static_cast<float>(i) / static_cast<float>(fade);
        return heard;
    }
    // The second round, in which the first one rings on; its end leads into its own beginning.
    const std::vector<float> first(heard.begin(), heard.begin() + 2 * whole);
    heard.erase(heard.begin(), heard.begin() + 2 * whole);
    // The end of the first round was followed by the very beginning that is kept. Blending towards
    // it over the last 256 samples avoids a jump when the loop restarts; at i = 256 both have
    // half. A round must have at least 256 samples.
    for (size_t i = 0, start = heard.size() - 2 * kSeam; i < 2 * kSeam; ++i)
        heard[start + i] += (first[start + i] - heard[start + i]) * static_cast<float>(i) / (2 * kSeam);
    return heard;
}

}  // namespace sample

/*
 * Collects tunes, effects and spoken lines as jobs, then renders, encodes and writes them in
 * parallel. A job pairs a function that makes samples with the file names that share them. The add
 * functions only queue; nothing is rendered until inParallel() hands the jobs to make(). Some jobs
 * refer to the tunes and tables instead of copying them, so these must outlive that call.
 */
#include "Sound.h"

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <functional>
#include <map>

#include "Mp3.h"
#include "Orchestra.h"
#include "Parallel.h"
#include "RoomSounds.h"
#include "sample/Themes.h"

namespace sample {

namespace {

// A sound to be made once and stored under several names.
struct Job {
    std::vector<std::string> names;
    std::function<std::vector<float>()> make;
    // Must match how `make` interleaves its samples; it also decides the bit rate.
    int channels = 1;
};

std::vector<float> render(const std::vector<SoundLayer>& layers, double loudness) {
    double seconds = 0;
    for (const SoundLayer& layer : layers) {
        // Each space begins a new step, so "g4 c5 e5" at 0.05 s takes 0.15 s. Notes joined by +
        // sound together and add no time.
        const auto steps =
            1 + std::count(layer.notes, layer.notes + std::string_view(layer.notes).size(), ' ');
        seconds = std::max(seconds, layer.start + static_cast<double>(steps) * layer.step);
    }
    // The extra time lets the last notes and the echo ring; finish() cuts off what is too faint.
    Recording recording(seconds + 0.9);
    for (const SoundLayer& layer : layers)
        recording.play(layer.voice, layer.notes, layer.start, layer.step, layer.volume);
    return recording.finish(0.35, loudness);
}

const char* symbolNotes(const Symbol& symbol) {
    switch (symbol.kind) {
        case Kind::Bonus:
            return kBonusNotes;
        case Kind::Scatter:
            return kScatterNotes;
        case Kind::Wild:
            return kWildNotes;
        case Kind::Plain:
            break;
    }
    // Id 1 gets the first melody, id 11 and those above it the last. Id 0 wraps round to a huge
    // number and so gets the last as well.
    return kSymbolNotes[std::min<size_t>(static_cast<size_t>(symbol.id) - 1, std::size(kSymbolNotes) - 1)];
}

void addRoomEffects(std::vector<Job>& jobs) {
    // By instrument and notes: what sounds alike is made once.
    std::map<std::pair<Voice, std::string>, std::vector<std::string>> symbolNames;
    std::map<std::pair<Voice, const RoomEffect*>, std::vector<std::string>> names;
    for (const RoomSound& room : kRoomSounds) {
        const std::string name = room.room;
        for (const RoomEffect& effect : roomEffects())
            names[{room.lead, &effect}].push_back(name + effect.name);
        const auto* theme = std::find_if(std::begin(kThemes), std::end(kThemes),
                                         [&](const Theme& each) { return name == each.name; });
        // Every room may be asked for these two, whatever its symbols are called.
        symbolNames[{room.lead, kBonusNotes}].push_back("game_scene_" + name + "_bonus");
        symbolNames[{room.lead, kScatterNotes}].push_back("game_scene_" + name + "_scatter");
        for (const Symbol& symbol : symbolsOf(*theme)) {
            // These two are queued above; a second job would write the same file, perhaps at the
            // same time.
            if (symbol.suffix != "bonus" && symbol.suffix != "scatter")
                symbolNames[{room.lead, symbolNotes(symbol)}].push_back("game_scene_" + name + "_" +
                                                                        symbol.suffix);
        }
    }
    for (const auto& [key, files] : names) {
        jobs.push_back({files, [lead = key.first, effect = key.second] {
                            auto layers = effect->layers;
                            layers.push_back({lead, effect->notes, effect->step});
                            return render(layers, effect->loudness);
                        }});
    }
    for (const auto& [key, files] : symbolNames) {
        // The map ends with this function, so the job takes its own copy of the key; the text
        // behind c_str() lives in that copy.
        jobs.push_back({files, [key = key] {
                            return render({{key.first, key.second.c_str(), 0.08}}, 0.09);
                        }});
    }
}

// Each thread has its own orchestra, and lets it go at the end.
std::vector<float> playTune(const Score& score) {
    // Made when a thread plays its first tune, so a thread without one doesn't load the font, and
    // reused for the tunes after it.
    thread_local Orchestra orchestra;
    return orchestra.play(score);
}

std::vector<float> silence() { return std::vector<float>(kSampleRate / 10, 0.0f); }

// A tune that is called like one of an effect's names stands for the whole row.
void addTunes(std::vector<Job>& jobs, const std::map<std::string, Score>& tunes) {
    const bool hasInstruments = Orchestra::hasInstruments();
    if (!hasInstruments) std::puts("There is no sound font: the game is made without music.");
    for (const auto& [tune, score] : tunes) {
        std::vector<std::string> names{tune};
        for (const char* row : kTuneNames) {
            const auto all = words(row);
            if (std::ranges::find(all, tune) != all.end()) names = all;
        }
        if (hasInstruments) {
            jobs.push_back({names, [&score = score] { return playTune(score); }, 2});
        } else {
            // Keeps the one channel that Job has by default, as silence() is mono. Each name still
            // gets its file.
            jobs.push_back({names, silence});
        }
    }
}

// Spoken in a small hall.
std::vector<float> announce(Speaker speaker, const char* text) {
    const std::vector<float> words = speak(speaker, text);
    constexpr size_t kEchoes[] = {kSampleRate / 11, kSampleRate / 8};  // left and right
    // A quarter of a second more has room for the second echo, which on the right comes after two
    // times 1/8 s.
    std::vector<float> heard(2 * (words.size() + kSampleRate / 4));
    for (size_t i = 0; i < heard.size(); ++i) {
        if (i / 2 < words.size()) heard[i] = words[i / 2];
        // An even distance, so an echo stays on its side. It is taken from what already contains
        // echoes and therefore repeats, at 0.12 and then 0.0144 of the first strength.
        const size_t echo = 2 * kEchoes[i % 2];
        if (i >= echo) heard[i] += 0.12f * heard[i - echo];
    }
    return heard;
}

void addVoices(std::vector<Job>& jobs) {
    const auto add = [&jobs](const std::string& name, Speaker speaker, const char* words) {
        jobs.push_back({{"vocie_" + name}, [=] { return announce(speaker, words); }, 2});
    };
    for (const Saying& each : kSayings)
        add(each.name, each.speaker, each.words);
    for (const RoomSound& room : kRoomSounds)
        add(room.room + std::string("_win"), Speaker::Woman, room.greeting);
}

void make(const Job& job, const std::filesystem::path& folder) {
    const std::string mp3 = encodeMp3(job.make(), job.channels, kSampleRate, job.channels == 1 ? 64 : 96);
    for (const std::string& name : job.names) {
        const auto file = folder / (name + ".mp3");
        std::filesystem::create_directories(file.parent_path());
        std::ofstream stream(file, std::ios::binary);
        // Throws at once if the file couldn't be opened, and later if a write fails.
        stream.exceptions(std::ios::failbit | std::ios::badbit);
        stream << mp3;
    }
}

}  // namespace

void makeSounds(const std::filesystem::path& tunesFile, const std::filesystem::path& out) {
    const auto tunes = readTunes(tunesFile);
    std::vector<Job> jobs;
    addTunes(jobs, tunes);  // the longest work first
    for (const Effect& effect : effects())
        jobs.push_back({words(effect.names), [&effect] { return render(effect.layers, effect.loudness); }});
    addRoomEffects(jobs);
    addVoices(jobs);

    inParallel(jobs.size(), [&](size_t job) { make(jobs[job], out / "sound"); });
}

}  // namespace sample

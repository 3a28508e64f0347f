/*
 * Plays one music and up to 32 overlapping effects through SDL_mixer. Effects are loaded once and
 * kept by file name; a sound that starts gets an id, noted with its voice, by which a later stop
 * finds it. The music's volume is the set volume times a fade level: stopping, pausing and
 * resuming set the wanted level, and fade(), called once a frame, moves toward it and then pauses
 * or frees the music. Without an open device nothing is loaded and the mixer is left alone.
 */
#include "engine/Audio.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Texture2D.h"

namespace engine {

namespace {
constexpr int kVoices = 32;
constexpr float kFadeStep = 0.2f;  // of the music, a frame
constexpr int kEffectFades = 100;  // milliseconds
bool useSoundDevice = true;

// The mixer counts from 0 to MIX_MAX_VOLUME, which is 128, and the fraction is cut: 0.3 gives 38.
int mixerVolume(float volume) { return static_cast<int>(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME); }
}  // namespace

struct Audio::Impl {
    Impl() {
        if (!useSoundDevice) return;
        open = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0;
        if (open) Mix_AllocateChannels(kVoices);
        if (!open) log(std::string("no sound: ") + SDL_GetError());
    }

    Mix_Chunk* load(const std::string& file) {
        // The entry is made before the file is tried and stays null on failure, so a missing
        // effect is reported once and not looked for again until unloadEffect() drops it.
        const auto [place, isNew] = effects.try_emplace(file, nullptr);
        if (!isNew) return place->second;
        const auto& files = FileUtils::instance();
        if (!files.exists(file)) {
            TextureCache::reportMissing(file);
        } else if (open) {
            place->second = Mix_LoadWAV(files.fullPath(file).c_str());
        }
        return place->second;
    }

    void endMusic() {
        if (!music) return;
        Mix_HaltMusic();
        Mix_FreeMusic(music);
        music = nullptr;
    }

    void applyMusicVolume() const {
        if (open) Mix_VolumeMusic(mixerVolume(musicVolume * level));
    }

    bool open = false;
    std::unordered_map<std::string, Mix_Chunk*> effects;
    Mix_Music* music = nullptr;
    float musicVolume = 1;
    float level = 1, wantedLevel = 1;  // of the music's fade
    bool isMusicEnding = false;
    bool isMusicNew = false;  // since the last frame: nobody has heard it
    float effectsVolume = 1;
    unsigned lastId = 0;
    unsigned playing[kVoices] = {};  // the id that each voice plays
    float gains[kVoices] = {};
};

Audio& Audio::instance() {
    static auto* audio = new Audio;
    return *audio;
}

// Must come before the first instance(), as the flag is read once, when Impl is built.
void Audio::useDevice(bool use) { useSoundDevice = use; }

Audio::Audio() : impl_(std::make_unique<Impl>()) {}
Audio::~Audio() = default;

void Audio::playMusic(const std::string& file, bool loop) {
    impl_->endMusic();
    const auto& files = FileUtils::instance();
    if (!files.exists(file)) return TextureCache::reportMissing(file);
    if (!impl_->open) return;
    impl_->music = Mix_LoadMUS(files.fullPath(file).c_str());
    if (!impl_->music) return log("music can't be played: " + file);
    impl_->level = impl_->wantedLevel = 1;
    impl_->isMusicEnding = false;
    impl_->isMusicNew = true;
    Mix_PlayMusic(impl_->music, loop ? -1 : 1);
    impl_->applyMusicVolume();
}

void Audio::stopMusic() {
    impl_->wantedLevel = 0;
    impl_->isMusicEnding = true;
}

void Audio::pauseMusic() {
    impl_->wantedLevel = 0;
    // Music that started since the last fade() is silenced at once; fading it would let a few
    // frames of it be heard.
    if (!impl_->isMusicNew) return;
    impl_->level = 0;
    impl_->applyMusicVolume();
    Mix_PauseMusic();
}

void Audio::resumeMusic() {
    // After stopMusic() the flag holds until the next playMusic() clears it, so music that is
    // ending can't be called back.
    if (!impl_->open || impl_->isMusicEnding) return;
    impl_->wantedLevel = 1;
    Mix_ResumeMusic();
}

void Audio::setMusicVolume(float volume) {
    impl_->musicVolume = volume;
    impl_->applyMusicVolume();
}

void Audio::fade() {
    Impl& it = *impl_;
    it.isMusicNew = false;
    if (!it.open || it.level == it.wantedLevel) return;
    // From 1 to 0 the level goes 0.8, 0.6 and so on, about five frames. The clamp makes the last
    // step land exactly on the wanted level, which the comparison above relies on.
    it.level += std::clamp(it.wantedLevel - it.level, -kFadeStep, kFadeStep);
    it.applyMusicVolume();
    if (it.level > 0) return;
    it.isMusicEnding ? it.endMusic() : Mix_PauseMusic();
}

void Audio::loadEffect(const std::string& file) { impl_->load(file); }

void Audio::unloadEffect(const std::string& file) {
    const auto effect = impl_->effects.extract(file);
    if (effect && effect.mapped()) Mix_FreeChunk(effect.mapped());
}

void Audio::unloadSilentEffects() {
    std::vector<const Mix_Chunk*> heard;
    for (int voice = 0; impl_->open && voice < kVoices; ++voice) {
        if (Mix_Playing(voice)) heard.push_back(Mix_GetChunk(voice));
    }
    std::erase_if(impl_->effects, [&](const auto& effect) {
        Mix_Chunk* chunk = effect.second;
        // Null entries stay as the memory of files that failed. Freeing a chunk that still plays
        // would cut it off.
        if (!chunk || std::find(heard.begin(), heard.end(), chunk) != heard.end()) return false;
        Mix_FreeChunk(chunk);
        return true;
    });
}

unsigned Audio::playEffect(const std::string& file, bool loop, float pan, float gain) {
    Mix_Chunk* chunk = impl_->load(file);
    if (!chunk) return 0;
    const int voice = Mix_PlayChannel(-1, chunk, loop ? -1 : 0);
    if (voice < 0) return 0;
    impl_->gains[voice] = gain;
    Mix_Volume(voice, mixerVolume(gain * impl_->effectsVolume));
    const auto side = [](float share) { return static_cast<Uint8>(std::clamp(share, 0.0f, 1.0f) * 255); };
    // Pan goes from -1, left, to 1, right. The nearer side stays full and the other sinks: 0.5
    // gives 127 left and 255 right.
    Mix_SetPanning(voice, side(1 - pan), side(1 + pan));
    return impl_->playing[voice] = ++impl_->lastId;
}

void Audio::stopEffect(unsigned id) {
    // A voice that has not played yet holds id 0, so 0 must not be searched for. An id whose voice
    // was since taken by another effect matches nothing.
    for (int voice = 0; id != 0 && voice < kVoices; ++voice) {
        if (impl_->playing[voice] != id) continue;
        // What is cut off clicks. A silent voice doesn't fade.
        if (Mix_FadeOutChannel(voice, kEffectFades) == 0) Mix_HaltChannel(voice);
    }
}

void Audio::stopEffects() {
    if (impl_->open) Mix_HaltChannel(-1);
}

void Audio::pauseEffects() {
    if (impl_->open) Mix_Pause(-1);
}

void Audio::resumeEffects() {
    if (impl_->open) Mix_Resume(-1);
}

void Audio::setEffectsVolume(float volume) {
    impl_->effectsVolume = volume;
    for (int voice = 0; impl_->open && voice < kVoices; ++voice) {
        Mix_Volume(voice, mixerVolume(impl_->gains[voice] * volume));
    }
}

}  // namespace engine

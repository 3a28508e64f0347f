/*
 * Directs music and effects to the audio engine and keeps what that needs: the numbers of running
 * plays, the current music and the music wanted while the game is silent. One stored volume
 * governs both kinds, and raising it from 0 starts the waiting music. Vibration is separate and
 * has its own setting.
 */
#include "presentation/Sound.h"

#include <cmath>
#include <cstdlib>

#include "common/SystemFeature.h"
#include "engine/Audio.h"
#include "engine/Clock.h"
#include "engine/Files.h"

using engine::Audio;
using engine::UserDefaults;

namespace {

constexpr int64_t kAtOnce = 20'000;  // microseconds

constexpr const char* kVibrate = "vibrate";

}  // namespace

SoundMgr::SoundMgr() { setVolume(UserDefaults::instance().getFloat("AudioVol", 1)); }

// While silent, the file is only noted in waiting_, for setVolume to start later. Asking for the
// music already set resumes it instead of starting it over.
void SoundMgr::playMusic(const std::string& file) {
    waiting_ = isSoundOn() ? "" : file;
    isPaused_ = false;
    if (!isSoundOn()) return;
    if (file == music_) return resumeMusic();
    Audio::instance().playMusic(file);
    music_ = file;
}

void SoundMgr::stopMusic() {
    Audio::instance().stopMusic();
    music_.clear();
    waiting_.clear();
}

void SoundMgr::pauseMusic() {
    isPaused_ = true;
    Audio::instance().pauseMusic();
}

void SoundMgr::resumeMusic() {
    isPaused_ = false;
    Audio::instance().resumeMusic();
}

unsigned SoundMgr::playEffect(const std::string& file, bool loop) {
    if (loop) return loops_[file].emplace_back(Audio::instance().playEffect(file, true));
    // What several things say at once is heard once: together they would only be louder, and distort.
    const int64_t now = engine::Clock::nowMicroseconds();
    Play& last = last_[file];
    // A play at 1,000,000 makes one at 1,015,000 return the same number, while one at 1,025,000
    // sounds anew. A skipped play does not move `begins`, so a quick series cannot silence itself
    // for good.
    if (std::abs(now - last.begins) >= kAtOnce) last = {Audio::instance().playEffect(file), now};
    return last.id;
}

void SoundMgr::stopEffect(const std::string& file) {
    // Extracting also forgets the entries, so the same file can be started again straight away.
    if (const auto loops = loops_.extract(file)) {
        for (const unsigned id : loops.mapped())
            Audio::instance().stopEffect(id);
    }
    if (const auto last = last_.extract(file)) Audio::instance().stopEffect(last.mapped().id);
}

void SoundMgr::stopAllEffect() {
    Audio::instance().stopEffects();
    loops_.clear();
    last_.clear();
}

void SoundMgr::preLoad(const std::vector<std::string>& files) {
    // The set holds each file once, so clearCache unloads it once however often it was asked for.
    for (const std::string& file : files)
        Audio::instance().loadEffect(*preloaded_.insert(file).first);
}

void SoundMgr::clearCache() {
    for (const std::string& file : preloaded_)
        Audio::instance().unloadEffect(file);
    preloaded_.clear();
}

// Goes to the engine directly and leaves isPaused_ alone, so that on return music the game had
// paused itself stays paused.
void SoundMgr::enteredBackground() {
    Audio::instance().pauseMusic();
    Audio::instance().pauseEffects();
}

void SoundMgr::enteredForeground() {
    Audio::instance().resumeEffects();
    if (!isPaused_) Audio::instance().resumeMusic();
}

void SoundMgr::setMusicVol(float volume) { Audio::instance().setMusicVolume(volume <= 0.0001f ? 0 : volume); }

void SoundMgr::setVolume(float volume) {
    // Anything up to 0.0001 becomes exactly 0, so isSoundOn and the engine agree on what is
    // silent.
    volume_ = volume <= 0.0001f ? 0 : volume;
    UserDefaults::instance().setFloat("AudioVol", volume_);
    Audio::instance().setEffectsVolume(volume_);
    Audio::instance().setMusicVolume(volume_);
    if (!isSoundOn() || waiting_.empty()) return;
    // playMusic clears isPaused_, so a pause made during the silence is remembered here and
    // applied again.
    const bool wasPaused = isPaused_;
    // Passes a copy, because playMusic empties waiting_ before it reads its argument.
    playMusic(std::string(waiting_));
    if (wasPaused) pauseMusic();
}

void playSound(const std::string& file) { SoundMgr::getInstance().playEffect(file); }

void Vibrate::start(engine::Node* parent, int times) {
    if (times <= 0 || !getState()) return;
    auto* pulses = engine::make<Vibrate>();
    parent->addChild(pulses);
    Common::SystemFeature::vibrate();
    // The first pulse has already been given. With `times` 3 the ticks at 1 and 2 seconds pulse,
    // and the third removes the node.
    pulses->schedule("vibrate", 1, [pulses, left = times - 1](float) mutable {
        if (left-- > 0) {
            Common::SystemFeature::vibrate();
        } else {
            pulses->removeFromParent();
        }
    });
}

bool Vibrate::getState() { return UserDefaults::instance().getBool(kVibrate, true); }

void Vibrate::setState(bool vibrates) { UserDefaults::instance().setBool(kVibrate, vibrates); }

#include "presentation/Sound.h"

#include "common/SystemFeature.h"
#include "engine/Audio.h"
#include "engine/Files.h"

using engine::Audio;
using engine::UserDefaults;

SoundMgr::SoundMgr() { setVolume(UserDefaults::instance().getFloat("AudioVol", 1)); }

void SoundMgr::playMusic(const std::string& file) {
    waiting_ = isSoundOn() ? "" : file;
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

void SoundMgr::pauseMusic() { Audio::instance().pauseMusic(); }
void SoundMgr::resumeMusic() { Audio::instance().resumeMusic(); }

void SoundMgr::playEffect(const std::string& file, bool loop) {
    const unsigned id = Audio::instance().playEffect(file, loop);
    if (loop) {
        loops_[file].push_back(id);
    } else {
        last_[file] = id;
    }
}

void SoundMgr::stopEffect(const std::string& file) {
    if (const auto loops = loops_.extract(file)) {
        for (const unsigned id : loops.mapped())
            Audio::instance().stopEffect(id);
    }
    if (const auto last = last_.extract(file)) Audio::instance().stopEffect(last.mapped());
}

void SoundMgr::setVolume(float volume) {
    volume_ = volume <= 0.0001f ? 0 : volume;
    UserDefaults::instance().setFloat("AudioVol", volume_);
    Audio::instance().setEffectsVolume(volume_);
    Audio::instance().setMusicVolume(volume_);
    if (isSoundOn() && !waiting_.empty()) playMusic(std::string(waiting_));
}

void playSound(const std::string& file) { SoundMgr::getInstance().playEffect(file); }

void Vibrate::start(engine::Node* parent, int times) {
    if (times <= 0 || !UserDefaults::instance().getBool("vibrate", true)) return;
    auto* pulses = engine::make<Vibrate>();
    parent->addChild(pulses);
    Common::SystemFeature::vibrate();
    pulses->schedule("vibrate", 1, [pulses, left = times - 1](float) mutable {
        if (left-- > 0) {
            Common::SystemFeature::vibrate();
        } else {
            pulses->removeFromParent();
        }
    });
}

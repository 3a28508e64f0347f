#pragma once

#include <memory>
#include <string>

namespace engine {

// One music and any number of effects, by file name. A missing file is a log line; without a sound device
// everything still runs and nothing is heard.
class Audio {
  public:
    static Audio& instance();
    static void useDevice(bool use);  // false: nothing is heard; before the first sound

    void playMusic(const std::string& file, bool loop = true);
    void stopMusic();
    void pauseMusic();
    void resumeMusic();
    void setMusicVolume(float volume);  // 0…1
    // Once a frame: music fades before it pauses or ends, and comes back so. At once it would click.
    void fade();

    void loadEffect(const std::string& file);  // ahead of its use
    void unloadEffect(const std::string& file);
    void unloadSilentEffects();  // all but those that are just heard
    // Returns an id for stopEffect, 0 when nothing plays.
    unsigned playEffect(const std::string& file, bool loop = false, float pan = 0, float gain = 1);
    void stopEffect(unsigned id);
    void stopEffects();
    void pauseEffects();
    void resumeEffects();
    void setEffectsVolume(float volume);

  private:
    Audio();
    ~Audio();
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

}  // namespace engine

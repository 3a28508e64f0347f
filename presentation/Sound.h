#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "common/Singleton.h"
#include "engine/Node.h"

// All sound of the game goes through here: one looping music and effects by their files
// ("sound/popup_all.mp3"). The player's volume is the setting "AudioVol"; 0 is silence.
class SoundMgr : public Common::ISingleton<SoundMgr> {
  public:
    void playMusic(const std::string& file);
    void stopMusic();
    void pauseMusic();
    void resumeMusic();

    // Returns the number of this play, 0 when nothing is heard.
    unsigned playEffect(const std::string& file, bool loop = false);
    void stopEffect(const std::string& file);  // its loops, and its latest play
    void stopAllEffect();
    void preLoad(const std::vector<std::string>& files);  // effects, ahead of their use
    void clearCache();                                    // lets go of those

    // While the game is in the background all sound waits.
    void enteredBackground();
    void enteredForeground();

    float volume() const { return volume_; }
    void setVolume(float volume);    // kept as the player's setting
    void setMusicVol(float volume);  // the music's alone, for the moment
    bool isSoundOn() const { return volume_ > 0; }

  private:
    friend class Common::ISingleton<SoundMgr>;
    SoundMgr();
    std::unordered_map<std::string, std::vector<unsigned>> loops_;
    struct Play {
        unsigned id = 0;
        int64_t begins = 0;  // microseconds
    };
    std::unordered_map<std::string, Play> last_;  // of those that end by themselves: the latest of each
    std::set<std::string> preloaded_;
    std::string music_;
    std::string waiting_;  // what a silent game would play
    bool isPaused_ = false;
    float volume_ = 1;
};

// Plays an effect once; how nearly every window does it.
void playSound(const std::string& file);

// Pulses the device once a second, `times` times, when the setting "vibrate" allows it.
class Vibrate : public engine::Node {
  public:
    static void start(engine::Node* parent, int times);
    static bool getState();
    static void setState(bool vibrates);
};

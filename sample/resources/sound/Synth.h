#pragma once

#include <string_view>
#include <vector>

// A small synthesiser for the sample sounds: notes of soft instruments, mixed in a room that rings a little.
namespace sample {

// The game's own: what it must convert loses its last moment, and loops click there.
inline constexpr int kSampleRate = 44100;

enum class Voice { Bell, Marimba, Pluck, Flute, Brass, Coin, Tick, Shaker, Boom, Whoosh, Roll };

class Recording {
  public:
    explicit Recording(double seconds);

    // Struck voices fade by themselves; blown and bowed ones sound for `length` seconds.
    void play(Voice voice, double pitch, double start, double length, double volume);
    // Notes with blanks between them: "c5" one, "c5+e5" at once, "." a rest. Returns when the last one
    // begins.
    double play(Voice voice, std::string_view notes, double start, double step, double volume);

    // The mixed sound, as loud as loudnessOf says.
    std::vector<float> finish(double echo, double loudness);

  private:
    size_t room(double start, double length) const;
    void playTone(Voice voice, double pitch, double start, double length, double volume);
    void playNoise(Voice voice, double pitch, double start, double length, double volume);

    std::vector<float> samples_;
};

// The mean of what is loudest for 0.4 s, about as long as one takes a sound for.
float loudnessOf(const std::vector<float>& samples);

// "c4" is 60, "c#4" 61.
double pitchOf(std::string_view note);

}  // namespace sample

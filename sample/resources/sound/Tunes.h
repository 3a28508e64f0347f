#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

// The game's music, written in tunes.txt; README.md tells how.
namespace sample {

struct Part {
    int channel = 0, program = 0;
    bool isKit = false;
    int loudness = 0, place = 0;  // 0 left, 127 right
};
struct Note {
    double start = 0, length = 0;  // seconds
    int channel = 0, key = 0, strength = 0;
};
struct Score {
    double seconds = 0, gain = 0;
    bool loops = false;
    std::vector<Part> parts = {};
    std::vector<Note> notes = {};
};

// By the names of their files. What begins with "*" there is here once for each room, led by its instrument.
std::map<std::string, Score> readTunes(const std::filesystem::path& file);

}  // namespace sample

#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "Paint.h"

// Many pictures on one: the game loads a sheet at once and draws from it without changing textures.
namespace sample {

struct Packing {
    std::vector<std::pair<int, int>> places;  // upper left corners, in the order of the pictures
    int width = 0, height = 0;
};

// In rows, the tallest first, never wider than `widest`.
Packing packed(const std::vector<Picture>& pictures, int widest = 2048);
Picture composed(const std::vector<Picture>& pictures, const Packing& packing);

class Sheet {
  public:
    // One picture may have many names; it is stored once.
    void add(const std::string& name, const Picture& picture) { frames_[name] = picture; }
    // Writes `folder`/`name`.plist and .webp.
    void write(const std::filesystem::path& folder, const std::string& name, Save save = Save::Fine) const;

  private:
    std::map<std::string, Picture> frames_;
};

}  // namespace sample

#pragma once

#include <array>
#include <string>
#include <vector>

#include "common/Singleton.h"
#include "engine/Geometry.h"

// The pay lines of a grid, as start-up reads them into "LocalPool": "3X5Config", "3X5PointsConfig",
// "3X5ColorConfig" and "3X5LineMap" (a std::vector<int>, the order in which lines come into play).
struct ST_PayTableLines {
    std::vector<std::vector<int>> lines;  // a value for every cell, reel by reel
};
struct ST_LinesPoints {
    std::vector<std::vector<engine::Vec2>> lines;  // a cell is 200 × 200, y goes down
};
struct ST_LinesColor {
    std::vector<std::vector<int>> lines;  // red, green, blue
};

// Reads the pay-table files. A file that can't be found, or whose name tells no grid, is passed over.
class ConfigDataLoader : public Common::ISingleton<ConfigDataLoader> {
  public:
    void addMatrixConfigFile(const std::string& name) { files_[0].push_back(name); }
    void addMatrixPointsConfigFile(const std::string& name) { files_[1].push_back(name); }
    void addLineMapConfigFile(const std::string& name) { files_[2].push_back(name); }
    void addLineColorConfigFile(const std::string& name) { files_[3].push_back(name); }
    void loadConfig();

  private:
    std::array<std::vector<std::string>, 4> files_;
};

#pragma once

#include <string>

#include "engine/Sprite.h"

// Pictures and buttons from a small JSON file: "Children", each with "Type", "Name", "AnchorPoint",
// "PositionPercent", "FileData", for a button "PressedFileData", and children of its own.
class ParseJson {
  public:
    static engine::Sprite* readJson(const std::string& file);  // null when it isn't such a file
};

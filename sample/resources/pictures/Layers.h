#pragma once

#include <string>
#include <vector>

#include "Paint.h"

// Pictures are told as layers from back to front, "panel purple | gold \"YOU WIN\" 90 @0.5,0.2 | 🎁 200".
// README.md explains the notation.
namespace sample {

struct Layer {
    std::string kind;              // a word, or the emoji itself
    Ink color;                     // the first colour named
    std::string words = {};        // the quoted text
    double x = 0.5, y = 0.5;       // the middle, as parts of the picture's size, from the upper left corner
    double width = 0, height = 0;  // points; 0 is the whole picture's
    double turn = 0;               // degrees clockwise
    double opacity = 1;
};

// `own` is the colour called "own": that of the room the picture belongs to.
Ink colorNamed(const std::string& name, Ink own);
std::vector<Layer> readLayers(const std::string& text, Ink own);

enum class Press { Up, Down, Off };

// Sizes in points.
Picture drawLayers(const std::vector<Layer>& layers, double width, double height, Press press = Press::Up);

}  // namespace sample

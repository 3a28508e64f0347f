#pragma once

#include "Paint.h"

// The posts left and right of a board, in the material of its room.
namespace sample {

enum class Post {
    Lamps,
    Wood,
    Ropes,   // ship's timber with a lantern
    Planks,  // crooked, with a web
    Bark,    // a trunk in the snow
    Carved,  // painted sandstone with fires
    Ruin,    // overgrown
    Castle,  // with torches
    Drum,    // zebra skin
    Ice,
    Lacquer,  // red, with golden rings
    Iron,     // with roses
    Chrome,
    Tube,  // of glass, with something that bubbles
    Neon,
    Coral,
    Pearls,  // on velvet
    Ivy,
    Collar,  // with its tags
    Candy,
};

// Its light and leaves may reach beyond the box.
void drawPost(cairo_t* cairo, Post post, Ink color, double x, double y, double width, double height);

}  // namespace sample

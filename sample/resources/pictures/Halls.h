#pragma once

#include <cairo.h>

// The two places that belong to no machine, as large as the screen.
namespace sample {

enum class Season { Summer, Winter };
void drawBoulevard(cairo_t* cairo, Season season);  // behind the lobby
void drawTheatre(cairo_t* cairo);                   // behind the title

}  // namespace sample

#pragma once

#include <string_view>

// What few themes do their own way.
struct ThemeHabits {
    float lower = 0;               // how far the board hangs below the screen's edge
    int blank = 0;                 // a symbol that stands between all others; 0 for none
    int underBlank = 0;            // what lies below a column that ends with it
    int fillers = 0;               // symbols above this one only come with a result; 0: all may pass by
    float firstStop = 1;           // seconds from the result until the first reel stops
    float pace = 1;                // a later reel waits this share of the time that the server gives it
    float hurry = 0;               // how much faster the last reels turn; 0: as the server says
    float mostSpeed = 0;           // however they hurry; 0: no limit
    bool oneStrip = false;         // free spins turn the same strips as others
    float flyTo = 0;               // seconds that the first reel turns longer when symbols fly onto the board
    float flyToAfter = 1;          // seconds from the result until they come
    int scenery = 255;             // opacity of the picture behind the board
    bool framesOnly = false;       // lines aren't drawn: frames mark the winning cells
    const char* sparks = nullptr;  // over the cells of a line that is shown alone
    bool ownShow = false;          // symbols play what the server names, not "finish"
};

// How the reels of a theme are laid out and move; everything else is the same machine. Lengths are in points,
// from the middle of the screen's upper edge.
struct ThemeSpec {
    std::string_view room;
    std::string_view cellFrame;  // the numbered pictures around a winning cell; empty for none
    float cellWidth, cellHeight;
    float startX, startY;  // the upper left corner of the highest hidden row
    int bufferRows;        // hidden rows above the window
    float speed, freeSpeed;
    float spring;     // how hard a reel brakes
    float brakeRows;  // so many rows above its rest it begins to
    ThemeHabits habits = {};
};

// Null for a room that has no machine here.
const ThemeSpec* findTheme(std::string_view room);

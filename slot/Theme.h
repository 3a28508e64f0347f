#pragma once

#include <string_view>

#include "engine/Geometry.h"

// The facts of a machine, as a reader asks for them. Each file of themes/ begins with one of these; what the
// machine does beyond it is a class below. Lengths are in points from the middle of the screen's upper edge,
// times in seconds; symbols are meant by their number in the room, 0 is none.
struct Theme {
    // Numbered pictures that play one after the other: "farm_kuang01_%d.png" with 1, 2, 3 …
    struct Pictures {
        std::string_view format = {};
        int count = 0;
        int start = 0;  // begins behind this one and goes on from 1 at the end
    };

    std::string_view name;         // in the log: "Slot_Farm"
    std::string_view window = {};  // its layout's name, where that is another
    int rooms[7] = {};             // their ids at the server; the same machine may stand in several

    struct Board {
        engine::Size cell;
        float left, top;                // the corner of the highest hidden row
        int reels = 5, rows = 3;        // whatever the server says
        int hidden = 1;                 // rows above the window
        float above = 0, below = 0;     // how far the window reaches beyond its rows
        float lower = 0;                // how far all hangs below the screen's edge
        float lineRow = 200;            // a row's height in the file of its pay lines
        float linesHigher = 0;          // the lines' upper edge above the board's
        int scenery = 255;              // opacity of the picture behind the board
        int blank = 0;                  // stands between any two symbols
        int underBlank = 0;             // lies below a column that ends with the blank
        bool opensWithoutLast = false;  // a fresh board never shows the last symbol
    } board;

    struct Motion {
        float speed = -2640, freeSpeed = -2640;  // points a second
        float spring = 13;                       // how hard a reel brakes
        float brakeRows = 2.5f;                  // so many rows above its rest it begins to
        float startsAfter = 0;                   // from the spin's beginning, unless the room says when
        float firstStop = 1;                     // from the result until the first reel stops
        float pace = 1;                          // a later reel waits this share of the server's time
        float hurry = 0;                         // how much faster the last reels turn; 0: as the server says
        float mostSpeed = 0;                     // however they hurry; 0: no limit
        int fillers = 0;            // symbols above this one only come with a result; 0: all pass by
        bool ownFreeStrips = true;  // free spins turn the strips that the room keeps for them
    } motion = {};

    // Symbols that fly onto the board while the reels turn.
    struct FlyTo {
        float longer = 0;       // the first reel turns so much longer
        float after = 1;        // from the result until they come
        bool lightsUp = false;  // the reels that they come to
        float lightStays = 0;   // from then on; 0: until the reels rest
    } flyTo = {};

    // A light over a reel that may win a feature: numbered pictures, a spray from a particle file, or a
    // skeleton. Its height is a share of the window from the lower edge.
    struct Light {
        enum Across { Edges, Middle };
        std::string_view name = {};       // "farm_holdwin01_0_%d.png", a spray, a skeleton
        int type = 0;                     // a CARDTYPE; 0: for any feature
        int pictures = 0, start = 0;      // 0 for sprays and skeletons
        std::string_view animation = {};  // of the skeleton
        Across across = Edges;
        float height = 0.5f;
        float anchor = 0.5f;
        float scale = 1;
        float width = 1;          // squeezes it
        engine::Vec2 shift = {};  // for the edges x goes inwards
        float rotation = 0;
        engine::BlendMode blend = engine::kAdditiveBlend;
        bool isBehind = false;  // the symbols
    };
    Light lights[3] = {};
    struct Tension {
        bool atRest = false;    // a reel lights up as it comes to rest, not as its symbols come into sight
        bool isSilent = false;  // nor is there a sound for it
    } tension = {};

    // What is shown of a win.
    struct Frame {  // around a winning cell
        Pictures pictures = {};
        float scale = 1;
        engine::Vec2 shift = {};
        engine::BlendMode blend = engine::kAdditiveBlend;
    } frame = {};
    enum class MoneyLine {
        None,
        OnlyAlone,
        InTurn
    };  // symbols that win without a line, in the one-by-one show
    // The last: the machine calls checkCanSkipResultShow() itself, or lets nobody begin early.
    enum class Opens { AtRest, AfterSpecialShow, ByItself };
    struct Shows {
        bool drawsLines = true;         // else frames mark all winning cells at once
        bool framesFeatures = false;    // also the symbols that win a feature
        bool playsServersShow = false;  // symbols play what the server names, not "finish"
        const char* sparks = nullptr;   // over the cells of a line that is shown alone
        float stays = 0;                // a line that is shown alone, when its symbols have played
        bool staysBare = false;         // then without its frames
        MoneyLine moneyLine = MoneyLine::None;
        Opens opens = Opens::AtRest;  // when the next spin may begin if nothing more can come of this one
    } shows = {};

    struct Sounds {  // "NAME_free_spin.mp3", "NAME_more_spin.mp3" instead of the common ones
        bool ownFreeSpin = false, ownMoreSpin = false;
    } sounds = {};

    // What is loaded on the way into its room and its bonus game, beside what all of them need.
    const char* sheets = "";
    const char* bonusSheets = "";
    const char* skeletons = "";  // beside those of its symbols
};

#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/Layer.h"
#include "engine/Widgets.h"

// What nearly every pop-up window does.

// No touch and no back key reaches anything below the node while it is on stage; the key presses the node's
// cross or its arrow back, if there is one.
void swallowTouches(engine::Node& node);
// The same while `active` says so.
void swallowTouches(engine::Node& node, std::function<bool()> active);

// What the back key does in a window without them. Call it after swallowTouches.
void onBackKey(engine::Node& window, std::function<void()> close);

// A black layer over the whole screen, below what the window adds later. Add the window's content to the
// window, not to the layer, unless it should fade with it.
engine::ColorLayer* dim(engine::Node& window, int alpha = 200, int z = 0);

// The same over the running scene, and it takes every touch: a stage for a show of its own.
engine::ColorLayer* darkStage(int alpha = 200);

// A dark layer lifts, and what lies on it fades too, but for the figures: they leave in ways of their own.
void lighten(engine::Node& dark, float seconds = 0.3f);
// The numbers and buttons on a figure fade as it leaves: they don't take part in what it does.
void fadeParts(engine::Node& figure, float seconds);

// How a panel jumps into view.
void popIn(engine::Node& panel);   // from a tenth of its size over its size to it
void growIn(engine::Node& panel);  // the same from nothing, and softer

// How a bar at the edge slides into view or out of it: there it is hidden, since it may look out.
void slideBar(engine::Node& bar, engine::Vec2 place, bool in, float wait = 0, float seconds = 0.2f);

// What a window that pops up over others begins with. It may wait for its turn long after it was built: the
// sound comes when the player sees it.
struct Entrance {
    std::string sound = "sound/popup_all.mp3";
    int shade = 200;
    void (*jump)(engine::Node& panel) = growIn;
};
// What lies below grows dark and takes neither touch nor key.
void cover(engine::Node& window, const Entrance& entrance = {});
// The same, and the panel jumps into the middle.
void present(engine::Node& window, engine::Node& panel, const Entrance& entrance = {});

// Runs `action` when the finger is lifted on the button, with the sound of a pressed button.
void onPressed(engine::Widget& button, std::function<void()> action,
               const std::string& sound = "sound/button_press_2.mp3");

// One of these buttons may be pressed, once; `chosen` hears which.
void letChoose(const std::vector<engine::Widget*>& buttons, const std::string& sound,
               std::function<void(size_t)> chosen);

// Puts a window that waits or warns over the running scene; false when no scene runs.
bool showOverScene(engine::Node* window, int z = 1000);
// The same with a window that another room of the house has filed. `closed` also runs when it doesn't open.
void openOverScene(const std::string& window, std::function<void()> closed);

// As long as the window is on stage, or what is returned in it, the top bar lies in the shade and takes no
// presses.
engine::Node* lockTopBar(engine::Node& window);

// Not in a slot room, nor in one of its games.
bool isInLobby();

#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/Geometry.h"

namespace engine {

// Bits of the drawing surface.
struct ContextAttributes {
    int red = 8, green = 8, blue = 8, alpha = 8, depth = 24, stencil = 8;
};

// The program as the window system sees it. Derive the game from it and hand it to run().
class Application {
  public:
    virtual ~Application() = default;
    virtual ContextAttributes contextAttributes() { return {}; }
    virtual bool launched() = 0;  // build the first scene here; false ends the program
    virtual void enteredBackground() {}
    virtual void enteredForeground() {}
};

struct WindowOptions {
    std::string title = "Slots";
    int width = 1280;
    int height = 720;
    bool offscreen = false;  // a real drawing context without a display
    bool sound = true;
    bool hidden = false;  // for a message alone
};

// Opens the window, once a program; throws std::runtime_error with a text for a person when there is no
// display.
void openWindow(const WindowOptions& options, const ContextAttributes& attributes = {});
// Runs the game in the open window until it is closed. Returns the exit status.
int run(Application& application);
// Ends run() after the frame.
void quit();

// The system's message box; without a display it is a log line.
void messageBox(std::string_view text, std::string_view title);
// Whether there is a window to draw in; without one textures keep their sizes and nothing is drawn.
bool hasWindow();
// The part of the window that shows the game, in pixels from the lower left. It keeps the shape that the
// window was opened with; what a resized one has beyond it stays black.
Rect drawingArea();
// Reads the picture on the window, for the driver: saves it as PNG.
bool saveScreenshot(const std::string& file);

// One line to the system's log.
void log(std::string_view text);

}  // namespace engine

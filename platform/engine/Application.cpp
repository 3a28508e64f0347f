/*
 * Opens the window and its OpenGL ES context through SDL, turns SDL's events into touches, keys
 * and text for the engine, and runs the frame loop. The window, the context and the flags for
 * quitting and a held button are shared by the functions here, so a window must be open before
 * sizes are asked for or a picture is shown. Each round of the loop handles the waiting events,
 * moves the director on, draws unless it is paused, and sleeps off what is left of the frame.
 */
#include "engine/Application.h"

#include <GLES2/gl2.h>
#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/Audio.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Touch.h"
#include "engine/Widgets.h"

namespace engine {

namespace {

constexpr float kLongestFrame = 0.1f;  // after a stall the game goes on from where it was

SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;
bool offscreen = false;
bool quitting = false;
bool touching = false;

// Counted in real pixels, which can outnumber the window's own units on a dense screen.
Size drawableSize() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
}

// From the window's coordinates, counted from the top left, to the game's points.
Vec2 toDesign(int x, int y) {
    // In a window of 800 by 600 with 1600 by 1200 pixels and a design of 400 by 300, a click at
    // (200, 150) lies 400 pixels from the left and 900 from the bottom, which gives (100, 225). A
    // click beside the drawing area gives a point outside the design.
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    const Size pixels = drawableSize();
    const Rect area = drawingArea();
    const Size design = Director::instance().windowSize();
    const float right = static_cast<float>(x) / static_cast<float>(width) * pixels.width;
    const float up = (1 - static_cast<float>(y) / static_cast<float>(height)) * pixels.height;
    return {(right - area.origin.x) / area.size.width * design.width,
            (up - area.origin.y) / area.size.height * design.height};
}

void handleKey(SDL_Keycode key, bool released) {
    TextField* field = TextField::focused();
    // Erasing on the press lets a held key repeat; Back waits for the release, so holding the key
    // doesn't repeat it.
    if (field && !released && key == SDLK_BACKSPACE) field->erase();
    if (released && (key == SDLK_ESCAPE || key == SDLK_AC_BACK))
        EventDispatcher::instance().keyReleased(Key::Back);
}

bool isMinimized() { return SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED; }

void handle(const SDL_Event& event, Application& application) {
    auto& dispatcher = EventDispatcher::instance();
    switch (event.type) {
        case SDL_QUIT:
            quitting = true;
            break;
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button != SDL_BUTTON_LEFT) break;
            touching = true;
            dispatcher.touch(TouchEventType::BEGAN, toDesign(event.button.x, event.button.y));
            break;
        case SDL_MOUSEMOTION:
            if (touching) dispatcher.touch(TouchEventType::MOVED, toDesign(event.motion.x, event.motion.y));
            break;
        case SDL_MOUSEBUTTONUP:
            // Minimizing has already cancelled the touch. Without the check for it, a late release
            // would find `touching` false and send a press and a release that nobody made.
            if (event.button.button != SDL_BUTTON_LEFT || isMinimized()) break;
            // A button that was let go while the window was hidden counts as held: the next press isn't told.
            if (!std::exchange(touching, false))
                dispatcher.touch(TouchEventType::BEGAN, toDesign(event.button.x, event.button.y));
            dispatcher.touch(TouchEventType::ENDED, toDesign(event.button.x, event.button.y));
            break;
        case SDL_KEYDOWN:
            handleKey(event.key.keysym.sym, false);
            break;
        case SDL_KEYUP:
            handleKey(event.key.keysym.sym, true);
            break;
        case SDL_TEXTINPUT:
            // Typed text arrives apart from the key events, with the keyboard layout already
            // applied.
            if (TextField* field = TextField::focused()) field->type(event.text.text);
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) {
                // Nobody tells a hidden window that the button is let go.
                if (std::exchange(touching, false)) dispatcher.touch(TouchEventType::CANCELED, {});
                application.enteredBackground();
            }
            if (event.window.event == SDL_WINDOWEVENT_RESTORED) application.enteredForeground();
            break;
        default:
            break;
    }
}

}  // namespace

void openWindow(const WindowOptions& options, const ContextAttributes& attributes) {
    if (hasWindow()) return;
    offscreen = options.offscreen;
    Audio::useDevice(options.sound);
    // The driver is chosen when the video system starts, so the hint must come first. It also
    // tells the check below that an offscreen driver is wanted.
    if (offscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that brings the game forward counts
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        throw std::runtime_error(std::string("no window can be opened: ") + SDL_GetError());
    }
    // Without a display the library falls back on a window that nobody sees.
    if (!SDL_GetHint(SDL_HINT_VIDEODRIVER) && SDL_GetCurrentVideoDriver() == std::string_view("offscreen"))
        throw std::runtime_error("no window can be opened: there is no display");
    // These describe the context to come and must be set before the window is created.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_RED_SIZE, attributes.red);
    SDL_GL_SetAttribute(SDL_GL_GREEN_SIZE, attributes.green);
    SDL_GL_SetAttribute(SDL_GL_BLUE_SIZE, attributes.blue);
    SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, attributes.alpha);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, attributes.depth);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, attributes.stencil);
    const Uint32 flags = SDL_WINDOW_OPENGL | (options.hidden ? SDL_WINDOW_HIDDEN : 0) |
                         (offscreen ? 0 : SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_RESIZABLE);
    window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                              options.width, options.height, flags);
    if (window) context = SDL_GL_CreateContext(window);
    if (!context) throw std::runtime_error(std::string("no picture can be drawn: ") + SDL_GetError());
    // With 1, a swap waits for the screen's refresh; offscreen there is none, and run() paces the
    // frames by sleeping.
    SDL_GL_SetSwapInterval(offscreen ? 0 : 1);
    const Size pixels = drawableSize();
    // Uses the size that the window really got, which can differ from the requested one.
    Director::instance().setWindowAspect(pixels.width / pixels.height);
}

bool hasWindow() { return context != nullptr; }

Rect drawingArea() {
    const Size pixels = drawableSize();
    const Size design = Director::instance().windowSize();
    // The smaller scale lets the whole design fit. With 1600 by 1000 pixels and a design of 400 by
    // 300 it is 3.33, so the area is 1333 by 1000 pixels and starts 133 from the left; rounding
    // keeps its edges on whole pixels.
    const float scale = std::min(pixels.width / design.width, pixels.height / design.height);
    const Size shown{std::round(design.width * scale), std::round(design.height * scale)};
    return {{std::floor((pixels.width - shown.width) / 2), std::floor((pixels.height - shown.height) / 2)},
            shown};
}

int run(Application& application) {
    using std::chrono::steady_clock;
    const auto seconds = [](steady_clock::duration time) {
        return std::chrono::duration<float>(time).count();
    };
    // If launched() returns false the loop is skipped, but the flush at the end still runs.
    quitting = !application.launched();
    // Taken after launched(), so loading doesn't count as part of the first frame.
    auto before = steady_clock::now();
    while (!quitting) {
        SDL_Event event;
        while (SDL_PollEvent(&event))
            handle(event, application);

        auto& director = Director::instance();
        const auto now = steady_clock::now();
        director.frame(std::min(seconds(now - before), kLongestFrame));
        Audio::instance().fade();
        before = now;
        UserDefaults::instance().flushAside();
        // A paused game swaps nothing and so doesn't wait for the screen; the sleep below paces
        // it.
        if (!director.isPaused()) {
            director.draw();
            SDL_GL_SwapWindow(window);
        }
        // A screen that doesn't wait for its own refresh must not eat the processor.
        const float rest = director.frameInterval() - seconds(steady_clock::now() - now);
        // Rests of up to 2 ms are skipped and longer ones cut to whole milliseconds: 11.7 ms
        // sleeps for 11.
        if (rest > 0.002f) SDL_Delay(static_cast<Uint32>(rest * 1000));
    }
    UserDefaults::instance().flush();
    return 0;
}

// The round in progress still finishes; the loop looks at the flag before the next one.
void quit() { quitting = true; }

void messageBox(std::string_view text, std::string_view title) {
    // SDL needs strings that end in a zero, which a string_view doesn't promise.
    const std::string caption(title), message(text);
    const bool isShown =
        window && !offscreen &&
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, caption.c_str(), message.c_str(), window) == 0;
    if (!isShown) log(caption + ": " + message);
}

bool saveScreenshot(const std::string& file) {
    if (!hasWindow()) return false;
    const Size size = drawableSize();
    const auto width = static_cast<int>(size.width), height = static_cast<int>(size.height);
    std::vector<uint8_t> pixels(static_cast<size_t>(width) * height * 4);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 24, SDL_PIXELFORMAT_RGB24);
    for (int y = 0; y < height; ++y) {
        // OpenGL delivers the bottom row first and the picture starts at the top, so the rows are
        // turned over: with a height of 100, row 0 comes from row 99. Rows of the surface are
        // `pitch` bytes apart, which can be more than width * 3.
        const uint8_t* source = pixels.data() + static_cast<size_t>(height - 1 - y) * width * 4;
        auto* target = static_cast<uint8_t*>(surface->pixels) + static_cast<size_t>(y) * surface->pitch;
        // Copies red, green and blue and leaves out the alpha byte.
        for (int x = 0; x < width; ++x)
            std::copy_n(source + x * 4, 3, target + x * 3);
    }
    const bool saved = IMG_SavePNG(surface, file.c_str()) == 0;
    SDL_FreeSurface(surface);
    return saved;
}

void log(std::string_view text) {
    std::fwrite(text.data(), 1, text.size(), stderr);
    std::fputc('\n', stderr);
}

}  // namespace engine

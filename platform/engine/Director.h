#pragma once

#include <functional>
#include <string>

#include "engine/Geometry.h"
#include "engine/Ref.h"

namespace engine {

class Scene;

// Shows one scene at a time and runs the frames. The design height is always fully visible; the width follows
// the window's aspect.
class Director {
  public:
    static Director& instance();

    // --- the window, in design points
    void setDesignSize(Size size);
    Size windowSize() const;             // the visible part of the design; layers have this size
    void setWindowAspect(float aspect);  // width by height of the real window
    void setContentScale(float scale);   // pixels of a picture per design point
    float contentScale() const;
    void setFrameInterval(float seconds);
    float frameInterval() const;

    // --- scenes
    // Takes effect at the end of the frame: code after the call still runs, then the old scene leaves
    // completely (onExit, clean-up) before the new one enters.
    void replaceScene(Scene* scene);
    Scene* runningScene() const;  // null before the first
    bool isReplacing() const;     // a scene waits for the frame's end

    // --- the frame loop
    void pauseLoop();  // in the background: no frame runs
    void resumeLoop();
    bool isPaused() const;
    // One frame of the given length: input has been dispatched; runs the scheduler, swaps scenes, frees what
    // was autoreleased.
    void frame(float frameTime);
    void draw();

    // What stands on stage, one line a visible node: for logs and the driver.
    std::string describeStage() const;
    // Ends the running scene and frees everything; for tests and the end of the program.
    void reset();

  private:
    Director();
    ~Director();
    struct Impl;
    Impl* impl_;
};

}  // namespace engine

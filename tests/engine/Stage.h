/*
 * Gives a test a fresh scene, moves clock and director forward by the same time and sends touches
 * straight to the dispatcher. The director is shared by the whole process, so the destructor
 * resets it for the next test.
 */
#pragma once

#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Layer.h"
#include "engine/Touch.h"

// A running scene without a window, in virtual time.
class Stage {
  public:
    Stage() {
        engine::Clock::useVirtualTime(1'000'000'000);
        scene = engine::Scene::create();
        engine::Director::instance().replaceScene(scene);
        // One frame passes with the new scene before a test adds anything to it.
        run(1);
    }
    ~Stage() { engine::Director::instance().reset(); }

    void run(int frames, float frameTime = 0.1f) {
        for (int i = 0; i < frames; ++i) {
            engine::Clock::advance(frameTime);
            engine::Director::instance().frame(frameTime);
        }
    }
    void tap(engine::Vec2 place) {
        auto& dispatcher = engine::EventDispatcher::instance();
        dispatcher.touch(engine::TouchEventType::BEGAN, place);
        dispatcher.touch(engine::TouchEventType::ENDED, place);
    }

    engine::Ptr<engine::Scene> scene;
};

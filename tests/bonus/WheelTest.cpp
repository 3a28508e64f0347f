/*
 * Winds a wheel up, turns it to a sector and checks in virtual time where it comes to rest.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "bonus/Wheel.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Layer.h"

using namespace engine;

// After winding up and any number of rounds the sector stands where the first one stood.
TEST(Wheel, StopsAtItsSector) {
    Clock::useVirtualTime(0);
    Scene* scene = Scene::create();
    Director::instance().replaceScene(scene);
    const auto run = [](float seconds) {
        for (float time = 0; time < seconds; time += 0.1f) {
            Clock::advance(0.1f);
            Director::instance().frame(0.1f);
        }
    };
    run(0.1f);
    for (const int sector : {0, 3, 7}) {
        Node* ring = Node::create();
        scene->addChild(ring);
        int stops = 0;
        // The turn starts only when the winding up has ended, so it has to cope with the angle
        // that this left behind.
        wheel::windUp(*ring, [&] { wheel::turnTo(*ring, 10, sector, 8, [&] { ++stops; }); });
        run(10);
        EXPECT_EQ(stops, 1);
        // Eight sectors are 45 degrees each, so sector 3 rests at 135 once fmod has taken off the
        // whole rounds.
        EXPECT_NEAR(std::fmod(ring->rotation(), 360.0f), 45.0f * static_cast<float>(sector), 0.1f);
    }
    Director::instance().reset();
}

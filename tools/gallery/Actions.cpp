/*
 * Shows what the engine's actions do as still pictures that a person can compare with their
 * captions. Movements leave a trail of dots behind a coin; changes of size, angle, colour or
 * visibility appear as a row of sprites halted at successive moments; calls are counted in a
 * label. The builders only set up nodes, actions and timers, so a picture is complete only after
 * the cell has run for about a second. The table at the end pairs each caption with its builder.
 */
#include "engine/Actions.h"

#include <string>

#include "Exhibit.h"
#include "engine/Drawing.h"
#include "engine/Label.h"
#include "engine/SpriteFrame.h"

using namespace engine;

namespace {

constexpr Vec2 kStart{40, 40};
// From kStart this leads to 260, 140, which still lies inside a cell of 300 by 180. Most movements
// last one second, so their trails can be compared.
constexpr Vec2 kWay{220, 100};
constexpr Color4 kColors[] = {{255, 255, 255, 255}, {255, 200, 40, 255}, {90, 170, 255, 255}};

// A coin on its way, with a dot for every tenth of a second that it travelled.
Node* traveller(Node& cell, int color = 0) {
    // Added before the coin, so the coin is drawn over its own trail.
    DrawNode* trail = DrawNode::create();
    cell.addChild(trail);
    Sprite* coin = put(cell, kCoin, kStart, 0.15f);
    // A segment from a point to itself is a round dot. The timer belongs to the coin and goes on
    // after the movement, when it merely draws on the same spot.
    coin->schedule("trail", 1.0f / 30, [coin, trail, color](float) {
        trail->drawSegment(coin->position(), coin->position(), 3, kColors[color]);
    });
    return coin;
}

// Five pictures in a row, on each of which the same action was halted a quarter of a second later.
void strip(Node& cell, Action* (*make)(), const char* frame = kSpin, float scale = 0.18f) {
    // Picture i is halted after i quarters of a second: 0.25, 0.5, 0.75 and 1. The first gets no
    // action and shows the state at the start.
    for (int i = 0; i < 5; ++i) {
        Sprite* sprite = put(cell, frame, {30 + 60 * static_cast<float>(i), 90}, scale);
        if (i == 0) continue;
        // Each sprite gets an action of its own from make, since a running action keeps its
        // progress. As make is a plain function pointer, the lambdas handed in can't capture
        // anything.
        sprite->runAction(make());
        sprite->scheduleOnce("halt", static_cast<float>(i) / 4,
                             [sprite](float) { sprite->stopAllActions(); });
    }
}

// The pace of eased moves against an even one: time goes to the right, the way up.
void paces(Node& cell, std::initializer_list<Action*> eased) {
    // The number of a curve is also its index into kColors, so at most three actions fit into one
    // call.
    int color = 0;
    for (Action* up : eased) {
        Node* coin = traveller(cell, color++);
        // The even move to the right serves as the time axis. The eased one runs beside it and
        // their offsets add up, so the trail is the graph of the easing.
        coin->runAction(act::moveBy(1, {kWay.x, 0}));
        coin->runAction(up);
    }
}
// Makes a new action with every call, so each easing wraps a move of its own.
Action* up() { return act::moveBy(1, {0, kWay.y}); }

void count(Node& cell, Action* (*makeCounter)(std::function<void()>)) {
    Label* label = Label::create("0", "fonts/arial.ttf", 60);
    label->setPosition(kCell.width / 2, kCell.height / 2);
    cell.addChild(label);
    // The label itself holds the count: each call reads its text as a number and writes back one
    // more. The text must therefore stay a number, and it starts as "0".
    label->runAction(makeCounter([label] { label->setText(std::to_string(std::stoi(label->text()) + 1)); }));
}

constexpr Exhibit kExhibits[] = {
    {"Straight to the upper right",
     [](Node& cell) { traveller(cell)->runAction(act::moveTo(1, kStart + kWay)); }},
    {"Two moves at once add up: the same way",
     [](Node& cell) {
         Node* coin = traveller(cell);
         // Neither move may set an absolute position, or one would undo the other. Together they
         // end at 260, 140, like the single move before.
         coin->runAction(act::moveBy(1, {kWay.x, 0}));
         coin->runAction(act::moveBy(1, {0, kWay.y}));
     }},
    {"One after the other: right, then up",
     [](Node& cell) {
         // The parts take half a second each, so the whole is as long as the other movements; its
         // trail has a right angle instead of a slope.
         traveller(cell)->runAction(
             act::sequence({act::moveBy(0.5f, {kWay.x, 0}), act::moveBy(0.5f, {0, kWay.y})}));
     }},
    {"Two jumps to the right",
     [](Node& cell) {
         traveller(cell)->runAction(act::jumpTo(1, kStart + Vec2{kWay.x, 0}, 90, 2));
     }},
    {"A curve: up first, then down to the right",
     [](Node& cell) {
         // Both control points are at height 200, above the cell, but the curve stays inside: half
         // way they count for three quarters together, which gives 40 + 0.75 * 160 = 160.
         traveller(cell)->runAction(
             act::bezierTo(1, kStart + Vec2{0, 160}, kStart + Vec2{220, 160}, kStart + Vec2{220, 0}));
     }},
    {"The upward part of two moves was stopped by its tag half way",
     [](Node& cell) {
         Node* coin = traveller(cell);
         coin->runAction(act::moveBy(1, {kWay.x, 0}));
         // The tag lets the timer stop this move alone. The one to the right has no such tag and
         // goes on, so the coin ends near 260, 90 after a bend in the middle.
         coin->runAction(up(), 999);
         coin->scheduleOnce("halt", 0.5f, [coin](float) { coin->stopActionsByTag(999); });
     }},
    {"Starts slowly: power 3 (white), exponential (gold), back (blue dips first)",
     [](Node& cell) {
         paces(cell, {act::easeIn(up(), 3), act::exponentialIn(up()), act::backIn(up())});
     }},
    {"Ends slowly: power 3 (white), exponential (gold), back (blue overshoots)",
     [](Node& cell) {
         paces(cell, {act::easeOut(up(), 3), act::exponentialOut(up()), act::backOut(up())});
     }},
    {"Both: power 3 (white), exponential (gold); elastic (blue) swings in",
     [](Node& cell) {
         paces(cell, {act::easeInOut(up(), 3), act::exponentialInOut(up()), act::elasticOut(up())});
     }},
    {"Grows to four times its height",
     [](Node& cell) { strip(cell, [] { return act::scaleTo(1, 0.18f, 0.72f); }); }},
    {"Half a turn, clockwise", [](Node& cell) { strip(cell, [] { return act::rotateBy(1, 180); }); }},
    {"Fades out", [](Node& cell) { strip(cell, [] { return act::fadeOut(1); }); }},
    {"Turns red", [](Node& cell) { strip(cell, [] {
                                       return act::tintTo(1, {255, 40, 40});
                                   }); }},
    {"Turns and shrinks at once",
     [](Node& cell) {
         strip(cell, [] { return act::spawn({act::rotateBy(1, 90), act::scaleTo(1, 0.08f)}); });
     }},
    {"Frame by frame: a turning coin",
     [](Node& cell) {
         const auto turn = [] {
             // Twenty frames of 0.05 seconds make one second, so the five pictures are spread over
             // the whole turn.
             FrameSeries series{.frames = {}, .delay = 0.05f};
             for (int i = 1; i <= 20; ++i) {
                 const std::string name = "coins_animation_" + std::to_string(i) + ".png";
                 series.frames.push_back(FrameCache::instance().find(name));
             }
             // The cast settles the return type of the lambda, which must be Action* for it to
             // convert to the pointer that strip takes.
             return static_cast<Action*>(act::animate(std::move(series)));
         };
         strip(cell, turn, kCoin, 0.27f);
     }},
    {"Hides after 0.6 seconds: three are left",
     [](Node& cell) { strip(cell, [] {
                          // The sprites halted at 0.25 and 0.5 seconds never reach the hiding;
                          // with the untouched first one that leaves three. Those due at 0.75 and
                          // 1 are gone by then.
                          return act::sequence({act::delay(0.6f), act::hide()});
                      }); }},
    {"Removes itself after 0.4 seconds: two are left",
     [](Node& cell) { strip(cell, [] {
                          // Only the first sprite and the one halted at 0.25 seconds escape. The
                          // others leave the cell before their halt is due.
                          return act::sequence({act::delay(0.4f), act::removeSelf()});
                      }); }},
    {"Calls four times: 4",
     [](Node& cell) {
         count(cell, [](std::function<void()> one) {
             // The delay lies inside the repeated sequence, so the calls come a tenth of a second
             // apart and the label passes through 1, 2 and 3 before it stands at 4.
             return act::repeat(act::sequence({act::delay(0.1f), act::call(std::move(one))}), 4);
         });
     }},
};

}  // namespace

// The table has static storage, so the span stays valid for as long as the program runs.
std::span<const Exhibit> actionExhibits() { return kExhibits; }

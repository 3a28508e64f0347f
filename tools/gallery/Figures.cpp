/*
 * Shows skeleton animations together with what they report. Each figure gets a label below it, and
 * its listeners append a word to that label for every event, completion and end, so the order of
 * the words can be checked against the caption. The listeners are attached while the figure is
 * made and the builders start an animation only afterwards, so nothing is missed. A figure that
 * can't be loaded gives null, and its builder then leaves out whatever depends on it.
 */
#include "Exhibit.h"
#include "engine/Label.h"
#include "skeleton/SkeletonAnimation.h"

using namespace engine;
using skeleton::SkeletonAnimation;

namespace {

// A figure that writes down what it tells its listeners.
SkeletonAnimation* figure(Node& cell, const std::string& name, float scale, Vec2 place = {150, 105}) {
    // Both files follow from one name: "spine_cup" loads spine_cup.json and spine_cup#0.atlas.
    SkeletonAnimation* result = SkeletonAnimation::create(name + ".json", name + "#0.atlas");
    if (!result) return nullptr;
    result->setPosition(place);
    result->setScale(scale);
    cell.addChild(result);
    Label* diary = Label::create("", "fonts/arial.ttf", 20);
    diary->setPosition(place.x, 14);
    // The name lets a builder find the label again. It is unique only as long as a cell holds one
    // figure; the cell with two skins has two of them and looks up neither.
    cell.addChild(diary, 1, "diary");
    // Each listener keeps its own copy of this function, and with it a plain pointer to the label.
    // Label and figure are children of the same cell.
    const auto write = [diary](const std::string& word) { diary->setText(diary->text() + " " + word); };
    result->onEvent([write](int, const std::string& event) { write(event); });
    result->onComplete([write](int, int) { write("complete"); });
    result->onEnd([write](int) { write("end"); });
    return result;
}

// "start" has an event; "breath" loops.
SkeletonAnimation* cup(Node& cell) { return figure(cell, "spine_cup", 0.28f, {150, 40}); }

constexpr Exhibit kExhibits[] = {
    {"Runs out: its event, complete, then end",
     [](Node& cell) {
         if (auto* runs = cup(cell)) runs->setAnimation(0, "start", false);
     }},
    {"Loops: complete after every round, never an end",
     [](Node& cell) {
         if (auto* symbol = figure(cell, "spine_game_farm_1", 0.6f)) symbol->setAnimation(0, "0", true);
     }},
    {"Replaced after its event, then halted: neither complete nor end",
     [](Node& cell) {
         auto* replaced = cup(cell);
         if (!replaced) return;
         replaced->setAnimation(0, "start", false);
         // At 0.6 seconds the event of "start" has been written but the animation isn't through
         // yet. Time scale 0 then freezes its successor, so no further words can follow.
         replaced->scheduleOnce("next", 0.6f, [replaced](float) {
             replaced->setAnimation(0, "breath", true);
             replaced->setTimeScale(0);
         });
     }},
    {"When it is complete \"start\" is still current; the next follows without an end",
     [](Node& cell) {
         auto* follows = cup(cell);
         if (!follows) return;
         follows->setAnimation(0, "start", false);
         follows->onComplete([follows, diary = cell.childByName<Label>("diary")](int, int) {
             // The name is read before the next animation is set. The other way round, the label
             // would show "breath" and prove nothing about the moment of completion.
             diary->setText(diary->text() + " " + follows->currentAnimation());
             follows->setAnimation(0, "breath", true);
         });
     }},
    {"Time scale 0: the first picture stands, nothing is told",
     [](Node& cell) {
         auto* symbol = figure(cell, "spine_game_farm_1", 0.6f);
         if (!symbol) return;
         symbol->setAnimation(0, "0", false);
         symbol->setTimeScale(0);
     }},
    {"Two skins of one figure",
     [](Node& cell) {
         for (const char* skin : {"won", "got"}) {
             // The first letter tells the skins apart: "won" goes to the left at 75, "got" to the
             // right at 225.
             const float x = skin[0] == 'w' ? 75 : 225;
             if (auto* wheel = figure(cell, "spine_game_hiphop_settlement_roulette", 0.15f, {x, 105}))
                 wheel->setSkin(skin);
         }
     }},
    {"A coin that is hung on a bone, and one on the figure itself",
     [](Node& cell) {
         auto* wheel = figure(cell, "spine_game_dog_roulette", 0.2f);
         if (!wheel) return;
         wheel->setAnimation(0, "finish", false);
         // This coin is a child of the cell, so the figure's own position must be added to that of
         // the bone. If the bone isn't found, only this coin is left out.
         if (const auto bone = wheel->bonePosition("bone")) put(cell, kCoin, wheel->position() + *bone, 0.2f);
         // A child of the figure shares its scale: 1 times 0.2 makes this coin as large as the
         // other.
         put(*wheel, kCoin, {}, 1);
     }},
};

}  // namespace

std::span<const Exhibit> figureExhibits() { return kExhibits; }

/*
 * Plays a bonus game in two stages on two layouts, with isFirstStep() choosing between them: one
 * of three big boxes is opened first, then small ones out of five. The first pick of an answer is
 * the crown, whose type says which crown is shown and whose value is the number of small boxes
 * allowed; the picks after it are the boxes opened. showBoard() redraws the scene from that list,
 * reveal() animates the newest pick and asks for the next rebuild, and showEnd() leads to the
 * result.
 */
#include "bonus/JewelryBonusGame.h"

#include "bonus/Effects.h"
#include "engine/Actions.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

constexpr int kBigBoxes = 3, kSmallBoxes = 5, kCrowns = 3;
constexpr const char* kCrown = "game_scene_jewelry_bonusgame_crown_";
constexpr const char* kDiamond = "game_scene_jewelry_bonusgame_diamond_";
constexpr BonusGame kGame = {.window = "JewelryBonusGameScene",
                             .resultLayout = "jewelrybonusgame_resault.csb",
                             .music = "sound/jewelry_win_bgm.mp3",
                             .endSound = "sound/popup_all.mp3",
                             .answers = {.stepEnds = true}};

std::string pictureOf(const char* kind, const BonusThing& thing) {
    return kind + std::to_string(thing.type) + ".png";
}

// Hides the node at once, not after the delay, so that its new text or picture isn't seen early.
void fadeInLater(Node& node, float delay, float seconds = 0.5f) {
    node.setOpacity(0);
    node.runAction(act::sequence({act::delay(delay), act::fadeIn(seconds)}));
}

}  // namespace

JewelryBonusGame::JewelryBonusGame() : BonusGameScene(kGame) {}

float JewelryBonusGame::showBoard(const BonusAnswer& answer) {
    constexpr float kRise = 200, kSeconds = 0.8f;
    const bool isFirst = isFirstStep();
    newBoard(isFirst ? "jewelrybonusgame1.csb" : "jewelrybonusgame2.csb");
    if (!isFirst) showCrown(answer);
    for (int k = 1; k <= (isFirst ? kBigBoxes : kSmallBoxes); ++k) {
        auto& box = part<Widget>(isFirst ? "bigbox" : "smallbox", k);
        partOf(box, "fenshu").setOpacity(0);
        // Tags start at 1 like the names, so pickedTag() is the number of the box itself.
        offer(box, k);
        if (isFirst) continue;
        partOf(box, "jewel").setOpacity(0);
        partOf(box, "open").setVisible(false);
        box.setOpacity(0);
        // Small boxes start 200 below their place, so that the move up by the same 200 ends
        // exactly where the layout has them.
        box.setPosition(box.position() - Vec2{0, kRise});
        // After the last pick the boxes stay transparent, and the crown is left alone for
        // showEnd().
        if (!answer.is_end)
            box.runAction(act::spawn({act::moveBy(kSeconds, {0, kRise}), act::fadeIn(kSeconds)}));
    }
    return kSeconds;
}

void JewelryBonusGame::showCrown(const BonusAnswer& answer) {
    const BonusThing& crown = answer.selected_btns.front();
    // The crown itself is not an opened box: three picks with a crown of value 5 read "2/5". The
    // list must not be empty, or front() is undefined and the size wraps around.
    const size_t opened = answer.selected_btns.size() - 1;
    setNumber("text_totalwin", answer.total);
    part<BitmapText>("remaining").setText(std::to_string(opened) + "/" + std::to_string(crown.value));
    for (int kind = 1; kind <= kCrowns; ++kind)
        part("crown", kind).setVisible(kind == crown.type);
    // The children of the crown are its places, filled in their order. Opacity 0 marks a free one,
    // which setJewel() looks for.
    size_t place = 0;
    for (const auto& jewel : part("crown", crown.type).children())
        jewel->setOpacity(place++ < opened ? 255 : 0);
}

void JewelryBonusGame::reveal(const BonusAnswer& answer) {
    const BonusThing& last = answer.selected_btns.back();
    playSound(isFirstStep() ? "sound/jewelry_tap01.mp3" : "sound/jewelry_tap02.mp3");
    if (isFirstStep()) {
        openBigBox(pickedTag(), last, true);
        sparkle(*this, "jewelry_b_game_par01.plist", part("bigbox", pickedTag()).worldPosition(), 2, 0.5f);
        answer.eachOther(kBigBoxes, pickedTag(), [this](int box, const BonusThing& thing) {
            openBigBox(box, thing, false);
            partOf<ImageView>(part("bigbox", box), "smallcrown").setGrey(true);
        });
        // The boxes not picked have shown their numbers after 2.5 + 1 + 0.5 = 4 seconds, so the
        // rebuild doesn't cut them off.
        return rebuildAfter(4.5f, answer);
    }
    // Opened before setJewel(), which makes the same jewel fade out again after 2 seconds.
    openSmallBox(pickedTag(), last, 0);
    setJewel(answer);
    answer.eachOther(kSmallBoxes, pickedTag(), [this](int box, const BonusThing& thing) {
        // The others wait until the picked jewel has reached the crown, at about 3 seconds.
        openSmallBox(box, thing, 3.5f);
        partOf<ImageView>(part("smallbox", box), "jewel").setGrey(true);
    });
    // Gone after 5 + 0.5 seconds, just when the board is rebuilt with new boxes.
    for (int box = 1; box <= kSmallBoxes; ++box)
        part("smallbox", box).runAction(act::sequence({act::delay(5), act::fadeOut(0.5f)}));
    rebuildAfter(5.5f, answer);
}

void JewelryBonusGame::openBigBox(int number, const BonusThing& thing, bool isPicked) {
    // The picked box opens at once and the rest 2.5 seconds later, so that the player sees the own
    // crown first.
    const float delay = isPicked ? 0 : 2.5f;
    Node& box = part("bigbox", number);
    partOf<ImageView>(box, "smallcrown").setPicture(pictureOf(kCrown, thing), PictureSource::Frame);
    auto& count = partOf<BitmapText>(box, "fenshu");
    count.setText(std::to_string(thing.value));
    fadeInLater(count, delay + 1, isPicked ? 1 : 0.5f);
    partOf(box, "cover")
        .runAction(
            act::sequence({act::delay(delay), act::moveBy(0.5f, {0, 150}), act::fadeOut(0.5f),
                           isPicked ? nullptr : act::call([] { playSound("sound/jewelry_done.mp3"); })}));
}

void JewelryBonusGame::openSmallBox(int number, const BonusThing& thing, float delay) {
    Node& box = part("smallbox", number);
    // The closed and the open picture change places after the same delay, so the box is never seen
    // with both or neither.
    partOf(box, "gift").runAction(act::sequence({act::delay(delay), act::hide()}));
    partOf(box, "open").runAction(act::sequence({act::delay(delay), act::show()}));
    auto& jewel = partOf<ImageView>(box, "jewel");
    jewel.setPicture(pictureOf(kDiamond, thing), PictureSource::Frame);
    fadeInLater(jewel, delay);
    auto& points = partOf<BitmapText>(box, "fenshu");
    points.setText(std::to_string(thing.value));
    fadeInLater(points, delay + 0.5f);
}

// The jewel leaves its box for the next free place of the crown.
void JewelryBonusGame::setJewel(const BonusAnswer& answer) {
    Node& jewel = partOf(part("smallbox", pickedTag()), "jewel");
    // The steps join up: the jewel fades until 2.5 seconds, flies for 0.5, and its place on the
    // crown fades in from 3.
    jewel.runAction(act::sequence({act::delay(2), act::fadeOut(0.5f)}));
    for (const auto& place : part("crown", answer.selected_btns.front().type).children()) {
        // Takes the first free place and returns; with a full crown nothing flies.
        if (place->opacity() > 0) continue;
        fly(*this,
            {.particles = "africa_bonusgame_effect_par01.plist",
             .from = jewel.worldPosition(),
             .to = place->worldPosition(),
             .delay = 2.5f,
             .seconds = 0.5f,
             .waitsInSight = true},
            [] { playSound("sound/jewelry_done.mp3"); });
        return fadeInLater(*place, 3);
    }
}

void JewelryBonusGame::showEnd(const BonusAnswer& answer) {
    // Without picks there is no front() to ask, so crown 1 stands in.
    const int crown = answer.selected_btns.empty() ? 1 : answer.selected_btns.front().type;
    sparkle(*this, "jewelry_b_game_par05.plist", part("crown", crown).worldPosition(), 0, 1);
    showResultAfter(1, answer);
}

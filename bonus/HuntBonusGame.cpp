/*
 * Plays a bonus game in which hiding places are uncovered one after another, with derived scenes
 * supplying the rates, the marks and the show for a doubling. The board is drawn from the server's
 * answer: showBoard() blanks it and replays the picks so far. A press leads through picked() to
 * the server, and the new answer through reveal() to count(), which asks for the next rebuild.
 * Found marks are not counted in a field; freeMark() reads them from the opacity of the mark
 * nodes.
 */
#include "bonus/HuntBonusGame.h"

#include <algorithm>

#include "bonus/Effects.h"
#include "engine/Actions.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

constexpr int kPlaces = 11, kKinds = 3, kMarks = 3, kDoubles = 4;

}  // namespace

// The Hunt is kept by reference, not copied, so it must outlive the scene; a temporary would leave
// hunt_ dangling.
HuntBonusGame::HuntBonusGame(const Hunt& hunt) : BonusGameScene(hunt.game), hunt_(hunt) {}

// Shifts 1 left once per doubling pick: none gives "x1", two give "x4".
std::string HuntBonusGame::factor(const BonusAnswer& answer) {
    const auto& picks = answer.selected_btns;
    const auto doubles =
        std::count_if(picks.begin(), picks.end(), [](const auto& pick) { return pick.type == kDoubles; });
    return "x" + std::to_string(1 << doubles);
}

float HuntBonusGame::showBoard(const BonusAnswer& answer) {
    newBoard(hunt_.layout);
    for (int n = 1; n <= kPlaces; ++n) {
        part(hunt_.points, n).setOpacity(0);
        part(hunt_.animal, n).setOpacity(0);
        // Tags start at 0 here while the names in the layout start at 1, which is why later code
        // adds 1 to pickedTag().
        offer(part<Widget>("bunker", n), n - 1);
        blinkForEver(part("bunker" + std::to_string(n) + "_light"));
    }
    for (int type = 1; type <= kKinds; ++type) {
        rate(type).setText("0");
        part<BitmapText>("double", type).setText(factor(answer));
        for (int number = 1; number <= kMarks; ++number)
            mark(type, number).setOpacity(0);
    }
    // Must follow the clearing loops, because freeMark() takes the first mark at opacity 0: a
    // second pick of type 2 lights mark(2, 2). The name of a pick is appended to part names, so it
    // has to be the number of its place.
    for (const BonusThing& pick : answer.selected_btns) {
        auto& animal = part<ImageView>(hunt_.animal + pick.btn_name);
        animal.setPicture(pictureOf(pick), PictureSource::Frame);
        animal.setOpacity(255);
        auto& points = part<BitmapText>(hunt_.points + pick.btn_name);
        points.setText(pointsOf(pick));
        points.setOpacity(255);
        part<Widget>("bunker" + pick.btn_name).setTouchable(false);
        part("bunker" + pick.btn_name + "_light").setVisible(false);
        if (Node* found = freeMark(pick.type)) found->setOpacity(255);
    }
    // A rate stays "0" until a pick tells it. With tellsAllRates an animal of type 1 to 3 opens
    // them together, but a doubling thing alone doesn't.
    for (const BonusThing& kind : answer.typecount) {
        const auto tells = [&](const BonusThing& pick) {
            return hunt_.tellsAllRates ? pick.type <= kKinds : pick.type == kind.type;
        };
        const auto& picks = answer.selected_btns;
        if (kind.type >= 1 && kind.type <= kKinds && std::any_of(picks.begin(), picks.end(), tells))
            rate(kind.type).setText(std::to_string(kind.value));
    }
    setNumber(hunt_.total, answer.total);
    return 0;
}

std::string HuntBonusGame::pointsOf(const BonusThing& thing) const {
    return (thing.type == kDoubles ? hunt_.times : "") + std::to_string(thing.value);
}

const char* HuntBonusGame::pictureOf(const BonusThing& thing) const {
    // The clamp keeps the index inside the four pictures: type 4 gives index 3, and an unknown 0
    // or 9 gets the nearest end.
    return hunt_.pictures[std::clamp(thing.type, 1, kDoubles) - 1];
}

Node* HuntBonusGame::freeMark(int type) const {
    if (type < 1 || type > kKinds) return nullptr;
    for (int number = 1; number <= kMarks; ++number) {
        if (mark(type, number).opacity() == 0) return &mark(type, number);
    }
    return nullptr;
}

void HuntBonusGame::picked() {
    playSound("sound/africa_tap01.mp3");
    askServer();
}

void HuntBonusGame::reveal(const BonusAnswer& answer) {
    // The newest pick is the last one, so the list must not be empty here.
    const BonusThing& last = answer.selected_btns.back();
    playSound(last.type == kDoubles ? hunt_.doubleSound : hunt_.foundSound);
    auto& animal = part<ImageView>(hunt_.animal, pickedTag() + 1);
    animal.setPicture(pictureOf(last), PictureSource::Frame);
    animal.runAction(act::fadeIn(0.5f));
    sparkle(*this, hunt_.lights, animal.worldPosition(), 0.5f, 1);
    auto& points = part<BitmapText>(hunt_.points, pickedTag() + 1);
    points.setText(std::to_string(last.value));
    // The answer is captured by copy because count() runs 1.5 seconds later, when the reference
    // may be gone.
    points.runAction(
        act::sequence({act::delay(0.5f), act::fadeIn(1), act::call([this, answer] { count(answer); })}));
}

void HuntBonusGame::count(const BonusAnswer& answer) {
    const int type = answer.selected_btns.back().type;
    if (type == kDoubles) {
        playSound("sound/num_double.mp3");
        // A doubling thing has no marks; its effect is left to the derived scene.
        doubled(answer);
    } else if (Node* found = freeMark(type)) {
        flyFromPick(*found, hunt_.flySound);
        // Visible after 1.5 seconds, before the rebuild at 2 sets the mark again from the answer.
        found->runAction(act::sequence({act::delay(1), act::fadeIn(0.5f)}));
    }
    rebuildAfter(2, answer);
}

void HuntBonusGame::flyFromPick(Node& target, const char* sound, std::function<void()> landed) {
    playSound(sound);
    fly(*this,
        {.particles = "africa_bonusgame_effect_par01.plist",
         .from = part(hunt_.points, pickedTag() + 1).worldPosition(),
         .to = target.worldPosition()},
        [landed = std::move(landed)] {
            // The callback is optional, and calling an empty std::function would throw.
            playSound("sound/get_num.mp3");
            if (landed) landed();
        });
}

bool HuntBonusGame::showRest(const BonusAnswer& answer) {
    // Picked places are recognised by their opacity, so this relies on showBoard() having hidden
    // the others.
    const auto isShown = [this](int n) { return part(hunt_.animal, n).opacity() > 0; };
    answer.eachLeft(kPlaces, isShown, [this](int n, const BonusThing& thing) {
        auto& animal = part<ImageView>(hunt_.animal, n);
        animal.setPicture(pictureOf(thing), PictureSource::Frame);
        animal.setGrey(true);
        animal.runAction(act::fadeIn(0.5f));
    });
    return !answer.tobeshow_btns.empty();
}

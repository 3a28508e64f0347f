/*
 * Runs a game of three levels of boxes with one pick on each. showBoard() draws the whole state
 * from an answer: it opens the levels already played and unlocks the next one unless the game has
 * ended. reveal() animates the newest pick and its neighbours, then has the board rebuilt from the
 * same answer. Both take a level's contents from foundOn() and draw a box with open(), so the
 * animated and the rebuilt board agree.
 */
#include "bonus/ExplorationBonusGame.h"

#include <algorithm>

#include "bonus/Effects.h"
#include "engine/Actions.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"

using namespace engine;

namespace {

constexpr int kBoxes[] = {4, 3, 3};  // of each level
constexpr int kLevels = std::size(kBoxes);
constexpr BonusGame kGame = {"ExplorationBonusGameScene", "exploration_resault.csb",
                             "sound/exploration_mini_open.mp3", "sound/exploration_game_over.mp3",
                             PickText::Tag};

// Level and box count from 0 here and from 1 in the names: piece(0, 2, "_num") is
// "box_levle1_3_num". The spelling has to match the layout.
std::string piece(int level, int box, const char* end) {
    return "box_levle" + std::to_string(level + 1) + "_" + std::to_string(box + 1) + end;
}

// What each box of a played level held.
struct Found {
    BonusThing thing;
    bool isPicked;
};
// The level must be lower than the number of picks, since its pick is read by index.
std::vector<Found> foundOn(int level, const BonusAnswer& answer) {
    const auto index = static_cast<size_t>(level);
    const BonusThing& pick = answer.selected_btns[index];
    const auto others =
        index < answer.tobeshow_levels.size() ? answer.tobeshow_levels[index] : std::vector<BonusThing>{};
    std::vector<Found> found;
    // The other things go in order to the boxes that were not picked. With pick "1" and others A
    // and B on a level of three, the boxes hold A, the pick, B. If the list runs short, a box gets
    // an empty BonusThing.
    auto other = others.begin();
    for (int box = 0; box < kBoxes[level]; ++box) {
        const bool isPicked = pick.btn_name == std::to_string(box);
        found.push_back({isPicked ? pick : other != others.end() ? *other++ : BonusThing{}, isPicked});
    }
    return found;
}

}  // namespace

ExplorationBonusGame::ExplorationBonusGame() : BonusGameScene(kGame) {}

float ExplorationBonusGame::showBoard(const BonusAnswer& answer) {
    newBoard("exploration_bonusgame.csb");
    const int played = std::min(static_cast<int>(answer.selected_btns.size()), kLevels);
    for (int level = 0; level < kLevels; ++level) {
        for (int box = 0; box < kBoxes[level]; ++box) {
            part(piece(level, box, "_nor")).setVisible(false);
            part(piece(level, box, "_good")).setVisible(false);
            part(piece(level, box, "_bad")).setVisible(false);
            part(piece(level, box, "_num")).setOpacity(0);
        }
        if (level >= played) continue;
        const auto found = foundOn(level, answer);
        for (int box = 0; box < kBoxes[level]; ++box) {
            open(level, box, found[static_cast<size_t>(box)].thing, found[static_cast<size_t>(box)].isPicked);
            // open() writes the number but leaves its opacity alone. Here it is shown at once,
            // while reveal() fades it in.
            part(piece(level, box, "_num")).setOpacity(255);
        }
    }
    if (played < kLevels && !answer.is_end) unlock(played);
    setNumber("score_win_num", answer.total);
    return 1;
}

void ExplorationBonusGame::unlock(int level) {
    const std::string flash = "exploration_b_box" + std::to_string(level + 1) + "_%d.png";
    for (int box = 0; box < kBoxes[level]; ++box) {
        auto& closed = part<Widget>(piece(level, box, "_nor"));
        part(piece(level, box, "_lock")).setVisible(false);
        closed.setVisible(true);
        offer(closed, box);
        // Thirty pictures of 1/30 s make a flash of 1 s; the sprite then stays on the last one.
        Sprite* light = CreateAnimation(flash, 1, 30, closed.position());
        light->setBlend(kAdditiveBlend);
        board().addChild(light, 100);
        playSound("sound/exploration_unlock.mp3");
    }
}

void ExplorationBonusGame::open(int level, int box, const BonusThing& thing, bool isPicked) {
    Node& find = part(piece(level, box, thing.type == 1 ? "_good" : "_bad"));
    find.setVisible(true);
    if (!isPicked) MyTools::setSpriteToGrey(&find);
    part(piece(level, box, "_nor")).setVisible(false);
    // showBoard() also opens boxes that unlock() has not touched on this board, so the lock is
    // hidden here too.
    part(piece(level, box, "_lock")).setVisible(false);
    setNumber(piece(level, box, "_num"), thing.value);
}

void ExplorationBonusGame::reveal(const BonusAnswer& answer) {
    const int level = static_cast<int>(answer.selected_btns.size()) - 1;
    // A pick beyond the last level has no boxes to open, so the board is rebuilt straight away.
    if (level >= kLevels) return rebuild(answer);
    int box = 0;
    for (const Found& found : foundOn(level, answer)) {
        // Box and find are captured by value, because the boxes not picked are shown after this
        // loop and its list are gone.
        const auto show = [this, level, box, found](float untilNumber) {
            open(level, box, found.thing, found.isPicked);
            part(piece(level, box, "_num"))
                .runAction(act::sequence({act::delay(untilNumber), act::fadeIn(0.5f)}));
        };
        if (found.isPicked) {
            const bool isGood = found.thing.type == 1;
            playSound(isGood ? "sound/exploration_right.mp3" : "sound/exploration_bad.mp3");
            const Vec2 place = part(piece(level, box, "_nor")).position();
            const auto burst = [this, place](const char* lights) {
                if (auto* spray = addSpray(board(), lights, place, 100)) spray->setDuration(1);
            };
            burst(isGood ? "exploration_b_par01" : "exploration_b_par03");
            if (isGood) burst("exploration_b_par02");
            show(1);
        } else {
            // These boxes open at 1.5 s and their numbers need 0.5 s to fade in, which ends at the
            // 2 s of the rebuild. The picked box's number is done earlier, at 1 + 0.5 s.
            after(1.5f, [show] { show(0); });
        }
        ++box;
    }
    rebuildAfter(2, answer);
}

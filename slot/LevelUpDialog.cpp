/*
 * Tells the player of a new level on an animated board and hands over the coins for it. The
 * animation sets the pace: its events make write() add the texts at the board's bones, and its end
 * makes addButtons() offer OK and the choice to share. Both ways out, OK and the back key, lead
 * through leave(), which shares if wanted, starts the flight of the coins and closes the window.
 */
#include "slot/LevelUpDialog.h"

#include <cmath>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "engine/Actions.h"
#include "net/FacebookEventHandler.h"
#include "net/MoneyPool.h"
#include "presentation/FlyAnimationLayer.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"

using namespace engine;
using namespace Common;
using skeleton::SkeletonAnimation;

namespace {

constexpr const char* kSkeleton = "spine_game_popup_levelup";
constexpr const char* kWhite = "slots_white_black.fnt";
constexpr const char* kGold = "slots_yellow_black.fnt";

// The texts that an event of the board brings, at a bone of it.
struct Line {
    // The bone is only the end of its name: write() puts kSkeleton before it, so "_max" becomes
    // "spine_game_popup_levelup_max".
    const char *event, *bone;
    Vec2 offset;
    const char* font;
    float scale;
    // A plain function pointer, so the lambdas in the table can't capture anything; all they need
    // must come from the news.
    std::string (*text)(const ST_LevelUp&);
};

// Rounds to two decimals of a percent: 0.12346 becomes 1234.6, then 1235, then 12.35.
std::string percent(float share) { return CommonHelper::DigitsText(std::round(share * 10000) / 100) + "%"; }

// Several rows may name the same event, and each of them adds its text: "num1" brings both the
// level and the coins.
const Line kLines[] = {
    {"num1",
     "_board",
     {0, 50},
     kGold,
     0.8f,
     [](const auto& news) { return std::to_string(news.next_level); }},
    {"num1",
     "_board",
     {25, -65},
     kWhite,
     0.2f,
     [](const auto& news) { return CommonHelper::WholeDigitsText(news.level_up_reward) + " coins"; }},
    {"num2",
     "_max",
     {},
     kWhite,
     0.25f,
     [](const auto& news) { return std::to_string(news.maxbetamountperline); }},
    {"num3",
     "_24hr",
     {0, 15},
     kWhite,
     0.15f,
     [](const auto& news) { return percent(news.reward_up_per_24); }},
    {"num3",
     "_24hr",
     {0, -25},
     kGold,
     0.2f,
     [](const auto& news) { return std::to_string(news.coinamount_24); }},
    {"num4", "_3hr", {0, 20}, kWhite, 0.15f, [](const auto& news) { return percent(news.reward_up_per_3); }},
    {"num4",
     "_3hr",
     {0, -20},
     kGold,
     0.2f,
     [](const auto& news) { return std::to_string(news.coinamount_3); }},
};

}  // namespace

LevelUpDialog::LevelUpDialog(std::string name) : UIWindow(std::move(name)), news_(kept<ST_LevelUp>()) {}

bool LevelUpDialog::initUI() {
    swallowTouches(*this);
    auto* board = UISpineAnimationMgr::getInstance().createAnimationToParent(
        this, {.skeleton = kSkeleton,
               .animation = "start",
               .position = {size().width / 2, size().height / 2},
               .onComplete = [this](SkeletonAnimation* it, int) { addButtons(*it); }});
    // OK and the back key come only with the board, so without it nothing could close the window.
    // The check stands before lockTopBar, so a failure leaves that bar as it was.
    if (!board) return false;
    board->onEvent([this, board](int, const std::string& event) { write(*board, event); });
    lockTopBar(*this);
    playSound("sound/levelUp_box.mp3");
    return true;
}

void LevelUpDialog::write(SkeletonAnimation& board, const std::string& event) {
    for (const Line& line : kLines) {
        if (event != line.event) continue;
        // If the bone isn't found, the text sits at its offset from the board's origin.
        const Vec2 bone = board.bonePosition(std::string(kSkeleton) + line.bone).value_or(Vec2{});
        Label* label = addText(board, line.text(news_), line.font, bone + line.offset, line.scale);
        label->setOpacity(0);
        label->runAction(act::fadeIn(0.2f));
    }
    // This is outside the loop: one spray for an event, however many texts it brings.
    addSpray(board, "levelup_par01", {-20, 110});
}

void LevelUpDialog::addButtons(SkeletonAnimation& board) {
    const Vec2 middle = board.bonePosition(std::string(kSkeleton) + "_board").value_or(Vec2{});
    const auto add = [&](const char* name, const char* up, const char* down, Vec2 offset) {
        Button* button = Button::create(up, down, down, PictureSource::Frame);
        button->setName(name);
        button->setPosition(middle + offset);
        board.addChild(button, 2);
        return button;
    };
    constexpr const char* kFrame = "game_congrats_bonusgame_frame.png";
    Button* share = add("LevelUpShare", kFrame, kFrame, {250, -380});
    ImageView* check = addView(*share, "game_congrats_bonusgame_check.png",
                               {share->size().width / 2, share->size().height / 2});
    check->setVisible(false);
    // Both states of this button have the same picture, so the check mark alone shows the choice.
    // It is read only in leave(), and until then can be changed freely.
    onPressed(*share, [this, check] {
        shares_ = !shares_;
        check->setVisible(shares_);
    });
    addView(board, "game_congrats_bonusgame_share_text.png", middle + Vec2{420, -400})->setScale(0.75f);

    Button* button =
        add("LevelUpOK", "game_btn_greennormal_up.png", "game_btn_greennormal_down.png", {0, -380});
    addText(*button, "OK", kWhite, {button->size().width / 2, button->size().height / 2}, 0.18f);
    const auto go = [this, button] { leave(*button); };
    onPressed(*button, go);
    onBackKey(*this, go);
}

void LevelUpDialog::leave(const Node& from) {
    if (shares_) FacebookEventHandler::shareMsg(FB_SHARE_LEVEL_UP);
    // The money is posted by the callback of the flight, which captures nothing and so doesn't
    // need this window after close().
    flyCoinsToTopBar(from, 10, 50, [] { postMoney(MONEY_LEVEL_UP); });
    close();
}

/*
 * Draws and animates a card table on which a colour or a suit is guessed. The fixed controls come
 * from the rows of kLayout and are found again by prefixed name, while cards and messages are
 * created here and hung on the background. history_ holds the cards in sight, oldest first:
 * showHistory() fills it and must run before deal(), which drops the front card and appends the
 * new one. The sequences of a deal start at the same moment and meet only through their delays, so
 * a duration changed in one has to be matched in the others.
 */
#include "bonus/CardTable.h"

#include <cmath>

#include "common/CommonHelper.h"
#include "common/UIManger.h"
#include "engine/Actions.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"

using namespace engine;
using namespace Common;

namespace {

constexpr const char* kFont = "slots_white_black.fnt";
// deal() keeps this number by removing one card for each it adds.
constexpr int kSlots = 4;
constexpr float kMoneyRoom = 520;
constexpr Color3 kLocked = {120, 120, 130};

// These helpers make rows placed by fractions of the parent, so {0.5, 0.5} is its middle whatever
// its size.
constexpr LayoutRow picture(const char* node, const char* parent, Vec2 place, const char* name) {
    return {.node = node,
            .parent = parent,
            .type = UI_IMAGE,
            .layout = LAYOUT_FRACTION,
            .pos = place,
            .params = {name},
            .res = RES_FRAME};
}
constexpr LayoutRow number(const char* node, const char* parent, float scale) {
    return {.node = node,
            .parent = parent,
            .type = UI_BITMAP_TEXT,
            .layout = LAYOUT_FRACTION,
            .pos = {0.5f, 0.25f},
            .scale = scale,
            .params = {"", kFont}};
}
// A scale of 0 makes a button that is there but not seen until switchBet() lets it grow.
constexpr LayoutRow button(const char* node, const char* parent, Vec2 place, const char* name,
                           float scale = 1) {
    return {.node = node,
            .parent = parent,
            .type = UI_BUTTON,
            .layout = LAYOUT_FRACTION,
            .pos = place,
            .scale = scale,
            .z = 1,
            .params = {name},
            .res = RES_FRAME};
}

constexpr const char* kBack = "BackGround";
// Every parent named in a row stands in an earlier row, the background first.
constexpr LayoutRow kLayout[] = {
    {.node = kBack, .type = UI_IMAGE, .layout = LAYOUT_CENTER, .params = {"single/game_double_bg.jpg"}},
    picture("BetBar", kBack, {0.2f, 0.1125f}, "game_double_2x4x_btn.png"),
    button("BetBar2X", "BetBar", {0.5f, 0.75f}, "game_double_2x_btn_on.png"),
    button("BetBar4X", "BetBar", {0.5f, 0.3f}, "game_double_4x_btn_off.png"),
    button("Heart", kBack, {0.4f, 0.1125f}, "game_double_chooseheart_btn.png", 0),
    button("Diamond", kBack, {0.55f, 0.1125f}, "game_double_choosediamond_btn.png", 0),
    button("Spade", kBack, {0.7f, 0.1125f}, "game_double_choosespade_btn.png", 0),
    button("Club", kBack, {0.85f, 0.1125f}, "game_double_chooseclub_btn.png", 0),
    button("Black", kBack, {0.5f, 0.1125f}, "game_double_chooseblack_btn.png"),
    button("Red", kBack, {0.75f, 0.1125f}, "game_double_choosered_btn.png"),
    picture("ChooseTips", kBack, {0.5f, 0.25f}, "game_double_redorblack_text.png"),
    picture("ProkerStack", kBack, {0.2f, 0.5f}, "game_double_poker_stack.png"),
    picture("SecondChance", kBack, {0.225f, 0.86f}, "game_double_bg_secondchanceframe.png"),
    number("SecondChanceText", "SecondChance", 0.7f),
    picture("Win", kBack, {0.55f, 0.875f}, "game_double_bg_winframe.png"),
    number("WinText", "Win", 1),
    button("Help", "Win", {1, 0.9f}, "game_double_question.png"),
    button("Close", kBack, {0.875f, 0.9f}, "game_double_claim_btn.png"),
};

// The order is also that of the animation in switchBet(): within a bet, the buttons start from the
// top of this list.
constexpr GuessButton kGuesses[] = {
    {"Black", BLACK, BET_COLOR},    {"Red", RED, BET_COLOR},    {"Heart", HEART, BET_SUIT},
    {"Diamond", DIAMOND, BET_SUIT}, {"Spade", SPADE, BET_SUIT}, {"Club", CLUB, BET_SUIT},
};

// Growing buttons come one after the other, from this time on.
struct BetLook {
    BET_TYPE bet;
    const char* tips;
    const char* sound;
    // All in seconds: when the first button grows, and the gaps between the starts of growing and
    // of shrinking ones.
    float growsAt, growsEvery, shrinksEvery;
};
// switchBet() picks the row by whether the bet is BET_SUIT, so the colour has to stay first and
// the suit second.
constexpr BetLook kBets[] = {
    {BET_COLOR, "game_double_redorblack_text.png", "sound/double_choose01.mp3", 0.3f, 0.1f, 0.05f},
    {BET_SUIT, "game_double_choosedesign_text.png", "sound/double_choose02.mp3", 0.05f, 0.05f, 0},
};

// Follows the card values from HEART on, as makeCard() takes the value less HEART for the index.
constexpr const char* kSuits[] = {"heart", "diamond", "spade", "club"};

Node* makeCard(int card) {
    ImageView* paper = ImageView::create("game_double_poker_whitebg.png", PictureSource::Frame);
    // A value outside the suits gives a plain white card, which keeps kSuits from being read past
    // its ends.
    if (card < HEART || card > CLUB) return paper;
    const std::string suit = std::string("game_double_poker_") + kSuits[card - HEART];
    const auto print = [&](const char* size, Vec2 place) {
        ImageView* mark = ImageView::create(suit + size, PictureSource::Frame);
        paper->addChild(mark);
        mark->setNormalizedPosition(place);
    };
    print("_big.png", {0.5f, 0.5f});
    print("_small.png", {0.2f, 0.875f});
    print("_small.png", {0.8f, 0.2f});
    return paper;
}

Action* sound(const char* file) {
    // Only the pointer is kept, so the name has to outlive the action; the callers here pass
    // literals.
    return act::call([file] { playSound(file); });
}

}  // namespace

std::span<const GuessButton> guessButtons() { return kGuesses; }

std::span<const LayoutRow> CardTable::layout() { return kLayout; }

CardTable::CardTable(Widget* background, std::string prefix)
    : background_(background), prefix_(std::move(prefix)) {}

template <class T>
T* CardTable::part(const char* name) const {
    // The prefix keeps these names apart from others in the same lookup. The result may be null,
    // which the callers check before they use it.
    return widget<T>(prefix_ + name);
}

Vec2 CardTable::place(float x, float y) const {
    // Measured on the background at the time of the call. On a table 1000 wide, slot 1 lies at 700
    // + 40 = 740 and slot 4 at 860.
    const Size table = background_->size();
    return {x * table.width, y * table.height};
}

// The newest card lies in slot 1, leftmost and on top.
Vec2 CardTable::slot(int number) const { return place(0.7f, 0.5f) + Vec2{40.0f * number, 0}; }

void CardTable::showHistory(const std::vector<int>& cards) {
    const int known = static_cast<int>(cards.size());
    // Goes from the oldest slot to the newest, so that history_ ends up with the oldest card in
    // front, where deal() removes it.
    for (int number = kSlots; number >= 1; --number) {
        // The newest card is the last of the list. With two known, slot 1 takes cards[1] and slot
        // 2 takes cards[0], while slots 3 and 4 are filled with the values 5 and 6.
        Node* card = makeCard(known >= number ? cards[known - number] : number + 2);
        card->setPosition(slot(number));
        // Slot 1 gets order 103 and slot 4 gets 100, so newer cards cover older ones.
        background_->addChild(card, 104 - number);
        history_.push_back(card);
    }
}

void CardTable::showMoney(double money) {
    // Takes away the tiny remainder that sums of doubles can leave, on either side of zero.
    if (std::abs(money) < 1e-11) money = 0;
    // For amounts from zero up this holds only without a fraction: 12 is shown without decimals,
    // 12.5 with two.
    const bool isWhole = money <= std::trunc(money);
    auto* text = part<BitmapText>("WinText");
    if (!text) return;
    text->setText(CommonHelper::ClipFloatString(CommonHelper::Double2String(money), isWhole ? 0 : 2));
    fitWidth(*text, 0.5f, kMoneyRoom);
}

void CardTable::showChances(int chances) {
    if (auto* text = part<BitmapText>("SecondChanceText")) text->setText(std::to_string(chances));
}

// Only the falling "-1" is made here; the number itself changes through showChances(). The label
// removes itself after its second.
void CardTable::dropChance() {
    const Node* chances = part("SecondChance");
    if (!chances) return;
    Label* label = Label::createWithBitmapFont(kFont, "-1");
    label->setColor({255, 0, 0});
    label->setScale(0.5f);
    label->setPosition(chances->position());
    label->runAction(act::sequence({act::moveBy(1, {0, -300}), act::removeSelf()}));
    background_->addChild(label, 100);
}

void CardTable::switchBet(BET_TYPE bet) {
    const BetLook& look = kBets[bet == BET_SUIT];
    playSound(look.sound);
    if (auto* tips = part<ImageView>("ChooseTips")) tips->setPicture(look.tips, PictureSource::Frame);
    const auto light = [&](const char* name, const std::string& file, bool isOn) {
        const std::string face = file + (isOn ? "_on.png" : "_off.png");
        // The same face serves all three pictures of the button, so its look tells only which bet
        // is on.
        if (auto* key = part<Button>(name)) key->setPictures(face, face, face, PictureSource::Frame);
    };
    light("BetBar2X", "game_double_2x_btn", bet == BET_COLOR);
    light("BetBar4X", "game_double_4x_btn", bet == BET_SUIT);

    // Two clocks run through one loop. For a colour, the suits shrink at 0, 0.05, 0.1 and 0.15 and
    // are gone by 0.25, before Black grows at 0.3 and Red at 0.4. For a suit, both colours shrink
    // at once and the suits follow from 0.05 on.
    float growsAt = look.growsAt, shrinksAt = 0;
    for (const GuessButton& guess : kGuesses) {
        Widget* key = part(guess.name);
        if (!key) continue;
        // A quick second switch would otherwise leave delayed changes of the first one running
        // against the new ones.
        key->stopAllActions();
        const bool grows = guess.bet == bet;
        Action* change = grows ? act::backOut(act::scaleTo(0.25f, 1)) : act::scaleTo(0.1f, 0);
        key->runAction(act::sequence({act::delay(grows ? growsAt : shrinksAt), change}));
        (grows ? growsAt : shrinksAt) += grows ? look.growsEvery : look.shrinksEvery;
    }
}

void CardTable::enableGuesses(bool enabled) {
    for (const GuessButton& guess : kGuesses) {
        Widget* key = part(guess.name);
        if (!key) continue;
        key->setEnabled(enabled);
        // The tint shows the lock, and white takes it off again.
        key->setColor(enabled ? Color3{255, 255, 255} : kLocked);
    }
}

void CardTable::deal(int card, bool isRight) {
    playSound("sound/double_poker01.mp3");
    // The card seems to turn over 200 left of the middle: the back narrows to nothing there, and
    // the face widens from the same point.
    const Vec2 middle = place(0.5f, 0.5f), turning = middle - Vec2{200, 0};
    ImageView* back = ImageView::create("game_double_poker_behind.png", PictureSource::Frame);
    // Held by its right edge, the back shrinks towards the very point where the face begins.
    back->setAnchor({1, 0.5f});
    back->setPosition(place(0.25f, 0.5f));
    back->runAction(act::sequence(
        {act::spawn({act::moveTo(0.5f, turning), act::scaleTo(0.5f, 0, 1)}), act::removeSelf()}));
    background_->addChild(back, 100);

    Node* face = makeCard(card);
    face->setPosition(turning);
    face->setScaleX(0);
    // The face waits 0.5 seconds for the back, reaches the middle at 1, lies there until 2 and
    // arrives in slot 1 at 2.5.
    face->runAction(
        act::sequence({act::delay(0.5f), act::spawn({act::moveTo(0.5f, middle), act::scaleTo(0.5f, 1)}),
                       act::delay(1), sound("sound/double_poker02.mp3"), act::moveTo(0.5f, slot(1))}));
    background_->addChild(face, 110);

    // The oldest card goes at once, so the loop below moves only those that stay. The new face is
    // added after that loop, as it has its own way to go.
    history_.front()->removeFromParent();
    history_.erase(history_.begin());
    for (const auto& old : history_)
        old->runAction(act::sequence({act::delay(2), act::moveBy(0.25f, {40, 0})}));
    history_.push_back(face);
    showResult(isRight);
}

void CardTable::showResult(bool isRight) {
    ImageView* result = ImageView::create(
        isRight ? "game_double_congrats_win.png" : "game_double_congrats_lose.png", PictureSource::Frame);
    result->setPosition(place(0.5f, 0.5f));
    result->setScale(0);
    // The result pops up at 1.5 seconds, while the new card lies open in the middle. The voice
    // follows at 2.25, and the picture is gone at 3.
    result->runAction(
        act::sequence({act::delay(1.5f), sound(isRight ? "sound/double_win.mp3" : "sound/double_lose.mp3"),
                       act::scaleTo(0.25f, 1), act::delay(0.5f),
                       sound(isRight ? "sound/vocie_double_win.mp3" : "sound/vocie_double_lose.mp3"),
                       act::delay(0.5f), act::scaleTo(0.25f, 0), act::removeSelf()}));
    // Lies above the dealt card, which has order 110.
    background_->addChild(result, 200);
}

/*
 * Runs the double-up game between the server and the card table. initUI() asks for the state of
 * the game and start() builds the table from it; then each guess goes from onSelected() to the
 * server and back through initMsg() to showAnswer(). A wrong guess leads to finish(), which offers
 * a second chance or collects. money_ holds the stake throughout, and collect() writes it into the
 * kept spin result before the window closes. The flags keep guesses, bet switches and closing from
 * overlapping while an answer or animation is under way.
 */
#include "bonus/DoubleGameLayer.h"

#include "bonus/BonusTalk.h"
#include "bonus/SecondChanceOffer.h"
#include "common/DataPool.h"
#include "common/IAPHelper.h"
#include "common/SystemFeature.h"
#include "engine/Actions.h"
#include "engine/Files.h"
#include "net/RequestRecords.h"
#include "net/RoomRecords.h"
#include "net/SpinRecords.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Notices.h"
#include "presentation/Sound.h"
#include "presentation/WindowDirectory.h"

using namespace engine;
using namespace Common;

namespace {

// True from initUI() until leave().
constexpr const char* kIsOpen = "LocalPool/DoublePop";
constexpr const char* kGame = "LocalPool/DoubleGameStart";  // its room, also when the player has left that
constexpr const char* kRulesSeen = "FirstDouble";
constexpr int kCoverZ = 201;
constexpr float kForEver = 0;

}  // namespace

DoubleGameLayer::DoubleGameLayer(std::string name) : UIWindow(std::move(name)), wait_(*this) {}

bool DoubleGameLayer::initUI() {
    // Comes before anything is stored or played, so there is nothing to undo.
    if (!BonusTalk::knowsRoom("DoubleGameStart::initData")) return false;
    store(kIsOpen, true);
    setName(windowName());
    swallowTouches(*this);
    onBackKey(*this, [this] { collect(); });
    SoundMgr::getInstance().playMusic("sound/double_bgm.mp3");
    // The stake of a new game; start() replaces it if the server names another one.
    money_ = kept<ST_SpinResultInfo_V2>().oneTimeGainMoney;
    // Must be stored before the request below, which sends this path; collect() sends it again at
    // the end.
    store(kGame, currentRoom());
    // Without a game there is nothing to settle, so this goes to leave() and not to collect(), and
    // the spin result stays as it was.
    const auto giveUp = [this] { leave(); };
    waitFor(LOCAL_DOUBLE_GAME_GET_RESUME, [this] { start(); }, giveUp, giveUp,
            {.path = kGame, .parent = this});
    return true;
}

bool DoubleGameLayer::initMsg() {
    regMessage(LOCAL_DOUBLE_GAME_GET_DOUBLE_NEXT_SUCCESS, [this](const Telegram&) {
        // Cleared first: from here on collect() no longer has to wait for this answer.
        isAsking_ = false;
        wait_.end();
        const auto answer = read<ST_DoubleGameResultInfo>("DoubleGameLayer::showAnswer");
        // There is no table before start() has run, and showAnswer() uses it unchecked.
        if (answer && table_) showAnswer(*answer);
    });
    regMessage(LOCAL_COINSSHPO_CLOSE, [this](const Telegram&) { collect(); });
    return true;
}

bool DoubleGameLayer::bindUICallback() {
    const auto bind = [this](const char* button, std::function<void()> action) {
        onReleased(windowName() + button + "_btn_Event", std::move(action));
    };
    // The handler keeps a reference to the button's entry, not a copy, so the entries behind
    // guessButtons() must outlive this window.
    for (const GuessButton& guess : guessButtons())
        bind(guess.name, [this, &guess] { onSelected(guess); });
    bind("BetBar2X", [this] { swithcBet(BET_COLOR); });
    bind("BetBar4X", [this] { swithcBet(BET_SUIT); });
    bind("Help", [this] { onHelp(); });
    bind("History", [this] { onHistoryButton(); });
    bind("Close", [this] { collect(); });
    return true;
}

void DoubleGameLayer::start() {
    const auto game = read<ST_DoubleGameRecoverResultInfo>("DoubleGameLayer::start");
    if (!game) return leave();
    dim(*this, 255);
    table_.emplace(buildLayout(CardTable::layout(), windowName()), windowName());
    // Any multiple but 4, also that of a game without a guess yet, opens with the colours.
    swithcBet(game->double_sel_multiple == BET_SUIT ? BET_SUIT : BET_COLOR);
    table_->showHistory(game->double_history_card);
    chances_ = game->user_double_chance;
    product_ = game->double_billing_str;
    // Before the first guess the stake is the spin's win, whether the server repeats it or not.
    const bool isLost = !game->double_is_display_over && !game->double_cur_guess_right;
    // With a spin's win of 500, a new game that reports 0 keeps the 500. After a lost guess the
    // server's number counts even if it is 0.
    if (isLost || game->double_selected_money > 0) money_ = game->double_selected_money;
    table_->showChances(chances_);
    table_->showMoney(money_);
    if (!UserDefaults::instance().getBool(kRulesSeen, false)) onHelp();
    // A game interrupted after a lost guess goes on where it stopped, at the second chance.
    if (isLost) finish();
}

void DoubleGameLayer::swithcBet(BET_TYPE bet) {
    // Presses are dropped while the buttons change places, 0.7 s towards the colours and 0.5 s
    // towards the suits. The call from start() sets the same lock.
    if (isSwitchingBet_) return;
    isSwitchingBet_ = true;
    table_->switchBet(bet);
    scheduleOnce("switch", bet == BET_COLOR ? 0.7f : 0.5f, [this](float) { isSwitchingBet_ = false; });
}

void DoubleGameLayer::onSelected(const GuessButton& guess) {
    playSound("sound/double_choose02.mp3");
    // Set from a guess until the end of its animation, so a second guess can't go out meanwhile.
    if (isShowResult_) return;
    isShowResult_ = isAsking_ = true;
    table_->enableGuesses(false);
    // The request sends the record by its path, so it has to be stored first.
    store(ST_DoubleGameSelectInfo{currentRoom(), guess.bet, guess.choice});
    sendMessage(LOCAL_DOUBLE_GAME_GET_DOUBLE_NEXT, ST_DoubleGameSelectInfo::kPath);
    wait_.begin(LOCAL_DOUBLE_GAME_GET_DOUBLE_NEXT);
}

void DoubleGameLayer::showAnswer(const ST_DoubleGameResultInfo& answer) {
    // The stake counts at once, though the table shows it 1.75 s later: closing during the
    // animation already collects the new amount.
    money_ = answer.guess_all_money;
    const bool isRight = answer.is_guess_right;
    table_->deal(answer.new_card, isRight);
    // Runs beside the 3 seconds of deal(): the money at 1.75 s, the buttons at 2.5 s if the guess
    // was right, finish() at 2.75 s if it was wrong, and the lock opens at 3 s.
    runAction(
        act::sequence({act::delay(1.75f), act::call([this] { table_->showMoney(money_); }), act::delay(0.75f),
                       act::call([this, isRight] { table_->enableGuesses(isRight); }), act::delay(0.25f),
                       act::call([this, isRight] {
                           if (!isRight) finish();
                       }),
                       act::delay(0.25f), act::call([this] { isShowResult_ = false; })}));
}

void DoubleGameLayer::onHelp() {
    // Noted on opening, so start() shows the rules unasked just once; the button still opens them.
    UserDefaults::instance().setBool(kRulesSeen, true);
    ColorLayer* cover = dim(*this, 210, kCoverZ);
    // Keeps touches from reaching the table under the rules.
    swallowTouches(*cover);
    constexpr float kGrows = 0.25f;
    ImageView* rules = ImageView::create("game_double_rules.png", PictureSource::Frame);
    cover->addChild(rules);
    rules->setNormalizedPosition({0.5f, 0.5f});
    rules->setScale(0);
    rules->runAction(act::easeOut(act::scaleTo(kGrows, 1), 10));
    // At the corner of the grown rules from the start: it can be hit at once.
    Button* close =
        Button::create("game_btn_close1_up.png", "game_btn_close1_down.png", {}, PictureSource::Frame);
    close->setName("DoubleRulesClose");
    close->setPosition(rules->position() + Vec2{rules->size().width / 2, rules->size().height / 2});
    close->setOpacity(0);
    close->runAction(act::fadeIn(kGrows));
    cover->addChild(close, 1);
    // Takes the rules and this button along, as both are children of the cover.
    onPressed(*close, [cover] { cover->removeFromParent(); });
}

void DoubleGameLayer::onHistoryButton() {
    playSound("sound/button_press_2.mp3");
    waitFor(LOCAL_GET_TOUR_HISTORY, [] {
        showOverScene(WindowDirectory::getInstance().make("TournamentsDialog", "TournamentsDialog"));
    });
}

// --- after a lost guess

// One second chance a game.
void DoubleGameLayer::finish() {
    // The chance was already used in this game, so the loss stands.
    if (!isAbleReLive_) return collect();
    const bool hasChance = chances_ > 0;
    const auto take = [this, hasChance] {
        cover_->removeFromParent();
        // A chance on the account is used directly; otherwise it is bought first, and the purchase
        // leads to useChance() too.
        hasChance ? useChance() : buyChance();
    };
    std::optional<std::string> price;
    // The price stays empty when the account has a chance, so the offer names one just when the
    // chance must be bought.
    if (!hasChance) price = SystemFeature::getItemPrice(product_);
    cover_ = make<SecondChanceOffer>(price, take, [this] { collect(); });
    addChild(cover_, kCoverZ);
}

void DoubleGameLayer::buyChance() {
    playSound("sound/store_button_buy.mp3");
    IAPHelper::purchase(product_, -1, "double");
    // A failed purchase ends the game like a declined offer: the stake is collected as it stands.
    const auto failed = [this] {
        showOverScene(WarningDialog::create("PURCHASE_FAILED", WARNING_PURCHASE_FAILED));
        collect();
    };
    // The store takes its time: who has paid must get his chance.
    waitFor(LOCAL_IAP_BUY_COIN_BEGIN, [this] { useChance(); }, failed, {},
            {.send = false, .timeout = kForEver, .parent = this});
}

void DoubleGameLayer::useChance() {
    const auto refused = [this] { collect(); };
    waitFor(LOCAL_DOUBLE_GAME_GET_RELIVE, [this] { goOn(); }, refused, refused,
            {.path = kCurrentRoom, .parent = this});
}

void DoubleGameLayer::goOn() {
    const auto given = read<ST_DoubleGameReLiveResultInfo>("DoubleGameLayer::goOn");
    if (given) {
        // From now on finish() collects without another offer.
        isAbleReLive_ = false;
        chances_ = given->user_double_chance;
        // The stake to play on with is the server's, not one worked out here.
        money_ = given->double_selected_money;
        table_->showChances(chances_);
        table_->showMoney(money_);
        table_->dropChance();
    }
    table_->enableGuesses(true);
}

// --- end

void DoubleGameLayer::collect() {
    // The answer to the last guess decides what there is to collect.
    if (std::exchange(isAsking_, false)) {
        // The wait from onSelected() gives way to the one below. The flag is already down, so when
        // that one ends, by whichever of its three ways, collect() passes this block and settles.
        wait_.end();
        const auto now = [this] { collect(); };
        return void(
            waitFor(LOCAL_DOUBLE_GAME_GET_DOUBLE_NEXT, now, now, now, {.send = false, .parent = this}));
    }
    sendMessage(LOCAL_DOUBLE_GAME_DISPLAY_FINISHED, kGame);
    // Changes one field of the kept result and leaves the others as they are. It has to be stored
    // before the message below, so that whoever reads it on the message finds the new amount.
    auto spin = kept<ST_SpinResultInfo_V2>();
    spin.oneTimeGainMoney = money_;
    store(spin);
    sendMessage(LOCAL_GAME_UPDATET_WINMONEY);
    leave();
}

// The way out for a collected game and for one that could not start.
void DoubleGameLayer::leave() {
    SoundMgr::getInstance().pauseMusic();
    playSound("sound/button_close.mp3");
    store(kIsOpen, false);
    close();
}

#pragma once

#include <optional>

#include "bonus/CardTable.h"
#include "bonus/ServerWait.h"
#include "common/UIWindow.h"
#include "engine/Layer.h"
#include "net/BonusRecords.h"

// The double-up game: after a win the player guesses the colour or the suit of the next card and wins or
// loses all of it, as often as he dares. The server draws the cards and counts the money. On closing, what is
// left counts as the spin's win. It covers the whole screen; the scene adds it at (0, 0).
class DoubleGameLayer : public Common::UIWindow {
  public:
    explicit DoubleGameLayer(std::string name);
    bool initUI() override;
    bool initMsg() override;
    bool bindUICallback() override;

  private:
    // Builds the table of a new game or of one that was interrupted.
    void start();
    void swithcBet(BET_TYPE bet);
    void onSelected(const GuessButton& guess);
    void showAnswer(const ST_DoubleGameResultInfo& answer);
    void onHelp();
    void onHistoryButton();
    // --- after a lost guess
    void finish();
    void buyChance();
    void useChance();
    void goOn();
    // --- end
    void collect();
    void leave();

    ServerWait wait_;                 // for the card
    std::optional<CardTable> table_;  // once the server has told how the game stands
    engine::Ptr<engine::ColorLayer> cover_;
    double money_ = 0;     // at stake
    int chances_ = 0;      // second chances on the account
    std::string product_;  // the store's name of a second chance
    bool isAbleReLive_ = true;
    bool isAsking_ = false;  // a guess waits for its answer
    bool isShowResult_ = false;
    bool isSwitchingBet_ = false;
};

#pragma once

#include <span>
#include <string>
#include <vector>

#include "common/Layout.h"
#include "engine/Widgets.h"

// By how much a right guess multiplies the stake: 2 for the colour, 4 for the suit.
enum BET_TYPE { BET_COLOR = 2, BET_SUIT = 4 };

// A guess, as the server knows it. A card is a suit, with the same numbers.
enum CardChoice { RED = 1, BLACK = 2, HEART = 3, DIAMOND = 4, SPADE = 5, CLUB = 6 };

struct GuessButton {
    const char* name;
    CardChoice choice;
    BET_TYPE bet;
};
std::span<const GuessButton> guessButtons();

// What lies on the table of the double-up game: the deck, the last four cards, the stake, and the buttons to
// guess with. It only shows; the game is DoubleGameLayer's.
class CardTable {
  public:
    static std::span<const Common::LayoutRow> layout();
    // `background` is the root of the layout, `prefix` begins the names of its widgets.
    CardTable(engine::Widget* background, std::string prefix);

    void showHistory(const std::vector<int>& cards);  // oldest first
    void showMoney(double money);
    void showChances(int chances);
    void dropChance();                 // a "-1" falls from the second chances
    void switchBet(BET_TYPE bet);      // the buttons of one bet make room for those of the other
    void enableGuesses(bool enabled);  // of both bets
    // Turns a card over, tells whether the guess was right, and puts the card to the last ones: 3 seconds.
    void deal(int card, bool isRight);

  private:
    template <class T = engine::Widget>
    T* part(const char* name) const;
    engine::Vec2 place(float x, float y) const;  // a share of the background
    engine::Vec2 slot(int number) const;
    void showResult(bool isRight);

    engine::Ptr<engine::Widget> background_;
    std::string prefix_;
    std::vector<engine::Ptr<engine::Node>> history_;  // oldest first
};

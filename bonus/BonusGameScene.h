#pragma once

#include <functional>
#include <string>
#include <vector>

#include "bonus/BonusTalk.h"
#include "bonus/Parts.h"
#include "common/UIWindow.h"

// What the server is told of a pick.
enum class PickText { WindowName, Tag, TagPlusOne };

// What differs between the games beside their shows.
struct BonusGame {
    const char* window;
    const char* resultLayout;
    const char* music;
    const char* endSound;
    PickText pickText = PickText::WindowName;
    bool soundAtResult = false;  // the music plays on until the result is shown
    bool tellsAtLeave = false;   // the server hears of the end only when the player leaves
    AnswerRules answers = {};
};

// Base of the bonus games: scenes in which the player picks hidden things and the server says what each held.
//
// It goes round: showBoard() puts up the things and offer()s them; a pick locks them all and asks the server;
// its answer goes to reveal(), which ends with rebuild(). When the game is over, showEnd() follows the board,
// then the result and the way back to the room. The board is always built from the whole answer, so a game
// that was interrupted goes on where it stood.
class BonusGameScene : public Common::UIWindow {
  public:
    explicit BonusGameScene(const BonusGame& game);
    bool initUI() override;
    void onExit() override;

  protected:
    // --- what a game does
    // Builds the board, as a rule from newBoard(). Returns the seconds until a finished game may end.
    virtual float showBoard(const BonusAnswer& answer) = 0;
    // Shows what the last pick held, and then calls rebuild(). An answer that names no pick is only rebuilt.
    virtual void reveal(const BonusAnswer& answer) = 0;
    // The game's own end, which closes with showResult().
    virtual void showEnd(const BonusAnswer& answer) { showResult(answer.total, answer.bets); }
    // A picked thing was touched. Whoever does more than ask the server at once overrides it.
    virtual void picked() { askServer(); }

    // --- the board
    // Replaces the board by the layout, its root in the middle of the window.
    engine::Node& newBoard(const std::string& layout);
    engine::Node& board() const { return *board_; }
    // The board shows nothing picked yet: in a game of two steps, the first.
    bool isFirstStep() const { return isFirstStep_; }
    template <class T = engine::Node>
    T& part(const std::string& name) const {
        return partOf<T>(*board_, name);
    }
    template <class T = engine::Node>
    T& part(const std::string& name, int number) const {
        return part<T>(name + std::to_string(number));
    }
    void setNumber(const std::string& name, int number) const;

    // --- picks
    void offer(engine::Widget& thing, int tag);
    void lockThings();
    void askServer() { talk_.ask(); }
    int pickedTag() const { return talk_.pickedIndex(); }

    // --- the way on
    void after(float seconds, std::function<void()> action);
    void rebuild(const BonusAnswer& answer);
    void rebuildAfter(float seconds, const BonusAnswer& answer);
    // The game is over. rebuild() comes here by itself; a game that shows its end otherwise calls it.
    void end(const BonusAnswer& answer);
    void showResult(int total, double bets);
    void showResultAfter(float seconds, const BonusAnswer& answer);

  private:
    void pick(int tag);
    void endSound();
    const BonusGame& game_;
    BonusTalk talk_;
    engine::Ptr<engine::Node> board_;
    std::vector<engine::Ptr<engine::Widget>> things_;
    bool isFirstStep_ = true;
};

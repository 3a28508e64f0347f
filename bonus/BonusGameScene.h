#pragma once

#include <functional>
#include <string>
#include <vector>

#include "bonus/BonusAnswer.h"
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
    bool isWheel = false;        // its answers name no picks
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
    bool initMsg() override;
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
    // A part of the board by its name. One that the layout lacks is made up, empty: the game can still be
    // played to its end.
    template <class T = engine::Node>
    T& part(const std::string& name) const {
        return partOf<T>(*board_, name);
    }
    template <class T = engine::Node>
    T& part(const std::string& name, int number) const {
        return part<T>(name + std::to_string(number));
    }
    template <class T = engine::Node>
    static T& partOf(engine::Node& group, const std::string& name) {
        if (T* found = group.findByName<T>(name)) return *found;
        T* spare = T::create();
        group.addChild(spare, 0, name);
        return *spare;
    }
    void setNumber(const std::string& name, int number) const;

    // --- picks
    void offer(engine::Widget& thing, int tag);
    void lockThings();
    void askServer();
    int pickedTag() const { return pickedTag_; }

    // --- the way on
    void after(float seconds, std::function<void()> action);
    void rebuild(const BonusAnswer& answer);
    void rebuildAfter(float seconds, const BonusAnswer& answer);
    // The game is over. rebuild() comes here by itself; a game that shows its end otherwise calls it.
    void end(const BonusAnswer& answer);
    void showResult(int total, double bets);
    void showResultAfter(float seconds, const BonusAnswer& answer);
    void returnToRoom();

  private:
    void pick(int tag);
    void tellEnd();
    void endSound();
    const BonusGame& game_;
    engine::Ptr<engine::Node> board_;
    std::vector<engine::Ptr<engine::Widget>> things_;
    int pickedTag_ = -1;
    bool owesEnd_ = false;  // it is over, and the server hasn't heard that the player has seen it
};

#pragma once

#include <functional>
#include <string>

#include "bonus/BonusAnswer.h"
#include "bonus/ServerWait.h"
#include "common/MessageCenter.h"
#include "net/RequestRecords.h"

// What a bonus game and the server say to each other: how the game stands, each pick and what it held, and
// that the player has seen the end.
class BonusTalk : public Common::MessageClient {
  public:
    using Heard = std::function<void(const BonusAnswer& answer)>;
    // `heard` gets the answer to every pick; what can't be read is no answer.
    BonusTalk(engine::Node& window, Heard heard, AnswerRules rules = {});

    // Whether it is known which room the game belongs to. The log names `operation` when it isn't.
    static bool knowsRoom(const std::string& operation);
    // How the game stood when the room asked for it.
    BonusAnswer opening();

    // Keeps what was picked, then asks what it held. A game may show something between the two.
    void pick(const ST_BonusGameSelectInfo& pick);
    void ask();
    // The number of the thing that was picked last.
    int pickedIndex() const;

    // The player has seen the end, or leaves without it: he gets his coins all the same.
    void tellEnd();
    void leave();
    // Into the slot room with fresh data of the player; an end that wasn't told yet is told on the way. What
    // to do without them is up to the game.
    void returnToRoom(const std::function<void()>& without = openRoom);

  private:
    static void openRoom();
    ServerWait wait_;
    AnswerRules rules_;
    bool isAsking_ = false;  // a pick waits for its answer
    bool owesEnd_ = false;   // the game is over, and the server hasn't heard that the player has seen it
};

#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "practice_server/Answers.h"
#include "practice_server/Bonus.h"
#include "practice_server/Tournament.h"

struct sqlite3;

namespace practice {

// The last win, put at stake on the colour or the suit of a card.
struct DoubleUp {
    double stake = 0;  // 0: nothing left to lose
    double lost = 0;   // by the last guess
    double start = 0;
    std::string cards = {};  // the last four, "3,6,4,5"
    int multiple = 2;
    bool open = false;
};

// How a player left a room.
struct SavedRoom {
    double bet = 0;  // of a line, or the multiplier where there are no lines to choose
    int lines = 0;
    int freeSpins = 0;        // still to play
    int freeSpinsPlayed = 0;  // of the latest series, until the next stake
    double freeSpinMoney = 0;
    int freeSpinFactor = 1;    // of their wins
    int freeSpinKind = 0;      // that the player chose, from 1
    int freeSpinsOffered = 0;  // among `freeSpins`, of a kind that the player has yet to choose
    bool isNight = false;      // they are the vampire's night spins
    int wildReel = 0;          // in all of them, from 1
    double lastWin = 0;
    int gathered = 0;          // things in the machine's bar
    double pot = 0;            // saved up for the full bar
    std::vector<double> pots;  // and for each of the machine's jackpots
    int timedSymbol = 0;       // fills the bar that pays more in time
    int64_t timedEnd = 0;      // in the server's seconds
    double inTime = 0;         // what it pays more
    ObjectPtr lastSpin;        // as it was answered; null before the first
    BonusGame bonus;
    DoubleUp doubleUp;
};

struct Player {
    std::string id;
    std::string name = "Guest";
    std::string icon;      // its address
    std::string socialId;  // empty until the account is connected with the player's friends
    double coins = 200'000;
    int level = 1;
    int64_t experience = 0;
    int secondChances = 1;  // in the double-up game
    double piggyBank = 2'000'000;
    int wheelLevel = 1;  // of the next turn
    std::map<int, SavedRoom> rooms;
    std::map<int, int64_t> collectedAt;  // gifts, by their number, in the server's seconds
    std::string receipts;                // of purchases that were paid out, one a line
    std::vector<ObjectPtr> trades;       // the latest changes of the balance, newest first
    Tournament::Score tournament;
    std::vector<ObjectPtr> tournaments;  // played, newest first
    std::vector<ObjectPtr> inbox;        // gifts that wait, as they are answered
    int receivedGifts = 0;               // ever
    std::vector<ObjectPtr> sentGifts;    // one a friend: "facebook_user_id", "time"
};

// Experience at which a level begins.
int64_t experienceOf(int level);

// Players kept between runs, in one database file; without a file they last as long as the server. What is
// damaged is set aside, and begins anew.
class Players {
  public:
    explicit Players(const std::string& file);
    ~Players();

    Player load(const std::string& id);  // a new one when nobody has that id
    void save(const Player& player);

  private:
    bool open(const std::string& file);  // false when it is damaged
    void close();
    sqlite3* database_ = nullptr;
};

}  // namespace practice

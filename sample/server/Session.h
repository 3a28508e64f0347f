#pragma once

#include <functional>
#include <memory>
#include <string>

#include "practice_server/Answers.h"
#include "practice_server/Server.h"

namespace sample {
struct Product;
}

namespace practice {

// Why a balance changes, as the game numbers it.
enum class Reason {
    LevelUp = 0,
    FacebookAward = 1,
    Purchase = 2,
    Gift = 3,
    ThreeHours = 4,
    Day = 5,
    AtOnce = 7,  // the game shows it as soon as it hears of it
    Tournament = 9,
    Welcome = 10,
    Spin = 11,
    Wheel = 14,
    Jackpot = 15,
    Rating = 16,
    FullBar = 17
};

// What is remembered of a player besides the game's timed gifts; the awards as getAward numbers them.
enum Gift {
    kWelcomeAward,
    kFacebookAward,
    kPushAward,
    kRated,
    kAskedToRate,
    kWatchedAdvert,
    kHouseGift,
    kPurchased,
    kFriendsGifts,
    kAskedToConnect,
    kBoughtDeal,
    kRoomAdvert,
    kWheel = 1800000  // the game's own number
};

// The game's own numbers for its timed gifts.
constexpr int k3HoursGift = 10000, k24HoursGift = 10001;
constexpr float kGiftGrows = 0.05f;  // with each level, of what it is at the first

constexpr int64_t kHour = 3600;  // seconds
constexpr int64_t kDay = 24 * kHour;
constexpr int64_t kOnce = 100 * 365 * kDay;

// One client: reads its requests and answers them. The handlers stand in Session.cpp (account), Spins.cpp,
// Games.cpp (bonus games and double-up), Shop.cpp (shop, wheel, adverts), Gifts.cpp (timed gifts,
// tournaments) and Friends.cpp.
class Session : public Sfs2X::LocalConnection {
  public:
    Session(Server& server, std::function<void(const Sfs2X::Wire::Frame&)> send, std::function<void()> close);
    ~Session() override;
    double coins() const { return player_.coins; }

    void received(const Sfs2X::Wire::Frame& frame) override;

  private:
    using Handler = void (Session::*)(const SFSObject& params);
    struct Command;
    static const Command* find(const std::string& command);

    void login(const SFSObject& content);
    void leave();  // ends the connection; nothing that still arrives counts
    void extension(const std::string& command, const SFSObject& wrapped);
    void answer(const std::string& command, const ObjectPtr& params);
    void credit(Reason reason, double amount);
    void tell(Reason reason, double amount);  // pushes a change that the account already has
    enum class Flow { Lost, Won, Given };     // as the game's list of coins numbers them
    void file(Flow flow, double amount);      // in that list
    void tellTrades();
    // The room that a request names, with its machine; null when it is locked or there is none.
    const Machine* openMachine(const SFSObject& params) const;
    SavedRoom* openRoom(const SFSObject& params);

    // --- account
    void getVersion(const SFSObject&);
    void getUserInfo(const SFSObject&);

    // --- rooms and spins
    void getRoomInfo(const SFSObject&);
    void getUserRoomInfo(const SFSObject&);
    void getUserRoomInfoWithRoomID(const SFSObject& params);
    void enterRoom(const SFSObject& params);
    void updateRoomInfo(const SFSObject&);
    void getSpin(const SFSObject& params);
    void multiplyDisplayOver(const SFSObject& params);
    void getCollectMoney(const SFSObject& params);
    bool payStake(const Machine& machine, const SFSObject& params, SavedRoom& room);
    void earnExperience(int room, double stake, int levels, SFSObject& reply);
    void pushAfterSpin(int room, double stake, double win, int winType);

    // --- bonus games and double-up
    void getIsBonus(const SFSObject& params);
    void getStartBonus(const SFSObject& params);
    void getBonusNext(const SFSObject& params);
    void bonusDisplayFinished(const SFSObject& params);
    void bonusBalance(const SFSObject& params);
    void bonusBalanceFinished(const SFSObject& params);
    void getIsDouble(const SFSObject& params);
    void getIsRecoverDouble(const SFSObject& params);
    void getResumeDouble(const SFSObject& params);
    void getPlayDouble(const SFSObject& params);
    void getReLive(const SFSObject& params);
    void doubleDisplayFinished(const SFSObject& params);

    // --- shop, wheel, adverts
    void getShopInfo(const SFSObject&);
    bool isFirstPurchase() const;  // which brings a gift
    void purchaseInfo(const SFSObject& params);
    void handOver(const sample::Product& product);
    void getUserIsPurchased(const SFSObject&);
    std::vector<ObjectPtr> describeOffers() const;
    void describeWheel(SFSObject& wheel, int sector) const;
    double wheelPrize(size_t sector) const;
    void getSpinWheelActivityInfo(const SFSObject&);
    void grantTurn();
    void getAdIsOpen(const SFSObject& params);
    void getAdMoney(const SFSObject& params);

    // --- timed gifts, tournaments
    void getActivityInfo(const SFSObject&);
    void getLevelCoe(const SFSObject&);
    void getPigCoe(const SFSObject&);
    void getUserActivityInfo(const SFSObject&);
    void refreshDeal(const SFSObject&);
    void get3HoursActivityInfo(const SFSObject&);
    void get24HoursActivityInfo(const SFSObject&);
    void collectTimedGift(const char* command, int gift, Reason reason);
    std::vector<ObjectPtr> activities(int collected = 0, int wheelSector = 0);
    bool takeGift(int gift, int64_t period);  // false before its time
    double giftCoins(int gift) const;         // of a timed one, at the player's level
    void getAward(const SFSObject& params);
    void getCommentMoney(const SFSObject&);
    void getGlobalRank(const SFSObject&);
    void getTourHistory(const SFSObject&);
    void endTournament();
    void tellRanking(int room);  // while its tournament runs

    // --- friends and what they send
    void loginWithFacebook(const SFSObject& profile);
    void getFriendsInfo(const SFSObject& params);
    void sendGift(const SFSObject& params);
    bool hasGiftFromPlayer(const std::string& friendId) const;  // today
    void receiveGift(const std::string& from, const std::string& icon, double coins);
    void getNewsNum(const SFSObject&);
    void collectGift(const SFSObject& params);
    void tellNewsCount();

    Server& server_;
    std::function<void(const Sfs2X::Wire::Frame&)> send_;
    std::function<void()> close_;
    Player player_;
    std::vector<Sfs2X::Wire::Frame> unsaid_;  // answers that wait until the player is kept
    double uncovered_ = 0;                    // what a factor has added that the player is about to pick
    int presents_ = 0;                        // announced, not yet collected
    int64_t toldRound_ = 0;                   // of the tournaments, since the player came
};

}  // namespace practice

#pragma once

#include <functional>
#include <memory>
#include <string>

#include "practice_server/Answers.h"
#include "practice_server/Server.h"

namespace practice {

// One client: reads his requests and answers them.
class Session : public Sfs2X::LocalConnection {
  public:
    Session(Server& server, std::function<void(const Sfs2X::Wire::Frame&)> send, std::function<void()> close);
    ~Session() override;

    void received(const Sfs2X::Wire::Frame& frame) override;

  private:
    using Handler = void (Session::*)(const SFSObject& params);
    struct Command;
    static const Command* find(const std::string& command);

    void login(const SFSObject& content);
    void extension(const std::string& command, const ObjectPtr& wrapped);
    void answer(const std::string& command, const ObjectPtr& params);
    void credit(int reason, double amount);  // pushed as a change of the balance

    // --- account
    void getVersion(const SFSObject&);
    void getUserInfo(const SFSObject&);
    void getAward(const SFSObject&);
    void purchaseInfo(const SFSObject&);
    void getShopInfo(const SFSObject&);
    void getAdIsOpen(const SFSObject&);

    // --- rooms and spins
    void getRoomInfo(const SFSObject&);
    void getUserRoomInfo(const SFSObject&);
    void getUserRoomInfoWithRoomID(const SFSObject&);
    void getSpin(const SFSObject&);
    double pay(const Machine& machine, const SFSObject& params, SavedRoom& room);
    void countFreeSpins(const Outcome& outcome, bool isFree, SavedRoom& room, SFSObject& answer);
    void earnExperience(double stake, bool levelUp, SFSObject& answer);

    // --- gifts and activities
    void getActivityInfo(const SFSObject&);
    void getUserActivityInfo(const SFSObject&);
    void refreshDeal(const SFSObject&);
    void get3HoursActivityInfo(const SFSObject&);
    void get24HoursActivityInfo(const SFSObject&);
    void getSpinWheelActivityInfo(const SFSObject&);
    void collectTimedGift(const char* command, int activity, int reason);
    std::vector<ObjectPtr> activities(int collected = 0);

    // --- bonus games and double-up
    void getStartBonus(const SFSObject&);
    void getBonusNext(const SFSObject&);

    // --- friends and tournaments
    void getFriendsInfo(const SFSObject&);
    void getGlobalRank(const SFSObject&);
    void getTourHistory(const SFSObject&);
    void getNewsNum(const SFSObject&);

    Server& server_;
    std::function<void(const Sfs2X::Wire::Frame&)> send_;
    std::function<void()> close_;
    Player player_;
};

}  // namespace practice

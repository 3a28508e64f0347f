#pragma once

#include "common/UIWindow.h"
#include "net/RoomRecords.h"
#include "net/TournamentRecords.h"

// The room's tournament at the left edge of the slot room: a narrow strip with the player's place, a panel
// with the clock, the coins and the players around him, and a wide one with the best three and the prizes.
class RankBar : public Common::UIWindow {
  public:
    explicit RankBar(const std::string& name) : UIWindow(name) {}

    bool initUI() override;
    bool initMsg() override;
    bool bindUICallback() override;
    void onExit() override;

  private:
    enum class Panel { CommingSoon, WaitingForData, FirstLevel, SecondLevel, ThirdLevel };
    void switchState(Panel panel);
    void onShowSecondBarButton();
    void onPayTable();
    void showTime();  // left of the tournament
    void readRoom();
    void rankingArrived();
    void showPlace(bool tellsChange);
    void showTotals();
    void createNeighberRankItem();   // the three around the player
    void createTopPlayerRankItem();  // the best three and the prizes
    void rankChangeTip(int rank);

    static constexpr float kFoot = 146;  // where the bars below the reels end

    ST_RoomInfo room_;
    ST_RoomRankInfo ranking_;
    Panel panel_ = Panel::FirstLevel;
    int lastRank_ = 0;  // 0 until the first ranking
};

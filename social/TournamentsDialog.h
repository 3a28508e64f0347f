#pragma once

#include "net/TournamentRecords.h"
#include "social/LobbyPage.h"
#include "social/UIFriendItem.h"

// Over the whole screen: the tournaments that the player took part in, and the best players of all. Who opens
// it fetches the history first.
class TournamentsDialog : public LobbyPage {
  public:
    explicit TournamentsDialog(const std::string& name) : LobbyPage(name) {}
    bool initUI() override;
    bool initMsg() override;

  private:
    void turnTo(size_t page);  // asks the server first
    void show(size_t page);
    void showHistory();
    void showLeaderboard();
    void addOwnPlace(engine::Node& board, const ST_RankPlayerInfo& own);
    engine::ScrollView* addList(float top, float height, engine::Color4 barColor);
    static void addRows(engine::ScrollView& list, const UIFriendItem::Look& look, size_t count,
                        const std::function<void(size_t, UIFriendItem&)>& fill);

    engine::Node* content_ = nullptr;
};

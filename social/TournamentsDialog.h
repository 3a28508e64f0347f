#pragma once

#include "net/TournamentRecords.h"
#include "social/LobbyPage.h"

namespace engine {
class ImageView;
class ScrollView;
}  // namespace engine

// Over the whole screen: the tournaments that the player took part in, and the best players of all. Who opens
// it fetches the history first.
class TournamentsDialog : public LobbyPage {
  public:
    explicit TournamentsDialog(const std::string& name) : LobbyPage(name) {}
    bool initUI() override;
    bool initMsg() override;

  private:
    enum class Page { History, Leaderboard };
    void addTab(Page page, float x);
    void turnTo(Page page);  // asks the server first
    void show(Page page);
    void showHistory();
    void showLeaderboard();
    void addOwnPlace(engine::Node& board, const ST_RankPlayerInfo& own);
    void addRows(float height, size_t count, const std::function<void(size_t, engine::Node&)>& fill);
    void close() override;

    Page page_ = Page::History;
    engine::ImageView* tabs_[2] = {};
    engine::Node* content_ = nullptr;
};

// What the player won when a tournament of his room is over: "NetPool/RankResult".
class RankResultDialog : public Common::UIWindow {
  public:
    explicit RankResultDialog(const std::string& name) : UIWindow(name) {}
    bool initUI() override;
    void onEnter() override;

  private:
    void addCup(engine::Node& panel);
    void addButton(engine::Node& panel, const char* name, const char* color, const char* text,
                   engine::Vec2 place, float scale, std::function<void()> action);
    void collect(const engine::Node& button);
    void showHistory();
};

#pragma once

#include "common/UIWindow.h"
#include "engine/Drawing.h"
#include "net/RoomRecords.h"
#include "slot/Anticipation.h"
#include "slot/SpinRoller.h"

// The reels of a room's machine. They start with message 151, stop on the result of 152, left to right, and
// then show what was won. Its origin is the middle of the screen's upper edge.
class SpinPanel : public Common::UIWindow {
  public:
    SpinPanel(const ThemeSpec& theme, ST_RoomInfo room);

    void stopImmdiately();      // all reels go to their result now
    void clearShowAnimation();  // the next spin begins
    void singleLineShow();      // the winning lines one by one, until the next spin
    void scatterCardsShow();    // ends with 155
    void bonusCardsShow();      // ends with 156

    bool initUI() override;
    bool initMsg() override;
    void onExit() override;
    void update(float elapsed) override;

  private:
    void begin();
    void takeResult();
    void orderStop(size_t reel);
    void allStopped();
    void totalLinesShow();
    float showCells(const std::vector<int>& cells);
    float showLine(const ST_ResultLine_V2& line);
    float showSymbols(CARDTYPE type);
    std::vector<int> cellsOf(CARDTYPE type) const;
    void addCellFrame(engine::Vec2 place, int rows);
    void drawLine(int line);
    void hideShow();
    void later(float seconds, std::function<void()> next);

    const ThemeSpec& theme_;
    ST_RoomInfo room_;
    Anticipation anticipation_;
    ST_SpinResultInfo_V2 result_;
    std::vector<SpinRoller*> reels_;
    engine::DrawNode* lines_ = nullptr;
    std::vector<engine::Ptr<engine::Node>> playing_;  // what the running show has put over the cells
    std::vector<engine::Ptr<engine::Node>> hidden_;   // and the pictures that it stands for
    size_t cycle_ = 0;
    size_t landing_ = 0;  // reels whose column is aboard
    size_t stopped_ = 0;  // reels
    bool isSpinning_ = false;
    bool hasResult_ = false;
    bool isHurried_ = false;
};

#pragma once

#include "common/UIWindow.h"
#include "engine/Drawing.h"
#include "net/RoomRecords.h"
#include "skeleton/SkeletonAnimation.h"
#include "slot/Anticipation.h"
#include "slot/CardPool.h"
#include "slot/SpinRoller.h"
#include "slot/Stage.h"
#include "slot/Theme.h"

// The reels of a room's machine. They start with message 151, stop on the result of 152, left to right, and
// then show what was won. Its origin is the middle of the screen's upper edge.
//
// A machine with features of its own derives from it and overrides the steps below. A step that is handed
// `next` calls it once when its show is over; the spin goes on from there. After the next spin has begun such
// a call does nothing.
class SpinPanel : public Common::UIWindow {
  public:
    using Next = std::function<void()>;

    SpinPanel(const Theme& theme, ST_RoomInfo room);
    const Theme& theme() const { return theme_; }

    // --- what the room asks of every machine
    void whenAllStop(Next atRest) { atRest_ = std::move(atRest); }  // of each spin: the shows begin
    void stopImmdiately();                                          // all reels go to their result now
    void clearShowAnimation();                                      // the next spin begins
    void drawLines(int count);                                      // those that a stake covers, alone
    void singleLineShow();            // the winning lines one by one, until the next spin
    virtual void scatterCardsShow();  // ends with 155
    virtual void bonusCardsShow();    // ends with 156

    // The spin that the player left the room with, before one of the steps below goes on with it.
    void setSpinResultInfo(ST_SpinResultInfo_V2 result);

    // The machine has told its win before its lines: the coins come with them.
    bool owesCoins() const { return isWinTold_ && !areLinesShown_; }

    // --- what a machine may do its own way, for the room
    virtual void welcomeSpineHandle(engine::Node&) {}  // the figure that greets him
    virtual void updateData() {}      // the player comes back: what was collected is in the room's record
    virtual void onStakeChanged() {}  // ST_SpinInfo holds the new one
    // The bonus game; the usual one is a scene of its own. One on the panel runs `over` when it has ended.
    virtual bool isBonusOnChess() const { return false; }
    virtual void startBonusGame(Next over);
    // Free spins were won, more were won, all have been played. The room has darkened itself with `layer`:
    // what the machine shows belongs on it, and the room removes it with `next`.
    virtual void freeSpinStartUIHandle(engine::Node& layer, Next next);
    virtual void freeSpinMoreUIHandle(engine::Node& layer, Next next);
    virtual void freeSpinEndUIHandle(engine::Node& layer, Next next);
    // The player left before he had chosen the multiplier of his win.
    virtual void resultMultipleSelectUIHandle(Next next) { next(); }
    // The last spin's show was interrupted; false: there is nothing of the machine's own to go on with.
    virtual bool recoverResultHandle() { return false; }

    bool initUI() override;
    bool initMsg() override;
    void onExit() override;
    void update(float elapsed) override;

  protected:
    // A place on the board, both from 0, the row from the top.
    struct Cell {
        size_t reel = 0;
        int row = 0;
        auto operator<=>(const Cell&) const = default;
    };
    enum class Show {
        AllLines,
        OneLine,
        Feature
    };  // the last: the symbols that won a bonus game or free spins

    // --- the steps of a spin that a machine may add to, in their order
    virtual bool opensOnLastResult() const { return true; }
    virtual void buildFeature() {}                    // bars and figures around the reels
    virtual size_t stripsFor(bool isFreeSpin) const;  // the set of the room's strips that feeds the reels
    virtual void spinBegins() {}
    virtual void reelsStart() {}
    virtual void resultArrives() {}  // the reels still turn
    // Symbols will fly onto the board: the show before they land. `cells` are their lowest rows.
    virtual void flyToBegins(const std::vector<Cell>&) {}
    virtual void flyToWild(Cell cell, int symbol);  // one lands
    // Its picture alone, for a machine that shows it in its own way.
    engine::Sprite* addFlyToCard(Cell cell, int symbol);
    int rowsBelow(Cell cell, int symbol) const;  // so many of its rows hang below the window then
    virtual void dress(engine::Sprite&, const ST_ResultCardInfo&) {}  // a dealt symbol comes aboard
    virtual void columnLands(size_t) {}  // a reel's symbols are aboard, still above the window
    virtual void reelStops(size_t) {}
    // All reels rest, the lines aren't shown yet.
    virtual bool canSkipResultShow() const;  // nothing more can come of this spin: the next one may begin
    virtual void specialCardsShow(Next next) { next(); }
    virtual void allLinesDone(Next next) { next(); }   // before the room goes on with the result
    virtual void scattersShown(Next next) { next(); }  // before the free spins that they have won

    // --- what a machine's symbols do when they win
    virtual std::string animationOf(Cell cell, Show show) const;
    virtual void symbolPlays(Cell, Show, skeleton::SkeletonAnimation&) {}
    virtual bool isLineShown(
        const ST_ResultLine_V2& line) const;  // bonus and scatter lines have their own show
    virtual std::vector<Cell> cellsIn(const ST_ResultLine_V2& line, Show) const { return cellsOf(line); }
    virtual bool playsIn(Cell, Show) const { return true; }               // else it keeps still in its frame
    virtual bool hasTurn(const ST_ResultLine_V2&) const { return true; }  // in the one-by-one show
    virtual bool paysAlone(const ST_ResultCardInfo&) const { return false; }  // it wins without a line
    virtual const Theme::Frame& frameOf(int) const { return theme_.frame; }   // around that symbol

    // --- tools for machines
    const ST_RoomInfo& room() const { return room_; }
    const ST_SpinResultInfo_V2& result() const { return result_; }
    int rows() const { return theme_.board.rows; }
    engine::Size cellSize() const { return theme_.board.cell; }
    SpinRoller& reel(size_t index) { return *reels_[index]; }
    engine::Node& stage(Stage::Layer layer) { return stage_.on(layer); }
    engine::Vec2 centreOf(Cell cell) const;
    void eachCell(const std::function<void(Cell, const ST_ResultCardInfo&)>& visit) const;
    const ST_ResultCardInfo& dealt(Cell cell) const;  // empty when the server left it out
    // As it is seen now; null for one that the room doesn't know.
    const ST_CardInfo* symbolAt(Cell cell) const;
    std::vector<Cell> cellsOf(CARDTYPE type) const;
    std::vector<Cell> cellsOf(const std::string& pictures) const;  // symbols whose pictures are named so
    std::vector<Cell> cellsOf(const ST_ResultLine_V2& line) const;
    const ST_ResultLine_V2* lineOf(CARDTYPE type) const;  // the first that such symbols have won
    std::vector<Cell> cellsWith(const std::function<bool(const ST_ResultCardInfo&)>& isMeant) const;
    std::vector<Cell> changingCells() const;  // the server marked them
    // These symbols play; returns the seconds that it takes.
    float playSymbols(const std::vector<Cell>& cells, Show show);
    // One symbol plays that; null when it has no skeleton.
    skeleton::SkeletonAnimation* playSymbol(Cell cell, const std::string& animation);
    void frameCell(Cell cell);
    void restSymbols();  // they are pictures again
    void hideShow();     // the same, and lines and frames go
    virtual void changeTo(Cell cell, int symbol) { reels_[cell.reel]->changeTo(cell.row, symbol); }
    void changeSymbols();  // those of the changing cells
    // A figure plays once on the panel and goes; null when it is missing.
    skeleton::SkeletonAnimation* playOnce(const std::string& skeleton, engine::Vec2 place,
                                          const std::string& animation = "finish");
    // The same in the middle of the room's dark layer, which lifts when the figure leaves; `over` runs then.
    static skeleton::SkeletonAnimation* playOnDark(engine::Node& layer, const std::string& skeleton,
                                                   const std::string& animation, Next over);
    void playFreeSpinSounds();  // they were won: the voice, the fanfare and the room's music for them
    void playMoreSpinSounds();
    void checkCanSkipResultShow();           // lets the next spin begin, if it may
    void tellWin();                          // the room counts it up; once a spin
    void later(float seconds, Next next);    // dropped when the next spin begins
    void endShow(float seconds, Next next);  // later, when the symbols are pictures again
    // The spin wins that much more, by the server's figures; the room counts it up.
    void bookExtraWin(double amount);

  private:
    std::vector<Cell> cellsSeen(const std::function<bool(const ST_CardInfo&)>& isMeant) const;
    std::vector<int> openingColumn(size_t reel) const;
    void begin(double delay);
    void startReels();
    void takeResult();
    float startFlyTo();
    void orderFirstStop(float run);  // seconds from now
    void landAtOnce();
    void orderStop(size_t reel);
    void endSuspense();
    void allStopped();
    bool isOrdinary() const;  // neither a feature nor a greater win comes of this spin
    void totalLinesShow();
    void addMoneyLine();
    void showFeatureLine(CARDTYPE type, const std::string& sound, Next over);
    size_t nextLine();  // of the one-by-one show; behind the last comes the first
    float showLine(const ST_ResultLine_V2& line);
    void removeFrames();
    engine::Vec2 placeOf(const SpinRoller::Card& card) const;
    void drawWin(const ST_ResultLine_V2& line);
    void drawLine(int line);
    void playRoomSound(const std::string& name);
    Next ofThisSpin(Next next) const;

    struct Playing {  // a symbol's figure and the picture that it stands for
        engine::Ptr<engine::Node> figure;
        engine::Ptr<engine::Sprite> picture;
    };
    const Theme& theme_;
    ST_RoomInfo room_;
    Stage stage_;
    CardPool pool_;
    Anticipation anticipation_;
    ST_SpinResultInfo_V2 result_;
    std::vector<SpinRoller*> reels_;
    engine::DrawNode* lines_ = nullptr;
    std::vector<Playing> playing_;
    std::vector<engine::Ptr<engine::Node>> frames_;
    size_t cycle_ = 0;  // the line that the one-by-one show comes to
    bool isFirstCycle_ = true;
    size_t landing_ = 0;  // reels whose column is aboard
    size_t stopped_ = 0;  // reels
    double wait_ = 0;     // seconds until the reels start
    float longer_ = 0;    // seconds that the first reel turns for symbols that fly
    unsigned spin_ = 0;
    Next atRest_;
    bool isSpinning_ = false;
    bool isFree_ = false;  // by the last result: the next may be there before the reels start
    bool hasResult_ = false;
    bool isHurried_ = false;
    bool isFlyTo_ = false;  // symbols fly: the reels can't be stopped at once
    bool isWinTold_ = false;
    bool areLinesShown_ = false;  // or have been
};

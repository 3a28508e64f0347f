#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "engine/Node.h"
#include "slot/CardPool.h"
#include "slot/Theme.h"

// One reel: a strip of pictures that runs down, takes the server's column aboard when it is told to stop,
// brakes, swings past its rest and comes back to it exactly. Its origin is the lower left corner of the
// window; rows are counted from the bottom.
class SpinRoller : public engine::Node {
  public:
    SpinRoller(const Theme& theme, const ST_RoomInfo& room, CardPool& pool);

    void show(const std::vector<int>& column);     // at rest, symbols from the top
    void start(bool freeSpin, size_t strips = 0);  // fed by that set of the room's strips
    void speedUp(double factor);                   // until it lands
    void stopWith(const std::vector<int>& column, double afterSeconds);

    // Reels that stop at once land side by side: each lays its column at the highest of their heights.
    double landingHeight(const std::vector<int>& column) const;
    void stopAtOnce(const std::vector<int>& column, double height);

    bool isRunning() const { return state_ == State::Running; }  // the column isn't aboard yet
    bool isStopped() const { return state_ == State::Rest; }
    void step(double seconds);

    // What a theme hangs on a dealt symbol; called for each as it comes aboard, with its row from the top.
    // Everything on a picture goes when the picture leaves the window.
    void setDresser(std::function<void(engine::Sprite& picture, int row)> dress) {
        dress_ = std::move(dress);
    }

    // Hangs something on the picture that lands at that row, or on the one that has flown there while the
    // reel still turns; `place` counts from the middle of its cell.
    void hang(engine::Node& thing, int rowFromTop, engine::Vec2 place);

    // The symbol at that row becomes another.
    void changeTo(int rowFromTop, int symbol);
    // A symbol lies down over that row and stays while the reel turns below it, until the next spin. Its
    // lowest row is meant, which may be below the window.
    engine::Sprite* addFlyToCard(int rowFromTop, int symbol);

    // The picture that is seen at the row, from the top, and how many rows it has; null when there is none.
    struct Card {
        engine::Ptr<engine::Sprite> sprite;
        int symbol = 0;
        int length = 1;
        double y = 0;  // the middle of its lowest row
    };
    const Card* cardAt(int rowFromTop) const;

    // How a symbol of several rows stands in a column that the server dealt: the rows that it fills from that
    // one up; and the first of its own rows that is seen, from its foot, when the window's edge cuts it off
    // there.
    int shapeAt(const std::vector<int>& column, int rowFromTop) const;
    static int firstRowShown(int length, int shape) { return length - shape + 1; }

  private:
    enum class State { Rest, Running, Landing, Settling };
    void paint(Card& card, int symbol);
    bool covers(const Card& card, double y) const;
    const Card* covering(const std::vector<Card>& cards, double y) const;
    const Card* flownTo(int rowFromTop) const;  // in this spin: those of the last one are leaving
    void add(int symbol);
    void addFiller();
    void addFromStrip();
    void fillStrip(double height);
    void addColumn(const std::vector<int>& column);
    int stripSymbol();
    int randomFiller() const;
    bool mayPassBy(int symbol) const;
    void move(double distance);
    void dropPassed();
    void place(Card& card) const;
    int lengthOf(int symbol) const;
    double cellHeight() const { return board_.cell.height; }
    double restY() const { return cellHeight() / 2; }
    double heightOf(int rowFromTop) const { return restY() + (board_.rows - 1 - rowFromTop) * cellHeight(); }
    // The next symbol comes as soon as its place has sunk to the highest hidden row.
    double stripTop() const { return heightOf(-board_.hidden) + board_.above; }

    const Theme::Board& board_;
    const Theme::Motion& motion_;
    const ST_RoomInfo& room_;
    CardPool& pool_;
    std::vector<int> fillers_;  // symbols of one row; the last only comes on a strip or with a result
    std::vector<Card> cards_;   // from the bottom
    std::vector<Card> flown_;   // lie over the others
    bool holdsFlown_ = true;    // they don't turn with the reel yet
    std::function<void(engine::Sprite&, int)> dress_;
    size_t strips_ = 0;                       // the set that feeds the reel
    const std::deque<int>* strip_ = nullptr;  // the one that is running
    size_t stripNext_ = 0;
    std::vector<int> column_;
    State state_ = State::Rest;
    bool hasColumn_ = false;
    double wait_ = 0;
    double speed_ = 0;
    double nextY_ = 0;    // where the next picture goes
    double bottomY_ = 0;  // of the column's lowest row while it lands
};

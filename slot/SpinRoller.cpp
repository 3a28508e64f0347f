/*
 * Runs one reel as a strip of pooled pictures stacked upwards, with negative speeds as it falls.
 * step() drives it: Running lays new symbols on top and parks those that have passed, Landing
 * carries the result's column down, Settling brakes it on a spring, Rest ends the spin. start()
 * has to come before stopWith(), since it clears the mark that a column is waiting. nextY_ and
 * bottomY_ travel with the pictures, so that new symbols join on without a gap.
 */
#include "slot/SpinRoller.h"

#include <algorithm>

#include "common/Logger.h"
#include "common/RandomEngine.h"

namespace {
constexpr int kFlownZ = 12, kChangedZ = 14;  // over the reel's own symbols
constexpr int kHungZ = 1001;
}  // namespace

SpinRoller::SpinRoller(const Theme& theme, const ST_RoomInfo& room, CardPool& pool)
    : board_(theme.board), motion_(theme.motion), room_(room), pool_(pool) {
    const int last = room.cards.empty() ? 0 : room.cards.rbegin()->first;
    for (const auto& [symbol, card] : room.cards) {
        // Longer symbols are left out, so a filler from this list raises nextY_ by exactly one
        // row.
        if (card.length <= 1 && symbol != last && mayPassBy(symbol)) fillers_.push_back(symbol);
    }
    setSize({board_.cell.width, board_.cell.height * static_cast<float>(board_.rows)});
}

int SpinRoller::lengthOf(int symbol) const {
    const ST_CardInfo* card = findSymbol(room_, symbol);
    // At least 1, even for an unknown symbol: every add() must raise nextY_, or the loops that
    // fill up to a height would not end.
    return card ? std::max(1, card->length) : 1;
}

void SpinRoller::place(Card& card) const {
    // With cells 100 high, a symbol of 3 rows at y 50 has its middle at 150.
    const double middle = card.y + (card.length - 1) * cellHeight() / 2;
    card.sprite->setPosition(board_.cell.width / 2, static_cast<float>(middle));
}

void SpinRoller::paint(Card& card, int symbol) {
    card.symbol = symbol;
    card.length = lengthOf(symbol);
    pool_.paint(*card.sprite, symbol);
    place(card);
}

void SpinRoller::add(int symbol) {
    Card card{pool_.take(*this), symbol, 1, nextY_};
    paint(card, symbol);
    nextY_ += card.length * cellHeight();
    cards_.push_back(std::move(card));
}

// Looks for the place at rest. The picture keeps its foot and may grow upwards; its neighbours
// don't move, so it is raised above them.
void SpinRoller::changeTo(int rowFromTop, int symbol) {
    const auto found = std::find_if(cards_.begin(), cards_.end(),
                                    [&](const Card& card) { return covers(card, heightOf(rowFromTop)); });
    if (found == cards_.end()) return;
    paint(*found, symbol);
    found->sprite->setZOrder(kChangedZ);
}

engine::Sprite* SpinRoller::addFlyToCard(int rowFromTop, int symbol) {
    // Flown symbols that are no longer held belong to the last spin. The first new one sends them
    // away; the next ones join it.
    if (!holdsFlown_) {
        for (Card& card : flown_)
            pool_.park(*card.sprite);
        flown_.clear();
        holdsFlown_ = true;
    }
    Card card{pool_.take(*this), symbol, 1, heightOf(rowFromTop)};
    paint(card, symbol);
    card.sprite->setZOrder(kFlownZ);
    flown_.push_back(card);
    return card.sprite;
}

void SpinRoller::speedUp(double factor) {
    speed_ *= factor;
    const double most = motion_.mostSpeed;
    // Falling speeds are negative, so the larger value is the slower one: -1000 times 4 with a
    // limit of 3000 gives -3000. A limit of 0 means none.
    if (most > 0) speed_ = std::max(speed_, -most);
}

bool SpinRoller::mayPassBy(int symbol) const {
    const int last = motion_.fillers;
    return room_.cards.contains(symbol) && (last == 0 || symbol <= last);
}

int SpinRoller::randomFiller() const {
    const int count = static_cast<int>(fillers_.size());
    return count == 0 ? 0 : fillers_[static_cast<size_t>(Common::RandomEngine::RandSmallInt(0, count))];
}

// The next symbol of the server's strips; without them, and for symbols that mustn't pass by, any other.
int SpinRoller::stripSymbol() {
    // A strip is read from front to end, then another is drawn from the set. strip_ points into
    // the room's record, so the strips there must stay in place meanwhile.
    if (!strip_ || stripNext_ >= strip_->size()) {
        strip_ = nullptr;
        stripNext_ = 0;
        if (strips_ >= room_.spinshowsequence_all.size()) return randomFiller();
        const auto& strips = room_.spinshowsequence_all[strips_].spinshowsequence;
        if (strips.empty()) return randomFiller();
        const int count = static_cast<int>(strips.size());
        strip_ = &strips[static_cast<size_t>(Common::RandomEngine::RandSmallInt(0, count))];
        if (strip_->empty()) return randomFiller();
    }
    const int symbol = (*strip_)[stripNext_++];
    return mayPassBy(symbol) ? symbol : randomFiller();
}

void SpinRoller::addFiller() { add(randomFiller()); }

void SpinRoller::addFromStrip() {
    // With a blank set, blanks and symbols take turns. Should the strip yield a blank where a
    // symbol is due, underBlank replaces it.
    const bool needsBlank = board_.blank != 0 && !cards_.empty() && cards_.back().symbol != board_.blank;
    if (needsBlank) return add(board_.blank);
    const int symbol = stripSymbol();
    add(board_.blank != 0 && symbol == board_.blank ? board_.underBlank : symbol);
}

void SpinRoller::fillStrip(double height) {
    while (nextY_ < height)
        addFromStrip();
}

int SpinRoller::shapeAt(const std::vector<int>& column, int rowFromTop) const {
    const int symbol = column[static_cast<size_t>(rowFromTop)];
    int shape = 1;
    // The length is the limit: four equal rows of a symbol of 2 rows are two pictures, not one.
    while (shape < lengthOf(symbol) && shape <= rowFromTop &&
           column[static_cast<size_t>(rowFromTop - shape)] == symbol)
        ++shape;
    return shape;
}

double SpinRoller::landingHeight(const std::vector<int>& column) const {
    int below = board_.blank != 0;
    if (!column.empty()) {
        const int shape = shapeAt(column, static_cast<int>(column.size()) - 1);
        // Rows of the lowest symbol that hang below the window: with length 3 and only 1 row
        // dealt, 2 are added.
        below += firstRowShown(lengthOf(column.back()), shape) - 1;
    }
    return nextY_ + below * cellHeight();
}

// A symbol of several rows stands once for the rows that it fills. At the window's lower edge its foot may be
// cut off, at the upper one its head.
void SpinRoller::addColumn(const std::vector<int>& column) {
    if (column.empty()) Common::Logger::log_error("Roller::addEndCards _endVec.size()!=0");
    bottomY_ = landingHeight(column);
    if (board_.blank != 0)
        add(!column.empty() && column.back() == board_.blank ? board_.underBlank : board_.blank);
    for (int row = static_cast<int>(column.size()) - 1; row >= 0;) {
        add(column[static_cast<size_t>(row)]);
        // The row is the lowest one that the symbol fills in the column, and a symbol of several
        // rows is dressed once.
        if (dress_) dress_(*cards_.back().sprite, row);
        row -= shapeAt(column, row);
    }
}

void SpinRoller::show(const std::vector<int>& column) {
    for (auto& card : cards_)
        pool_.park(*card.sprite);
    cards_.clear();
    nextY_ = restY();
    addColumn(column);
    // Cut-off rows and the blank have pushed the column up. With cells 100 high and 2 rows cut
    // off, bottomY_ is 250 and everything sinks by 200.
    move(restY() - bottomY_);
    fillStrip(bottomY_ + stripTop());
    state_ = State::Rest;
}

void SpinRoller::start(bool freeSpin, size_t strips) {
    speed_ = freeSpin ? motion_.freeSpeed : motion_.speed;
    strips_ = strips;
    hasColumn_ = false;
    // Symbols flown in during the last spin now leave with the strip; with none there, the reel is
    // ready to hold new ones.
    holdsFlown_ = flown_.empty();
    state_ = State::Running;
}

void SpinRoller::stopWith(const std::vector<int>& column, double afterSeconds) {
    column_ = column;
    hasColumn_ = true;
    wait_ = afterSeconds;
}

void SpinRoller::stopAtOnce(const std::vector<int>& column, double height) {
    if (!isRunning()) return;
    // Whole rows are added, so the height is met to within half a row: for 800 and cells of 100, a
    // start at 620 ends at 820.
    while (landingHeight(column) < height - cellHeight() / 2)
        addFiller();
    stopWith(column, 0);
}

void SpinRoller::move(double distance) {
    nextY_ += distance;
    bottomY_ += distance;
    for (auto& card : cards_) {
        card.y += distance;
        place(card);
    }
    if (holdsFlown_) return;
    for (auto& card : flown_) {
        card.y += distance;
        place(card);
    }
}

void SpinRoller::dropPassed() {
    const auto passed = [&](const Card& card) {
        return card.y + (card.length - 1) * cellHeight() < -cellHeight() * board_.hidden;
    };
    // The strip is ordered from the bottom, so the first picture that stays ends the search. Flown
    // ones have no such order and are tested one by one.
    const auto staying = std::find_if_not(cards_.begin(), cards_.end(), passed);
    std::for_each(cards_.begin(), staying, [this](Card& card) { pool_.park(*card.sprite); });
    cards_.erase(cards_.begin(), staying);
    if (holdsFlown_) return;
    std::erase_if(flown_, [&](Card& card) {
        const bool gone = passed(card);
        if (gone) pool_.park(*card.sprite);
        return gone;
    });
    holdsFlown_ = flown_.empty();
}

void SpinRoller::step(double seconds) {
    if (state_ == State::Rest) return;
    const double mark = restY() + motion_.brakeRows * cellHeight();
    if (state_ != State::Settling) {
        move(speed_ * seconds);
        dropPassed();
        if (state_ == State::Running && hasColumn_ && (wait_ -= seconds) <= 0) {
            // The column must not appear far below the point where braking begins.
            while (landingHeight(column_) < mark - cellHeight() / 2)
                addFiller();
            addColumn(column_);
            // However fast it ran: the spring is tuned to this speed.
            speed_ = motion_.speed;
            state_ = State::Landing;
        }
        if (state_ == State::Running) fillStrip(stripTop());
        if (state_ == State::Landing && bottomY_ <= mark) {
            // Nothing is laid while the reel settles, so the strip must already reach far enough
            // above the column for the swing below its rest.
            fillStrip(bottomY_ + stripTop());
            state_ = State::Settling;
        }
        return;
    }
    // The spring pulls towards the mark, not the rest: the column sinks past the mark, slows,
    // turns and rises again.
    const double brake = motion_.spring * (mark - bottomY_);
    move(speed_ * seconds + brake * seconds * seconds / 2);
    speed_ += brake * seconds;
    // On its way down the column is above its rest too; only the upward speed tells that it has
    // turned. The last move removes the remainder of the step.
    if (speed_ > 0 && bottomY_ >= restY()) {
        move(restY() - bottomY_);
        dropPassed();
        state_ = State::Rest;
    }
}

void SpinRoller::hang(engine::Node& thing, int rowFromTop, engine::Vec2 place) {
    const Card* card = isRunning() ? flownTo(rowFromTop) : nullptr;
    // While the column is still coming down, its rows lie higher than at rest by the distance that
    // bottomY_ has left to go.
    const double y = heightOf(rowFromTop) + (card ? 0 : bottomY_ - restY());
    if (!card) card = covering(cards_, y);
    if (!card) return;
    engine::Sprite& picture = *card->sprite;
    // Counted from the picture's lower left corner. For the lowest row of a symbol of 3 rows, the
    // place is one cell below the picture's middle.
    thing.setPosition(picture.size().width / 2 + place.x,
                      picture.size().height / 2 + static_cast<float>(y) - picture.position().y + place.y);
    picture.addChild(&thing, kHungZ);
}

const SpinRoller::Card* SpinRoller::cardAt(int rowFromTop) const {
    const Card* flown = flownTo(rowFromTop);
    // The pointer leads into a vector, so it holds only until symbols are added or dropped.
    return flown ? flown : covering(cards_, heightOf(rowFromTop));
}

const SpinRoller::Card* SpinRoller::flownTo(int rowFromTop) const {
    return holdsFlown_ ? covering(flown_, heightOf(rowFromTop)) : nullptr;
}

bool SpinRoller::covers(const Card& card, double y) const {
    const double half = cellHeight() / 2;
    // With cells 100 high, a symbol of 2 rows at y 50 covers what lies between 0 and 200, the
    // edges excluded.
    return y > card.y - half && y < card.y + (card.length - 1) * cellHeight() + half;
}

const SpinRoller::Card* SpinRoller::covering(const std::vector<Card>& cards, double y) const {
    for (const Card& card : cards) {
        if (covers(card, y)) return &card;
    }
    return nullptr;
}

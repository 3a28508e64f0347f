#include "slot/SpinRoller.h"

#include <algorithm>

#include "common/RandomEngine.h"
#include "engine/SpriteFrame.h"

namespace {
constexpr int kFlownZ = 12;  // over the reel's own symbols
constexpr int kHungZ = 1000;
}  // namespace

SpinRoller::SpinRoller(const ThemeSpec& theme, const ST_RoomInfo& room)
    : theme_(theme), room_(room), rows_(std::max(1, static_cast<int>(room.axisy))) {
    for (const auto& [symbol, card] : room.cards) {
        if (card.length <= 1 && mayPassBy(symbol)) fillers_.push_back(symbol);
    }
    for (const auto& [symbol, name] : room.res_info.card_pics) {
        if (auto* frame = engine::FrameCache::instance().find(name)) pictures_.emplace(symbol, frame);
    }
    setSize({theme.cellWidth, theme.cellHeight * static_cast<float>(rows_)});
}

int SpinRoller::lengthOf(int symbol) const {
    const auto card = room_.cards.find(symbol);
    return card == room_.cards.end() ? 1 : std::max(1, card->second.length);
}

void SpinRoller::place(Card& card) const {
    const double middle = card.y + (card.length - 1) * theme_.cellHeight / 2.0;
    card.sprite->setPosition(theme_.cellWidth / 2, static_cast<float>(middle));
}

engine::Ptr<engine::Sprite> SpinRoller::takeSprite() {
    if (spare_.empty()) {
        auto* sprite = engine::Sprite::create();
        addChild(sprite);
        return sprite;
    }
    const auto sprite = spare_.back();
    spare_.pop_back();
    return sprite;
}

// A parked picture keeps nothing of what a show did to it.
void SpinRoller::park(Card& card) {
    card.sprite->setVisible(false);
    card.sprite->removeAllChildren();
    card.sprite->stopAllActions();
    card.sprite->setScale(1);
    card.sprite->setOpacity(255);
    card.sprite->setZOrder(0);
    spare_.push_back(card.sprite);
}

void SpinRoller::paint(Card& card, int symbol) {
    card.symbol = symbol;
    card.length = lengthOf(symbol);
    const auto picture = pictures_.find(symbol);
    card.sprite->setVisible(picture != pictures_.end());
    if (picture != pictures_.end()) card.sprite->setFrame(picture->second.get());
    place(card);
}

void SpinRoller::add(int symbol) {
    Card card{takeSprite(), symbol, 1, nextY_};
    paint(card, symbol);
    nextY_ += card.length * theme_.cellHeight;
    cards_.push_back(std::move(card));
}

void SpinRoller::changeTo(int rowFromTop, int symbol) {
    const Card* found = covering(cards_, heightOf(rowFromTop));
    for (Card& card : cards_) {
        if (&card == found) paint(card, symbol);
    }
}

engine::Sprite* SpinRoller::addFlyToCard(int rowFromTop, int symbol) {
    if (!holdsFlown_) {
        for (Card& card : flown_)
            park(card);
        flown_.clear();
        holdsFlown_ = true;
    }
    Card card{takeSprite(), symbol, 1, heightOf(rowFromTop)};
    paint(card, symbol);
    card.sprite->setZOrder(kFlownZ);
    flown_.push_back(card);
    return card.sprite;
}

void SpinRoller::speedUp(double factor) {
    speed_ *= factor;
    const double most = theme_.habits.mostSpeed;
    if (most > 0) speed_ = std::max(speed_, -most);
}

bool SpinRoller::mayPassBy(int symbol) const {
    const int last = theme_.habits.fillers;
    return room_.cards.contains(symbol) && (last == 0 || symbol <= last);
}

int SpinRoller::randomFiller() const {
    const int count = static_cast<int>(fillers_.size());
    return count == 0 ? 0 : fillers_[static_cast<size_t>(Common::RandomEngine::RandSmallInt(0, count))];
}

// The next symbol of the server's strips; without them, and for symbols that mustn't pass by, any other.
int SpinRoller::stripSymbol() {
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
    const bool needsBlank =
        theme_.habits.blank != 0 && !cards_.empty() && cards_.back().symbol != theme_.habits.blank;
    if (needsBlank) return add(theme_.habits.blank);
    const int symbol = stripSymbol();
    add(theme_.habits.blank != 0 && symbol == theme_.habits.blank ? theme_.habits.underBlank : symbol);
}

void SpinRoller::fillStrip(double height) {
    while (nextY_ < height)
        addFromStrip();
}

// How many rows of the column's lowest symbol lie below the window.
int SpinRoller::cutFoot(const std::vector<int>& column) const {
    if (column.empty()) return 0;
    const int length = lengthOf(column.back());
    const auto end =
        std::find_if(column.rbegin(), column.rend(), [&](int symbol) { return symbol != column.back(); });
    const auto run = static_cast<int>(end - column.rbegin());
    return end == column.rend() || run % length == 0 ? 0 : length - run % length;
}

double SpinRoller::landingHeight(const std::vector<int>& column) const {
    return nextY_ + (cutFoot(column) + (theme_.habits.blank != 0)) * theme_.cellHeight;
}

// A symbol of several rows stands once for the rows that it fills. At the window's lower edge its foot may be
// cut off, at the upper one its head.
void SpinRoller::addColumn(const std::vector<int>& column) {
    const int count = static_cast<int>(column.size());
    const int cut = cutFoot(column);
    bottomY_ = landingHeight(column);
    if (theme_.habits.blank != 0)
        add(count > 0 && column.back() == theme_.habits.blank ? theme_.habits.underBlank
                                                              : theme_.habits.blank);
    for (int row = 0; row < count;) {
        const int symbol = column[static_cast<size_t>(count - 1 - row)];
        const int length = lengthOf(symbol);
        int run = 1;
        while (row + run < count && column[static_cast<size_t>(count - 1 - row - run)] == symbol)
            ++run;
        for (int covered = row == 0 ? -cut : 0; covered < run; covered += length) {
            add(symbol);
            if (dress_) dress_(*cards_.back().sprite, count - 1 - row - std::max(0, covered));
        }
        row += run;
    }
}

void SpinRoller::show(const std::vector<int>& column) {
    for (auto& card : cards_)
        park(card);
    cards_.clear();
    nextY_ = restY();
    addColumn(column);
    move(restY() - bottomY_);
    fillStrip(stripTop());
    state_ = State::Rest;
}

void SpinRoller::start(bool freeSpin) {
    speed_ = freeSpin ? theme_.freeSpeed : theme_.speed;
    const bool hasOwnStrips = freeSpin && !room_.spialeshow.empty() && !theme_.habits.oneStrip;
    const size_t strips = hasOwnStrips ? static_cast<size_t>(room_.spialeshow.back()) : 0;
    if (strips != strips_) strip_ = nullptr;
    strips_ = strips;
    hasColumn_ = false;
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
    while (landingHeight(column) < height - theme_.cellHeight / 2)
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
        return card.y + (card.length - 1) * theme_.cellHeight < -theme_.cellHeight * theme_.bufferRows;
    };
    const auto staying = std::find_if_not(cards_.begin(), cards_.end(), passed);
    std::for_each(cards_.begin(), staying, [this](Card& card) { park(card); });
    cards_.erase(cards_.begin(), staying);
    if (holdsFlown_) return;
    std::erase_if(flown_, [&](Card& card) {
        const bool gone = passed(card);
        if (gone) park(card);
        return gone;
    });
    holdsFlown_ = flown_.empty();
}

void SpinRoller::step(double seconds) {
    if (state_ == State::Rest) return;
    const double mark = restY() + theme_.brakeRows * theme_.cellHeight;
    if (state_ != State::Settling) {
        move(speed_ * seconds);
        dropPassed();
        if (state_ == State::Running && hasColumn_ && (wait_ -= seconds) <= 0) {
            // The column must not appear below the point where braking begins.
            while (landingHeight(column_) < mark)
                addFiller();
            addColumn(column_);
            // However fast it ran: the spring is tuned to this speed.
            speed_ = theme_.speed;
            state_ = State::Landing;
        }
        if (state_ == State::Running) fillStrip(stripTop());
        if (state_ == State::Landing && bottomY_ <= mark) {
            fillStrip(bottomY_ + stripTop());
            state_ = State::Settling;
        }
        return;
    }
    const double brake = theme_.spring * (mark - bottomY_);
    move(speed_ * seconds + brake * seconds * seconds / 2);
    speed_ += brake * seconds;
    if (speed_ > 0 && bottomY_ >= restY()) {
        move(restY() - bottomY_);
        dropPassed();
        state_ = State::Rest;
    }
}

void SpinRoller::hang(engine::Node& thing, int rowFromTop, engine::Vec2 place) {
    const Card* card = covering(flown_, heightOf(rowFromTop));
    const double y = heightOf(rowFromTop) + (card ? 0 : bottomY_ - restY());
    if (!card) card = covering(cards_, y);
    if (!card) return;
    engine::Sprite& picture = *card->sprite;
    thing.setPosition(picture.size().width / 2 + place.x,
                      picture.size().height / 2 + static_cast<float>(y) - picture.position().y + place.y);
    picture.addChild(&thing, kHungZ);
}

const SpinRoller::Card* SpinRoller::cardAt(int rowFromTop) const {
    const Card* flown = covering(flown_, heightOf(rowFromTop));
    return flown ? flown : covering(cards_, heightOf(rowFromTop));
}

const SpinRoller::Card* SpinRoller::covering(const std::vector<Card>& cards, double y) const {
    const double half = theme_.cellHeight / 2.0;
    for (const auto& card : cards) {
        if (y > card.y - half && y < card.y + (card.length - 1) * theme_.cellHeight + half) return &card;
    }
    return nullptr;
}

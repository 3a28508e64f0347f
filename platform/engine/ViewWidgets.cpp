/*
 * Views that arrange other widgets: scrolling content, a list in it, pages side by side and a
 * simple row. In the views that can be dragged, takesDrag judges the finger's way, dragMoved
 * shifts the content at once, and dragEnded leaves the rest to update. While dragging_ is set,
 * update does nothing, so finger and glide never pull at the same time. Adding an item or a page
 * places its neighbours anew, while the row only appends.
 */
#include <algorithm>
#include <cmath>

#include "engine/Widgets.h"

namespace engine {

namespace {
constexpr float kDragStarts = 12;  // points that a finger may tremble
// A frame of 1/60 s leaves exp(-0.2) of the way, about 0.82. Two such frames leave as much as one
// of 1/30 s, so the glide doesn't depend on the frame rate.
constexpr float kSettle = 12;      // share of the way per second that a view glides
// The speed's decay per second. A view let go at 600 points per second runs on for about 600 / 4 =
// 150.
constexpr float kFriction = 4;

// The part of a way that is left after gliding for that time.
float glide(float frameTime) { return std::exp(-kSettle * frameTime); }
}  // namespace

// --- ScrollView. The content's place is 0 at its beginning and grows towards its end.

bool ScrollView::init() {
    setClips(true);
    setTouchable(true);
    inner_ = Node::create();
    inner_->setCascade(true);
    addChild(inner_);
    scheduleUpdate();
    return true;
}

// The content's present size is passed on as the wanted one, so it grows with the view but doesn't
// shrink with it. The view also returns to its beginning.
void ScrollView::setSize(Size size) {
    Panel::setSize(size);
    setInnerSize(inner_->size());
}

// The content is never smaller than the view. This keeps farthest from going below 0, which the
// clamps in dragMoved and update need.
void ScrollView::setInnerSize(Size size) {
    inner_->setSize({std::max(size.width, this->size().width), std::max(size.height, this->size().height)});
    scrollToTop();
}

void ScrollView::scrollToTop() {
    velocity_ = 0;
    setPlace(0);
}

float ScrollView::farthest() const {
    const bool vertical = direction_ == Direction::Vertical;
    return vertical ? inner_->size().height - size().height : inner_->size().width - size().width;
}

float ScrollView::place() const {
    if (direction_ == Direction::Horizontal) return -inner_->position().x;
    return inner_->position().y - (size().height - inner_->size().height);
}

// The inverse of place. As y points up, a vertical view of 100 with content of 300 has its inner
// node at -200 for place 0 and at 0 for place 200, the farthest.
void ScrollView::setPlace(float place) {
    if (direction_ == Direction::Horizontal) {
        inner_->setPosition(-place, 0);
    } else {
        inner_->setPosition(0, size().height - inner_->size().height + place);
    }
}

bool ScrollView::takesDrag(const Touch& touch) const {
    const Vec2 way = touch.position - touch.start;
    const float along = std::abs(direction_ == Direction::Vertical ? way.y : way.x);
    const float across = std::abs(direction_ == Direction::Vertical ? way.x : way.y);
    // A way of 15 along and 10 across is taken; 15 along and 20 across is not.
    return along > kDragStarts && along >= across;
}

void ScrollView::dragMoved(const Touch& touch) {
    dragging_ = true;
    const Vec2 way = touch.position - touch.previous;
    // The place grows when the finger goes up or to the left, hence the minus for x. Until the
    // finger lifts this is a way per move, not per second.
    velocity_ = direction_ == Direction::Vertical ? way.y : -way.x;
    // With the farthest place at 200, a move of 10 from 198 wants 208 and gets 204.
    const float wanted = place() + velocity_;
    const float inside = std::clamp(wanted, 0.0f, farthest());
    // Beyond its end the content follows half as far.
    setPlace(inside + (wanted - inside) / 2);
}

void ScrollView::dragEnded(const Touch&) {
    dragging_ = false;
    // Counts one move as a sixtieth of a second: a last way of 8 becomes 480 points per second.
    velocity_ *= 60;  // from a frame's way to a second's
}

void ScrollView::update(float frameTime) {
    if (dragging_) return;
    float now = place() + velocity_ * frameTime;
    velocity_ *= std::exp(-kFriction * frameTime);
    const float inside = std::clamp(now, 0.0f, farthest());
    // Past an end the speed is dropped and the content glides back: 20 points too far become about
    // 16.4 after 1/60 s. A glide alone would never quite arrive, so the last half point is
    // skipped.
    if (now != inside) {
        velocity_ = 0;
        now = inside + (now - inside) * glide(frameTime);
        if (std::abs(now - inside) < 0.5f) now = inside;
    }
    setPlace(now);
}

void ScrollView::visit(Renderer& renderer) {
    // The content comes first, so that the bar lies over it.
    Panel::visit(renderer);
    // The test of farthest also keeps the division below from meeting 0.
    if (!visible() || !barVisible_ || direction_ != Direction::Vertical || farthest() <= 0) return;
    // The bar's share of the view is the view's share of the content. A view of 100 with content
    // of 400 has a bar of 25, whose top goes from 100 at the beginning down to 25 at the end.
    const float share = size().height / inner_->size().height;
    const float length = share * size().height;
    const float top = size().height - place() / farthest() * (size().height - length);
    renderer.within(toParent(), [&] {
        // Its ends are round.
        for (const auto& [edge, end] : {std::pair{2.0f, 0.0f}, {1.0f, 1.0f}, {0.0f, 3.0f}})
            renderer.drawRect(
                {{size().width - 11 + edge, top - length + end}, {8 - 2 * edge, length - 2 * end}},
                barColor_);
    });
}

// --- ListView

void ListView::addItem(Widget* item) {
    items_.push_back(item);
    inner()->addChild(item);
    place();
}

void ListView::setGap(float gap) {
    gap_ = gap;
    place();
}

// Setting the inner size scrolls back to the top, so adding an item or changing the gap does too.
void ListView::place() {
    float tall = 0;
    for (const Widget* item : items_)
        tall += item->size().height + gap_;
    setInnerSize({size().width, tall});
    // Read back, because the content may have been enlarged to the view. Items of 30 and 50 with a
    // gap of 10 need 100; in a view of 200 their tops are at 200 and 160.
    float top = inner()->size().height;
    for (Widget* item : items_) {
        item->setAnchor({0.5f, 1});
        item->setPosition(size().width / 2, top);
        top -= item->size().height + gap_;
    }
}

// --- PageView

bool PageView::init() {
    setClips(true);
    setTouchable(true);
    strip_ = Node::create();
    strip_->setCascade(true);
    addChild(strip_);
    scheduleUpdate();
    return true;
}

void PageView::setSize(Size size) {
    Panel::setSize(size);
    placePages();
}

void PageView::addPage(Widget* page) {
    pages_.push_back(page);
    strip_->addChild(page);
    placePages();
}

void PageView::placePages() {
    for (size_t i = 0; i < pages_.size(); ++i) {
        pages_[i]->setAnchor({0, 0});
        pages_[i]->setPosition(static_cast<float>(i) * size().width, 0);
    }
}

// Without pages the answer is 0. The inner max keeps the upper bound from falling to -1, below the
// lower one.
int PageView::nearestPage(int index) const { return std::clamp(index, 0, std::max(pageCount() - 1, 0)); }

// Only sets the goal; update moves the strip there. The callback hears of real changes alone, and
// is copied so that it may replace itself.
void PageView::scrollToPage(int index) {
    const int before = std::exchange(current_, nearestPage(index));
    const auto heard = turned_;
    if (current_ != before && heard) heard(this);
}

// Jumps without a glide and without calling turned_.
void PageView::setCurrentPage(int index) {
    current_ = nearestPage(index);
    strip_->setPosition(-static_cast<float>(current_) * size().width, 0);
}

bool PageView::takesDrag(const Touch& touch) const {
    const Vec2 way = touch.position - touch.start;
    return std::abs(way.x) > kDragStarts && std::abs(way.x) >= std::abs(way.y);
}

void PageView::dragMoved(const Touch& touch) {
    dragging_ = true;
    // Not held at the first or last page; update brings the strip back.
    strip_->setPosition(strip_->position() + Vec2{touch.position.x - touch.previous.x, 0});
}

void PageView::dragEnded(const Touch& touch) {
    dragging_ = false;
    const float way = touch.position.x - touch.start.x;
    // In a view 300 wide without a threshold, 150 points turn the page: a way of -160 leads to the
    // next one. After a shorter way current_ stays, and the strip glides back.
    const float enough = threshold_ > 0 ? threshold_ : size().width / 2;
    if (std::abs(way) >= enough) scrollToPage(current_ + (way < 0 ? 1 : -1));
}

void PageView::update(float frameTime) {
    const float goal = -static_cast<float>(current_) * size().width;
    const float now = strip_->position().x;
    if (dragging_ || now == goal) return;
    const float next = goal + (now - goal) * glide(frameTime);
    // Within a point the strip is put exactly on its goal, so that the comparison above ends the
    // work in later frames.
    const bool arrived = std::abs(next - goal) < 1;
    strip_->setPosition(arrived ? goal : next, 0);
}

// --- HBox

void HBox::add(Widget* item) {
    item->setAnchor({0, 0});
    // Placed by the widths at the time of adding; an item that grows later doesn't push the others
    // on.
    item->setPosition(used_, 0);
    addChild(item);
    used_ += item->size().width;
    setSize({used_, std::max(size().height, item->size().height)});
}

}  // namespace engine

/*
 * Draws the widgets that are made of pictures: image, button, check box, loading bar and slider.
 * Their setters turn names into frames through findPicture and may take the widget's size from the
 * picture; draw then picks among the kept frames by the enabled, pressed or selected state. Most
 * drawing goes through drawStretched, which fills the widget's own size, while the loading bar
 * builds its triangles itself and the slider places its ball by percent.
 */
#include <algorithm>
#include <cmath>

#include "engine/Widgets.h"

namespace engine {

namespace {

// An empty name quietly gives null, which stands for a state without a picture; a name that the
// frame cache doesn't know gives null too but is reported.
SpriteFrame* findPicture(const std::string& name, PictureSource source) {
    if (name.empty()) return nullptr;
    if (source == PictureSource::File) return SpriteFrame::create(TextureCache::instance().load(name));
    SpriteFrame* frame = FrameCache::instance().find(name);
    if (!frame) TextureCache::reportMissing(name);
    return frame;
}

void drawStretched(Renderer& renderer, const Widget& widget, const SpriteFrame& frame, const Rect* slice,
                   BlendMode blend, bool grey) {
    const Rect place{{}, widget.size()};
    if (slice) {
        renderer.drawSliced(frame, place, *slice, blend);
    } else {
        renderer.drawFrame(frame, place, blend, widget.flipX(), widget.flipY(), grey);
    }
}

}  // namespace

// --- ImageView

ImageView* ImageView::create(const std::string& picture, PictureSource source) {
    ImageView* view = create();
    view->setPicture(picture, source);
    return view;
}

// The new frame replaces the old one even when it is null, so after a false result the view draws
// nothing.
bool ImageView::setPicture(const std::string& picture, PictureSource source) {
    setFrame(findPicture(picture, source));
    return frame_ != nullptr;
}

void ImageView::setFrame(SpriteFrame* frame) {
    frame_ = frame;
    // Calls the base method, since the view's own setSize would set sized_ and keep later pictures
    // from changing the size.
    if (frame && !sized_) Widget::setSize(frame->size());
}

void ImageView::setSize(Size size) {
    sized_ = true;
    Widget::setSize(size);
}

void ImageView::setSlice(Rect insets) {
    slice_ = insets;
    sliced_ = true;
}

void ImageView::draw(Renderer& renderer) {
    if (frame_) drawStretched(renderer, *this, *frame_, sliced_ ? &slice_ : nullptr, blend_, grey_);
}

std::string ImageView::description() const {
    return "image " + (frame_ ? frame_->name() : std::string("without picture"));
}

// --- Button

Button::Button() { setTouchable(true); }

Button* Button::create(const std::string& normal, const std::string& pressed, const std::string& disabled,
                       PictureSource source) {
    Button* button = create();
    button->setPictures(normal, pressed, disabled, source);
    return button;
}

void Button::setPictures(const std::string& normal, const std::string& pressed, const std::string& disabled,
                         PictureSource source) {
    frames_[0] = findPicture(normal, source);
    frames_[1] = findPicture(pressed, source);
    frames_[2] = findPicture(disabled, source);
    // As in ImageView, the normal picture sets the size until somebody calls setSize.
    if (frames_[0] && !sized_) Widget::setSize(frames_[0]->size());
    if (title_) title_->setNormalizedPosition({0.5f, 0.5f});
}

void Button::setTitle(std::string_view text) {
    // The label is made for the first text and reused for later ones, so it is added as a child
    // just once.
    if (title_) return title_->setText(text);
    title_ = Label::create(text, "Arial", 30);
    title_->setNormalizedPosition({0.5f, 0.5f});
    addChild(title_);
}

void Button::setTitleColor(Color3 color) {
    if (title_) title_->setColor(color);
}

const std::string& Button::title() const {
    // Static, because the method returns a reference that must outlive the call.
    static const std::string none;
    return title_ ? title_->text() : none;
}

void Button::setSize(Size size) {
    sized_ = true;
    Widget::setSize(size);
}

// While pressed it grows about its middle, whatever its own scale does meanwhile.
void Button::visit(Renderer& renderer) {
    if (!pressed() || zoom_ == 0) return Widget::visit(renderer);
    // The middle is taken in the parent's space, because the zoom is applied outside the button's
    // own transform. The shift keeps that point in place: with zoom_ 0.1 and the middle at x 200,
    // the shift is 200 * (1 - 1.1) = -20, and 200 * 1.1 - 20 is 200 again.
    const Vec2 middle = toParent().apply({size().width / 2, size().height / 2});
    const float grown = 1 + zoom_;
    const Transform zoomed{grown, 0, 0, grown, middle.x * (1 - grown), middle.y * (1 - grown)};
    renderer.within(zoomed, [&] { Widget::visit(renderer); });
}

void Button::draw(Renderer& renderer) {
    const bool off = !enabled();
    SpriteFrame* frame = off ? frames_[2] : pressed() ? frames_[1] : frames_[0];
    // Must be worked out before the fallback below: a disabled button without a picture of its own
    // shows the normal one in grey, while a pressed one without a picture shows it unchanged.
    const bool grey = off && !frame;
    if (!frame) frame = frames_[0];
    if (frame) drawStretched(renderer, *this, *frame, nullptr, kNormalBlend, grey);
}

std::string Button::description() const {
    return std::string(enabled() ? "button " : "disabled button ") +
           (frames_[0] ? frames_[0]->name() : title());
}

// --- CheckBox

void CheckBox::setPictures(const std::vector<std::string>& five, PictureSource source) {
    setTouchable(true);
    // The order is normal, pressed, mark, disabled, disabled mark, as draw reads them. Names
    // beyond the array are ignored, and a shorter list leaves the remaining frames as they were.
    for (size_t i = 0; i < five.size() && i < std::size(frames_); ++i)
        frames_[i] = findPicture(five[i], source);
    if (frames_[0]) setSize(frames_[0]->size());
}

void CheckBox::clicked() {
    // Switches before the callback runs, so the callback is told the new state.
    selected_ = !selected_;
    if (changed_) changed_(this, selected_);
}

void CheckBox::draw(Renderer& renderer) {
    const auto show = [&](SpriteFrame* frame) {
        if (frame) drawStretched(renderer, *this, *frame, nullptr, kNormalBlend, false);
    };
    // The box comes first, so that the mark lies on top of it.
    show(!enabled() ? frames_[3] : pressed() ? frames_[1] : frames_[0]);
    if (selected_) show(enabled() ? frames_[2] : frames_[4]);
}

// --- LoadingBar

LoadingBar* LoadingBar::create(const std::string& picture, PictureSource source) {
    LoadingBar* bar = create();
    bar->setPicture(picture, source);
    return bar;
}

void LoadingBar::setPicture(const std::string& picture, PictureSource source) {
    frame_ = findPicture(picture, source);
    if (frame_) setSize(frame_->size());
}

void LoadingBar::setPercent(float percent) {
    // The check for finite values comes first, as clamp would let a NaN through.
    percent_ = std::isfinite(percent) ? std::clamp(percent, 0.0f, 100.0f) : 0;
}

// The ends of the picture are always seen; what is left out lies between them.
void LoadingBar::draw(Renderer& renderer) {
    if (!frame_ || percent_ <= 0) return;
    const float width = size().width, height = size().height, length = width * percent_ / 100;
    // Each end is half the height long, or half the bar when that is shorter, so the two never
    // overlap. A bar 200 wide and 20 high at 50 percent, growing from the left, has length 100,
    // end 10 and cut 90. It shows 0 to 90 of the picture, then 190 to 200 in the place from 90 to
    // 100.
    const float end = std::min(height, length) / 2, left = direction_ == Direction::Left ? 0 : width - length;
    const float cut = direction_ == Direction::Left ? length - end : left + end;
    const Vec2* corners = frame_->corners();
    const auto piece = [&](float from, float to, float onPicture) {
        // Texture coordinates are stepped along the picture's lower edge, from corner 0 to corner
        // 1, so a frame that lies turned in its texture works as well.
        const Vec2 along = (corners[1] - corners[0]) * (1 / width);
        const Vec2 first = along * onPicture, last = along * (onPicture + to - from);
        const Vertex vertices[] = {{{from, 0}, corners[0] + first, {}},
                                   {{to, 0}, corners[0] + last, {}},
                                   {{to, height}, corners[3] + last, {}},
                                   {{from, height}, corners[3] + first, {}}};
        constexpr uint16_t kQuad[] = {0, 1, 2, 0, 2, 3};
        renderer.drawTriangles(frame_->texture(), kNormalBlend, vertices, kQuad);
    };
    piece(left, cut, 0);
    piece(cut, left + length, width - (left + length - cut));
}

// --- Slider

void Slider::setPictures(const std::string& bar, const std::string& ball, const std::string& ballPressed,
                         const std::string& ballDisabled, PictureSource source) {
    setTouchable(true);
    frames_[0] = findPicture(bar, PictureSource::Frame);
    frames_[1] = findPicture(ball, source);
    frames_[2] = findPicture(ballPressed, source);
    frames_[3] = findPicture(ballDisabled, source);
    if (frames_[0]) setSize(frames_[0]->size());
}

void Slider::setPercent(float percent) { percent_ = std::clamp(percent, 0.0f, 100.0f); }

void Slider::follow(const Touch& touch) {
    // Turns the touch into a share of the width: x 50 on a slider 200 wide gives 25. setPercent
    // holds touches beyond the ends at 0 or 100; the test avoids dividing by a width of 0.
    if (size().width > 0) setPercent(worldToNode(touch.position).x / size().width * 100);
    if (changed_) changed_(this, percent_);
}

void Slider::draw(Renderer& renderer) {
    if (frames_[0]) drawStretched(renderer, *this, *frames_[0], nullptr, kNormalBlend, false);
    const SpriteFrame* ball = !enabled() ? frames_[3] : pressed() ? frames_[2] : frames_[1];
    if (!ball) return;
    const Size ballSize = ball->size();
    // Centres the ball on the percent: at 25 percent of 200, a ball 40 wide starts at 50 - 20 =
    // 30. At 0 and 100 half of it sticks out of the bar.
    const Vec2 place{percent_ / 100 * size().width - ballSize.width / 2,
                     (size().height - ballSize.height) / 2};
    renderer.drawFrame(*ball, {place, ballSize}, kNormalBlend);
}

}  // namespace engine

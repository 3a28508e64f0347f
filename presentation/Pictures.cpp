/*
 * Builds small display nodes and puts them on a parent: number strips, pictures from an address,
 * round photos, labels, particles. addHighText makes its label through addText and then rescales
 * it; addWords and both forms of fitWidth share one shrinking rule. Pictures from an address
 * arrive later through an HTTP answer and a background decode, so the node is returned at once and
 * filled afterwards. The parent's child list takes each finished node, and the returned pointer
 * serves for further changes.
 */
#include "presentation/Pictures.h"

#include <algorithm>
#include <cmath>

#include "engine/Actions.h"
#include "engine/Drawing.h"
#include "engine/Http.h"
#include "engine/Scheduler.h"

using namespace engine;

namespace {

// Gives the part of a frame name that stands for one character. A digit or unlisted letter stands
// for itself, so "x5" asks for PREFIXmultiple.png and then PREFIX5.png.
std::string signName(char character) {
    switch (character) {
        case '$':
            return "dollar";
        case '%':
            return "percent";
        case '+':
            return "plus";
        case '-':
            return "minus";
        case '.':
            return "dot";
        case '/':
            return "slash";
        case ':':
            return "colon";
        case '<':
            return "less";
        case '>':
            return "more";
        case 'x':
            return "multiple";
        default:
            return {character};
    }
}

}  // namespace

KivLabel::KivLabel(std::string prefix) : prefix_(std::move(prefix)) { setCascade(true); }

KivLabel* KivLabel::create(const std::string& prefix) { return make<KivLabel>(prefix); }

void KivLabel::setNumber(int number) {
    if (number >= 0) setString(std::to_string(number));
}

// Rebuilds the whole strip on each call, laying glyphs from left to right. A text that begins or
// ends with a dot leaves no glyphs at all.
void KivLabel::setString(std::string_view text) {
    removeAllChildren();
    if (text.starts_with('.') || text.ends_with('.')) return;
    // The zero gives the height for the whole strip, whichever characters are shown; without that
    // frame the height is 0.
    const SpriteFrame* zero = FrameCache::instance().find(prefix_ + "0.png");
    float width = 0;
    for (const char character : text) {
        Sprite* glyph = Sprite::createWithFrameName(prefix_ + signName(character) + ".png");
        // A character without a picture takes no room: with glyphs 10 wide, "1?2" puts the 2 at 10
        // and ends 20 wide.
        if (!glyph) continue;
        glyph->setAnchor({0, 0});
        glyph->setPosition(width, 0);
        addChild(glyph, 9);
        width += glyph->size().width;
    }
    setSize({width, zero ? zero->size().height : 0});
}

SpriteEx* SpriteEx::createWithUrl(const std::string& url, Size size) {
    auto* sprite = make<SpriteEx>();
    sprite->updateWithUrl(url, size);
    return sprite;
}

// An empty address, a status other than 200 or bytes that do not decode leave the present picture
// as it is. The captured Ptr keeps the sprite alive until the answer is handled, even if its
// parent has dropped it by then.
void SpriteEx::updateWithUrl(const std::string& url, Size size) {
    if (url.empty()) return;
    httpGet(url, [self = Ptr<SpriteEx>(this), size](const HttpAnswer& answer) {
        if (answer.status != 200) return;
        auto image = std::make_shared<Image>();
        // The decoding step and the step after it share one Image through the shared_ptr, since
        // the enclosing callback has returned by the time they run.
        Scheduler::instance().background([image, bytes = answer.body] { *image = decodeImage(bytes); },
                                         [self, image, size] {
                                             if (image->empty()) return;
                                             self->setTexture(Texture2D::create(*image));
                                             // The texture must be set first, because size() has
                                             // to be that of the new picture. Each axis is scaled
                                             // by itself: 100 by 50 shown at 200 by 200 gets
                                             // scales 2 and 4, so the proportions may change.
                                             self->setScale(size.width / self->size().width,
                                                            size.height / self->size().height);
                                         });
    });
}

// The mask is a polygon of 40 corners, 9 degrees apart; for radius 50 the first lies at (50, 0)
// and the eleventh at (0, 50). If the photo never comes, the placeholder simply stays visible.
Node* roundPhoto(const std::string& url, float radius, const std::string& placeholder) {
    constexpr int kCorners = 40;
    Vec2 circle[kCorners];
    for (int i = 0; i < kCorners; ++i) {
        const float angle = 2 * static_cast<float>(M_PI) * static_cast<float>(i) / kCorners;
        circle[i] = {radius * std::cos(angle), radius * std::sin(angle)};
    }
    DrawNode* mask = DrawNode::create();
    mask->drawPolygon(circle, {});
    ClippingNode* photo = ClippingNode::create(mask);
    if (Sprite* sprite = Sprite::createWithFrameName(placeholder)) {
        // Fitted by height alone: a placeholder 200 high with radius 50 is scaled to 0.5.
        sprite->setScale(2 * radius / sprite->size().height);
        photo->addChild(sprite);
    }
    // Order 1 puts the photo above the placeholder, which is never removed.
    photo->addChild(SpriteEx::createWithUrl(url, {2 * radius, 2 * radius}), 1);
    return photo;
}

Label* addHighText(Node& parent, std::string_view text, const std::string& font, Vec2 place, float height,
                   Vec2 anchor) {
    Label* label = addText(parent, text, font, place, 1, anchor);
    label->setScale(height / std::max(1.0f, label->size().height));
    return label;
}

Label* addText(Node& parent, std::string_view text, const std::string& font, Vec2 place, float scale,
               Vec2 anchor, int z) {
    Label* label = Label::createWithBitmapFont(font, text);
    label->setAnchor(anchor);
    label->setPosition(place);
    label->setScale(scale);
    parent.addChild(label, z);
    return label;
}

Label* addWords(Node& parent, std::string_view words, float fontSize, Vec2 place, float room, Vec2 anchor) {
    constexpr float kSmallest = 0.7f;  // what is longer still is cut
    Label* label = Label::create(words, "fonts/arial.ttf", fontSize);
    // The limit is wider than the room by as much as the later shrinking takes back: a room of 140
    // allows 200, and 200 at scale 0.7 is 140 again.
    label->setWidth(room / kSmallest, fontSize);
    label->setAnchor(anchor);
    label->setPosition(place);
    fitWidth(*label, 1, room);
    parent.addChild(label, 1);
    return label;
}

void fitWidth(Node& text, float scale, float room) {
    // With room 200, a text 400 wide gets 0.5, while one 100 wide keeps a scale of 1 although 2
    // would fit. An empty text counts as 1 wide, which keeps the division valid.
    text.setScale(std::min(scale, room / std::max(1.0f, text.size().width)));
}

// Starts from the current scale, so repeated calls can shrink the text but never enlarge it again.
void fitWidth(Node& text, float room) { fitWidth(text, text.scale(), room); }

void countUp(Label& label, double to, float seconds, std::function<std::string(double)> write) {
    label.runAction(act::progress(seconds, [to, write = std::move(write)](Node& text, float share) {
        // With a target of 200, half the time writes 100. The last step passes the target itself,
        // so no rounding of the product can show in the final number.
        static_cast<Label&>(text).setText(write(share < 1 ? to * share : to));
    }));
}

// The two widget types are looked up separately; a name that neither has is passed over silently.
void writeText(Node& layout, const std::string& name, std::string_view text) {
    if (auto* label = layout.findByName<BitmapText>(name)) label->setText(text);
    if (auto* label = layout.findByName<Text>(name)) label->setText(text);
}

Sprite* addPicture(Node& parent, const std::string& frame, Vec2 place, Vec2 anchor, int z) {
    Sprite* picture = Sprite::createWithFrameName(frame);
    if (!picture) return nullptr;
    picture->setAnchor(anchor);
    picture->setPosition(place);
    parent.addChild(picture, z);
    return picture;
}

ImageView* addView(Node& parent, const std::string& frame, Vec2 place, int z) {
    ImageView* view = ImageView::create(frame, PictureSource::Frame);
    view->setPosition(place);
    parent.addChild(view, z);
    return view;
}

ParticleSystem* addSpray(Node& parent, const std::string& name, Vec2 place, int z) {
    ParticleSystem* spray = ParticleSystem::create("particlesystem/" + name + ".plist");
    if (!spray) return nullptr;
    // Set here so that callers need not keep the pointer to clear the spray away.
    spray->setRemoveWhenFinished(true);
    spray->setPosition(place);
    parent.addChild(spray, z);
    return spray;
}

namespace MyTools {
// Only sprites and image views change; other nodes, and null, pass both casts without effect.
void setSpriteToGrey(Node* node) {
    if (auto* sprite = dynamic_cast<Sprite*>(node)) sprite->setGrey(true);
    if (auto* view = dynamic_cast<ImageView*>(node)) view->setGrey(true);
}
}  // namespace MyTools

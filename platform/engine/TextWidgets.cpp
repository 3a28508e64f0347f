/*
 * Text in five forms: three widgets keep a label in their middle, one cuts its letters out of a
 * picture while it draws, and one lines up labels and sprites. Where init makes the label, it has
 * to run before any setter, for the setters use the label untested. Changes of text or font end in
 * a new measuring, so the widget's size follows what it shows. The text fields share one pointer
 * to the field that has the focus.
 */
#include <algorithm>

#include "engine/Widgets.h"

namespace engine {

// --- Text

Text* Text::create(std::string_view text, const std::string& font, float fontSize) {
    Text* widget = create();
    widget->setFont(font, fontSize);
    widget->setText(text);
    return widget;
}

bool Text::init() {
    label_ = Label::create("", "Arial", 30);
    label_->setNormalizedPosition({0.5f, 0.5f});
    addChild(label_);
    return true;
}

void Text::setText(std::string_view text) {
    label_->setText(text);
    fit();
}

void Text::setFont(const std::string& font, float fontSize) {
    label_->setFont(font, fontSize);
    fit();
}

void Text::setAlign(Align align) { label_->setAlign(align); }

// Size{} as the area gives the fixed size up, and the widget follows its label again.
void Text::setSize(Size area) {
    area_ = area;
    label_->setWidth(area.width, area.height);
    fit();
}

// Goes to Widget::setSize past the class's own setSize. That one would store the label's size as
// the area, and later texts would no longer change the widget's size.
void Text::fit() { Widget::setSize(area_ == Size{} ? label_->size() : area_); }

std::string Text::description() const { return "text '" + text() + "'"; }

// --- BitmapText

BitmapText* BitmapText::create(std::string_view text, const std::string& fntFile) {
    BitmapText* widget = create();
    widget->setFont(fntFile);
    widget->setText(text);
    return widget;
}

bool BitmapText::init() {
    label_ = Label::create("", "Arial", 0);
    label_->setNormalizedPosition({0.5f, 0.5f});
    addChild(label_);
    return true;
}

void BitmapText::setText(std::string_view text) {
    label_->setText(text);
    // There is no fixed area here: a new text or font replaces a size that was set before.
    setSize(label_->size());
}

void BitmapText::setFont(const std::string& fntFile) {
    label_->setBitmapFont(fntFile);
    setSize(label_->size());
}

std::string BitmapText::description() const { return "text '" + text() + "'"; }

// --- AtlasText

void AtlasText::setFont(const std::string& picture, Size cellPixels, char first) {
    texture_ = TextureCache::instance().load(picture);
    cell_ = cellPixels;
    first_ = first;
    fit();
}

void AtlasText::setText(std::string_view text) {
    text_ = text;
    fit();
}

// Cells are given in the texture's pixels, the widget's size in design points. With a texture of
// 512 pixels that is 256 points wide the scale is 0.5, so three letters of 20 x 30 pixels need 30
// x 15 points. An empty text has no width but keeps its height.
void AtlasText::fit() {
    if (!texture_) return;
    const float scale = texture_->size().width / static_cast<float>(texture_->pixelWidth());
    setSize({cell_.width * scale * static_cast<float>(text_.size()), cell_.height * scale});
}

void AtlasText::draw(Renderer& renderer) {
    if (!texture_ || text_.empty() || cell_.width <= 0 || cell_.height <= 0) return;
    // Taken from the widget's size, so letters stretch when another size is set after the text.
    const float width = size().width / static_cast<float>(text_.size());
    // At least 1, since the cell number is divided by it below.
    const int columns =
        std::max(static_cast<int>(static_cast<float>(texture_->pixelWidth()) / cell_.width), 1);
    for (size_t i = 0; i < text_.size(); ++i) {
        // Cells count along the rows from first_. With '0' first, cells of 20 x 30 and 5 columns,
        // '7' is cell 7: column 2, row 1, corner (40, 30).
        const int cell = text_[i] - first_;
        // A character before first_ leaves its place blank; the next ones don't move up.
        if (cell < 0) continue;
        const Vec2 corner{static_cast<float>(cell % columns) * cell_.width,
                          static_cast<float>(cell / columns) * cell_.height};
        const Ptr<SpriteFrame> frame = SpriteFrame::create(texture_, Rect{corner, cell_});
        renderer.drawFrame(*frame, {{static_cast<float>(i) * width, 0}, {width, size().height}},
                           kNormalBlend);
    }
}

// --- TextField

namespace {
TextField* focusedField = nullptr;
}

TextField* TextField::create(std::string_view placeholder, const std::string& font, float fontSize) {
    TextField* field = create();
    field->setFont(font, fontSize);
    field->setPlaceholder(placeholder);
    return field;
}

TextField::~TextField() {
    if (focusedField == this) focusedField = nullptr;
    // The listener has no node, so it doesn't end with this one. Left behind, it would call into a
    // field that is gone.
    EventDispatcher::instance().removeTouchListener(anyPress_);
}

bool TextField::init() {
    setTouchable(true);
    label_ = Label::create("", "Arial", 30);
    label_->setNormalizedPosition({0.5f, 0.5f});
    addChild(label_);
    anyPress_ = TouchListener::create();
    // Asked before the nodes because of its priority of -1. It answers false in any case, so the
    // press that takes the focus away still reaches what lies under it.
    anyPress_->began = [this](const Touch& touch) {
        if (focusedField == this && !containsWorld(touch.position)) {
            focusedField = nullptr;
            show();
        }
        return false;
    };
    EventDispatcher::instance().addTouchListener(-1, anyPress_);
    return true;
}

TextField* TextField::focused() { return focusedField; }

void TextField::focus() {
    focusedField = this;
    show();
}

void TextField::setText(std::string_view text) {
    text_ = text;
    show();
}

void TextField::setPlaceholder(std::string_view text) {
    placeholder_ = text;
    show();
}

void TextField::setFont(const std::string& font, float fontSize) {
    label_->setFont(font, fontSize);
    show();
}

// Typing and erasing call changed_; setText alone doesn't.
void TextField::type(std::string_view utf8) {
    setText(text_ + std::string(utf8));
    if (changed_) changed_(this);
}

void TextField::erase() {
    if (text_.empty()) return;
    // Takes off one whole UTF-8 character: first its following bytes, which look like 10xxxxxx,
    // then its leading one. For C3 A9 the loop removes A9 and the line after it C3.
    while (text_.size() > 1 && (text_.back() & 0xc0) == 0x80)
        text_.pop_back();
    text_.pop_back();
    show();
    if (changed_) changed_(this);
}

void TextField::show() {
    const bool isFocused = focusedField == this;
    label_->setText(isFocused ? text_ + "|" : text_.empty() ? placeholder_ : text_);
    label_->setOpacity(text_.empty() && !isFocused ? 150 : 255);
    // Measured with the new text in place. With a room_ of 200 a text of 250 is scaled by 0.8; a
    // room_ of 0 sets no limit.
    const Size needed = label_->size();
    const bool isTooLong = room_ > 0 && needed.width > room_;
    label_->setScale(isTooLong ? room_ / needed.width : 1);
    // The field grows but never shrinks here, so erasing leaves its area for touches as it is.
    setSize(
        {std::max(size().width, isTooLong ? room_ : needed.width), std::max(size().height, needed.height)});
}

// --- RichText

void RichText::addText(std::string_view text, const std::string& font, float fontSize, Color3 color) {
    Label* piece = Label::create(text, font, fontSize);
    piece->setColor(color);
    pieces_.push_back(piece);
    addChild(piece);
    place();
}

void RichText::addPicture(const std::string& picture) {
    Sprite* piece = Sprite::createWithFile(picture);
    // Left out, so that place never meets a null piece.
    if (!piece) return;
    pieces_.push_back(piece);
    addChild(piece);
    place();
}

// A width of 0 turns line breaks off; a height of 0 lets the lines decide.
void RichText::setSize(Size area) {
    area_ = area;
    place();
}

// Line by line from the top; the pieces of a line stand on its foot.
void RichText::place() {
    // Lines are laid downwards from 0 and lifted at the end, when the height is known. With a
    // width of 100, pieces of 60 x 20, 50 x 30 and 40 x 10 make two lines with their feet at -20
    // and -50, which become 30 and 0.
    float x = 0, widest = 0, tall = 0;
    size_t lineStart = 0;
    // A line's foot depends on its tallest piece, so y is set only when the line is complete.
    const auto endLine = [&](size_t end) {
        float line = 0;
        for (size_t i = lineStart; i < end; ++i)
            line = std::max(line, pieces_[i]->size().height);
        tall += line;
        for (; lineStart < end; ++lineStart)
            pieces_[lineStart]->setPosition(pieces_[lineStart]->position().x, -tall);
        x = 0;
    };
    for (size_t i = 0; i < pieces_.size(); ++i) {
        const float width = pieces_[i]->size().width;
        // The first piece of a line stays there even if it is wider than the area.
        if (x > 0 && area_.width > 0 && x + width > area_.width) endLine(i);
        pieces_[i]->setAnchor({0, 0});
        pieces_[i]->setPosition(x, 0);
        x += width;
        widest = std::max(widest, x);
    }
    endLine(pieces_.size());
    // RichText::setSize would call place again, without end.
    Widget::setSize({area_.width > 0 ? area_.width : widest, area_.height > 0 ? area_.height : tall});
    for (Node* piece : pieces_)
        piece->setPosition(piece->position() + Vec2{0, size().height});
}

}  // namespace engine

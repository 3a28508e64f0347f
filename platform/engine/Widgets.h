#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Drawing.h"
#include "engine/Label.h"
#include "engine/Node.h"
#include "engine/Sprite.h"
#include "engine/Touch.h"

namespace engine {

// Where a widget's picture comes from.
enum class PictureSource { File, Frame };

// Something that a drag moves: it takes the touch away from the button under the finger.
class DragTarget {
  public:
    virtual ~DragTarget() = default;
    virtual bool takesDrag(const Touch& touch) const = 0;
    virtual void dragMoved(const Touch& touch) = 0;
    virtual void dragEnded(const Touch& touch) = 0;
};

// Base of everything that can be touched. Opacity and colour are passed on to the children. Two switches: a
// widget that isn't touchable lets touches through; one that isn't enabled takes them, does nothing and looks
// switched off.
class Widget : public Node {
  public:
    Widget();
    static Widget* create() { return make<Widget>(); }

    // Every phase of a touch: began, moved, ended (released inside), cancelled (released outside, or taken
    // over by a drag).
    void onTouch(std::function<void(Widget*, TouchEventType)> heard) { touched_ = std::move(heard); }
    void onClick(std::function<void(Widget*)> heard) { clicked_ = std::move(heard); }
    bool touchable() const { return listener_ != nullptr; }
    void setTouchable(bool touchable);
    bool enabled() const { return enabled_; }
    void setEnabled(bool enabled) { enabled_ = enabled; }
    bool pressed() const { return pressed_; }

    void setFlipX(bool flip) { flipX_ = flip; }
    bool flipX() const { return flipX_; }
    void setFlipY(bool flip) { flipY_ = flip; }
    bool flipY() const { return flipY_; }

    void onExit() override;

  protected:
    virtual void touchBegan(const Touch&) {}
    virtual void touchMoved(const Touch&) {}
    virtual void clicked() {}  // released inside

  private:
    bool isHit(Vec2 place) const;
    bool began(const Touch& touch);
    void moved(const Touch& touch);
    void ended(const Touch& touch);
    void cancelled();
    void tell(TouchEventType type);
    Ptr<TouchListener> listener_;
    std::function<void(Widget*, TouchEventType)> touched_;
    std::function<void(Widget*)> clicked_;
    DragTarget* taker_ = nullptr;
    bool enabled_ = true;
    bool pressed_ = false;
    bool flipX_ = false;
    bool flipY_ = false;
};

// A container, which may have a colour and may hide what sticks out.
class Panel : public Widget {
  public:
    static Panel* create() { return make<Panel>(); }
    static Panel* create(Size size);
    void setFill(Color4 color) { fill_ = color; }
    void setClips(bool clips) { clips_ = clips; }
    bool clips() const { return clips_; }
    void draw(Renderer& renderer) override;
    void visit(Renderer& renderer) override;

  private:
    Color4 fill_{0, 0, 0, 0};
    bool clips_ = false;
};

// A picture from a file or a packed frame; stretched to a size when told one, its borders kept when sliced.
class ImageView : public Widget {
  public:
    static ImageView* create() { return make<ImageView>(); }
    static ImageView* create(const std::string& picture, PictureSource source = PictureSource::File);

    // A missing picture leaves the view empty and logs the name.
    bool setPicture(const std::string& picture, PictureSource source = PictureSource::File);
    void setFrame(SpriteFrame* frame);
    SpriteFrame* frame() const { return frame_; }
    void setSize(Size size) override;
    void setSlice(Rect insets);  // the middle part that stretches, in points from the lower left
    void setBlend(BlendMode blend) { blend_ = blend; }
    void setGrey(bool grey) { grey_ = grey; }
    void draw(Renderer& renderer) override;
    std::string description() const override;

  private:
    Ptr<SpriteFrame> frame_;
    BlendMode blend_ = kNormalBlend;
    Rect slice_;
    bool sliced_ = false;
    bool sized_ = false;
    bool grey_ = false;
};

// Three pictures, a title, and a small zoom while pressed. Without a picture for "disabled" it shows the
// normal one in grey.
class Button : public Widget {
  public:
    Button();
    static Button* create() { return make<Button>(); }
    static Button* create(const std::string& normal, const std::string& pressed = {},
                          const std::string& disabled = {}, PictureSource source = PictureSource::File);

    void setPictures(const std::string& normal, const std::string& pressed, const std::string& disabled,
                     PictureSource source = PictureSource::File);
    SpriteFrame* frame() const { return frames_[0]; }
    void setZoom(float zoom) { zoom_ = zoom; }  // how much it grows while pressed; 0 for none
    void setTitle(std::string_view text);
    void setTitleColor(Color3 color);
    const std::string& title() const;
    void setSize(Size size) override;
    void visit(Renderer& renderer) override;
    void draw(Renderer& renderer) override;
    std::string description() const override;

  private:
    Ptr<SpriteFrame> frames_[3];  // normal, pressed, disabled
    Ptr<Label> title_;
    bool sized_ = false;
    float zoom_ = 0.1f;
};

// A box that is on or off: background, pressed, cross, and both when disabled.
class CheckBox : public Widget {
  public:
    static CheckBox* create() { return make<CheckBox>(); }
    void setPictures(const std::vector<std::string>& five, PictureSource source = PictureSource::File);
    bool selected() const { return selected_; }
    void setSelected(bool selected) { selected_ = selected; }
    void onChange(std::function<void(CheckBox*, bool selected)> heard) { changed_ = std::move(heard); }
    void draw(Renderer& renderer) override;

  protected:
    void clicked() override;

  private:
    Ptr<SpriteFrame> frames_[5];
    std::function<void(CheckBox*, bool)> changed_;
    bool selected_ = false;
};

// Text in a system or TrueType font.
class Text : public Widget {
  public:
    static Text* create() { return make<Text>(); }
    static Text* create(std::string_view text, const std::string& font, float fontSize);
    bool init() override;
    const std::string& text() const { return label_->text(); }
    void setText(std::string_view text);
    void setFont(const std::string& font, float fontSize);
    void setAlign(Align align);
    void setSize(Size area) override;  // stays inside the area; {0, 0} for the text's own size
    std::string description() const override;

  private:
    void fit();
    Ptr<Label> label_;
    Size area_;
};

// Text in a bitmap font.
class BitmapText : public Widget {
  public:
    static BitmapText* create() { return make<BitmapText>(); }
    static BitmapText* create(std::string_view text, const std::string& fntFile);
    bool init() override;
    const std::string& text() const { return label_->text(); }
    void setText(std::string_view text);
    void setFont(const std::string& fntFile);
    std::string description() const override;

  private:
    Ptr<Label> label_;
};

// Digits and signs cut from one picture of equal cells.
class AtlasText : public Widget {
  public:
    static AtlasText* create() { return make<AtlasText>(); }
    void setFont(const std::string& picture, Size cellPixels, char first);
    void setText(std::string_view text);
    const std::string& text() const { return text_; }
    void draw(Renderer& renderer) override;

  private:
    void fit();
    Ptr<Texture2D> texture_;
    Size cell_;
    char first_ = '0';
    std::string text_;
};

// A picture that shows its first so many per cent.
class LoadingBar : public Widget {
  public:
    enum class Direction { Left = 0, Right = 1 };  // the side it grows from
    static LoadingBar* create() { return make<LoadingBar>(); }
    static LoadingBar* create(const std::string& picture, PictureSource source = PictureSource::File);
    void setPicture(const std::string& picture, PictureSource source = PictureSource::File);
    void setDirection(Direction direction) { direction_ = direction; }
    float percent() const { return percent_; }
    void setPercent(float percent);  // kept in 0…100; anything that is no number is 0
    void draw(Renderer& renderer) override;

  private:
    Ptr<SpriteFrame> frame_;
    Direction direction_ = Direction::Left;
    float percent_ = 100;
};

// A knob on a bar.
class Slider : public Widget {
  public:
    static Slider* create() { return make<Slider>(); }
    void setPictures(const std::string& bar, const std::string& ball, const std::string& ballPressed,
                     const std::string& ballDisabled, PictureSource source = PictureSource::File);
    float percent() const { return percent_; }
    void setPercent(float percent);
    void onChange(std::function<void(Slider*, float percent)> heard) { changed_ = std::move(heard); }
    void draw(Renderer& renderer) override;

  protected:
    void touchBegan(const Touch& touch) override { follow(touch); }
    void touchMoved(const Touch& touch) override { follow(touch); }

  private:
    void follow(const Touch& touch);
    Ptr<SpriteFrame> frames_[4];
    std::function<void(Slider*, float)> changed_;
    float percent_ = 0;
};

// A line that the player types, from a tap on it until he presses anywhere else.
class TextField : public Widget {
  public:
    static TextField* create() { return make<TextField>(); }
    static TextField* create(std::string_view placeholder, const std::string& font, float fontSize);
    bool init() override;
    const std::string& text() const { return text_; }
    void setText(std::string_view text);
    void setPlaceholder(std::string_view text);
    void setFont(const std::string& font, float fontSize);
    // A longer text is drawn smaller; without it the field grows.
    void setRoom(float width) { room_ = width; }
    void onChange(std::function<void(TextField*)> heard) { changed_ = std::move(heard); }

    void focus();  // as a tap on it does
    // The window and the driver feed this one, if any.
    static TextField* focused();
    void type(std::string_view utf8);
    void erase();

  protected:
    ~TextField() override;
    void clicked() override { focus(); }

  private:
    void show();
    Ptr<Label> label_;
    std::string text_;
    std::string placeholder_;
    float room_ = 0;
    TouchListener* anyPress_ = nullptr;  // ends the typing
    std::function<void(TextField*)> changed_;
};

// Shows a part of something larger, which a finger moves.
class ScrollView : public Panel, public DragTarget {
  public:
    enum class Direction { Vertical, Horizontal };
    static ScrollView* create() { return make<ScrollView>(); }
    bool init() override;

    void setDirection(Direction direction) { direction_ = direction; }
    void setSize(Size size) override;
    void setInnerSize(Size size);
    Node* inner() const { return inner_; }  // add the content here
    void setBarVisible(bool visible) { barVisible_ = visible; }
    void setBarColor(Color4 color) { barColor_ = color; }
    void scrollToTop();

    void update(float frameTime) override;
    void visit(Renderer& renderer) override;
    bool takesDrag(const Touch& touch) const override;
    void dragMoved(const Touch& touch) override;
    void dragEnded(const Touch& touch) override;

  private:
    float place() const;  // of the content, along the direction
    void setPlace(float place);
    float farthest() const;
    Ptr<Node> inner_;
    Direction direction_ = Direction::Vertical;
    Color4 barColor_{255, 255, 255, 120};
    float velocity_ = 0;
    bool dragging_ = false;
    bool barVisible_ = true;
};

// A scroll view that puts its items one below the other.
class ListView : public ScrollView {
  public:
    static ListView* create() { return make<ListView>(); }
    void addItem(Widget* item);
    const std::vector<Widget*>& items() const { return items_; }
    void setGap(float gap);

  private:
    void place();
    std::vector<Widget*> items_;
    float gap_ = 0;
};

// Pages side by side, one shown at a time.
class PageView : public Panel, public DragTarget {
  public:
    static PageView* create() { return make<PageView>(); }
    bool init() override;

    void setSize(Size size) override;
    void addPage(Widget* page);
    int pageCount() const { return static_cast<int>(pages_.size()); }
    Widget* page(int index) const { return pages_[index]; }
    int currentPage() const { return current_; }
    void scrollToPage(int index);                                 // glides there
    void setCurrentPage(int index);                               // at once
    void setThreshold(float distance) { threshold_ = distance; }  // a shorter drag falls back
    // Heard when the way to another page begins.
    void onTurn(std::function<void(PageView*)> heard) { turned_ = std::move(heard); }

    void update(float frameTime) override;
    bool takesDrag(const Touch& touch) const override;
    void dragMoved(const Touch& touch) override;
    void dragEnded(const Touch& touch) override;

  private:
    void placePages();
    int nearestPage(int index) const;
    Ptr<Node> strip_;
    std::vector<Widget*> pages_;
    int current_ = 0;
    float threshold_ = 0;
    bool dragging_ = false;
    std::function<void(PageView*)> turned_;
};

// Pieces of text and pictures on one line, wrapped at the width.
class RichText : public Widget {
  public:
    static RichText* create() { return make<RichText>(); }
    void addText(std::string_view text, const std::string& font, float fontSize, Color3 color);
    void addPicture(const std::string& picture);
    void setSize(Size area) override;

  private:
    void place();
    std::vector<Node*> pieces_;
    Size area_;
};

// Puts its children side by side.
class HBox : public Panel {
  public:
    static HBox* create() { return make<HBox>(); }
    void add(Widget* item);

  private:
    float used_ = 0;
};

}  // namespace engine

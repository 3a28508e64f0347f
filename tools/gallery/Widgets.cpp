/*
 * Shows the widgets, in part for looking and in part for trying out with a finger or mouse. Each
 * builder makes its widgets, gives them pictures, sizes and content, and hands them to a common
 * helper that sets position and scale and adds them to the cell. Containers are filled before they
 * are handed over. Where a widget has states or directions, a loop builds the same one with
 * different settings, so that the results stand side by side. The captions in the table at the end
 * say what to expect and what to touch.
 */
#include "engine/Widgets.h"

#include "Exhibit.h"

using namespace engine;

namespace {

constexpr Vec2 kMiddle{kCell.width / 2, kCell.height / 2};
constexpr const char* kFont = "fonts/arial.ttf";
constexpr auto kFrame = PictureSource::Frame;

// Gives back the widget under its own type and not as a Node, so that a call such as setEnabled or
// setText can follow directly.
template <class T>
T* place(Node& cell, T* widget, Vec2 position, float scale = 1) {
    widget->setPosition(position);
    widget->setScale(scale);
    cell.addChild(widget);
    return widget;
}

// The text is placed by fractions, so it sits in the middle of a panel of any size. Lists, pages
// and rows use these panels as their items.
Panel* colored(Size size, Color4 color, const std::string& text) {
    Panel* panel = Panel::create(size);
    panel->setFill(color);
    Text* label = Text::create(text, kFont, 24);
    label->setNormalizedPosition({0.5f, 0.5f});
    panel->addChild(label);
    return panel;
}

Button* spin() { return Button::create(kSpin, "game_btn_spin_down.png", "", kFrame); }

void buttons(Node& cell) {
    place(cell, spin(), {80, 130}, 0.45f);
    // Has the same pictures and scale as its neighbour, so the grey look can come only from being
    // switched off.
    place(cell, spin(), {220, 130}, 0.45f)->setEnabled(false);
    Button* titled = Button::create("game_scene_normal_bot_bar_lines_bg.png", "", "", kFrame);
    titled->setTitle("Title");
    titled->setTitleColor({255, 220, 80});
    place(cell, titled, {kMiddle.x, 45}, 0.8f);
}

void checkBoxes(Node& cell) {
    const std::string box = "game_congrats_bonusgame_frame.png", tick = "game_congrats_bonusgame_check.png";
    for (const bool ticked : {false, true}) {
        CheckBox* check = CheckBox::create();
        check->setPictures({box, box, tick, box, tick}, kFrame);
        check->setSelected(ticked);
        place(cell, check, {ticked ? 200.0f : 100.0f, 90});
    }
}

void images(Node& cell) {
    const char* picture = "notice_bg.webp";
    place(cell, ImageView::create(picture), {55, 90}, 0.18f);
    for (const bool sliced : {false, true}) {
        ImageView* view = ImageView::create(picture);
        // The picture's own size must be read before setSize replaces it, because the borders are
        // measured in the unstretched picture.
        const Size size = view->size();
        // Leaves 30 points on each side out of the part that stretches: a picture 400 wide
        // stretches between 30 and 370. Its plain neighbour gets the same size, so that the
        // borders can be compared.
        if (sliced) view->setSlice({{30, 30}, {size.width - 60, size.height - 60}});
        view->setSize({80, 150});
        place(cell, view, {sliced ? 245.0f : 152.0f, 90});
    }
}

void texts(Node& cell) {
    // The first pair fixes the type of them all and makes y an int. The cast below is needed
    // because braces don't allow an int variable to narrow to a float.
    for (const auto& [align, y] : {std::pair{Align::Left, 140}, {Align::Center, 90}, {Align::Right, 40}}) {
        Text* text = Text::create("text\nin two lines", kFont, 17);
        text->setAlign(align);
        place(cell, text, {kMiddle.x, static_cast<float>(y)});
    }
}

void numbers(Node& cell) {
    place(cell, BitmapText::create("$12.50", "slots_white.fnt"), {kMiddle.x, 125}, 0.2f);
    AtlasText* stars = AtlasText::create();
    // The picture is cut into cells of 36 by 36 and '*' stands for the first of them, so three
    // stars in the text show that cell three times.
    stars->setFont("particle_star.png", {36, 36}, '*');
    stars->setText("***");
    place(cell, stars, {kMiddle.x, 45});
}

void bars(Node& cell) {
    for (const auto& [direction, y] :
         {std::pair{LoadingBar::Direction::Left, 130}, {LoadingBar::Direction::Right, 50}}) {
        LoadingBar* bar = LoadingBar::create(kSpin, kFrame);
        bar->setDirection(direction);
        // Both bars are filled alike, so the direction alone decides which end of the button is
        // seen.
        bar->setPercent(30);
        place(cell, bar, {kMiddle.x, static_cast<float>(y)}, 0.6f);
    }
}

void sliders(Node& cell) {
    const char* ball = "game_scene_normal_bot_bar_plus.png";
    Slider* slider = Slider::create();
    slider->setPictures("game_scene_normal_rank_jindutiao.png", ball, ball, ball, kFrame);
    // The knob belongs a quarter of the length away from the right end, which also shows that the
    // percentage isn't counted from the wrong side.
    slider->setPercent(75);
    place(cell, slider, kMiddle, 0.5f);
}

void fields(Node& cell) {
    place(cell, TextField::create("your name", kFont, 30), {kMiddle.x, 125});
    // Has the same placeholder as the field above, which must give way to the text.
    place(cell, TextField::create("your name", kFont, 30), {kMiddle.x, 55})->setText("Winnie");
}

void scrolling(Node& cell) {
    ScrollView* view = ScrollView::create();
    view->setSize({200, 150});
    // The content is 250 points higher than the window, and that is how far it can be dragged.
    view->setInnerSize({200, 400});
    for (int i = 0; i < 5; ++i)
        put(*view->inner(), kCoin, {100, 360 - 80 * static_cast<float>(i)}, 0.4f);
    place(cell, view, kMiddle);
}

void listing(Node& cell) {
    ListView* list = ListView::create();
    list->setSize({200, 150});
    // Five items of 40 with four gaps of 6 take 224 points, more than the 150 of the list, so it
    // has something to scroll.
    list->setGap(6);
    for (const char* item : {"first", "second", "third", "fourth", "fifth"})
        list->addItem(colored({200, 40}, {80, 90, 160, 255}, item));
    place(cell, list, kMiddle);
}

void paging(Node& cell) {
    PageView* pages = PageView::create();
    pages->setSize({200, 150});
    for (const char* page : {"one", "two", "three"})
        pages->addPage(colored({200, 150}, {160, 80, 90, 255}, page));
    // Pages count from 0, so 1 is the second. They are added first, so the page exists when it is
    // chosen.
    pages->setCurrentPage(1);
    place(cell, pages, kMiddle);
}

void richText(Node& cell) {
    RichText* text = RichText::create();
    // The pieces together are wider than 240, so the line has to break between or inside them.
    text->setSize({240, 130});
    text->addText("Winnie ", kFont, 26, {255, 220, 80});
    text->addText("won 3 ", kFont, 26, {255, 255, 255});
    text->addPicture("particle_coin.png");
    text->addText("on the farm", kFont, 26, {140, 255, 140});
    place(cell, text, kMiddle);
}

void sideBySide(Node& cell) {
    HBox* box = HBox::create();
    // The pair type is spelled out because its parts are given in bare braces, from which it
    // couldn't be deduced.
    for (const auto& [size, fill] : {std::pair<Size, Color4>{{40, 60}, {80, 150, 255, 255}},
                                     {{70, 60}, {255, 200, 40, 255}},
                                     {{100, 60}, {230, 60, 60, 255}}})
        box->add(colored(size, fill, ""));
    // No positions are given to the panels; the box lines them up by their widths, 40 + 70 + 100 =
    // 210, which fits the cell.
    place(cell, box, kMiddle);
}

void containers(Node& cell) {
    for (const bool clips : {false, true}) {
        Panel* panel = colored({90, 90}, {90, 90, 160, 255}, "");
        panel->setClips(clips);
        // A coin in the middle would fit either way. At 70, 70 in a panel of 90 by 90 it crosses
        // the upper and right edge, where clipping makes a difference.
        put(*panel, kCoin, {70, 70}, 0.5f);
        place(cell, panel, {clips ? 220.0f : 75.0f, 85});
    }
}

constexpr Exhibit kExhibits[] = {
    {"Buttons: on, off (grey), with a title. Press them: they grow", buttons},
    {"Check boxes, clear and ticked: tap them", checkBoxes},
    {"A picture, stretched, and stretched with its borders kept", images},
    {"Two lines: left, centred, right", texts},
    {"A number in a bitmap font; three cells of one picture", numbers},
    {"30 % from the left, 30 % from the right", bars},
    {"Slider at three quarters", sliders},
    {"A field that waits for a name, and one with it", fields},
    {"Drag the coins: they glide, and bounce at the end", scrolling},
    {"A list, its first item on top", listing},
    {"The second of three pages: turn them", paging},
    {"Colours and a picture in one text, wrapped", richText},
    {"Side by side, each as wide as it is", sideBySide},
    {"A container lets its child stick out, or cuts it off", containers},
};

}  // namespace

// Hands out a view of the table without a copy; its order is the order of the exhibits.
std::span<const Exhibit> widgetExhibits() { return kExhibits; }

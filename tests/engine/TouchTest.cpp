/*
 * Checks how touches, keys and custom events find their listeners, and how buttons, page views and
 * other widgets respond. Several tests put nodes on a Stage, send touches to the dispatcher and
 * compare a diary that the callbacks write, so that one comparison covers who was called, with
 * what and in which order. Pages that glide need frames to run before their places are read.
 */
#include "engine/Touch.h"

#include <gtest/gtest.h>

#include "Stage.h"
#include "engine/Widgets.h"

using namespace engine;

namespace {

// Each touch adds the name and the number of its type, each click the name and an exclamation
// mark: a tap on "b" writes "b0 b2 b! ". The diary is held by reference, the name by copy.
Button* buttonAt(Vec2 place, std::string& diary, const std::string& name) {
    Button* button = Button::create();
    button->setSize({100, 100});
    button->setPosition(place);
    button->onTouch([&diary, name](Widget*, TouchEventType type) {
        diary += name + std::to_string(static_cast<int>(type)) + ' ';
    });
    button->onClick([&diary, name](Widget*) { diary += name + "! "; });
    return button;
}

// Moves in ten equal steps, the last of which lands on the end point itself: from x 500 to 300
// they are 20 each. No frame runs in between.
void drag(Vec2 from, Vec2 to) {
    auto& dispatcher = EventDispatcher::instance();
    dispatcher.touch(TouchEventType::BEGAN, from);
    for (int i = 1; i <= 10; ++i) {
        dispatcher.touch(TouchEventType::MOVED, from + (to - from) * (static_cast<float>(i) / 10));
    }
    dispatcher.touch(TouchEventType::ENDED, to);
}

}  // namespace

// The window lies above the other layer because of its higher z order, and it swallows what it
// claims. The button covers only 100 by 100 around its place, so the tap at 10, 10 misses it and
// gets to the window's listener.
TEST(Touch, ReachesTheTopmostFirstAndSwallowingEndsIt) {
    Stage stage;
    std::string diary;
    const auto listen = [&](Node& node, const char* name, bool claims, bool swallows) {
        TouchListener* listener = TouchListener::create();
        listener->began = [&diary, name, claims](const Touch&) {
            diary += name;
            return claims;
        };
        listener->swallow = swallows;
        EventDispatcher::instance().addTouchListener(node, listener);
    };
    Layer* below = Layer::create();
    Layer* window = Layer::create();
    stage.scene->addChild(below, 1);
    stage.scene->addChild(window, 2);
    listen(*below, "below ", true, false);
    listen(*window, "window ", true, true);
    window->addChild(buttonAt({500, 500}, diary, "button"));

    stage.tap({500, 500});
    EXPECT_EQ(diary, "button0 button2 button! ");  // a window's own buttons come before its listener
    diary.clear();
    stage.tap({10, 10});
    EXPECT_EQ(diary, "window ");
    diary.clear();
    // A hidden window takes no touches, and neither does the button in it, so the layer below
    // hears the tap that the button took before.
    window->setVisible(false);
    stage.tap({500, 500});
    EXPECT_EQ(diary, "below ");
}

TEST(Touch, FixedPrioritiesStandRoundTheNodes) {
    Stage stage;
    std::string diary;
    // Listeners with a fixed priority belong to no node that could take them along when it goes.
    // They are kept here so that the end of the test can remove each one from the shared
    // dispatcher.
    std::vector<Ptr<TouchListener>> listeners;
    const auto listener = [&](int name) {
        listeners.emplace_back(TouchListener::create());
        listeners.back()->began = [&diary, name](const Touch&) {
            diary += std::to_string(name) + ' ';
            // Claims nothing, so the touch goes on to the next listener and all five are heard.
            return false;
        };
        return listeners.back().get();
    };
    auto& dispatcher = EventDispatcher::instance();
    // Added from the highest to the lowest, the reverse of the expected order, so the result can't
    // come from the order of adding. Negative priorities come before the scene's own listener,
    // which stands for 0 here, and positive ones after it.
    for (const int priority : {2, 1, -1, -2})
        dispatcher.addTouchListener(priority, listener(priority));
    dispatcher.addTouchListener(*stage.scene, listener(0));
    stage.tap({10, 10});
    EXPECT_EQ(diary, "-2 -1 0 1 2 ");
    for (const auto& each : listeners)
        dispatcher.removeTouchListener(each);
}

// The first listener removes the second while the event is on its way to both. The addresses of
// the counters serve as the owners by which listeners are removed.
TEST(Events, WhoIsRemovedMeanwhileHearsNothing) {
    auto& dispatcher = EventDispatcher::instance();
    int first = 0, second = 0;
    dispatcher.addCustomListener(&first, "news", [&](EventCustom*) {
        ++first;
        dispatcher.removeCustomListeners(&second);
    });
    dispatcher.addCustomListener(&second, "news", [&](EventCustom*) { ++second; });
    dispatcher.dispatchCustom("news");
    // The callback refers to variables of this test, so it must leave the shared dispatcher before
    // they go.
    dispatcher.removeCustomListeners(&first);
    EXPECT_EQ(first, 1);
    EXPECT_EQ(second, 0);
}

TEST(Touch, AButtonSaysHowItWasReleased) {
    Stage stage;
    std::string diary;
    Button* button = buttonAt({500, 500}, diary, "b");
    button->setOpacity(0);  // transparent ones are touched all the same
    stage.scene->addChild(button);
    drag({500, 500}, {900, 900});
    // Only the last entry counts, since the moves write before it. A release outside the button is
    // told as 3, canceled, and not as 2, ended.
    EXPECT_EQ(diary.substr(diary.size() - 3), "b3 ");
    diary.clear();
    // Either switch alone must silence the button, so each is tried with the other one on.
    button->setEnabled(false);
    stage.tap({500, 500});
    button->setEnabled(true);
    button->setTouchable(false);
    stage.tap({500, 500});
    EXPECT_EQ(diary, "");
}

TEST(Touch, ADragTakesTheTouchFromTheButtonUnderIt) {
    Stage stage;
    std::string diary;
    PageView* pages = PageView::create();
    pages->setAnchor({0, 0});
    pages->setSize({1000, 500});
    // A drag must go further than this to turn the page: 200 to the left stays on page 0, 300 goes
    // on to page 1.
    pages->setThreshold(230);
    for (int i = 0; i < 3; ++i) {
        Panel* page = Panel::create({1000, 500});
        page->addChild(buttonAt({500, 250}, diary, "p" + std::to_string(i) + " "));
        pages->addPage(page);
    }
    stage.scene->addChild(pages);

    drag({500, 250}, {300, 250});  // too short
    // The view took the touch over, so the button hears a cancel and no click.
    EXPECT_EQ(diary.substr(diary.size() - 5), "p0 3 ");
    EXPECT_EQ(pages->currentPage(), 0);
    int turned = 0;
    pages->onTurn([&](PageView*) { ++turned; });
    drag({500, 250}, {200, 250});
    EXPECT_EQ(pages->currentPage(), 1);
    // The current page changes at the release, before any frame; the pages need this second to
    // glide into place. The tap after it goes to the same point as the first drag and now meets
    // the button of page 1.
    stage.run(60, 1.0f / 60);
    EXPECT_EQ(turned, 1);
    diary.clear();
    stage.tap({500, 250});
    EXPECT_EQ(diary, "p1 0 p1 2 p1 ! ");
}

TEST(Touch, AViewGlidesOnWhenItsDragBreaksOff) {
    Stage stage;
    PageView* pages = PageView::create();
    pages->setAnchor({0, 0});
    pages->setSize({1000, 500});
    for (int i = 0; i < 3; ++i)
        pages->addPage(Panel::create({1000, 500}));
    std::string diary;
    Button* button = buttonAt({500, 250}, diary, "b");
    pages->page(0)->addChild(button);
    stage.scene->addChild(pages);

    auto& dispatcher = EventDispatcher::instance();
    const auto beginDrag = [&dispatcher] {
        dispatcher.touch(TouchEventType::BEGAN, {500, 250});
        dispatcher.touch(TouchEventType::MOVED, {400, 250});
    };
    beginDrag();
    // Leaves the pages 100 to the left with no proper end of the drag; within a second the first
    // must be back at the origin.
    dispatcher.touch(TouchEventType::CANCELED, {});
    stage.run(60, 1.0f / 60);
    EXPECT_EQ(pages->page(0)->worldPosition(), (Vec2{0, 0}));
    beginDrag();
    // The touched button goes in the middle of the drag. The end of the touch comes later, and the
    // view must still be able to scroll to another page.
    button->removeFromParent();
    stage.run(1);
    dispatcher.touch(TouchEventType::ENDED, {400, 250});
    pages->scrollToPage(2);
    stage.run(60, 1.0f / 60);
    EXPECT_EQ(pages->page(2)->worldPosition(), (Vec2{0, 0}));
}

TEST(Touch, TheBackKeyReachesWhoIsOnStage) {
    Stage stage;
    int heard = 0;
    Layer* layer = Layer::create();
    // Holds the layer while it has no parent, as the first key is released before it is added to
    // the scene.
    Ptr<Layer> keep = layer;
    EventDispatcher::instance().addKeyListener(*layer, [&](Key key) {
        heard += static_cast<int>(key);
        return false;
    });
    EventDispatcher::instance().keyReleased(Key::Back);
    EXPECT_EQ(heard, 0);
    stage.scene->addChild(layer);
    EventDispatcher::instance().keyReleased(Key::Back);
    // The back key has the number 6 and the sum stays 6 to the end: it would be 12 had the layer
    // heard the key again under the window.
    EXPECT_EQ(heard, 6);

    Layer* window = Layer::create();
    EventDispatcher::instance().addKeyListener(*window, [](Key) { return true; });
    stage.scene->addChild(window);
    EventDispatcher::instance().keyReleased(Key::Back);
    EXPECT_EQ(heard, 6) << "the window above keeps the key";
}

TEST(Widgets, ShowAndKeepTheirState) {
    Stage stage;
    LoadingBar* bar = LoadingBar::create();
    // Values are held between 0 and 100. The last one is not a number, compares false with
    // everything and must become 0.
    for (const auto& [given, kept] : {std::pair{150.0f, 100.0f}, {-3.0f, 0.0f}, {0.0f / 0.0f, 0.0f}}) {
        bar->setPercent(given);
        EXPECT_EQ(bar->percent(), kept);
    }
    Widget* widget = Widget::create();
    widget->setOpacity(0);
    Node* child = Node::create();
    widget->addChild(child);
    EXPECT_EQ(child->opacity(), 255);  // its own, not what is seen
}

TEST(Widgets, RichTextHoldsItsPiecesInItsBox) {
    RichText* text = RichText::create();
    for (const char* piece : {"one ", "two ", "three"})
        text->addText(piece, "Arial", 30, {});
    // All three pieces stand on one line here, so this is the size to measure the wrapped text by.
    const Size line = text->size();
    EXPECT_EQ(text->children().front()->position().y, 0);
    // At 0.7 of the width the last piece moves to a second line. As y grows upwards, the first
    // piece then stands one line height up and the last at 0, 0.
    text->setSize({line.width * 0.7f, 0});  // wraps once and is as high as it needs
    EXPECT_EQ(text->size().height, 2 * line.height);
    EXPECT_EQ(text->children().front()->position().y, line.height);
    EXPECT_EQ(text->children().back()->position(), (Vec2{0, 0}));
}

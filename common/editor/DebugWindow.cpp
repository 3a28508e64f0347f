/*
 * Lays the layout editor over the running scene and turns touches into edits. began() settles what
 * the finger holds, either one of the editor's own panels or a part of another window; moved()
 * drags it, and ended() tells a drag from a tap. Changes to other windows go through edits_, which
 * the buttons bound in bindUICallback also work on. DebugManager keeps no flag: the editor is on
 * while the running scene has a child of its name.
 */
#include "common/editor/DebugWindow.h"

#include "common/editor/DebugDot.h"
#include "engine/Director.h"
#include "engine/Files.h"

namespace Common {

using namespace engine;

namespace {

constexpr char kName[] = "DebugWindow";
constexpr char kPanelX[] = "Common_MainBG_X", kPanelY[] = "Common_MainBG_Y";
constexpr Color4 kGrey{128, 128, 128, 166};
constexpr int kAboveWindows = 9'000;  // but not above the news of a lost connection
constexpr int kAboveLayer = 999;

// The root row of a panel; the rows made by key() name it as their parent.
constexpr LayoutRow panel(const char* name, Size size) {
    return {.node = name, .type = UI_LAYOUT, .anchor = {0, 0}, .z = kAboveLayer, .size = size};
}

// A text that works as a button. Its place is a fraction of the parent: {0.2, 0.3} in a panel of
// 500 by 300 is (100, 90). The callback has to be spelled as in bindUICallback, which is where it
// gets its action.
constexpr LayoutRow key(const char* name, const char* parent, Vec2 place, const char* title,
                        const char* callback) {
    return {.node = name,
            .parent = parent,
            .type = UI_TEXT,
            .layout = LAYOUT_FRACTION,
            .pos = place,
            .z = kAboveLayer,
            .params = {title, "fonts/DroidSansFallback.ttf", "40"},
            .callback = callback};
}

constexpr LayoutRow kMainPanel[] = {
    panel("MainBG", {500, 300}),
    key("commom_ui_save", "MainBG", {0.2f, 0.3f}, "保存", "UIWindow_Save_Config_Event"),
    key("commom_ui_reset", "MainBG", {0.5f, 0.3f}, "重置", "UIWindow_Reset_Config_Event"),
    key("commom_ui_exit", "MainBG", {0.8f, 0.3f}, "退出", "UIWindow_Exit_Debug_Event"),
    key("commom_ui_layout", "MainBG", {0.8f, 0.75f}, "布局", "UIWindow_Layout_Debug_Event"),
};
constexpr LayoutRow kLayoutPanel[] = {
    panel("LayoutBG", {500, 500}),
    key("commom_ui_ch", "LayoutBG", {0.25f, 0.25f}, "水平居中", "UIWindow_CH_Config_Event"),
    key("commom_ui_cv", "LayoutBG", {0.75f, 0.25f}, "垂直居中", "UIWindow_CV_Config_Event"),
    key("commom_ui_ea", "LayoutBG", {0.25f, 0.75f}, "等高", "UIWindow_EA_Debug_Event"),
    key("commom_ui_ew", "LayoutBG", {0.75f, 0.75f}, "等宽", "UIWindow_EW_Debug_Event"),
};

}  // namespace

bool DebugWindow::initUI() {
    // enterUIDebug and exitUIDebug find the window by this name; without it a second editor could
    // be added and none removed.
    setName(kName);
    TouchListener* listener = TouchListener::create();
    listener->swallow = true;
    // Claims the touch wherever it falls, so that together with `swallow` it doesn't go on to the
    // windows below.
    listener->began = [this](const Touch& touch) {
        began(touch);
        return true;
    };
    listener->moved = [this](const Touch& touch) { moved(touch); };
    listener->ended = [this](const Touch&) { ended(); };
    EventDispatcher::instance().addTouchListener(*this, listener);

    const auto& settings = UserDefaults::instance();
    // The place that ended() stored when a panel was last released.
    buildLayout(kMainPanel)->setPosition(settings.getFloat(kPanelX), settings.getFloat(kPanelY));
    Widget* ofSelected = buildLayout(kLayoutPanel);
    ofSelected->setAnchor({0.5f, 0.5f});
    ofSelected->setNormalizedPosition({0.8f, 0.8f});
    // Stays hidden until the layout button toggles it, and began() passes over it while it is
    // hidden.
    ofSelected->setVisible(false);
    for (const char* name : {"MainBG", "LayoutBG"})
        widget<Panel>(name)->setFill(kGrey);

    DebugDot* dot = DebugDot::create();
    dot->setPosition(100, size().height / 2);
    addChild(dot, kAboveLayer);
    return true;
}

bool DebugWindow::bindUICallback() {
    onReleased("UIWindow_Save_Config_Event", [this] { edits_.save(); });
    onReleased("UIWindow_Reset_Config_Event", [this] { edits_.reset(); });
    onReleased("UIWindow_Exit_Debug_Event", DebugManager::exitUIDebug);
    onReleased("UIWindow_Layout_Debug_Event", [] {
        Widget* ofSelected = widget("LayoutBG");
        ofSelected->setVisible(!ofSelected->visible());
    });
    onReleased("UIWindow_CH_Config_Event", [this] { edits_.centerSelected({1, 0}); });
    onReleased("UIWindow_CV_Config_Event", [this] { edits_.centerSelected({0, 1}); });
    onReleased("UIWindow_EA_Debug_Event", [this] { edits_.equalizeSelected(false); });
    onReleased("UIWindow_EW_Debug_Event", [this] { edits_.equalizeSelected(true); });
    return true;
}

void DebugWindow::onExit() {
    // Gives the marked parts their own colours back, as they outlive the editor. Moves that
    // weren't saved stay on the widgets.
    edits_.clearSelectWidget();
    UIWindow::onExit();
}

void DebugWindow::began(const Touch& touch) {
    isDrag_ = false;
    panel_ = nullptr;
    // Where both panels lie under the finger, the later name wins, so LayoutBG goes before MainBG.
    for (const char* name : {"MainBG", "LayoutBG"}) {
        Widget* own = widget(name);
        if (own->visible() && own->containsWorld(touch.position)) panel_ = own;
    }
    // Just one of panel_ and part_ is set, so a drag on a panel can't also move a part beneath it.
    part_ = panel_ ? LayoutPart{} : LayoutManager::partAt(touch.position);
}

void DebugWindow::moved(const Touch& touch) {
    isDrag_ = true;
    if (panel_) panel_->setPosition(panel_->position() + touch.position - touch.previous);
    const Node* room = part_.widget ? part_.widget->parent() : nullptr;  // its window may close meanwhile
    // Both points are converted before they are subtracted, because the position counts in the
    // parent's units. In a parent scaled to 0.5, a finger that goes 10 moves the part by 20.
    if (room) edits_.move(part_, room->worldToNode(touch.position) - room->worldToNode(touch.previous));
}

void DebugWindow::ended() {
    if (part_.widget && isDrag_) sendMessage(LOCAL_LAYOUT_CHANGED);
    // A tap toggles the mark: selectWidget refuses a part that is marked already, and then the
    // mark is taken off.
    if (part_.widget && !isDrag_ && !edits_.selectWidget(part_)) edits_.unselectWidget(part_);
    if (!panel_) return;
    // Stored on release and not at each move. It is the place of MainBG whichever panel was held.
    const Vec2 place = widget("MainBG")->position();
    UserDefaults::instance().setDouble(kPanelX, place.x);
    UserDefaults::instance().setDouble(kPanelY, place.y);
}

void DebugManager::enterUIDebug() {
    Scene* scene = Director::instance().runningScene();
    // A second call adds nothing while an editor is in the scene.
    if (scene && !getDebugMode()) scene->addChild(make<DebugWindow>(), kAboveWindows);
}

void DebugManager::exitUIDebug() {
    if (Scene* scene = Director::instance().runningScene()) scene->removeChildByName(kName);
}

bool DebugManager::getDebugMode() {
    const Scene* scene = Director::instance().runningScene();
    return scene && scene->childByName(kName);
}

}  // namespace Common

/*
 * Runs the life of a window: init() builds it, onEnter() binds its callbacks, and onExit()
 * withdraws callbacks, widgets and messages. Layout tables become widgets through produceUI(),
 * with the window as owner, which is what makes the later withdrawal possible.
 */
#include "common/UIWindow.h"

#include <algorithm>

#include "common/LayoutConfigManager.h"
#include "common/Logger.h"
#include "common/UIFactory.h"

namespace Common {

namespace {

const s_LayoutInfo* find(const s_LayoutInfo& tree, const s_LayoutInfo& wanted) {
    // Only a registered node counts, since others can't be reached by name.
    if (tree.node_name == wanted.node_name && tree.node_type == wanted.node_type && tree.auto_reg)
        return &tree;
    for (const auto& child : tree.node_child) {
        if (const s_LayoutInfo* found = find(*child, wanted)) return found;
    }
    return nullptr;
}

bool holdsAll(const s_LayoutInfo& tree, const s_LayoutInfo& wanted) {
    // Each wanted node is searched for in the whole stored tree, so a stored layout may move
    // widgets to other parents but not drop them.
    return find(tree, wanted) &&
           std::ranges::all_of(wanted.node_child, [&](const auto& child) { return holdsAll(tree, *child); });
}

}  // namespace

UIWindow::UIWindow(std::string name) : windowName_(std::move(name)) {}

// Not every window that was built comes to the stage.
UIWindow::~UIWindow() { UIManger::getInstance()->unregWidgetByGourp(this); }

// Each step runs only if the one before succeeded.
bool UIWindow::init() { return Layer::init() && initUI() && initMsg(); }

void UIWindow::onEnter() {
    Layer::onEnter();
    bindUICallback();
}

void UIWindow::onExit() {
    Layer::onExit();
    CallbackManger::getInstance()->unbindAll(this);
    UIManger::getInstance()->unregWidgetByGourp(this);
    unregClient();
}

void UIWindow::close() {
    // Leaving the parent may release the last reference, and closed_ is still needed after it.
    const engine::Ptr<UIWindow> kept = this;
    removeFromParent();
    if (closed_) closed_();
}

engine::Widget* UIWindow::buildLayout(std::span<const LayoutRow> rows, const std::string& prefix) {
    auto tree = layoutTree(windowName_, rows, prefix);
    // Only the first table can be replaced by the stored layout; later ones are built from their
    // rows.
    if (!layout_) layout_ = tree = storedOr(tree);
    engine::Widget* root = tree ? produceUI(*tree, nullptr, this) : nullptr;
    addChild(root);
    return root;
}

std::shared_ptr<s_LayoutInfo> UIWindow::storedOr(const std::shared_ptr<s_LayoutInfo>& table) const {
    const auto stored = LayoutConfigManager::loadLayoutConfig(windowName_);
    // Without a table there is nothing to check the stored layout against, so the result is null
    // even if a stored one exists.
    if (!stored || !table) return table;
    if (holdsAll(*stored, *table)) return stored;  // the window asks for its widgets by name
    Logger::log_error("UIWindow::buildLayout: the stored %s lacks widgets", windowName_.c_str());
    return table;
}

void UIWindow::bindTouchCallback(const std::string& name, TouchCallback callback) {
    // The window itself is the owner, so unbindAll() in onExit() finds the binding.
    CallbackManger::getInstance()->bindCallback(name, this, std::move(callback));
}

void UIWindow::unbindTouchCallback(const std::string& name) {
    CallbackManger::getInstance()->unbindCallback(name, this);
}

void UIWindow::onReleased(const std::string& name, std::function<void()> action) {
    bindTouchCallback(name, [action = std::move(action)](engine::Widget*, engine::TouchEventType type) {
        if (type == engine::TouchEventType::ENDED) action();
    });
}

}  // namespace Common

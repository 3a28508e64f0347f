#include "common/UIWindow.h"

#include "common/LayoutConfigManager.h"
#include "common/UIFactory.h"
#include "common/UIManger.h"

namespace Common {

UIWindow::UIWindow(std::string name) : windowName_(std::move(name)) {}

// Not every window that was built comes to the stage.
UIWindow::~UIWindow() { UIManger::getInstance()->unregWidgetByGourp(this); }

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
    const engine::Ptr<UIWindow> kept = this;
    removeFromParent();
    if (closed_) closed_();
}

engine::Widget* UIWindow::buildLayout(std::span<const LayoutRow> rows, const std::string& prefix) {
    auto tree = LayoutConfigManager::loadLayoutConfig(windowName_);
    if (!tree) tree = layoutTree(windowName_, rows, prefix);
    engine::Widget* root = tree ? produceUI(*tree, nullptr, this) : nullptr;
    addChild(root);
    return root;
}

void UIWindow::bindTouchCallback(const std::string& name, TouchCallback callback) {
    CallbackManger::getInstance()->bindCallback(name, this, std::move(callback));
}

void UIWindow::onReleased(const std::string& name, std::function<void()> action) {
    bindTouchCallback(name, [action = std::move(action)](engine::Widget*, engine::TouchEventType type) {
        if (type == engine::TouchEventType::ENDED) action();
    });
}

}  // namespace Common

#include "presentation/DialogManager.h"

#include <algorithm>

#include "common/DataPool.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Layer.h"
#include "engine/Touch.h"
#include "net/Promotions.h"
#include "presentation/WindowDirectory.h"

using engine::UserDefaults;

namespace {

constexpr const char* kDialogName = "DialogManager_dialog";
constexpr const char* kLayerName = "DialogManager_layer";
constexpr int kAnswersTap = 1000;  // what a tap has opened lies here or higher
constexpr float kLeadsOn = 0.25f;  // seconds in which one question may lead to the next

bool hasAnswerToTap(const engine::Scene& scene) {
    return std::ranges::any_of(scene.children(),
                               [](const auto& child) { return child->zOrder() >= kAnswersTap; });
}

void keepSetting(const char* key, bool value) {
    UserDefaults::instance().setBool(key, value);
    UserDefaults::instance().flush();
}

}  // namespace

DialogManager::DialogManager()
    : dialogShow_(UserDefaults::instance().getBool("DialogShow", true)),
      layerShow_(UserDefaults::instance().getBool("LayerShow", true)) {}

bool DialogManager::push_Back(Common::UIWindow* window, DIALOG_SHOW_GROUP group, int tag) {
    if (!window) return false;
    window->setTag(tag);
    if (group == GROUP_FORCED) {
        forceDialogArry_.push_back({window, group});
        return true;
    }
    if (group == GROUP_NOTICE) {
        if (layerShow_) layerArry_.push_back({window, group});
        return layerShow_;
    }
    if (!dialogShow_) return false;
    const auto place = std::find_if(dialogArry_.begin(), dialogArry_.end(),
                                    [&](const auto& waiting) { return waiting.window->tag() < tag; });
    dialogArry_.insert(place, {window, group});
    return true;
}

bool DialogManager::has(const std::string& windowName) const {
    const auto isIt = [&](const engine::Node* node) {
        const auto* window = dynamic_cast<const Common::UIWindow*>(node);
        return window && window->windowName() == windowName;
    };
    const auto waitsIn = [&](const std::vector<Waiting>& queue) {
        return std::any_of(queue.begin(), queue.end(),
                           [&](const Waiting& waiting) { return isIt(waiting.window); });
    };
    const engine::Scene* scene = engine::Director::instance().runningScene();
    return waitsIn(dialogArry_) || waitsIn(forceDialogArry_) ||
           (scene && std::any_of(scene->children().begin(), scene->children().end(), isIt));
}

// Notices don't slide in over a dialog, nor between two questions, nor just before one that would hide them.
bool DialogManager::isFree(DIALOG_SHOW_GROUP group) const {
    const engine::Scene* scene = engine::Director::instance().runningScene();
    if (!scene || scene->name().empty() || isHeldBack(*scene) || scene->childByName(kDialogName))
        return false;
    return group != GROUP_NOTICE || (noticesRest_ <= 0 && dialogArry_.empty() && layerArry_.empty() &&
                                     !scene->childByName(kLayerName));
}

// Behind a wait the player may be on his way out, and so he may with what he presses; coins that fly take
// every touch, and what answers a tap would lie on the pop-up.
bool DialogManager::isHeldBack(const engine::Scene& scene) const {
    return !canShow_ || rest_ > 0 || hasAnswerToTap(scene) || engine::EventDispatcher::instance().isPressed();
}

void DialogManager::erase(DIALOG_SHOW_GROUP group) {
    for (auto* queue : {&dialogArry_, &layerArry_})
        std::erase_if(*queue, [group](const Waiting& waiting) { return waiting.group == group; });
}

void DialogManager::clean() {
    dialogArry_.clear();
    layerArry_.clear();
}

void DialogManager::setDialogShow(bool show) {
    dialogShow_ = show;
    keepSetting("DialogShow", show);
}

void DialogManager::setLayerShow(bool show) {
    layerShow_ = show;
    keepSetting("LayerShow", show);
}

void DialogManager::update(float elapsed) {
    rest_ -= elapsed;
    engine::Scene* scene = engine::Director::instance().runningScene();
    // The transfer scene has no name. What popped up over it would vanish with it.
    if (!scene || scene->name().empty()) return;
    noticesRest_ = hasAnswerToTap(*scene) ? kLeadsOn : noticesRest_ - elapsed;
    const auto showFirst = [&](std::vector<Waiting>& queue, int z, const char* name) {
        const engine::Ptr<Common::UIWindow> window = queue.front().window;
        queue.erase(queue.begin());
        if (name) window->setName(name);
        scene->addChild(window, z);
    };
    const bool mayShow = !isHeldBack(*scene);
    if (mayShow && !dialogArry_.empty() && !scene->childByName(kDialogName))
        showFirst(dialogArry_, 900, kDialogName);
    if (mayShow && !layerArry_.empty() && !scene->childByName(kLayerName))
        showFirst(layerArry_, 500, kLayerName);
    if (!forceDialogArry_.empty()) showFirst(forceDialogArry_, 1000, nullptr);
}

void queueWindow(const std::string& window, const std::string& name, DIALOG_SHOW_GROUP group, int tag) {
    // A second one would find the names of its widgets taken.
    auto& dialogs = DialogManager::getInstance();
    if (!dialogs.has(name)) dialogs.push_Back(WindowDirectory::getInstance().make(window, name), group, tag);
}

bool offerDeal() {
    const auto deal = liveDeal();
    if (deal) queueWindow("ActivityDialog", deal->activityname);
    return deal.has_value();
}

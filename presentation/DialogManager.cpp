#include "presentation/DialogManager.h"

#include <algorithm>

#include "common/DataPool.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Layer.h"
#include "net/ActivityPacks.h"
#include "presentation/WindowDirectory.h"

using engine::UserDefaults;

namespace {

constexpr const char* kDialogName = "DialogManager_dialog";
constexpr const char* kLayerName = "DialogManager_layer";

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
        forceDialogArry_.emplace_back(window);
        return true;
    }
    if (group == GROUP_NOTICE) {
        if (layerShow_) layerArry_.emplace_back(window);
        return layerShow_;
    }
    if (!dialogShow_) return false;
    const auto place = std::find_if(dialogArry_.begin(), dialogArry_.end(),
                                    [&](const auto& waiting) { return waiting->tag() < tag; });
    dialogArry_.insert(place, window);
    return true;
}

bool DialogManager::has(const std::string& windowName) const {
    const auto holds = [&](const auto& nodes) {
        return std::any_of(nodes.begin(), nodes.end(), [&](const auto& node) {
            const auto* window = dynamic_cast<const Common::UIWindow*>(node.get());
            return window && window->windowName() == windowName;
        });
    };
    const engine::Scene* scene = engine::Director::instance().runningScene();
    return holds(dialogArry_) || holds(forceDialogArry_) || (scene && holds(scene->children()));
}

// Notices don't slide in over a dialog.
bool DialogManager::isFree(DIALOG_SHOW_GROUP group) const {
    const engine::Scene* scene = engine::Director::instance().runningScene();
    if (!canShow_ || !scene || scene->name().empty() || scene->childByName(kDialogName)) return false;
    return group != GROUP_NOTICE || (layerArry_.empty() && !scene->childByName(kLayerName));
}

bool DialogManager::isBusy(const engine::Scene& scene) {
    return scene.childByName("loadingLayer") || scene.childByName("FlyAnimationLayer");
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

void DialogManager::update(float) {
    engine::Scene* scene = engine::Director::instance().runningScene();
    // The transfer scene has no name. What popped up over it would vanish with it.
    if (!scene || scene->name().empty()) return;
    const auto showFirst = [&](Waiting& queue, int z, const char* name) {
        const engine::Ptr<Common::UIWindow> window = queue.front();
        queue.erase(queue.begin());
        if (name) window->setName(name);
        scene->addChild(window, z);
    };
    const bool mayShow = canShow_ && !isBusy(*scene);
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
    const auto list = Common::readOr<ST_UserActivityInfoList>("NetPool/UserActivityInfoList", {});
    const ST_ActivityInfo* deal = liveDeal(list.activities);
    if (deal) queueWindow("ActivityDialog", deal->activityname);
    return deal != nullptr;
}

/*
 * Runs one update of the data files at a time and reports how it ended. beginUpdate() starts the
 * downloader and listens for its three closing events; whichever comes ends the run through
 * stopUpdate(), which drops listeners and downloader together.
 */
#include "common/spare/UpdateCtrl.h"

#include "common/SystemFeature.h"
#include "common/spare/ActivityFeatures.h"
#include "engine/Touch.h"

namespace Common {

using engine::EventDispatcher;

void UpdateCtrl::beginUpdate() {
    if (updator_) return;
    for (const char* end : {UpdateEvent::kFinished, UpdateEvent::kFailed, UpdateEvent::kUpToDate}) {
        EventDispatcher::instance().addCustomListener(
            this, end, [this](engine::EventCustom* event) { downloadMsgHandler(event->name); });
    }
    updator_ = std::make_unique<AssetsUpdator>();
    if (updator_->installed().isLoaded()) version_ = updator_->installed().getVersion();
    updator_->update(AssetsUpdator::genURL(SystemFeature::getPackageName(), SystemFeature::getChannelCode(),
                                           SystemFeature::getVerCode(), getVersionCode()));
}

void UpdateCtrl::stopUpdate() {
    EventDispatcher::instance().removeCustomListeners(this);
    updator_.reset();
}

void UpdateCtrl::downloadMsgHandler(const std::string& event) {
    const bool isDone = event == UpdateEvent::kFinished;
    // The version is read first, since stopUpdate() destroys the updator that holds it.
    if (isDone) version_ = updator_->installed().getVersion();
    stopUpdate();
    if (event == UpdateEvent::kUpToDate) return;
    ActivityFeatures::appUpdate(isDone, isDone ? getVersionCode() : 0);
    // By now updator_ is null, so a callback may begin the next update at once.
    if (const auto callback = isDone ? succeeded_ : failed_) callback();
}

}  // namespace Common

#include "common/spare/LocalUpdator.h"

#include "engine/Application.h"
#include "engine/Touch.h"

namespace Common {

using engine::EventDispatcher;
using engine::messageBox;

namespace {

constexpr int kMostTries = 3;

void sayUnreachable() {
    messageBox("无法访问服务器，请确保已连入内网（Kiv 2.4/5），如果多次尝试失败，请联系Vorlix解决",
               "连接服务器失败");
}

}  // namespace

LocalUpdator::~LocalUpdator() { EventDispatcher::instance().removeCustomListeners(this); }

void LocalUpdator::update(const std::string& url) {
    tries_ = 0;
    updator_ = std::make_unique<AssetsUpdator>();
    auto& events = EventDispatcher::instance();
    events.removeCustomListeners(this);
    events.addCustomListener(this, UpdateEvent::kFinished, [this](engine::EventCustom*) { finished(); });
    events.addCustomListener(this, UpdateEvent::kFailed, [this](engine::EventCustom*) { failed(); });
    if (!updator_->installed().isLoaded())
        return messageBox("无法读取本地配置文件，请联系Vorlix解决", "本地配置读取失败");
    updator_->loadRemote(url, [this](AssetsUpdator::Remote remote) {
        if (remote == AssetsUpdator::Remote::Unreachable) return sayUnreachable();
        if (remote == AssetsUpdator::Remote::Unreadable)
            return messageBox("无法解析服务器文本，请联系Vorlix解决", "解析文本失败");
        if (updator_->checkUpdate() == AssetsUpdator::UpdateNeeded) updator_->updateAsync();
    });
}

void LocalUpdator::finished() {
    messageBox("新数据已更新至" + updator_->installed().getVersion() + "版本", "数据更新成功");
    if (const auto callback = succeeded_) callback();
}

void LocalUpdator::failed() {
    if (++tries_ == kMostTries) return sayUnreachable();
    updator_->checkUpdate();
    updator_->updateAsync();
}

}  // namespace Common

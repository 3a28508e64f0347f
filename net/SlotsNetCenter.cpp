/*
 * Carries request messages to the server and sends its events back as messages. SlotsNetRequestor
 * builds what onLocalMsg sends; processNetwork makes the client deliver its events to onNetMsg,
 * and SlotsNetParser names the message for each. A disconnection replaces both client and agent,
 * so listening has to be renewed before the next connect.
 */
#include "net/SlotsNetCenter.h"

#include <exception>

#include "common/Logger.h"
#include "net/SlotsNetParser.h"
#include "net/SlotsNetRequestor.h"

using namespace Common;
namespace SFSEvent = Sfs2X::Core::SFSEvent;

namespace {

// Average answer times in milliseconds up to which a connection has the level 1, 2, 3.
constexpr int kLevels[] = {100, 500, 2000};

void reportLoss(const std::exception& error) {
    Logger::log_error("SlotsNetCenter: %s", error.what());
    MessageCenter::getInstance().sendMessage(MSG_SERVER_ERROR);
}

}  // namespace

void SlotsClientAgent::listen() {
    if (listening_) return;
    listening_ = true;
    for (const int id : SlotsNetRequestor::requestIds())
        regMessage(id, &SlotsClientAgent::onLocalMsg);
    for (const auto& type : {SFSEvent::SFS_SOCKET_ERROR, SFSEvent::CONNECTION, SFSEvent::CONNECTION_LOST,
                             SFSEvent::LOGIN, SFSEvent::LOGIN_ERROR, SFSEvent::EXTENSION_RESPONSE}) {
        client_.AddEventListener(type, [this](const auto& event) { onNetMsg(*event); });
    }
}

void SlotsClientAgent::onLocalMsg(const Telegram& telegram) {
    // A scene that is left may still speak, and the server hangs up on whoever speaks before his login.
    const bool isLogin = telegram->msgId == LOCAL_LOGIN_WITH_UDID_BEGIN;
    const bool isHeard = client_.IsConnected() && (isLogin || !client_.CurrentZone().empty());
    const auto request = SlotsNetRequestor::Requestor(*telegram, isHeard);
    // Null means that there is nothing to send for this message.
    if (!request) return;
    try {
        client_.Send(request);
    } catch (const std::exception& error) {
        Logger::log_warn("SlotsClientAgent::onLocalMsg: %d not sent: %s", telegram->msgId, error.what());
    }
}

void SlotsClientAgent::onNetMsg(const Sfs2X::Core::BaseEvent& event) {
    Logger::log_info("SlotsClientAgent::onNetMsg:recv event from server : %s", event.Type()->c_str());
    if (*event.Type() == SFSEvent::LOGIN) client_.EnableLagMonitor(true);
    const Answer answer = SlotsNetParser::Parser(event);
    // Message 0 stands for an event that nobody needs to hear of.
    if (answer.message != 0) sendMessage(answer.message, "NULL", 0, answer.record);
}

void SlotsNetCenter::connect() {
    // This can't go round in circles: reconnect first puts an unconnected client in place, so its
    // own call of connect passes this line.
    if (client_->IsConnected()) return reconnect();
    setBlockNet(false);
    try {
        client_->Connect(host_);
    } catch (const std::exception& error) {
        reportLoss(error);
    }
}

void SlotsNetCenter::disconnect() {
    // The agent holds a reference to the client, so it goes before the client is replaced.
    agent_.reset();
    client_ = std::make_unique<Sfs2X::SmartFox>();
    agent_ = std::make_unique<SlotsClientAgent>(*client_);
    setBlockNet(true);
}

void SlotsNetCenter::reconnect() {
    disconnect();
    regMessage();
    connect();
}

void SlotsNetCenter::processNetwork(float) {
    try {
        client_->ProcessEvents();
    } catch (const std::exception& error) {
        reportLoss(error);
    }
}

int SlotsNetCenter::getNetPing() const {
    const auto* monitor = client_->GetLagMonitor();
    return monitor ? monitor->AveragePingTime() : 0;
}

int SlotsNetCenter::getNetStete() const {
    if (!client_->GetLagMonitor() || getNetPing() < 0) return 0;
    int level = 1;
    for (const int limit : kLevels)
        level += getNetPing() > limit;
    return level;
}

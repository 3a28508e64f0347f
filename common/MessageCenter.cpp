/*
 * Queues telegrams by due time; update hands them to the registered clients, which run their
 * handlers for that message id. Handlers may post, register, unregister or destroy clients
 * meanwhile, so both levels walk a copy and look each item up again before using it. The queue and
 * the client list have no lock, so posting and updating belong on one thread.
 */
#include "common/MessageCenter.h"

#include <algorithm>

#include "common/Logger.h"
#include "common/Time.h"

namespace Common {

// The delay counts from the construction of the telegram, not from its posting: 0.5 seconds puts
// dispatchTime 500,000 microseconds ahead of now.
ST_Telegram::ST_Telegram(double delay_, int msgId_, std::string dataName_, Extra extra_, int64_t receiver_)
    : msgId(msgId_),
      receiver(receiver_),
      delay(delay_),
      dataName(std::move(dataName_)),
      extra(std::move(extra_)),
      dispatchTime(Time::GetCurrentInMicroSec() + static_cast<int64_t>(delay_ * 1'000'000)) {
    static int64_t Cur_UID = 0;
    uid = Cur_UID++;
}

std::string ST_Telegram::str() const {
    return "MsgID:" + std::to_string(msgId) + " DispatchTime: " + std::to_string(dispatchTime) +
           " DataName: " + dataName;
}

bool MessageCenter::Later::operator()(const Telegram& a, const Telegram& b) const {
    // The priority queue keeps its greatest element on top, so "greater" has to mean later. Of two
    // telegrams due at the same time with the uids 7 and 8, number 7 goes first.
    return a->dispatchTime != b->dispatchTime ? a->dispatchTime > b->dispatchTime : a->uid > b->uid;
}

void MessageCenter::sendMessage(int msgId, double delay, std::string dataName, Extra extra,
                                int64_t receiver) {
    sendMessage(std::make_shared<ST_Telegram>(delay, msgId, std::move(dataName), std::move(extra), receiver));
}

void MessageCenter::sendMessage(Telegram telegram) { queue_.push(std::move(telegram)); }

void MessageCenter::update(float) {
    // Pause and clock are read anew in every round, so a handler can hold back the rest, and what
    // it posts without delay may still go out in this update.
    while (!paused_ && !queue_.empty() && queue_.top()->dispatchTime < Time::GetCurrentInMicroSec()) {
        // Taken off the queue before the delivery, because a handler may post and so change what
        // is on top.
        const Telegram telegram = queue_.top();
        queue_.pop();
        deliver(telegram);
    }
}

void MessageCenter::deliver(const Telegram& telegram) {
    Logger::log_debug("MessageCenter::_printMsg:%s", telegram->str().c_str());
    if (observer) observer(*telegram);
    // Ids are copied rather than pointers, since a pointer could outlast its client.
    std::vector<int> ids;
    ids.reserve(clients_.size());
    for (const auto& [id, client] : clients_)
        ids.push_back(id);
    for (const int id : ids) {
        const auto found = clients_.find(id);
        if (found == clients_.end()) continue;
        if (telegram->receiver == -1 || telegram->receiver == id) found->second->onMessage(telegram);
    }
}

int MessageCenter::regMessageClient(MessageClient* client) {
    const auto found = clients_.find(client->clientId());
    if (found != clients_.end() && found->second == client) return 0;
    clients_[client->clientId()] = client;
    return 1;
}

int MessageCenter::unregMessageClientByID(int id) { return static_cast<int>(clients_.erase(id)); }

MessageClient::MessageClient() : alive_(std::make_shared<bool>(true)) {
    static int UID_COUNTER = 0;
    id_ = UID_COUNTER++;
    regClient();
}

// An onMessage under way holds its own copy of the flag and so learns of the destruction without
// touching the object.
MessageClient::~MessageClient() {
    *alive_ = false;
    unregClient();
}

int MessageClient::regClient() { return MessageCenter::getInstance().regMessageClient(this); }

void MessageClient::unregClient() { MessageCenter::getInstance().unregMessageClientByID(id_); }

int MessageClient::regMessage(int msgId, Handler handler) {
    if (!handler || msgId < 0) return 0;
    // Shared by all clients and counted up before use, so the first id is 1 and 0 stays free for a
    // refusal.
    static int counter = 0;
    handlers_[msgId].push_back({++counter, std::make_shared<Handler>(std::move(handler))});
    return counter;
}

int MessageClient::unregMessage(int msgId, int handlerId) {
    const auto found = handlers_.find(msgId);
    if (found == handlers_.end()) return 0;
    return static_cast<int>(
        std::erase_if(found->second, [&](const Entry& entry) { return entry.id == handlerId; }));
}

int MessageClient::unregMessage(int msgId) { return static_cast<int>(handlers_.erase(msgId)); }

int MessageClient::onMessage(const Telegram& telegram) {
    const auto found = handlers_.find(telegram->msgId);
    if (found == handlers_.end()) return 0;
    // A handler may unregister others, and may destroy this very client.
    const auto alive = alive_;
    // The copies share the handler objects, so a handler that unregisters itself stays alive until
    // it returns.
    const std::vector<Entry> entries = found->second;
    for (const Entry& entry : entries) {
        // Has to come before handlers_ is touched, which is gone together with the client.
        if (!*alive) return 1;
        const auto now = handlers_.find(telegram->msgId);
        if (now == handlers_.end()) return 1;
        const auto& left = now->second;
        const bool stillThere =
            std::any_of(left.begin(), left.end(), [&](const Entry& e) { return e.id == entry.id; });
        if (stillThere) (*entry.run)(telegram);
    }
    return 1;
}

void MessageClient::sendMessage(int msgId, std::string dataName, double delay, Extra extra,
                                int64_t receiver) {
    MessageCenter::getInstance().sendMessage(msgId, delay, std::move(dataName), std::move(extra), receiver);
}

}  // namespace Common

#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <queue>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "common/DataPool.h"
#include "common/Messages.h"
#include "common/Singleton.h"

// The message bus. Whoever has something to say posts a telegram; the main tick delivers it, never the call
// that posted it. The payload lies in the data pool, under the path that the telegram names, or travels with
// the telegram when the next one must not replace it.
namespace Common {

// A record that travels with its telegram.
class Extra {
  public:
    Extra() = default;
    template <class T>
    Extra(std::shared_ptr<T> record) : record_(std::move(record)), type_(typeid(T)) {
        static_assert(!std::is_void_v<T>, "nobody could read it");
    }
    // Null when there is none, or one of another type.
    template <class T>
    const T* as() const {
        return type_ == typeid(T) ? static_cast<const T*>(record_.get()) : nullptr;
    }

  private:
    std::shared_ptr<const void> record_;
    std::type_index type_ = typeid(void);
};

struct ST_Telegram {
    ST_Telegram(double delay, int msgId, std::string dataName, Extra extra, int64_t receiver);
    std::string str() const;
    // The payload: what travels with the telegram, or else the entry that it names. Null, with the usual
    // error line that names `operation`, when neither is a T.
    template <class T>
    const T* payload(std::string_view operation) const {
        const T* own = extra.as<T>();
        return own ? own : peek<T>(dataName, operation);
    }

    int msgId;
    int64_t uid;           // posting order
    int64_t receiver;      // a client's id, -1 for all
    double delay;          // seconds
    std::string dataName;  // the payload's path, or "NULL"
    Extra extra;
    int64_t dispatchTime;  // microseconds
};

using Telegram = std::shared_ptr<ST_Telegram>;
using Handler = std::function<void(const Telegram&)>;

class MessageClient;

class MessageCenter : public ISingleton<MessageCenter> {
  public:
    void sendMessage(int msgId, double delay = 0, std::string dataName = "NULL", Extra extra = {},
                     int64_t receiver = -1);
    void sendMessage(Telegram telegram);
    // Delivers what is due, in order of time and then of posting. A client or handler that goes during a
    // delivery gets nothing more; one that comes waits for the next telegram.
    void update(float elapsed);
    // Telegrams wait from now on, also those that an update under way has not reached yet.
    void setPaused(bool paused) { paused_ = paused; }

    int regMessageClient(MessageClient* client);
    int unregMessageClientByID(int id);
    void unregAllMessageClient() { clients_.clear(); }

    // Told of every telegram before its delivery, for the driver.
    std::function<void(const ST_Telegram&)> observer;

  private:
    struct Later {
        bool operator()(const Telegram& a, const Telegram& b) const;
    };
    void deliver(const Telegram& telegram);
    std::map<int, MessageClient*> clients_;  // in order of construction
    std::priority_queue<Telegram, std::vector<Telegram>, Later> queue_;
    bool paused_ = false;
};

// Base of everything that hears messages, and of most that posts them.
class MessageClient {
  public:
    MessageClient();
    virtual ~MessageClient();
    MessageClient(const MessageClient&) = delete;
    MessageClient& operator=(const MessageClient&) = delete;

    int clientId() const { return id_; }
    int regClient();     // back on the bus, with its old handlers
    void unregClient();  // off it

    int regMessage(int msgId, Handler handler);  // the handler's id, 0 when refused
    // For the usual handler, a member function: regMessage(LOCAL_GAME_SPIN_SUCCESS, &GameScene::onMessage_…).
    template <class T>
    int regMessage(int msgId, void (T::*handler)(const Telegram&)) {
        T* self = static_cast<T*>(this);
        return regMessage(msgId, [self, handler](const Telegram& telegram) { (self->*handler)(telegram); });
    }
    int unregMessage(int msgId, int handlerId);
    int unregMessage(int msgId);
    int onMessage(const Telegram& telegram);

    void sendMessage(int msgId, std::string dataName = "NULL", double delay = 0, Extra extra = {},
                     int64_t receiver = -1);

  private:
    struct Entry {
        int id;
        std::shared_ptr<Handler> run;
    };
    int id_;
    std::unordered_map<int, std::vector<Entry>> handlers_;
    std::shared_ptr<bool> alive_;
};

}  // namespace Common

/*
 * Carries a client's talk with a server either over TCP, on a detached network thread, or with a
 * server in the same process, on the caller's thread. Connect picks the way, and both ways feed
 * arriving frames to Impl, which turns them into queued events. ProcessEvents pumps the way, pings
 * when that is due and then empties the queue into the listeners. The network thread holds Impl
 * weakly, so Dispose can swap the state without waiting for that thread.
 */
#include "server_client/SmartFox.h"

#include <array>
#include <atomic>
#include <chrono>
#include <deque>
#include <mutex>
#include <thread>
#include <utility>

#include <boost/asio.hpp>

#include "server_client/LocalServer.h"
#include "server_client/Wire.h"

namespace Sfs2X {

namespace asio = boost::asio;
using asio::ip::tcp;
using Core::BaseEvent;
using Entities::Data::SFSObject;
namespace SFSEvent = Core::SFSEvent;

namespace {

// The server is not owned: it must be unpublished before it is destroyed.
struct Published {
    LocalServer* server;
    std::function<int64_t()> now;
    int64_t latency;
};

std::map<std::string, Published>& publishedServers() {
    static std::map<std::string, Published> servers;
    return servers;
}

// Microseconds, like all times here: four seconds.
constexpr int64_t kPingEvery = 4'000'000;
constexpr int kMostUnanswered = 15;        // pings in a row: a minute
// Four times Wire::kLargestFrame.
constexpr size_t kMostUnheard = 16 << 20;  // more than any server has to say between two frames

int64_t steadyMicroseconds() {
    using namespace std::chrono;
    return duration_cast<microseconds>(steady_clock::now().time_since_epoch()).count();
}

// The shared pointer remembers how to destroy a T although its type is void, but a listener must
// cast it back to exactly T.
template <class T>
std::shared_ptr<void> boxed(T value) {
    return std::make_shared<T>(std::move(value));
}

}  // namespace

void LocalServer::publish(const std::string& host, LocalServer* server, std::function<int64_t()> now,
                          int64_t latency) {
    // Calling an empty std::function throws, so a missing clock is replaced here.
    if (!now) now = steadyMicroseconds;
    if (server) {
        publishedServers()[host] = {server, std::move(now), latency};
    } else {
        publishedServers().erase(host);
    }
}

// What the network thread and the game's thread share. A way to the server is one of Tcp and Local.
struct SmartFox::Impl : LagMonitor {
    struct Way {
        virtual ~Way() = default;
        virtual void send(Wire::Kind kind, std::shared_ptr<SFSObject> content) = 0;
        virtual void pump() {}
    };
    struct Tcp;
    struct Local;

    int AveragePingTime() const override { return averagePing; }

    // Both threads report, hence the lock.
    void report(const std::string& type, BaseEvent::Parameters parameters = {}) {
        const std::lock_guard lock(mutex);
        events.push_back(std::make_shared<BaseEvent>(type, std::move(parameters)));
    }

    // The exchange lets one caller through, so a read and a write that fail together report a
    // single loss. A connection that never opened reports none.
    void lost() {
        if (connected.exchange(false)) report(SFSEvent::CONNECTION_LOST);
    }

    void received(const Wire::Frame& frame) {
        if (!connected) return;  // given up
        // Any frame shows that the server lives, not just the answer to a ping.
        unanswered = 0;
        switch (frame.kind) {
            case Wire::Kind::Extension: {
                const auto params = frame.content->GetSFSObject("params");
                // A listener gets an empty object rather than null when the frame has no params.
                report(SFSEvent::EXTENSION_RESPONSE,
                       {{"cmd", boxed(frame.content->GetUtfString("cmd"))},
                        {"params", params ? params : SFSObject::NewInstance()}});
                break;
            }
            case Wire::Kind::LoginDone: {
                {
                    // Released before report, which locks the same mutex and would otherwise
                    // deadlock.
                    const std::lock_guard lock(mutex);
                    zone = frame.content->GetUtfString("zone");
                }
                report(SFSEvent::LOGIN);
                break;
            }
            case Wire::Kind::LoginRefused:
                report(SFSEvent::LOGIN_ERROR);
                break;
            case Wire::Kind::Ping: {
                // A late answer to an earlier ping carries another time and is not measured.
                if (frame.content->GetLong("time") != pingedAt) break;
                const auto milliseconds = static_cast<int>((now() - pingedAt) / 1000);
                // The first measurement counts whole, later ones a quarter: an average of 100 and
                // an answer after 60 give (300 + 60) / 4 = 90.
                averagePing = pinged.exchange(true) ? (averagePing * 3 + milliseconds) / 4 : milliseconds;
                break;
            }
            case Wire::Kind::Login:
                break;
        }
    }

    // The count is tested before it is raised, so fifteen pings may go unanswered; when the
    // sixteenth falls due, a minute after the first, the connection is given up instead.
    void ping() {
        if (!lagMonitored || !connected || now() < pingedAt + kPingEvery) return;
        // A way may end without a word, as when the computer has slept.
        if (unanswered++ == kMostUnanswered) return lost();
        // Stored before the ping leaves, because the network thread compares the answer with it.
        pingedAt = now();
        auto content = SFSObject::NewInstance();
        content->PutLong("time", pingedAt);
        way->send(Wire::Kind::Ping, content);
    }

    std::function<int64_t()> now = steadyMicroseconds;
    std::mutex mutex;  // guards events and zone
    std::deque<std::shared_ptr<BaseEvent>> events;
    std::string zone;
    std::atomic<size_t> unheard = 0;  // bytes that came since the game last listened
    std::atomic<bool> connected = false;
    // Not atomic, as only the game's thread uses it.
    bool lagMonitored = false;
    // One interval before zero, so a clock that starts at 0 allows the first ping at once.
    std::atomic<int64_t> pingedAt = -kPingEvery;
    std::atomic<bool> pinged = false;
    std::atomic<int> unanswered = 0;  // pings since the server last said something
    std::atomic<int> averagePing = 0;
    std::unique_ptr<Way> way;
};

// The talk with a server on the network. It lives on its thread, which may be caught in the look-up of the
// server's name for long after the client has gone.
struct SmartFox::Impl::Tcp : Way {
    struct Talk {
        explicit Talk(std::weak_ptr<Impl> owner) : impl(std::move(owner)) {}

        void connect(const std::string& host, const std::string& port) {
            asio::post(context, [this, host, port] {
                // An asynchronous look-up has a thread of its own, for which the last owner would wait.
                boost::system::error_code error;
                const auto found = tcp::resolver(context).resolve(host, port, error);
                // Tcp may have been destroyed during the blocking look-up.
                if (context.stopped()) return;
                if (error) return opened(false);
                asio::async_connect(socket, found, [this](const auto& refused, const auto&) {
                    if (refused) return opened(false);
                    // Small frames go out at once instead of being held back to be joined with
                    // later ones.
                    socket.set_option(tcp::no_delay(true));
                    // This must precede read, since received drops frames until connected is set.
                    opened(true);
                    read();
                });
            });
        }

        void opened(bool success) {
            const auto client = impl.lock();
            if (!client) return;
            // Set before the event is queued, so that a listener may send as soon as it hears of
            // the success.
            client->connected = success;
            client->report(SFSEvent::CONNECTION, {{"success", boxed(success)}});
        }

        void lost() {
            if (const auto client = impl.lock()) client->lost();
        }

        void read() {
            socket.async_read_some(asio::buffer(buffer), [this](const auto& error, size_t count) {
                const auto client = impl.lock();
                if (error || !client) return lost();
                try {
                    // ProcessEvents sets the count back to 0, so a game that stops listening loses
                    // its connection once more than 16 MiB have come.
                    if ((client->unheard += count) > kMostUnheard) throw Wire::BadData("a flood");
                    reader.add(buffer.data(), count);
                    while (const auto frame = reader.next())
                        client->received(*frame);
                } catch (const Wire::BadData&) {
                    boost::system::error_code ignored;
                    socket.close(ignored);
                    return lost();
                }
                // The next read starts only when the frames at hand are dealt with, as it
                // overwrites buffer.
                read();
            });
        }

        // asio refers to the bytes without copying them, so the frame stays at the front until its
        // handler runs. Appending to a deque does not move it.
        void write() {
            asio::async_write(socket, asio::buffer(waiting.front()), [this](const auto& error, size_t) {
                if (error) return lost();
                waiting.pop_front();
                if (!waiting.empty()) write();
            });
        }

        std::weak_ptr<Impl> impl;
        // Declared before work and socket, which use it and must be destroyed first.
        asio::io_context context;
        // Keeps run from returning while nothing is pending; stop still ends it.
        asio::executor_work_guard<asio::io_context::executor_type> work = asio::make_work_guard(context);
        tcp::socket socket{context};
        std::array<uint8_t, 16384> buffer{};
        Wire::FrameReader reader;
        std::deque<Wire::ByteArray> waiting;
    };

    Tcp(const std::shared_ptr<Impl>& owner, const std::string& host, const std::string& port)
        : talk(std::make_shared<Talk>(owner)) {
        talk->connect(host, port);
        // The thread's copy of the pointer keeps Talk alive after Tcp has gone.
        std::thread([talk = talk] { talk->context.run(); }).detach();
    }

    // Frames not yet written are dropped.
    ~Tcp() override { talk->context.stop(); }

    void send(Wire::Kind kind, std::shared_ptr<SFSObject> content) override {
        // Encoding happens on the caller's thread, so the content is not shared with the network
        // thread, and waiting needs no lock because only that thread touches it.
        asio::post(talk->context, [&to = *talk, frame = Wire::encode(kind, *content)]() mutable {
            to.waiting.push_back(std::move(frame));
            // With more than one waiting, a write is under way and its handler goes on to this
            // frame; overlapping writes could mix their bytes.
            if (to.waiting.size() == 1) to.write();
        });
    }

    std::shared_ptr<Talk> talk;
};

// Frames to and from a server in this process wait until their time has come.
struct SmartFox::Impl::Local : Way {
    struct Travelling {
        int64_t due;
        std::function<void()> arrive;
    };

    Local(Impl& owner, const Published& published) : impl(owner), latency(published.latency) {
        // Must come before the first call of later, which reads this clock.
        impl.now = published.now;
        later([this, server = published.server] {
            // Answers sent during accept are queued as well, so they are handled after connected
            // is set.
            connection = server->accept(
                [this](const Wire::Frame& frame) { later([this, frame] { impl.received(frame); }); },
                [this] { later([this] { impl.lost(); }); });
            impl.connected = connection != nullptr;
            impl.report(SFSEvent::CONNECTION, {{"success", boxed(impl.connected.load())}});
        });
    }

    // The latency is the same for all, so while the clock does not run back the queue is sorted by
    // due time and pump need only look at the front.
    void later(std::function<void()> arrive) {
        travelling.push_back({impl.now() + latency, std::move(arrive)});
    }

    void send(Wire::Kind kind, std::shared_ptr<SFSObject> content) override {
        later([this, frame = Wire::Frame{kind, std::move(content)}] {
            if (connection && impl.connected) connection->received(frame);
        });
    }

    void pump() override {
        while (!travelling.empty() && travelling.front().due <= impl.now()) {
            const auto arrive = std::move(travelling.front().arrive);
            // Removed before the call, which may append more; with a latency of 0 the same pump
            // delivers those too.
            travelling.pop_front();
            arrive();
        }
    }

    Impl& impl;
    int64_t latency;
    std::deque<Travelling> travelling;
    // Declared last and so destroyed first, while travelling, to which its callbacks append, still
    // exists.
    std::unique_ptr<LocalConnection> connection;
};

SmartFox::SmartFox() : impl_(std::make_shared<Impl>()) {}

SmartFox::~SmartFox() { Dispose(); }

void SmartFox::AddEventListener(const std::string& type, Listener listener) {
    listeners_[type] = std::move(listener);
}

void SmartFox::Connect(const std::string& host) {
    // A published name is compared whole, with any port in it.
    const auto local = publishedServers().find(host);
    if (local != publishedServers().end()) {
        impl_->way = std::make_unique<Impl::Local>(*impl_, local->second);
        return;
    }
    // "play:9000" gives "play" and "9000"; without a colon, substr takes the whole text and the
    // default port is used.
    const size_t colon = host.rfind(':');
    const bool named = colon != std::string::npos;
    impl_->way = std::make_unique<Impl::Tcp>(
        impl_, host.substr(0, colon), named ? host.substr(colon + 1) : std::to_string(Wire::kDefaultPort));
}

bool SmartFox::IsConnected() const { return impl_->connected; }

std::string SmartFox::CurrentZone() const {
    const std::lock_guard lock(impl_->mutex);
    return impl_->zone;
}

void SmartFox::Send(const std::shared_ptr<Requests::IRequest>& request) {
    if (!IsConnected()) throw std::runtime_error("not connected");
    // The cast relies on both enumerations numbering Login, Extension and Ping alike.
    impl_->way->send(static_cast<Wire::Kind>(request->kind), request->content);
}

void SmartFox::ProcessEvents() {
    const auto impl = impl_;  // a listener may dispose of this client
    impl->unheard = 0;
    if (impl->way) impl->way->pump();
    impl->ping();
    for (;;) {
        std::shared_ptr<BaseEvent> event;
        {
            // Held only while an event is taken out, so that a listener can call CurrentZone,
            // which locks too.
            const std::lock_guard lock(impl->mutex);
            if (impl->events.empty()) return;
            event = std::move(impl->events.front());
            impl->events.pop_front();
        }
        const auto found = listeners_.find(*event->Type());
        if (found == listeners_.end()) continue;
        // A copy, since the listener may replace itself while it runs.
        const Listener listener = found->second;
        listener(event);
        // Dispose has put a new Impl in place, so the old events still waiting are dropped.
        if (impl != impl_) return;
    }
}

// The way is reset by itself because ProcessEvents may still hold the old Impl. The new one has no
// zone, events or lag monitor, but the listeners stay for another Connect.
void SmartFox::Dispose() {
    impl_->way.reset();
    impl_ = std::make_shared<Impl>();
}

void SmartFox::EnableLagMonitor(bool enable) { impl_->lagMonitored = enable; }

// The monitor belongs to Impl, so the pointer must be asked for again after Dispose.
const LagMonitor* SmartFox::GetLagMonitor() const { return impl_->lagMonitored ? impl_.get() : nullptr; }

}  // namespace Sfs2X

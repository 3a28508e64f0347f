/*
 * Tests the client from connecting to hanging up, against servers inside the test process. Some
 * tests use an echoing LocalServer with a clock that only the test moves, so delays and timeouts
 * pass without real waiting. Others use real sockets on this machine to try refusal, nonsense,
 * floods and a slow name lookup. In all of them the client's events come out when ProcessEvents is
 * called, and a Diary keeps them as text lines that can be compared in order.
 */
#include "server_client/SmartFox.h"

#include <dlfcn.h>
#include <gtest/gtest.h>
#include <netdb.h>

#include <chrono>
#include <cstring>
#include <thread>

#include <boost/asio.hpp>

#include "server_client/LocalServer.h"

using namespace Sfs2X;
using Core::BaseEvent;
using Entities::Data::SFSObject;
namespace SFSEvent = Core::SFSEvent;

namespace {

// Lets everybody into the zone, answers a command with itself, hangs up on "bye" and says nothing after
// "hush".
struct Echo : LocalConnection {
    // Both functions are filled in by EchoServer::accept, and received must not be called before
    // that.
    std::function<void(const Wire::Frame&)> send;
    std::function<void()> close;
    bool isSilent = false;

    void received(const Wire::Frame& frame) override {
        // Once set, the flag stays set, and it is set before the answer is chosen. So the "hush"
        // itself gets no reply, nor do later pings.
        isSilent |= frame.content->GetUtfString("cmd") == "hush";
        if (isSilent) return;
        if (frame.kind == Wire::Kind::Login) {
            auto content = SFSObject::NewInstance();
            // The zone goes back in the answer, and this is how the client's CurrentZone can
            // become "slots" in the test below.
            content->PutUtfString("zone", frame.content->GetUtfString("zone"));
            send({Wire::Kind::LoginDone, content});
        } else if (frame.content->GetUtfString("cmd") == "bye") {
            close();
        } else {
            // The frame returns with its kind unchanged, so pings are answered too, which the lag
            // tests rely on.
            send(frame);
        }
    }
};

struct EchoServer : LocalServer {
    std::unique_ptr<LocalConnection> accept(std::function<void(const Wire::Frame&)> send,
                                            std::function<void()> close) override {
        auto connection = std::make_unique<Echo>();
        connection->send = std::move(send);
        connection->close = std::move(close);
        return connection;
    }
};

// Writes down what the client reports.
struct Diary {
    // The listeners keep a pointer to this diary, so it must stay where it is for as long as the
    // client reports events.
    explicit Diary(SmartFox& fox) {
        for (const auto& type : {SFSEvent::CONNECTION, SFSEvent::CONNECTION_LOST, SFSEvent::LOGIN,
                                 SFSEvent::LOGIN_ERROR, SFSEvent::EXTENSION_RESPONSE}) {
            fox.AddEventListener(type, [this](const std::shared_ptr<BaseEvent>& event) {
                std::string line = *event->Type();
                const auto params = event->Params();
                // Parameters are added only if the event has them, giving lines such as
                // "connection yes" or "extensionResponse getVersion".
                if (params->count("success")) {
                    line += *std::static_pointer_cast<bool>(params->at("success")) ? " yes" : " no";
                }
                if (params->count("cmd"))
                    line += " " + *std::static_pointer_cast<std::string>(params->at("cmd"));
                lines.push_back(line);
            });
        }
    }
    std::vector<std::string> lines;
};

// Keeps the client going until the diary has at least count lines, or for ten seconds at most.
// Running out of time is not reported here; the caller sees it when it compares the lines.
void waitForLines(SmartFox& fox, const Diary& diary, size_t count) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (diary.lines.size() < count && std::chrono::steady_clock::now() < end) {
        fox.ProcessEvents();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

}  // namespace

// A name server that takes its time.
extern "C" int getaddrinfo(const char* node, const char* service, const addrinfo* hints, addrinfo** found) {
    // Callers may pass no node at all, so that is checked before the comparison. The two seconds
    // are longer than the one second that the test allows, so a client that waited for the lookup
    // would be caught.
    if (node && std::strcmp(node, "slow.invalid") == 0) {
        std::this_thread::sleep_for(std::chrono::seconds(2));
        return EAI_NONAME;
    }
    // This definition takes the place of the system's for the whole test program, so every other
    // name has to be handed on. RTLD_NEXT finds the next getaddrinfo after this one, where a plain
    // call would only come back here.
    static const auto real = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return real(node, service, hints, found);
}

TEST(SmartFox, GivesUpWithoutWaitingForTheServersName) {
    SmartFox fox;
    Diary diary(fox);
    fox.Connect("slow.invalid");
    // Gives the lookup time to begin, so that Dispose meets one that is under way.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    const auto before = std::chrono::steady_clock::now();
    fox.Dispose();
    fox.Connect("127.0.0.1:1");
    waitForLines(fox, diary, 1);
    EXPECT_LT(std::chrono::steady_clock::now() - before, std::chrono::seconds(1));
    // Only the second attempt, to a port where nobody listens, may be reported; the one that was
    // given up must not add a line.
    EXPECT_EQ(diary.lines, std::vector<std::string>{"connection no"});
}

TEST(SmartFox, TalksToAServerInTheSameProcessByTheGivenClock) {
    int64_t now = 0;
    EchoServer server;
    // Each way takes 1000 on the test's clock, which counts microseconds. The clock and the server
    // are locals of the test, so the name has to be withdrawn before they go.
    LocalServer::publish(
        "practice", &server, [&] { return now; }, 1000);
    SmartFox fox;
    Diary diary(fox);

    fox.Connect("practice");
    fox.ProcessEvents();
    EXPECT_FALSE(fox.IsConnected());
    // The connection is not there on the first call, only once the delay has passed on the test's
    // clock.
    now += 1000;
    fox.ProcessEvents();
    EXPECT_TRUE(fox.IsConnected());
    EXPECT_EQ(fox.CurrentZone(), "");

    // The two requests go out together, without waiting for the login. The first step of the clock
    // brings them to the server, and the second brings both answers back.
    fox.Send(Requests::LoginRequest("me", "", "slots", SFSObject::NewInstance()));
    fox.Send(Requests::ExtensionRequest("getVersion", SFSObject::NewInstance()));
    now += 1000;
    fox.ProcessEvents();
    now += 1000;
    fox.ProcessEvents();
    EXPECT_EQ(fox.CurrentZone(), "slots");

    fox.Send(Requests::ExtensionRequest("bye", SFSObject::NewInstance()));
    // Again one step for the "bye" to arrive and one for the hang-up to return.
    for (int i = 0; i < 2; ++i) {
        now += 1000;
        fox.ProcessEvents();
    }
    EXPECT_FALSE(fox.IsConnected());
    EXPECT_EQ(diary.lines, (std::vector<std::string>{"connection yes", "login",
                                                     "extensionResponse getVersion", "connectionLost"}));
    // Sending on a lost connection throws, so callers can't take the request for sent.
    EXPECT_THROW(fox.Send(Requests::ExtensionRequest("late", SFSObject::NewInstance())), std::runtime_error);
    LocalServer::publish("practice", nullptr);
}

TEST(SmartFox, MeasuresTheLag) {
    int64_t now = 0;
    EchoServer server;
    LocalServer::publish(
        "practice", &server, [&] { return now; }, 50'000);
    SmartFox fox;
    fox.Connect("practice");
    EXPECT_EQ(fox.GetLagMonitor(), nullptr);
    fox.EnableLagMonitor(true);
    // The frames fall at 0, 50,000, 100,000 and 150,000 microseconds. The connection stands at the
    // second, and a ping sent then is answered at the fourth. That is 100,000 microseconds there
    // and back, or the 100 milliseconds expected below.
    for (int i = 0; i < 4; ++i, now += 50'000)
        fox.ProcessEvents();
    ASSERT_NE(fox.GetLagMonitor(), nullptr);
    EXPECT_EQ(fox.GetLagMonitor()->AveragePingTime(), 100);
    LocalServer::publish("practice", nullptr);
}

TEST(SmartFox, GivesUpAServerThatHasFallenSilent) {
    int64_t now = 0;
    EchoServer server;
    LocalServer::publish("practice", &server, [&] { return now; });
    SmartFox fox;
    fox.Connect("practice");
    fox.EnableLagMonitor(true);
    // Runs one frame for each second of the test's clock, so the minutes pass in hardly any real
    // time.
    const auto passMinutes = [&](int minutes) {
        for (int second = 0; second < 60 * minutes; ++second, now += 1'000'000)
            fox.ProcessEvents();
    };
    // Three minutes without a request must not end the connection as long as the server still
    // answers pings.
    passMinutes(3);
    EXPECT_TRUE(fox.IsConnected());
    fox.Send(Requests::ExtensionRequest("hush", SFSObject::NewInstance()));
    // After "hush" nothing comes back, and the client has to notice it within two minutes.
    passMinutes(2);
    EXPECT_FALSE(fox.IsConnected());
    LocalServer::publish("practice", nullptr);
}

TEST(SmartFox, LosesAConnectionThatTalksNonsense) {
    boost::asio::io_context context;
    // Port 0 lets the system choose a free one, which is then asked for.
    boost::asio::ip::tcp::acceptor acceptor(context, {boost::asio::ip::make_address("127.0.0.1"), 0});
    const int port = acceptor.local_endpoint().port();
    std::thread server([&] {
        auto socket = acceptor.accept();
        boost::asio::write(socket, boost::asio::buffer("GET / HTTP/1.1 is no frame"));
        std::array<char, 1> end;
        boost::system::error_code ignored;
        // Waits until the client hangs up. If the server closed its side first, the loss would
        // prove nothing about the nonsense.
        socket.read_some(boost::asio::buffer(end), ignored);
    });
    SmartFox fox;
    Diary diary(fox);
    fox.Connect("127.0.0.1:" + std::to_string(port));
    waitForLines(fox, diary, 2);
    EXPECT_EQ(diary.lines, (std::vector<std::string>{"connection yes", "connectionLost"}));
    // Closes the client's side for certain, so that the read in the server thread ends and join
    // can return.
    fox.Dispose();
    server.join();
}

TEST(SmartFox, HangsUpOnAFloodWhileTheGameIsBusy) {
    boost::asio::io_context context;
    boost::asio::ip::tcp::acceptor acceptor(context, {boost::asio::ip::make_address("127.0.0.1"), 0});
    SmartFox fox;
    Diary diary(fox);
    fox.Connect("127.0.0.1:" + std::to_string(acceptor.local_endpoint().port()));
    // No second thread is needed, because the system completes the connection while it waits for
    // accept.
    auto socket = acceptor.accept();
    auto content = SFSObject::NewInstance();
    content->PutByteArray("data", std::vector<uint8_t>(1 << 20));
    const auto frame = Wire::encode(Wire::Kind::Ping, *content);
    boost::system::error_code hungUp;
    // Offers up to 100 frames of a little over 1 MiB each while ProcessEvents is not called once.
    // The client must break off rather than store them all, and the write then fails and ends the
    // loop.
    for (int i = 0; i < 100 && !hungUp; ++i)
        boost::asio::write(socket, boost::asio::buffer(frame), hungUp);
    EXPECT_TRUE(hungUp);
    waitForLines(fox, diary, 2);
    EXPECT_EQ(diary.lines, (std::vector<std::string>{"connection yes", "connectionLost"}));
}

TEST(SmartFox, ReportsARefusedConnection) {
    SmartFox fox;
    Diary diary(fox);
    fox.Connect("127.0.0.1:1");
    waitForLines(fox, diary, 1);
    EXPECT_EQ(diary.lines, std::vector<std::string>{"connection no"});
}

/*
 * Runs the practice server and the pack host behind real sockets on the loopback address, with
 * their work on a second thread, while the test talks to them as a client. It covers long play
 * over the wire, input that is broken or comes too early, and paths that lead out of the pack
 * folder. The hosts take port 0, so the system picks a free port, and the test asks for it
 * afterwards.
 */
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <utility>

#include <boost/asio.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>

#include "Client.h"
#include "practice_server/PackHost.h"
#include "practice_server/Server.h"
#include "practice_server/TcpHost.h"

using namespace practice;
namespace asio = boost::asio;

namespace {

// A server on a port of its own, on its own thread.
struct Host {
    explicit Host(Options options = {.seed = 5})
        : server(std::move(options)), tcp(context, server, "127.0.0.1", 0) {
        // Starts once server, context and port are ready, since the thread uses them from its
        // first moment.
        thread = std::thread([this] { context.run(); });
    }
    // run() has to end before the join can return, and the thread must be gone before the members
    // that it uses.
    ~Host() {
        context.stop();
        thread.join();
    }
    std::string address() const { return "127.0.0.1:" + std::to_string(tcp.port()); }

    Server server;
    asio::io_context context;
    TcpHost tcp;
    std::thread thread;
};

ObjectPtr bet(int room, double money, int lines) {
    return object(
        {{"room_id", int32_t{room}}, {"bet", static_cast<float>(money)}, {"lines", int32_t{lines}}});
}

}  // namespace

// From the login to the reels and on for a thousand spins, with free spins on the way: the balance is what
// the player's own bookkeeping says.
TEST(Network, ThousandSpinsBalanceToTheCoin) {
    Host host;
    Client client;
    client.login(host.address());
    for (const char* step : {"getVersion", "getWaitPeopleNum", "getCommonParam", "getUserInfo", "getRoomInfo",
                             "getUserRoomInfo", "getActivityInfo", "getUserActivityInfo"}) {
        client.ask(step);
    }
    const auto in = object({{"room_id", int32_t{4}}});
    ASSERT_TRUE(client.ask("enterRoom", in)->GetBool("is_success"));
    double coins = client.ask("getUserInfo")->GetDouble("money");
    const double stake = 1 * 20;
    int freeSpins = 0;
    for (int spin = 0; spin < 1000; ++spin) {
        // The count told by the spin before decides whether this one costs its 20 coins. From
        // 1000, a paid spin that brings an updateMoney of 35 leads to 980 and then to 1015.
        if (freeSpins == 0) coins -= stake;
        // Leaves in seen just what comes up to this spin's result, so no updateMoney is booked
        // twice.
        client.seen.clear();
        const auto result = client.ask("getSpin", bet(4, 1, 20));
        double lines = 0;
        for (size_t i = 0; i < result->GetSFSArray("line_info")->Size(); ++i)
            lines += result->GetSFSArray("line_info")->GetSFSObject(i)->GetDouble("line_money");
        ASSERT_EQ(lines, result->GetDouble("oneTimeGainMoney"));
        for (const auto& answer : client.seen) {
            if (answer.command == "updateMoney") coins += answer.params->GetDouble("add");
        }
        ASSERT_EQ(result->GetDouble("curmoney"), coins);
        freeSpins = result->GetShort("freespinnum");
    }
    EXPECT_EQ(client.ask("getUserInfo")->GetDouble("money"), coins);
}

TEST(Network, NonsenseEndsOneConnectionAndNotTheServer) {
    Host host;
    Client good;
    good.login(host.address());
    // Sends raw bytes and reads until the connection closes; a server that kept it open would hang
    // the test here.
    const auto shout = [&](const std::string& bytes) {
        asio::io_context context;
        asio::ip::tcp::socket socket(context);
        socket.connect({asio::ip::make_address("127.0.0.1"), host.tcp.port()});
        asio::write(socket, asio::buffer(bytes));
        std::string answer;
        boost::system::error_code end;
        asio::read(socket, asio::dynamic_buffer(answer), end);  // until the server hangs up
        EXPECT_EQ(answer, "");
    };
    shout("GET / HTTP/1.1\r\n\r\n");
    // A proper frame this time, but sent before any login.
    const auto early = Sfs2X::Wire::encode(Sfs2X::Wire::Kind::Extension, *object({{"cmd", text("getSpin")}}));
    shout(std::string(early.begin(), early.end()));

    // This client logs in first and sends a well-formed request, so the trouble shows up only in
    // the data within it.
    auto broken = object({{"data", Sfs2X::Entities::Data::ByteArray{31, 139, 8, 0}}, {"isc", true}});
    Client bad;
    bad.login(host.address(), "somebody else");
    bad.fox.Send(Sfs2X::Requests::ExtensionRequest("getSpin", broken));
    bad.await("lost");
    EXPECT_NE(good.ask("getUserInfo"), nullptr);
}

TEST(Network, GivesOutPacksAndNothingElse) {
    namespace fs = std::filesystem;
    namespace http = boost::beast::http;
    const fs::path folder = fs::path(testing::TempDir()) / (std::to_string(getpid()) + "-packs");
    fs::create_directories(folder / "inside");
    std::ofstream(folder / "game_scene_cars.zip") << "a pack";
    std::ofstream(folder / "inside/file") << "not a pack";

    asio::io_context context;
    PackHost host(context, folder, "127.0.0.1", 0);
    std::thread thread([&] { context.run(); });
    const auto get = [&](const std::string& target) {
        asio::io_context own;
        asio::ip::tcp::socket socket(own);
        socket.connect({asio::ip::make_address("127.0.0.1"), host.port()});
        http::write(socket, http::request<http::empty_body>(http::verb::get, target, 11));
        boost::beast::flat_buffer buffer;
        http::response<http::string_body> response;
        http::read(socket, buffer, response);
        return response.result() == http::status::ok ? response.body() : "none";
    };
    EXPECT_EQ(get("/game_scene_cars.zip"), "a pack");
    // Leads out of the folder and straight back in, to a pack that exists: a host that simply
    // followed the path would give it out.
    const std::string detour = "/../" + folder.filename().string() + "/game_scene_cars.zip";
    // Longer than the 255 characters that common file systems allow in a name, so even looking for
    // the file is an error there.
    const std::string endless = "/" + std::string(300, 'x');
    for (const char* target : {"/", "/none.zip", "/inside/file", detour.c_str(), "/..", endless.c_str()})
        EXPECT_EQ(get(target), "none") << target;
    context.stop();
    thread.join();
    fs::remove_all(folder);
}

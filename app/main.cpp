#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <map>

#include "app/Driver.h"
#include "app/GameApp.h"
#include "common/RandomEngine.h"
#include "device/DesktopActivity.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "net/SlotsNetCenter.h"
#include "practice_server/Server.h"
#include "sample/Products.h"

namespace {

constexpr const char* kPractice = "practice";  // the name of the server in this process
constexpr int64_t kScriptBegins = 1'483'228'800'000'000;
constexpr int64_t kScriptLatency = 20'000;

std::string playersFolder() {
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    return data ? std::string(data) + "/slots" : std::string(home ? home : ".") + "/.local/share/slots";
}

int drive(GameApp& game, const std::string& script) {
    engine::Clock::useVirtualTime(kScriptBegins);
    Common::RandomEngine::seed(1);
    practice::Server server({.seed = 1, .now = engine::Clock::nowMicroseconds});
    practice::Server::publish(kPractice, &server, engine::Clock::nowMicroseconds, kScriptLatency);
    Driver driver(game, [&](const std::string& order) { server.script().add(order); });
    const int status = driver.play(script);
    SlotsNetCenter::getInstance().disconnect();
    return status;
}

}  // namespace

// slots [--server HOST[:PORT]] [--resources FOLDER] [--data FOLDER] [--script FILE]
int main(int count, char** arguments) {
    std::map<std::string, std::string> options{{"--server", kPractice},
                                               {"--resources", SLOTS_RESOURCES},
                                               {"--data", playersFolder()},
                                               {"--script", ""}};
    for (int i = 1; i < count; i += 2) {
        const auto option = options.find(arguments[i]);
        if (option == options.end() || i + 1 == count) {
            std::cerr << "usage: slots [--server HOST[:PORT]] [--resources FOLDER] [--data FOLDER] [--script "
                         "FILE]\n";
            return 2;
        }
        option->second = arguments[i + 1];
    }
    const std::string& data = options["--data"];
    const std::string& script = options["--script"];
    try {
        std::filesystem::create_directories(data);
        auto& files = engine::FileUtils::instance();
        files.setRoot(options["--resources"]);
        files.setWritablePath(data);
        SlotsNetCenter::getInstance().setServer(options["--server"]);
        for (const auto& product : sample::kProducts)
            device::desktopSettings().prices[product.name] = std::string("$") + product.price;
        GameApp game;
        engine::openWindow(
            {.width = 1280, .height = 720, .offscreen = !script.empty(), .sound = script.empty()},
            game.contextAttributes());
        if (!script.empty()) return drive(game, script);

        practice::Server server({.playersFile = data + "/players.db", .scriptFile = data + "/script.txt"});
        practice::Server::publish(kPractice, &server);
        const int status = engine::run(game);
        SlotsNetCenter::getInstance().disconnect();
        return status;
    } catch (const std::exception& problem) {
        std::cerr << "slots: " << problem.what() << '\n';
        return 1;
    }
}

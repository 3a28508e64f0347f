/*
 * Starts the program: reads the options, sets folders, server name and store, opens the window and
 * then either plays a script or runs the game for a person. Both ways put a practice server into
 * this process and publish it under a name that the network code can connect to. A script runs
 * offscreen in virtual time with fixed seeds, while a normal game takes the lock on its data
 * folder and keeps its players there. Locals own the servers, so the connection is closed before
 * they go out of scope.
 */
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <boost/asio/io_context.hpp>
#include <filesystem>
#include <iostream>
#include <map>
#include <optional>
#include <stdexcept>
#include <thread>

#include "app/Driver.h"
#include "app/GameApp.h"
#include "common/CommonHelper.h"
#include "common/RandomEngine.h"
#include "device/DesktopActivity.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "net/SlotsNetCenter.h"
#include "practice_server/PackHost.h"
#include "practice_server/Server.h"
#include "sample/Products.h"
#include "sample/Themes.h"

namespace {

constexpr const char* kPractice = "practice";  // the name of the server in this process
// Each script starts its virtual clock at this same moment, so what depends on the time does not
// change from run to run.
constexpr int64_t kScriptBegins = 1'483'228'800'000'000;
constexpr int64_t kScriptLatency = 20'000;

// Gives out packs of pictures from a thread of its own.
class PackShop {
  public:
    // Port 0 lets the system choose a free port, which offer reads back from the host. The thread
    // starts in the body, when host_ exists, since the context's run returns as soon as it has no
    // work.
    explicit PackShop(const std::string& folder) : folder_(folder), host_(context_, folder, "127.0.0.1", 0) {
        thread_ = std::thread([this] { context_.run(); });
    }
    ~PackShop() {
        // Stopping makes run return, so that the join can end. Both must happen before the members
        // go, as the thread still uses context_ and host_, and destroying a thread that was not
        // joined ends the program.
        context_.stop();
        thread_.join();
    }
    practice::Packs offer() const {
        // Without such a folder the offer is empty, so the practice server gets no address for
        // packs.
        if (!std::filesystem::is_directory(folder_)) return {};
        return {"http://127.0.0.1:" + std::to_string(host_.port()), folder_};
    }
    void refuseNext(int requests) { host_.refuseNext(requests); }

  private:
    std::string folder_;
    // Declared before host_, which is built with it and must be destroyed before it.
    boost::asio::io_context context_;
    practice::PackHost host_;
    std::thread thread_;
};

// Two games would overwrite each other's coins. The system lets go of it when the game ends, however it does.
class FolderLock {
  public:
    // Opening the file does not lock it yet; it only proves that the folder can be written to.
    // Child programs do not inherit the descriptor, so they cannot hold on to the lock.
    explicit FolderLock(const std::string& folder)
        : file_(open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)) {
        if (file_ < 0) throw std::runtime_error("nothing can be written to " + folder);
    }
    ~FolderLock() { close(file_); }
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;
    // Does not wait: when another game holds the lock the answer is false at once.
    bool take() { return flock(file_, LOCK_EX | LOCK_NB) == 0; }

  private:
    int file_;
};

int drive(GameApp& game, const std::string& script, const std::string& packs) {
    // Comes before the server is built and published, because both are given this clock.
    engine::Clock::useVirtualTime(kScriptBegins);
    Common::RandomEngine::seed(1);
    // Most players of scripts start once: keeping decoded pictures for the next time would only fill the
    // disk.
    auto& settings = engine::UserDefaults::instance();
    // Writing back what was read keeps a stored choice and turns a missing one into an explicit
    // value.
    settings.setBool("ResCache", settings.getBool("ResCache"));
    std::optional<PackShop> shop;
    if (!packs.empty()) shop.emplace(packs);
    practice::Server server({.packs = shop ? shop->offer() : practice::Packs{},
                             .seed = 1,
                             .now = engine::Clock::nowMicroseconds});
    practice::Server::publish(kPractice, &server, engine::Clock::nowMicroseconds, kScriptLatency);
    const std::string refusePacks = "refuse packs ";
    // An order such as `refuse packs 3` goes to the shop as the number 3, if there is a shop. Any
    // other text is added to the server's script.
    const auto order = [&](const std::string& text) {
        if (shop && text.starts_with(refusePacks)) {
            shop->refuseNext(std::stoi(text.substr(refusePacks.size())));
        } else {
            server.script().add(text);
        }
    };
    std::string machines;
    for (const sample::Theme& theme : sample::kThemes)
        machines += std::string(theme.name) + " ";
    Driver driver(game, machines, order, [&] { return server.coins(); });
    const int status = driver.play(script);
    // The server is a local of this function, so the connection has to end before it is destroyed.
    SlotsNetCenter::getInstance().disconnect();
    return status;
}

void stockStore() {
    for (const auto& product : sample::kProducts) {
        // The addition is a share of the coins: 1000 with an addition of 0.5 gives 1500, the
        // amount named in the title when the product has none of its own.
        const double coins = product.coins * (1 + product.addition);
        device::desktopSettings().products[product.name] = {
            .title = product.title ? product.title : Common::CommonHelper::WholeAmountText(coins) + " coins",
            .price = std::string("$") + product.price};
    }
}

}  // namespace

// slots [--server HOST[:PORT]] [--resources FOLDER] [--data FOLDER] [--packs FOLDER] [--script FILE]
// [--test-bar on]
int main(int count, char** arguments) {
    std::map<std::string, std::string> options{{"--server", kPractice},
                                               {"--resources", SLOTS_RESOURCES},
                                               {"--data", engine::FileUtils::instance().writablePath()},
                                               {"--packs", ""},
                                               {"--script", ""},
                                               {"--test-bar", ""}};
    for (int i = 1; i < count; i += 2) {
        const auto option = options.find(arguments[i]);
        // Options come in pairs, so a known name at the very end has no value and is refused like
        // an unknown one.
        if (option == options.end() || i + 1 == count) {
            std::cerr << "usage: slots [--server HOST[:PORT]] [--resources FOLDER] [--data FOLDER] [--packs "
                         "FOLDER] [--script FILE] [--test-bar on]\n";
            return 2;
        }
        option->second = arguments[i + 1];
    }
    // Other relative paths are looked for among the resources.
    const std::string data = std::filesystem::absolute(options["--data"]);
    const std::string& script = options["--script"];
    try {
        // Whoever can read the player's id there plays with his coins.
        if (std::filesystem::create_directories(data))
            std::filesystem::permissions(data, std::filesystem::perms::owner_all);
        auto& files = engine::FileUtils::instance();
        files.setRoot(options["--resources"]);
        files.setWritablePath(data);
        SlotsNetCenter::getInstance().setServer(options["--server"]);
        stockStore();
        GameApp game;
        if (options["--test-bar"] == "on") game.addTestBar();
        FolderLock lock(data);
        // Scripts never try for the lock, so they can run beside an open game. The second game
        // still opens a window, a hidden one, before it shows its message.
        const bool isSecond = script.empty() && !lock.take();
        engine::openWindow({.width = 1280,
                            .height = 720,
                            .offscreen = !script.empty(),
                            .sound = script.empty(),
                            .hidden = isSecond},
                           game.contextAttributes());
        if (!script.empty()) return drive(game, script, options["--packs"]);
        if (isSecond) {
            engine::messageBox("The game is open already.", "Slots");
            return 1;
        }
        // Unlike a script, which has packs only when the option names them, the game falls back to
        // a folder among the resources. The shop is declared before the server that offers its
        // packs, and so outlives it.
        const PackShop shop(options["--packs"].empty() ? options["--resources"] + "/packs"
                                                       : options["--packs"]);
        practice::Server server({.playersFile = data + "/players.db",
                                 .scriptFile = data + "/script.txt",
                                 .packs = shop.offer(),
                                 .greets = true,
                                 .now = engine::Clock::nowMicroseconds});
        practice::Server::publish(kPractice, &server);
        const int status = engine::run(game);
        SlotsNetCenter::getInstance().disconnect();
        return status;
    } catch (const std::exception& problem) {
        engine::messageBox(problem.what(), "Slots");
        if (!engine::hasWindow()) std::cerr << "With --script FILE it plays without one: see README.md.\n";
        return 1;
    }
}

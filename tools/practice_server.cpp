/*
 * Turns pairs of option and value into settings, then serves players over TCP and, when a folder
 * is given, packs from a second port. Both hosts share one io_context, which main runs on its own
 * thread until a signal stops it. Wrong options end with 2, failures while starting or running
 * with 1.
 */
#include <csignal>
#include <filesystem>
#include <iostream>
#include <map>
#include <memory>
#include <string>

#include <boost/asio/io_context.hpp>
#include <boost/asio/signal_set.hpp>

#include "practice_server/PackHost.h"
#include "practice_server/Server.h"
#include "practice_server/TcpHost.h"
#include "server_client/Wire.h"

// Runs the practice server by itself, for clients on this machine or, with another address, on the network.
int main(int count, char** arguments) {
    // These defaults are also the list of known options: a name that isn't a key here is refused.
    std::map<std::string, std::string> options = {
        {"--address", "127.0.0.1"},  {"--port", std::to_string(Sfs2X::Wire::kDefaultPort)},
        {"--packs-port", "9934"},    {"--packs", ""},
        {"--players", "players.db"}, {"--script", "script.txt"}};
    for (int i = 1; i < count; i += 2) {
        const auto option = options.find(arguments[i]);
        // The second test catches a last option without a value.
        if (option == options.end() || i + 1 == count) {
            std::cerr << "usage: practice_server_main [OPTION VALUE]...\n";
            for (const auto& [name, value] : options)
                std::cerr << "  " << name << "  (" << value << ")\n";
            return 2;
        }
        option->second = arguments[i + 1];
    }
    // An empty name means no packs, so only a given one has to be a folder.
    if (!options["--packs"].empty() && !std::filesystem::is_directory(options["--packs"])) {
        std::cerr << "practice server: there is no folder " << options["--packs"] << '\n';
        return 2;
    }
    const std::string address = options["--address"];
    // Called inside the try below, so a port that isn't a number ends in a message.
    const auto portOf = [&](const char* name) { return static_cast<uint16_t>(std::stoi(options[name])); };
    practice::Options settings{
        .playersFile = options["--players"], .scriptFile = options["--script"], .greets = true};
    if (!options["--packs"].empty())
        settings.packs = {"http://" + address + ":" + options["--packs-port"], options["--packs"]};

    try {
        // Destruction runs backwards, so the hosts go before the context and the server they were
        // given.
        practice::Server server(settings);
        boost::asio::io_context context;
        const practice::TcpHost players(context, server, address, portOf("--port"));
        std::unique_ptr<practice::PackHost> packs;
        if (!settings.packs.folder.empty()) {
            packs = std::make_unique<practice::PackHost>(context, settings.packs.folder, address,
                                                         portOf("--packs-port"));
        }
        boost::asio::signal_set signals(context, SIGINT, SIGTERM);
        // Stopping the context lets run return, so main leaves normally and the destructors run.
        signals.async_wait([&](const auto&, int) { context.stop(); });
        // endl flushes, so the line is out before run blocks.
        std::cout << "practice server at " << address << ":" << players.port() << std::endl;
        context.run();
    } catch (const std::exception& problem) {
        std::cerr << "practice server: " << problem.what() << '\n';
        return 1;
    }
}

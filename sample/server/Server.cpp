/*
 * Builds what all sessions share, from the players to one machine for each theme, and gives every
 * client that connects a Session that refers back to this server.
 */
#include "practice_server/Server.h"

#include <chrono>

#include "practice_server/Session.h"

namespace practice {

// options_ is declared first and therefore built first; the members after it must read from it, as
// the parameter has been moved from.
Server::Server(Options options)
    : options_(std::move(options)),
      players_(options_.playersFile),
      script_(options_.scriptFile),
      random_(options_.seed) {
    for (const auto& theme : sample::kThemes)
        machines_.emplace_back(theme);
}

Server::~Server() = default;

std::unique_ptr<Sfs2X::LocalConnection> Server::accept(std::function<void(const Sfs2X::Wire::Frame&)> send,
                                                       std::function<void()> close) {
    return std::make_unique<Session>(*this, std::move(send), std::move(close));
}

double Server::coins() const { return sessions_.empty() ? 0 : (*sessions_.begin())->coins(); }

int64_t Server::seconds() const {
    using namespace std::chrono;
    // The given clock counts microseconds, the rest of the server whole seconds.
    if (options_.now) return options_.now() / 1'000'000;
    return duration_cast<std::chrono::seconds>(system_clock::now().time_since_epoch()).count();
}

}  // namespace practice

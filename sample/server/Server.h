#pragma once

#include <functional>
#include <memory>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "practice_server/Machine.h"
#include "practice_server/Player.h"
#include "practice_server/Rooms.h"
#include "practice_server/Script.h"
#include "server_client/LocalServer.h"

namespace practice {

class Session;

struct Options {
    std::string playersFile = {};  // empty: nobody is remembered
    std::string scriptFile = {};
    Packs packs = {};
    bool greets = false;  // welcomes newcomers with coins; once a day offers friends to who has none
    unsigned seed = std::random_device{}();
    std::function<int64_t()> now = {};  // microseconds since 1970; the wall clock when empty
};

// A game server to play against: it deals honest spins, keeps accounts to the coin and answers every request
// of the game. It speaks through accept(), to clients in the same process or to those that a TcpHost brings,
// and belongs to one thread. The same seed, clock and requests give the same answers.
class Server : public Sfs2X::LocalServer {
  public:
    explicit Server(Options options = {});
    ~Server() override;

    std::unique_ptr<Sfs2X::LocalConnection> accept(std::function<void(const Sfs2X::Wire::Frame&)> send,
                                                   std::function<void()> close) override;

    Script& script() { return script_; }
    double coins() const;  // of a player who is here; 0 when nobody is

  private:
    friend class Session;
    int64_t seconds() const;

    Options options_;
    Players players_;
    Script script_;
    std::vector<Machine> machines_;  // in the order of the lobby
    std::mt19937 random_;
    std::set<Session*> sessions_;
};

}  // namespace practice

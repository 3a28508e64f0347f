#pragma once

#include <memory>
#include <string>

#include "common/MessageCenter.h"
#include "common/Singleton.h"
#include "server_client/SmartFox.h"

// The bridge between the bus and the connection: request messages go out, the server's events come back as
// messages.
class SlotsClientAgent : public Common::MessageClient {
  public:
    explicit SlotsClientAgent(Sfs2X::SmartFox& client) : client_(client) {}
    // Deaf until then. A second call changes nothing.
    void listen();

  private:
    void onLocalMsg(const Common::Telegram& telegram);
    void onNetMsg(const Sfs2X::Core::BaseEvent& event);
    Sfs2X::SmartFox& client_;
    bool listening_ = false;
};

// The game's one connection to its server. Requests and answers travel as messages; windows never call it.
class SlotsNetCenter : public Common::ISingleton<SlotsNetCenter> {
  public:
    void setServer(const std::string& host) { host_ = host; }

    // The order of a connection: listen, connect, and the login scene's messages from there.
    void regMessage() { agent_->listen(); }
    void connect();     // the outcome is message 2 or 3
    void disconnect();  // a fresh client, not connected and deaf
    void reconnect();

    void processNetwork(float elapsed);  // on the main tick; whatever goes wrong there is message 3
    bool isConnected() const { return client_->IsConnected(); }
    std::string currentZone() const { return client_->CurrentZone(); }
    int getNetPing() const;   // milliseconds, 0 unknown
    int getNetStete() const;  // 0 unknown, 1 quick … 4 very slow
    void setBlockNet(bool blocked) { blockNet_ = blocked; }

  private:
    friend class Common::ISingleton<SlotsNetCenter>;
    SlotsNetCenter() { disconnect(); }
    std::string host_ = "127.0.0.1";
    bool blockNet_ = false;  // from a disconnection to the next attempt
    std::unique_ptr<Sfs2X::SmartFox> client_;
    std::unique_ptr<SlotsClientAgent> agent_;
};

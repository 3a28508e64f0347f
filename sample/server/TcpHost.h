#pragma once

#include <string>

#include "practice_server/Door.h"
#include "server_client/LocalServer.h"

namespace practice {

// Brings clients from the network to a server, on the thread that runs the context. The server outlives both.
class TcpHost {
  public:
    // Port 0 takes any free one.
    TcpHost(boost::asio::io_context& context, Sfs2X::LocalServer& server, const std::string& address,
            uint16_t port);
    uint16_t port() const { return door_.port(); }

  private:
    class Connection;
    Door door_;
};

}  // namespace practice

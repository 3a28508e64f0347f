#pragma once

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <memory>
#include <string>

#include "server_client/LocalServer.h"

namespace practice {

// Brings clients from the network to a server, on the thread that runs the context. The server outlives both.
class TcpHost {
  public:
    // Port 0 takes any free one.
    TcpHost(boost::asio::io_context& context, Sfs2X::LocalServer& server, const std::string& address,
            uint16_t port);
    uint16_t port() const { return acceptor_.local_endpoint().port(); }

  private:
    class Connection;
    void accept();
    Sfs2X::LocalServer& server_;
    boost::asio::ip::tcp::acceptor acceptor_;
    boost::asio::steady_timer pause_{acceptor_.get_executor()};
};

}  // namespace practice

#pragma once

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <functional>
#include <string>

namespace practice {

// Lets visitors in from the network, on the thread that runs the context.
class Door {
  public:
    using Welcome = std::function<void(boost::asio::ip::tcp::socket)>;
    // Port 0 takes any free one.
    Door(boost::asio::io_context& context, const std::string& address, uint16_t port, Welcome welcome);
    uint16_t port() const { return acceptor_.local_endpoint().port(); }

  private:
    void open();
    boost::asio::ip::tcp::acceptor acceptor_;
    boost::asio::steady_timer pause_{acceptor_.get_executor()};
    Welcome welcome_;
};

}  // namespace practice

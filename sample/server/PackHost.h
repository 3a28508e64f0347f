#pragma once

#include <atomic>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <string>

namespace practice {

// Gives out the files of one folder over HTTP; nothing beside or below it.
class PackHost {
  public:
    PackHost(boost::asio::io_context& context, std::string folder, const std::string& address, uint16_t port);
    uint16_t port() const { return acceptor_.local_endpoint().port(); }
    void refuseNext(int requests) { refusals_ = requests; }

  private:
    class Visit;
    void accept();
    std::string folder_;
    boost::asio::ip::tcp::acceptor acceptor_;
    boost::asio::steady_timer pause_{acceptor_.get_executor()};
    std::atomic<int> refusals_ = 0;
};

}  // namespace practice

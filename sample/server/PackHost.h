#pragma once

#include <atomic>
#include <string>

#include "practice_server/Door.h"

namespace practice {

// Gives out the files of one folder over HTTP; nothing beside or below it.
class PackHost {
  public:
    PackHost(boost::asio::io_context& context, std::string folder, const std::string& address, uint16_t port);
    uint16_t port() const { return door_.port(); }
    void refuseNext(int requests) { refusals_ = requests; }

  private:
    class Visit;
    std::atomic<int> refusals_ = 0;
    Door door_;
};

}  // namespace practice

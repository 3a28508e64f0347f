#pragma once

#include <functional>
#include <memory>
#include <string>

#include "server_client/Wire.h"

// A server in the same process, for tests and demonstrations: no socket, no thread, and time as the caller
// counts it.
namespace Sfs2X {

// What the server keeps of one client.
class LocalConnection {
  public:
    virtual ~LocalConnection() = default;
    virtual void received(const Wire::Frame& frame) = 0;
};

// It outlives its connections: dispose of the clients first.
class LocalServer {
  public:
    virtual ~LocalServer() = default;
    // `send` answers the client and `close` drops it; both may be called at any time until the connection is
    // destroyed.
    virtual std::unique_ptr<LocalConnection> accept(std::function<void(const Wire::Frame&)> send,
                                                    std::function<void()> close) = 0;

    // Clients that connect to this host name reach the server; null takes it away. Frames take `latency`
    // microseconds each way by the clock `now`.
    static void publish(const std::string& host, LocalServer* server, std::function<int64_t()> now = {},
                        int64_t latency = 0);
};

}  // namespace Sfs2X

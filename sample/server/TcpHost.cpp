/*
 * Each socket from the door becomes a Connection, which turns incoming bytes into frames for its
 * LocalConnection and writes the server's frames back. Nothing else owns a Connection: pending
 * read and write handlers hold shared pointers to it, and it goes once the last of them has
 * finished. Both directions share isClosing_, which stops reading and queueing while frames
 * already waiting may still go out.
 */
#include "practice_server/TcpHost.h"

#include <array>
#include <boost/asio/read.hpp>
#include <boost/asio/write.hpp>
#include <deque>
#include <iostream>
#include <optional>

namespace practice {

namespace asio = boost::asio;
using asio::ip::tcp;
namespace Wire = Sfs2X::Wire;

class TcpHost::Connection : public std::enable_shared_from_this<Connection> {
  public:
    explicit Connection(tcp::socket socket) : socket_(std::move(socket)) {}

    void start(Sfs2X::LocalServer& server) {
        client_ = server.accept([this](const Wire::Frame& frame) { send(frame); }, [this] { close(); });
        // Without a client no read begins, so the connection lasts only until writes already
        // queued have ended.
        if (client_) read();
    }

  private:
    // More than a client that reads can leave waiting.
    static constexpr size_t kMostWaiting = 16 << 20;  // bytes
    static constexpr std::chrono::seconds kLongestFrame{30};

    void read() {
        // The next read starts only after take() returns, so buffer_ isn't overwritten while it is
        // in use.
        socket_.async_read_some(asio::buffer(buffer_), [self = shared_from_this()](auto error, size_t count) {
            if (error || self->isClosing_) return;
            if (self->take(count)) self->read();
        });
    }

    // Whatever a client sends may end its connection, never the server.
    bool take(size_t count) {
        try {
            reader_.add(buffer_.data(), count);
            // If close() runs inside received(), the remaining frames of this read are left
            // unhandled.
            while (!isClosing_) {
                const auto frame = reader_.next();
                if (!frame) {
                    // A timer already running is left alone, so bytes that trickle in win no extra
                    // time for the same frame.
                    if (reader_.isWithinFrame() && !patience_) awaitRest();
                    return true;
                }
                patience_.reset();
                client_->received(*frame);
            }
        } catch (const std::exception& problem) {
            std::cerr << "practice server: " << problem.what() << '\n';
            close();
        }
        return false;
    }

    // Half a frame holds memory, and its rest may never come.
    void awaitRest() {
        patience_.emplace(socket_.get_executor(), kLongestFrame);
        // The weak pointer keeps the timer from prolonging the connection's life; resetting
        // patience_ cancels the wait, which then reports an error.
        patience_->async_wait([weak = weak_from_this()](auto stopped) {
            const auto self = weak.lock();
            if (self && !stopped) self->shut();
        });
    }

    void send(const Wire::Frame& frame) {
        if (isClosing_) return;
        // Checked before the frame is added, so the queue can pass the limit by one frame. Past it
        // the socket closes without draining.
        if (waitingBytes_ > kMostWaiting) {
            isClosing_ = true;
            return shut();
        }
        waiting_.push_back(Wire::encode(frame.kind, *frame.content));
        waitingBytes_ += waiting_.back().size();
        // A longer queue means a write is in progress, and its handler sends the rest in turn; two
        // writes at once could mix their bytes.
        if (waiting_.size() == 1) write();
    }

    void write() {
        asio::async_write(socket_, asio::buffer(waiting_.front()),
                          [self = shared_from_this()](auto error, size_t) {
                              // The frame stays in the queue until now because async_write only
                              // refers to its bytes; push_back on a deque doesn't move it.
                              self->waitingBytes_ -= self->waiting_.front().size();
                              self->waiting_.pop_front();
                              if (error) self->waiting_.clear();
                              if (!self->waiting_.empty()) return self->write();
                              if (self->isClosing_) self->shut();
                          });
    }

    // What has been said still goes out.
    void close() {
        isClosing_ = true;
        // An empty queue means no write handler will come to shut the socket, so it happens here.
        if (waiting_.empty()) shut();
    }

    void shut() {
        boost::system::error_code ignored;
        socket_.close(ignored);
    }

    tcp::socket socket_;
    std::array<uint8_t, 16384> buffer_{};
    Wire::FrameReader reader_;
    std::optional<asio::steady_timer> patience_;
    std::deque<Wire::ByteArray> waiting_;
    size_t waitingBytes_ = 0;
    std::unique_ptr<Sfs2X::LocalConnection> client_;
    bool isClosing_ = false;
};

TcpHost::TcpHost(asio::io_context& context, Sfs2X::LocalServer& server, const std::string& address,
                 uint16_t port)
    : door_(context, address, port, [&server](tcp::socket socket) {
          boost::system::error_code ignored;
          // Small frames go out at once instead of being held back to be joined; failure costs
          // only speed.
          socket.set_option(tcp::no_delay(true), ignored);
          std::make_shared<Connection>(std::move(socket))->start(server);
      }) {}

}  // namespace practice

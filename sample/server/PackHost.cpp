/*
 * Answers each connection from the door with one file or a 404, then ends it. The constructor's
 * handler makes a Visit, which goes through start(), answer() and send() in that order. Each
 * pending step holds a shared pointer to the visit, so the visit frees itself after the last step
 * or after a failed read.
 */
#include "practice_server/PackHost.h"

#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <filesystem>
#include <memory>
#include <optional>

namespace practice {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::ip::tcp;

// One request and its answer.
class PackHost::Visit : public std::enable_shared_from_this<Visit> {
  public:
    Visit(tcp::socket socket, std::string folder) : stream_(std::move(socket)), folder_(std::move(folder)) {}

    void start() {
        stream_.expires_after(std::chrono::seconds(60));
        http::async_read(stream_, buffer_, request_, [self = shared_from_this()](auto error, size_t) {
            if (!error) self->answer();
        });
    }

  private:
    void answer() {
        namespace fs = std::filesystem;
        const std::string target(request_.target());
        // The target has to be a slash and a bare name: "/a.pack" passes, while "/x/a.pack" has
        // the filename "a.pack" and fails the comparison below. A query counts as part of the
        // name.
        const fs::path name = fs::path(target).filename();
        const fs::path file = fs::path(folder_) / name;
        beast::error_code missing;
        std::error_code strange;  // such as a name that is too long
        http::file_body::value_type body;
        if (!folder_.empty() && target == "/" + name.string() && !name.empty() &&
            fs::is_regular_file(file, strange))
            body.open(file.c_str(), beast::file_mode::scan, missing);
        if (!body.is_open() || missing) {
            refusal_.emplace(http::status::not_found, request_.version());
            refusal_->prepare_payload();
            return send(*refusal_);
        }
        pack_.emplace(std::piecewise_construct, std::make_tuple(std::move(body)),
                      std::make_tuple(http::status::ok, request_.version()));
        pack_->prepare_payload();
        send(*pack_);
    }

    template <class Body>
    void send(http::response<Body>& response) {
        response.keep_alive(false);
        // Replaces the deadline of the read, and covers the whole file rather than one chunk.
        stream_.expires_after(std::chrono::minutes(10));
        http::async_write(stream_, response, [self = shared_from_this()](auto, size_t) {
            beast::error_code ignored;
            self->stream_.socket().shutdown(tcp::socket::shutdown_send, ignored);
        });
    }

    beast::tcp_stream stream_;
    std::string folder_;
    beast::flat_buffer buffer_;
    http::request<http::empty_body> request_;
    // The responses are members because async_write only refers to them and needs them until it
    // ends.
    std::optional<http::response<http::empty_body>> refusal_;
    std::optional<http::response<http::file_body>> pack_;
};

PackHost::PackHost(asio::io_context& context, std::string folder, const std::string& address, uint16_t port)
    : door_(context, address, port, [this, folder = std::move(folder)](tcp::socket socket) {
          // Counts connections: after refuseNext(2) the next two get an empty folder name, which
          // answer() turns into a 404. The first test keeps the count from sinking below zero
          // while there is nothing to refuse.
          const bool refuses = refusals_ > 0 && refusals_-- > 0;
          std::make_shared<Visit>(std::move(socket), refuses ? "" : folder)->start();
      }) {}

}  // namespace practice

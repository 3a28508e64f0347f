#include "practice_server/Door.h"

namespace practice {

namespace asio = boost::asio;

Door::Door(asio::io_context& context, const std::string& address, uint16_t port, Welcome welcome)
    : acceptor_(context, {asio::ip::make_address(address), port}), welcome_(std::move(welcome)) {
    open();
}

void Door::open() {
    acceptor_.async_accept([this](const auto& error, asio::ip::tcp::socket socket) {
        if (error == asio::error::operation_aborted) return;
        if (error) {  // no file is left for another visitor: trying at once would only heat the processor
            pause_.expires_after(std::chrono::milliseconds(100));
            return pause_.async_wait([this](const auto& stopped) {
                if (!stopped) open();
            });
        }
        welcome_(std::move(socket));
        open();
    });
}

}  // namespace practice

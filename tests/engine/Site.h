/*
 * Answers HTTP requests on the loopback address from a thread of its own, so that a test can talk
 * to a real server. The constructor opens the socket and starts the loop, which reads a request
 * with one recv, hands it to the answer function and sends the result. The answer function runs on
 * that thread, and the destructor waits for it to end.
 */
#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <string>
#include <thread>

// A web server on a port of its own, one answer a connection.
class Site {
  public:
    using Answer = std::function<std::string(const std::string& request)>;  // from the status on

    explicit Site(Answer answer) : answer_(std::move(answer)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t length = sizeof address;
        bind(socket_, reinterpret_cast<sockaddr*>(&address), length);
        // The port was left 0, so the kernel chose a free one; this call reads it back for root.
        getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &length);
        listen(socket_, 10);
        root = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        thread_ = std::thread([this] { serve(); });
    }
    ~Site() {
        // Wakes the thread out of accept, which then fails and ends the loop. Without it join
        // would wait forever.
        shutdown(socket_, SHUT_RDWR);
        thread_.join();
        close(socket_);
    }
    std::string root;

  private:
    void serve() {
        for (int client; (client = accept(socket_, nullptr, nullptr)) >= 0; close(client)) {
            char request[4096];
            const ssize_t length = recv(client, request, sizeof request, 0);
            if (length <= 0) continue;
            const std::string text = "HTTP/1.1 " + answer_({request, static_cast<size_t>(length)});
            send(client, text.data(), text.size(), MSG_NOSIGNAL);
        }
    }
    Answer answer_;
    int socket_ = socket(AF_INET, SOCK_STREAM, 0);
    std::thread thread_;
};

/*
 * Connects to a server, sends it commands and queues what comes back, so that a test can read the
 * talk step by step as if calls were synchronous. Listeners put answers and connection events into
 * one queue in order of arrival; await() takes them out up to the name it wants and keeps them in
 * a second list. The queue fills while the client is being polled, so a test that doesn't wait
 * sees nothing new.
 */
#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <deque>
#include <thread>

#include "practice_server/Payload.h"
#include "server_client/SmartFox.h"

// A game client that keeps every answer of the server, for tests to ask and look.
class Client {
  public:
    using ObjectPtr = practice::ObjectPtr;
    // The names login, refused and lost are the client's own, made from connection events, and
    // carry no params.
    struct Answer {
        std::string command;
        ObjectPtr params;
    };

    // The listeners hold this object's address, so it must stay where it was built.
    Client() {
        namespace SFSEvent = Sfs2X::Core::SFSEvent;
        fox.AddEventListener(SFSEvent::LOGIN, [this](const auto&) { answers.push_back({"login", {}}); });
        fox.AddEventListener(SFSEvent::LOGIN_ERROR, [this](const auto&) {
            answers.push_back({"refused", {}});
        });
        fox.AddEventListener(SFSEvent::CONNECTION_LOST, [this](const auto&) {
            answers.push_back({"lost", {}});
        });
        fox.AddEventListener(SFSEvent::EXTENSION_RESPONSE, [this](const auto& event) {
            const auto params = event->Params();
            answers.push_back(
                {*std::static_pointer_cast<std::string>(params->at("cmd")),
                 practice::unwrap(*std::static_pointer_cast<practice::SFSObject>(params->at("params")))});
        });
    }

    void login(const std::string& host, const std::string& user = "AD_SINGLEtest") {
        fox.Connect(host);
        waitUntil([this] { return fox.IsConnected(); });
        fox.Send(Sfs2X::Requests::LoginRequest(user, "", "slots", practice::object()));
        await("login");
    }

    void send(const std::string& command, const ObjectPtr& params = practice::object()) {
        fox.Send(Sfs2X::Requests::ExtensionRequest(command, practice::wrap(*params)));
    }

    // The next answer of that name; those before it are dropped. Null, and a failure, when none comes.
    ObjectPtr await(const std::string& command) {
        ObjectPtr found;
        const bool came = waitUntil([&] {
            while (!answers.empty()) {
                const Answer answer = answers.front();
                answers.pop_front();
                seen.push_back(answer);
                found = answer.params;
                if (answer.command == command) return true;
            }
            return false;
        });
        EXPECT_TRUE(came) << "no " << command;
        // A login, refusal or loss gives null even when it came, so null alone tells a failure
        // just for commands.
        return came ? found : nullptr;
    }

    // Fits commands whose answer bears their own name; for others send() and await() are used
    // apart.
    ObjectPtr ask(const std::string& command, const ObjectPtr& params = practice::object()) {
        send(command, params);
        return await(command);
    }

    Sfs2X::SmartFox fox;
    std::deque<Answer> answers;  // not yet waited for
    std::vector<Answer> seen;

  private:
    template <class Condition>
    bool waitUntil(const Condition& condition) {
        // Ten real seconds, whatever clock the server has been given.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (std::chrono::steady_clock::now() < end) {
            fox.ProcessEvents();
            if (condition()) return true;
            std::this_thread::sleep_for(std::chrono::microseconds(50));
        }
        return false;
    }
};

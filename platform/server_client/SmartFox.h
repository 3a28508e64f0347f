#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "server_client/Requests.h"

namespace Sfs2X::Core {

// What happened, with values by name.
class BaseEvent {
  public:
    using Parameters = std::map<std::string, std::shared_ptr<void>>;

    BaseEvent(std::string type, Parameters parameters)
        : type_(std::make_shared<std::string>(std::move(type))),
          params_(std::make_shared<Parameters>(std::move(parameters))) {}
    std::shared_ptr<std::string> Type() const { return type_; }
    std::shared_ptr<Parameters> Params() const { return params_; }

  private:
    std::shared_ptr<std::string> type_;
    std::shared_ptr<Parameters> params_;
};

namespace SFSEvent {
inline const std::string CONNECTION = "connection";  // "success": bool
inline const std::string CONNECTION_LOST = "connectionLost";
inline const std::string SFS_SOCKET_ERROR = "socketError";
inline const std::string LOGIN = "login";
inline const std::string LOGIN_ERROR = "loginError";
inline const std::string EXTENSION_RESPONSE = "extensionResponse";  // "cmd": text, "params": SFSObject
}  // namespace SFSEvent

}  // namespace Sfs2X::Core

namespace Sfs2X {

// Measures how long the server takes to answer.
class LagMonitor {
  public:
    virtual ~LagMonitor() = default;
    virtual int AveragePingTime() const = 0;  // milliseconds
};

// The client of a game server. It works on a thread of its own; what happened waits until ProcessEvents()
// hands it to the listeners, on the calling thread and in the order of arrival.
class SmartFox {
  public:
    using Listener = std::function<void(std::shared_ptr<Core::BaseEvent>)>;

    SmartFox();
    ~SmartFox();

    void AddEventListener(const std::string& type,
                          Listener listener);  // one a type: the later replaces the earlier

    // Asynchronous; the outcome is an event. `host` may name a server in this process (LocalServer::publish)
    // and may end in ":port".
    void Connect(const std::string& host);
    bool IsConnected() const;
    std::string CurrentZone() const;  // empty before a login
    void Send(const std::shared_ptr<Requests::IRequest>& request);
    void ProcessEvents();
    void Dispose();  // ends the connection; no event follows

    void EnableLagMonitor(bool enable);
    const LagMonitor* GetLagMonitor() const;  // null before it is enabled

  private:
    struct Impl;
    std::shared_ptr<Impl> impl_;
    std::map<std::string, Listener> listeners_;
};

}  // namespace Sfs2X

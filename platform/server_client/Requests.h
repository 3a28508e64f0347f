#pragma once

#include <memory>
#include <string>

#include "server_client/Data.h"

namespace Sfs2X::Requests {

enum class Kind : uint8_t { Login = 1, Extension = 2, Ping = 3 };

// Something to say to the server.
struct IRequest {
    Kind kind = Kind::Extension;
    std::shared_ptr<Entities::Data::SFSObject> content;
};

// Enters a zone of the server.
std::shared_ptr<IRequest> LoginRequest(const std::string& user, const std::string& password,
                                       const std::string& zone,
                                       std::shared_ptr<Entities::Data::SFSObject> params);
// Asks the zone's game.
std::shared_ptr<IRequest> ExtensionRequest(const std::string& command,
                                           std::shared_ptr<Entities::Data::SFSObject> params);

}  // namespace Sfs2X::Requests

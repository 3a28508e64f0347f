/*
 * Builds the two requests a game makes of a server, each an object of named values tagged with its
 * kind; SmartFox::Send passes both parts on to be framed.
 */
#include "server_client/Requests.h"

namespace Sfs2X::Requests {

using Entities::Data::SFSObject;

std::shared_ptr<IRequest> LoginRequest(const std::string& user, const std::string& password,
                                       const std::string& zone, std::shared_ptr<SFSObject> params) {
    auto content = SFSObject::NewInstance();
    content->PutUtfString("user", user);
    content->PutUtfString("password", password);
    content->PutUtfString("zone", zone);
    // The key is set even when params is null, and then holds a null object.
    content->PutSFSObject("params", std::move(params));
    return std::make_shared<IRequest>(IRequest{Kind::Login, content});
}

std::shared_ptr<IRequest> ExtensionRequest(const std::string& command, std::shared_ptr<SFSObject> params) {
    auto content = SFSObject::NewInstance();
    content->PutUtfString("cmd", command);
    content->PutSFSObject("params", std::move(params));
    return std::make_shared<IRequest>(IRequest{Kind::Extension, content});
}

}  // namespace Sfs2X::Requests

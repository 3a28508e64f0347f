#pragma once

#include <memory>
#include <vector>

#include "common/MessageCenter.h"
#include "server_client/Requests.h"

// Turns a request message and its payload into what goes to the server: the game's whole outgoing protocol is
// one table.
class SlotsNetRequestor {
  public:
    // Every message that is a request.
    static std::vector<int> requestIds();
    // Null when nothing is to be sent, which the log then explains.
    static std::shared_ptr<Sfs2X::Requests::IRequest> Requestor(const Common::ST_Telegram& telegram,
                                                                bool isConnected);
};

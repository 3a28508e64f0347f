#pragma once

#include "server_client/SmartFox.h"

// Turns what the server says into records in "NetPool" and the message that announces them.
class SlotsNetParser {
  public:
    // The answer's message id, 0 when no window is to hear of it. Throws when an answer can't be unpacked.
    static int Parser(const Sfs2X::Core::BaseEvent& event);
};

#pragma once

#include "common/MessageCenter.h"
#include "server_client/SmartFox.h"

// What becomes of something that the server says: a message, 0 when no window is to hear of it, and the
// record that travels with it.
struct Answer {
    Answer(int id, Common::Extra extra = {}) : message(id), record(std::move(extra)) {}
    int message;
    Common::Extra record;
};

// Turns what the server says into records in "NetPool" and the message that announces them.
class SlotsNetParser {
  public:
    // Throws when an answer can't be unpacked.
    static Answer Parser(const Sfs2X::Core::BaseEvent& event);
};

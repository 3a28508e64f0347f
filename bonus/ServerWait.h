#pragma once

#include "engine/Node.h"

// The wait for an answer that locks only the buttons of its window. After a moment the waiting circle
// shows that the game waits; when no answer comes, the connection counts as lost.
class ServerWait {
  public:
    explicit ServerWait(engine::Node& window) : window_(window) {}
    void begin(int request);
    void end();

  private:
    engine::Node& window_;
    engine::Ptr<engine::Node> circle_;
};

#pragma once

#include "engine/Node.h"
#include "slot/Theme.h"

// Where the reels turn and wins are shown: layers over a machine's board, from the lowest. All of them but
// the last end at the reels' window. Places on each are the panel's.
class Stage {
  public:
    enum Layer {
        Behind,  // lights below the symbols
        Reels,
        Symbols,  // those that play
        Frames,   // around winning cells; lights over the symbols
        Lines,
        Air,  // what comes from outside
        kLayers
    };
    Stage(engine::Node& panel, const Theme::Board& board);

    engine::Node& on(Layer layer) { return *layers_[layer]; }

  private:
    engine::Node* layers_[kLayers];
};

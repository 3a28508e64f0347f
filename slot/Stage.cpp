/*
 * Builds a clipping window over the visible rows and stacks the layers in it, by their order in
 * the enum; Air hangs on the panel, unclipped.
 */
#include "slot/Stage.h"

#include "engine/Widgets.h"

using namespace engine;

namespace {
constexpr int kStageZ = 1, kAirZ = 2;  // over the board, below what a machine adds to its panel
}

Stage::Stage(Node& panel, const Theme::Board& board) {
    const Size rows = {board.cell.width * static_cast<float>(board.reels),
                       board.cell.height * static_cast<float>(board.rows)};
    const float top = board.top - board.cell.height * static_cast<float>(board.hidden);
    const Vec2 corner = {board.left, top - rows.height - board.below};
    Panel* window = Panel::create({rows.width, rows.height + board.above + board.below});
    window->setClips(true);
    window->setAnchor({0, 0});
    window->setPosition(corner);
    panel.addChild(window, kStageZ, "Reels");
    for (int layer = 0; layer < Air; ++layer) {
        layers_[layer] = make<Node>();
        // Undoes the window's offset, so that the panel's places hold on each layer: a corner at
        // (-695, -900) puts the layers at (695, 900).
        layers_[layer]->setPosition(corner * -1);
        window->addChild(layers_[layer], layer);
    }
    layers_[Air] = make<Node>();
    panel.addChild(layers_[Air], kAirZ);
}

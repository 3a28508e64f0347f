/*
 * Gives layers and scenes the window's size when they are made. A colour layer keeps its colour in
 * the node's colour and opacity and fills its rectangle with the renderer's tint.
 */
#include "engine/Layer.h"

#include "engine/Director.h"
#include "engine/Renderer.h"

namespace engine {

Layer::Layer() {
    setAnchorShifts(false);
    setAnchor({0.5f, 0.5f});
    setSize(Director::instance().windowSize());
}

ColorLayer::ColorLayer(Color4 color) {
    setColor({color.r, color.g, color.b});
    setOpacity(color.a);
}

ColorLayer::ColorLayer(Color4 color, Size size) : ColorLayer(color) { setSize(size); }

void ColorLayer::draw(Renderer& renderer) { renderer.drawRect({{}, size()}, renderer.tint()); }

Scene::Scene() {
    setAnchorShifts(false);
    setSize(Director::instance().windowSize());
}

}  // namespace engine

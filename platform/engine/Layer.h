#pragma once

#include "engine/Node.h"

namespace engine {

// A plane as large as the window. Its origin is its position: the anchor only pivots scale and rotation.
class Layer : public Node {
  public:
    Layer();
    static Layer* create() { return make<Layer>(); }
};

// A layer filled with one colour. Its opacity is not passed on to its children.
class ColorLayer : public Layer {
  public:
    explicit ColorLayer(Color4 color);
    ColorLayer(Color4 color, Size size);
    static ColorLayer* create(Color4 color) { return make<ColorLayer>(color); }
    static ColorLayer* create(Color4 color, Size size) { return make<ColorLayer>(color, size); }

    void draw(Renderer& renderer) override;
};

// The root of what the director shows.
class Scene : public Node {
  public:
    Scene();
    static Scene* create() { return make<Scene>(); }
};

}  // namespace engine

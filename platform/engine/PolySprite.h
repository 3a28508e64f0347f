#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "engine/Texture2D.h"

namespace engine {

// A picture cut along triangles. The corners are points of the picture, from its lower left.
class PolySprite : public Node {
  public:
    // Null when the file can't be read or the corners make no triangle. Without indices they are the outline
    // of a polygon without dents.
    static PolySprite* create(const std::string& file, std::vector<Vec2> corners,
                              std::vector<uint16_t> indices = {});
    PolySprite(Texture2D* texture, std::vector<Vec2> corners, std::vector<uint16_t> indices);

    void draw(Renderer& renderer) override;

  private:
    Ptr<Texture2D> texture_;
    std::vector<Vec2> corners_;
    std::vector<uint16_t> indices_;
};

}  // namespace engine

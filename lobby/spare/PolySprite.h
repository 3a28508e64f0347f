#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "engine/Renderer.h"
#include "engine/Sprite.h"

// A picture laid along triangles, such as the strips of a drawn line. Across, it begins anew with every half
// of its width; upwards, it ends at half its height.
class PolySprite : public engine::Sprite {
  public:
    // Null when the file can't be read or the indices, three a triangle, leave the vertices.
    static PolySprite* create(const std::string& textureFile, std::span<const engine::Vec2> vertices,
                              std::span<const uint16_t> indices);
    bool initWithVertexs(std::span<const engine::Vec2> vertices, std::span<const uint16_t> indices);

    // Halfway between the first vertex and the lower left of all.
    engine::Vec2 getCenter() const;
    // Makes a point of the polygon the one that the sprite is placed and turned by.
    void translate(engine::Vec2 point);

    // Keeps room for a strip along the points. Nothing fills or draws it yet.
    void addDrawLineInfo(std::span<const engine::Vec2> points, engine::Color4 color, float scale,
                         engine::Vec2 offset);

    void draw(engine::Renderer& renderer) override;

  private:
    struct Triangles {
        std::vector<engine::Vertex> vertices;
        std::vector<uint16_t> indices;
    };
    Triangles polygon_;
    std::vector<Triangles> lines_;
};

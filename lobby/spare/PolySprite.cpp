/*
 * Draws a textured mesh of triangles in place of the sprite's rectangle. The texture has to be set
 * before initWithVertexs, which works out texture coordinates from the sprite's size; draw passes
 * the stored mesh on.
 */
#include "lobby/spare/PolySprite.h"

#include <algorithm>
#include <cmath>

using namespace engine;

PolySprite* PolySprite::create(const std::string& textureFile, std::span<const Vec2> vertices,
                               std::span<const uint16_t> indices) {
    Texture2D* texture = TextureCache::instance().load(textureFile);
    if (!texture) return nullptr;
    PolySprite* sprite = make<PolySprite>();
    sprite->setTexture(texture);
    return sprite->initWithVertexs(vertices, indices) ? sprite : nullptr;
}

bool PolySprite::initWithVertexs(std::span<const Vec2> vertices, std::span<const uint16_t> indices) {
    // Checked before anything is changed, so a refused call leaves the earlier polygon as it was.
    const bool fits = !indices.empty() && indices.size() % 3 == 0 &&
                      std::ranges::all_of(indices, [&](uint16_t index) { return index < vertices.size(); });
    if (!fits) return false;
    const Size half = size() * 0.5f;
    polygon_ = {{}, {indices.begin(), indices.end()}};
    for (const Vec2 corner : vertices) {
        // Only the fraction is kept: at a size of 200 by 100, the corner {250, 10} gives 2.5 and
        // so 0.5 across, and 1 - 10 / 50 = 0.8 for the other coordinate.
        const float across = corner.x / half.width;
        polygon_.vertices.push_back(
            {corner, {across - std::floor(across), 1 - corner.y / half.height}, {255, 255, 255, 255}});
    }
    translate(getCenter());
    return true;
}

Vec2 PolySprite::getCenter() const {
    if (polygon_.vertices.empty()) return {};
    const Vec2 first = polygon_.vertices.front().position;
    Vec2 least = first;
    for (const Vertex& vertex : polygon_.vertices)
        least = {std::min(least.x, vertex.position.x), std::min(least.y, vertex.position.y)};
    return (least + first) * 0.5f;
}

// The anchor is a share of the size, so neither side may be zero.
void PolySprite::translate(Vec2 point) { setAnchor({point.x / size().width, point.y / size().height}); }

void PolySprite::addDrawLineInfo(std::span<const Vec2> points, Color4, float, Vec2) {
    // Without points, size() - 1 below would wrap round to a huge number.
    if (points.size() < 2) return;
    lines_.push_back(
        {std::vector<Vertex>(2 * points.size()), std::vector<uint16_t>(6 * (points.size() - 1))});
}

void PolySprite::draw(Renderer& renderer) {
    if (frame()) renderer.drawTriangles(frame()->texture(), blend(), polygon_.vertices, polygon_.indices);
}

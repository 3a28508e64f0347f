/*
 * Draws a texture cut to triangles: create loads it and checks or builds the indices, and draw
 * derives texture coordinates from the corners and hands all to the renderer.
 */
#include "engine/PolySprite.h"

#include <algorithm>

#include "engine/Renderer.h"

namespace engine {

PolySprite* PolySprite::create(const std::string& file, std::vector<Vec2> corners,
                               std::vector<uint16_t> indices) {
    Texture2D* texture = TextureCache::instance().load(file);
    const bool isOutline = indices.empty();
    // Makes a fan around corner 0: four corners give 0, 1, 2 and 0, 2, 3.
    for (size_t i = 2; isOutline && i < corners.size(); ++i) {
        for (const size_t corner : {size_t{0}, i - 1, i})
            indices.push_back(static_cast<uint16_t>(corner));
    }
    // The renderer doesn't check indices against the corners, so whole triangles and existing
    // corners are ensured here.
    const bool fits =
        indices.size() >= 3 && indices.size() % 3 == 0 &&
        std::all_of(indices.begin(), indices.end(), [&](uint16_t index) { return index < corners.size(); });
    return texture && fits ? make<PolySprite>(texture, std::move(corners), std::move(indices)) : nullptr;
}

PolySprite::PolySprite(Texture2D* texture, std::vector<Vec2> corners, std::vector<uint16_t> indices)
    : texture_(texture), corners_(std::move(corners)), indices_(std::move(indices)) {
    setSize(texture->size());
    setAnchor({0.5f, 0.5f});
}

void PolySprite::draw(Renderer& renderer) {
    std::vector<Vertex> vertices;
    // Corners count upwards from below but texture rows from the top, hence 1 - y: a corner at y 0
    // reads the lower edge, 1.
    for (const Vec2 corner : corners_)
        vertices.push_back(
            {corner, {corner.x / size().width, 1 - corner.y / size().height}, {255, 255, 255, 255}});
    renderer.drawTriangles(texture_.get(), kNormalBlend, vertices, indices_);
}

}  // namespace engine

/*
 * Sets up a scene with one PolySprite whose two strips lie 200 apart, both taken from a single
 * picture.
 */
#include "lobby/spare/TestScene.h"

#include "common/ResourceCache.h"
#include "lobby/spare/PolySprite.h"

using namespace engine;

namespace {

// Two strips, 1000 and 200 long.
constexpr Vec2 kCorners[] = {{0, 16},    {1000, 16}, {0, 0},    {1000, 0},
                             {1200, 16}, {1400, 16}, {1200, 0}, {1400, 0}};
// Four corners make a strip of two triangles: 0, 1, 2 and 1, 2, 3 share the edge from 1 to 2. The
// second strip repeats this from corner 4.
constexpr uint16_t kTriangles[] = {0, 1, 2, 1, 2, 3, 4, 5, 6, 5, 6, 7};

}  // namespace

Scene* TestScene::createScene() {
    Scene* scene = Scene::create();
    scene->setName("TestScene");
    scene->addChild(make<TestScene>(), 1);
    return scene;
}

bool TestScene::initUI() {
    PolySprite* strips =
        PolySprite::create(Common::SpriteFactory::GenResName("lines.jpg"), kCorners, kTriangles);
    if (!strips) return false;
    strips->setScale(0.5f);
    addChild(strips);
    return true;
}

// What no screen shows yet.
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "common/DataPool.h"
#include "common/SystemFeature.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Layer.h"
#include "lobby/ActivityContainer.h"
#include "lobby/spare/PolySprite.h"
#include "lobby/spare/ReconnectScene.h"
#include "lobby/spare/ShippedBanner.h"

using namespace engine;

namespace {

// 512 by 32 pixels in four quarters: red and green above blue and white.
Image quarters() {
    // Pixels go row by row from the top, four bytes each.
    Image image{512, 32, {}};
    for (int i = 0; i < 512 * 32; ++i) {
        const bool right = i % 512 >= 256, low = i / 512 >= 16;
        // Red, green, blue and alpha in turn. Upper left is neither right nor low, so only red is
        // on; upper right gives green, lower left blue, and lower right all three, which is white.
        for (const bool on : {low == right, right, low, true})
            image.pixels.push_back(on ? 255 : 0);
    }
    return image;
}

// Each test starts at time 0, and the director is reset after it so that no scene stays for the
// next.
struct Spare : testing::Test {
    Spare() { Clock::useVirtualTime(0); }
    ~Spare() override { Director::instance().reset(); }
};

}  // namespace

TEST_F(Spare, APolygonBeginsItsPictureAnewAtHalfItsWidth) {
    Director::instance().setDesignSize({1920, 1080});
    Director::instance().setContentScale(1);
    openWindow({.width = 1920, .height = 1080, .offscreen = true, .sound = false});
    const std::string file = testing::TempDir() + std::to_string(getpid()) + "-polygon.png";
    // The file only has to exist, as the hook below supplies the picture. The screenshot later
    // goes to the same path.
    FileUtils::instance().write(file, "drawn by the hook");
    setImageHook([](const std::string&) { return quarters(); });
    const Vec2 corners[] = {{256, 16}, {500, 16}, {256, 0}, {500, 0}};
    // Triangles name corners by index, 0 to 3 here. The 4 in the second list points past the last
    // corner, and create must answer with null.
    const uint16_t triangles[] = {0, 1, 2, 1, 2, 3}, tooMany[] = {0, 1, 4};
    EXPECT_EQ(PolySprite::create(file, corners, tooMany), nullptr);
    PolySprite* strip = PolySprite::create(file, corners, triangles);
    setImageHook(nullptr);
    ASSERT_NE(strip, nullptr);
    EXPECT_EQ(strip->getCenter(), (Vec2{256, 8}));
    // The center 256, 8 comes to lie at this position. The corner 256, 16 is thus drawn at 100,
    // 508 and the corner 500, 0 at 344, 492.
    strip->setPosition(100, 500);
    strip->addDrawLineInfo({}, {}, 1, {});
    Scene* scene = Scene::create();
    scene->addChild(strip);
    Director::instance().replaceScene(scene);
    Director::instance().frame(0.1f);
    Director::instance().draw();
    ASSERT_TRUE(saveScreenshot(file));
    const Image seen = decodeImage(*FileUtils::instance().read(file));
    FileUtils::instance().removeFile(file);

    const auto at = [&](int x, int y) {
        // Rows of the image count from the top and y from the bottom: y 505 is row 575. Four bytes
        // make a pixel, and y must be at least 1 to stay inside.
        const uint8_t* pixel = &seen.pixels[(static_cast<size_t>(1080 - y) * 1920 + x) * 4];
        // Each channel above 127 sets a bit, red 1, green 2 and blue 4, and the sum picks the
        // letter: nothing is K, red alone R, all three 7 and so W.
        return "KRGYBMCW"[(pixel[0] > 127) | (pixel[1] > 127) << 1 | (pixel[2] > 127) << 2];
    };
    // The strip begins at x 256 of its corners and still shows red, the left of the picture, at
    // its left end. Its 244 units nearly reach the next repeat, so green stands near the right
    // end.
    EXPECT_EQ((std::string{at(110, 505), at(330, 505), at(110, 496), at(330, 496)}), "RGBW");
    // Just outside the strip: left of 100, right of 344 and above 508.
    EXPECT_EQ((std::string{at(90, 500), at(350, 500), at(200, 515)}), "KKK");
}

// The test plays the server: it notes what is asked for and sends the two successes itself. The
// scene comes empty from createScene, so the node that does the work is added by hand.
TEST_F(Spare, AReconnectedPlayerLogsInAndTellsHisVersion) {
    using namespace Common;
    createDataPools();
    std::vector<std::string> asked;
    MessageClient server;
    for (const int request : {LOCAL_LOGIN_WITH_UDID_BEGIN, LOCAL_LOGIN_GET_VER_BEGIN}) {
        server.regMessage(request, [&, request](const Telegram& telegram) {
            asked.push_back(std::to_string(request) + " " + telegram->dataName);
        });
    }
    Scene* scene = ReconnectScene::createScene(true);
    EXPECT_TRUE(scene->children().empty());
    scene->addChild(make<ReconnectScene>("ReconnectScene"));
    Director::instance().replaceScene(scene);
    for (const int told : {LOCAL_CONNECT_SUCCESS, LOCAL_LOGIN_WITH_UDID_SUCCESS}) {
        MessageCenter::getInstance().sendMessage(told);
        // Lets each success be delivered, and what is asked in return as well, before the next one
        // is told.
        for (int frame = 0; frame < 3; ++frame) {
            Clock::advance(0.1f);
            MessageCenter::getInstance().update(0.1f);
            Director::instance().frame(0.1f);
        }
    }
    // The login is asked for first and names no record; the version comes second and names the one
    // that holds it, which is read below.
    EXPECT_EQ(asked, (std::vector<std::string>{"10 NULL", "13 LocalPool/VersionCode"}));
    EXPECT_EQ(readOr<std::string>("LocalPool/VersionCode", ""), SystemFeature::getVerCode());
}

TEST_F(Spare, APromotionCanBeShippedWithTheGame) {
    Common::createDataPools();
    const std::string root = testing::TempDir() + std::to_string(getpid()) + "-shipped/";
    const std::string folder = root + "activity/sale/sale_small/";
    std::filesystem::create_directories(folder);
    FileUtils::instance().setRoot(root);
    FileUtils::instance().write(folder + "one.csb", R"({"kind": "node", "name": "shipped"})");
    auto* banners = make<ActivityContainer>("ActivityContainer");
    // Holds the container, which has no parent in this test.
    const Ptr<Node> kept = banners;
    createActivityItems(*banners, "sale", "one.csb");
    // There is no such file. The call must get over that and leave the item made before it in
    // place.
    createActivityItems(*banners, "sale", "two.csb");
    EXPECT_TRUE(banners->findByName("shipped"));
    std::filesystem::remove_all(root);
}

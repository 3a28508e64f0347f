// What is seen of a skeleton, in the picture of a real window without a display.
#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Layer.h"
#include "engine/Texture2D.h"
#include "skeleton/SkeletonAnimation.h"

using namespace engine;

namespace {

// Two pictures over each other, the upper one covering the lower right quarter, and one that the atlas lacks.
constexpr char kSkeleton[] = R"({
 "bones": [{"name": "root"}],
 "slots": [{"name": "low", "bone": "root", "attachment": "all"},
           {"name": "high", "bone": "root", "attachment": "corner"},
           {"name": "ghost", "bone": "root", "attachment": "lost"}],
 "skins": {"default": {"low": {"all": {"width": 160, "height": 160}},
                       "high": {"corner": {"width": 160, "height": 160}},
                       "ghost": {"lost": {"width": 160, "height": 160}}},
           "other": {"low": {"all": {"name": "turned", "width": 160, "height": 160}}}},
 "animations": {
  "still": {},
  "swap": {"drawOrder": [{"time": 0, "offsets": [{"slot": "low", "offset": 1}]}]},
  "fade": {"slots": {"high": {"color": [{"time": 0, "color": "ffffff00"}]}}},
  "redden": {"slots": {"low": {"color": [{"time": 0, "color": "ff0000ff"}]}}},
  "take": {"slots": {"high": {"attachment": [{"time": 0, "name": null}]}}}}})";

// "all" and "turned" are the same area of the page, the second one marked as packed on its side.
// "corner" is an 8 x 8 piece of a 16 x 16 picture, moved 8 to the right and none up, so it fills
// the lower right quarter. It is cut from the page's first square, which is red.
constexpr char kAtlas[] = R"(
page.png
size: 16,16
format: RGBA8888
filter: Linear,Linear
repeat: none
all
  rotate: false
  xy: 0, 0
  size: 16, 16
  orig: 16, 16
  offset: 0, 0
  index: -1
turned
  rotate: true
  xy: 0, 0
  size: 16, 16
  orig: 16, 16
  offset: 0, 0
  index: -1
corner
  rotate: false
  xy: 0, 0
  size: 8, 8
  orig: 16, 16
  offset: 8, 0
  index: -1
)";

// Squares of red, green, blue and white, in reading order.
Image page() {
    Image image{16, 16, {}};
    for (int i = 0; i < 256; ++i) {
        const bool right = i % 16 >= 8, low = i / 16 >= 8;
        // Red, green, blue and opacity in turn. Upper left, both flags are false: low == right
        // gives red alone. Lower right, both are true and all four are on, which is white.
        for (const bool on : {low == right, right, low, true})
            image.pixels.push_back(on ? 255 : 0);
    }
    return image;
}

// The colours around the window's middle, in reading order.
std::string seen() {
    const std::string file = testing::TempDir() + std::to_string(getpid()) + "-skeleton.png";
    Director::instance().draw();
    // This matches no expected text, so a failed screenshot shows up in the message of the
    // comparison.
    if (!saveScreenshot(file)) return "no picture";
    const Image picture = decodeImage(*FileUtils::instance().read(file));
    FileUtils::instance().removeFile(file);
    std::string letters;
    // The figure is 160 units wide. With its place, 960, on the window's middle, 240, four units
    // make a pixel and it covers 40 pixels, so ten from the middle is the centre of a quarter.
    for (const int y : {-10, 10}) {
        for (const int x : {-10, 10}) {
            const auto* pixel =
                &picture.pixels[((picture.height / 2 + y) * picture.width + picture.width / 2 + x) * 4];
            // The shifts bind before the bars: red counts 1, green 2, blue 4. Green alone reads
            // index 2, "G"; none is "K" for black, and a mixture such as red with green, 3, is
            // "?".
            letters += "KRG?B??W"[(pixel[0] > 127) | (pixel[1] > 127) << 1 | (pixel[2] > 127) << 2];
        }
    }
    return letters;
}

}  // namespace

// Each look gets a new scene and a new figure, so nothing of the last animation or skin can show
// in the next picture. The files, the hook and the cached skeleton stay the same for all of them.
TEST(SkeletonPicture, ShowsItsSlotsInTheirOrderColourAndSkin) {
    openWindow({.width = 480, .height = 270, .offscreen = true, .sound = false});
    Clock::useVirtualTime(0);
    const std::string folder = testing::TempDir() + std::to_string(getpid()) + "-pictures";
    FileUtils::instance().write(folder + "/a.json", kSkeleton);
    FileUtils::instance().write(folder + "/a#0.atlas", kAtlas);
    FileUtils::instance().write(folder + "/page.png", "the hook has it");
    setImageHook([](const std::string&) { return page(); });

    struct Case {
        const char *animation, *skin, *expected;
    };
    // At rest the red corner hides the white square: RGBR. White comes back when "low" is drawn
    // last, when "high" is fully transparent, or when its attachment is taken away. The red tint
    // leaves only the red part of each colour, so green and blue turn black. In "other" the page
    // is turned a quarter to the left, and "high", which that skin lacks, still comes from the
    // default one.
    for (const Case& look : {Case{"still", "default", "RGBR"},
                             {"swap", "default", "RGBW"},
                             {"fade", "default", "RGBW"},
                             {"take", "default", "RGBW"},
                             {"redden", "default", "RKKR"},
                             {"still", "other", "GWRR"}}) {
        SCOPED_TRACE(std::string(look.animation) + " in " + look.skin);
        Scene* scene = Scene::create();
        auto* figure = skeleton::SkeletonAnimation::create(folder + "/a.json", folder + "/a#0.atlas");
        ASSERT_TRUE(figure);
        figure->setSkin(look.skin);
        EXPECT_TRUE(figure->setAnimation(0, look.animation, false));
        figure->setPosition(960, 540);
        scene->addChild(figure);
        Director::instance().replaceScene(scene);
        Director::instance().frame(0.1f);
        EXPECT_EQ(seen(), look.expected);
    }
    // Six figures were made from the file, yet the picture that the atlas lacks is noted once.
    const auto& missing = TextureCache::missingNames();
    EXPECT_EQ(std::count(missing.begin(), missing.end(), folder + "/a.json: ghost/lost"), 1);

    // The hook, the director's scene and the cached skeleton belong to the whole process and would
    // otherwise reach the tests that follow.
    setImageHook(nullptr);
    Director::instance().reset();
    skeleton::SkeletonCache::instance().clear();
    FileUtils::instance().removeFolder(folder);
}

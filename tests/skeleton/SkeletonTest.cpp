/*
 * Plays a small skeleton through the director's frames on a virtual clock and compares what its
 * listeners hear and where its bones stand. The fixture writes the files, puts a figure into a
 * scene and has its listeners write into diary_, so that one string tells both what happened and
 * in which order. A test sets an animation, lets time pass with run() and reads the diary or a
 * bone. Through happened_ and completed_ it can also act from within a listener.
 */
#include "skeleton/SkeletonAnimation.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Layer.h"

using namespace engine;
using skeleton::SkeletonAnimation;

namespace {

// The arm starts at x = 10 and is turned by 90 degrees, so the hand, 5 along the arm, starts at
// (10, 5). Keys are added to this pose: "start" moves the arm from 10 to 30 within a second. The
// tests' numbers rest on these values.
constexpr char kSkeleton[] = R"({
 "bones": [{"name": "root"}, {"name": "arm", "parent": "root", "x": 10, "rotation": 90},
           {"name": "hand", "parent": "arm", "x": 5}],
 "slots": [{"name": "ring", "bone": "hand", "attachment": "ring"}, {"name": "glove", "bone": "hand", "attachment": "glove"}],
 "skins": {"default": {"ring": {"ring": {}}, "glove": {"glove": {}}}},
 "animations": {
  "start": {"bones": {"arm": {"translate": [{"time": 0, "x": 0}, {"time": 1, "x": 20}]}},
            "events": [{"time": 0.5, "name": "par01"}]},
  "breath": {"bones": {"arm": {"rotate": [{"time": 0, "angle": 0, "curve": "stepped"},
                                          {"time": 0.5, "angle": 90}]}}},
  "late": {"bones": {"arm": {"translate": [{"time": 0.5, "x": 30, "curve": ["soft", 0, 1, 1]},
                                           {"time": 1, "x": 40}]}}}}})";

class SkeletonTest : public testing::Test {
  protected:
    SkeletonTest() {
        Clock::useVirtualTime(0);
        folder_ = testing::TempDir() + std::to_string(getpid()) + "-skeleton";
        FileUtils::instance().write(folder_ + "/a.json", kSkeleton);
        FileUtils::instance().write(folder_ + "/a#0.atlas", "\n");
        scene_ = Scene::create();
        Director::instance().replaceScene(scene_);
        run(0);
        animation_ = SkeletonAnimation::create(folder_ + "/a.json", folder_ + "/a#0.atlas");
        scene_->addChild(animation_);
        // The diary is written first and nothing of the figure is touched after happened_, because
        // that may let go of the figure.
        animation_->onEvent([this](int, const std::string& event) {
            diary_ += event + ' ';
            if (happened_) happened_();
        });
        // The name is read before completed_ runs, since that may set another animation.
        animation_->onComplete([this](int, int loops) {
            diary_ += animation_->currentAnimation() + std::to_string(loops) + ' ';
            if (completed_) completed_();
        });
        animation_->onEnd([this](int) { diary_ += "end "; });
    }
    ~SkeletonTest() override {
        Director::instance().reset();
        std::filesystem::remove_all(folder_);
    }

    // Begins with a frame of no length, then goes on in tenths, rounded up: 1.05 seconds make 11
    // frames. The 0.001 keeps the rounding of the summed tenths from adding a frame, so 0.5 stays
    // at five.
    void run(float seconds) {
        Director::instance().frame(0);
        for (float t = 0; t < seconds - 0.001f; t += 0.1f)
            Director::instance().frame(0.1f);
    }

    std::string folder_;
    Ptr<Scene> scene_;
    Ptr<SkeletonAnimation> animation_;
    // Empty unless a test sets them, which is why the listeners ask before the call.
    std::function<void()> happened_, completed_;
    std::string diary_;
};

}  // namespace

TEST_F(SkeletonTest, TellsWhatHappensInOrder) {
    animation_->setAnimation(0, "start", false);
    run(3);
    EXPECT_EQ(diary_, "par01 start1 end ");
}

// A round lasts 0.5 s. The 11 frames reach 1.1 s, safely past the second completion and well
// before the third at 1.5 s.
TEST_F(SkeletonTest, ALoopCompletesAndNeverEnds) {
    animation_->setAnimation(0, "breath", true);
    run(1.05f);
    EXPECT_EQ(diary_, "breath1 breath2 ");
}

// "start" is replaced at 0.3 s, before its event at 0.5 s, so the diary has no word of it.
TEST_F(SkeletonTest, AReplacedAnimationNeitherCompletesNorEnds) {
    animation_->setAnimation(0, "start", false);
    run(0.3f);
    animation_->setAnimation(0, "breath", false);
    run(2);
    EXPECT_EQ(diary_, "breath1 end ");
}

TEST_F(SkeletonTest, TheCompletionMaySetTheNextOne) {
    // The condition keeps the completion of "breath" from setting it again. Since "start" is
    // replaced within its own completion, its end is not told.
    completed_ = [this] {
        if (animation_->currentAnimation() == "start") animation_->setAnimation(0, "breath", false);
    };
    animation_->setAnimation(0, "start", false);
    run(3);
    EXPECT_EQ(diary_, "par01 start1 breath1 end ");
}

// Half way through "start" the arm is at 20. Set again at time scale zero, the animation must take
// its first pose, 10, though no time passes, and must not tell its event a second time.
TEST_F(SkeletonTest, StandsStillAtTimeScaleZeroInItsFirstPose) {
    animation_->setAnimation(0, "start", false);
    run(0.5f);
    animation_->setTimeScale(0);
    animation_->setAnimation(0, "start", false);
    run(3);
    EXPECT_EQ(diary_, "par01 ");
    EXPECT_FLOAT_EQ(animation_->bonePosition("arm")->x, 10);
}

TEST_F(SkeletonTest, BonesFollowTheirKeysAndParents) {
    animation_->setAnimation(0, "start", false);
    run(0.5f);
    EXPECT_NEAR(animation_->bonePosition("hand")->x, 20, 0.01f);
    EXPECT_NEAR(animation_->bonePosition("hand")->y, 5, 0.01f);  // the arm points up
    animation_->setAnimation(0, "breath", true);
    run(0.4f);
    // Without the step, 0.4 of 0.5 s would have turned the arm by 72 degrees more and brought the
    // hand down to about 1.5.
    EXPECT_NEAR(animation_->bonePosition("hand")->y, 5, 0.01f);  // a step is no way
    EXPECT_FALSE(animation_->bonePosition("tail"));
    // A name that the skeleton lacks is refused, and what was playing goes on.
    EXPECT_FALSE(animation_->setAnimation(0, "dance", true));
    EXPECT_EQ(animation_->currentAnimation(), "breath");
}

// Of a removed node nothing more is heard, though the frame that removed it reached the end.
TEST_F(SkeletonTest, AListenerMayRemoveItAndAllAround) {
    // The figure loses its scene and the test's own reference while its listener is still running.
    happened_ = [this] {
        scene_->removeAllChildren();
        animation_ = nullptr;
    };
    animation_->setAnimation(0, "start", false);
    Director::instance().frame(0);
    // One frame of 5 s passes the event at 0.5 s and the end at 1 s, so completion and end would
    // be due right after the removal.
    Director::instance().frame(5);
    run(1);
    EXPECT_EQ(diary_, "par01 ");
}

TEST_F(SkeletonTest, TheSetupPoseIsLeftOnlyWhereAnAnimationSaysSo) {
    const auto arm = [this] { return animation_->bonePosition("arm")->x; };
    animation_->setAnimation(0, "start", false);
    run(0.5f);
    animation_->setToSetupPose();
    EXPECT_NEAR(arm(), 20, 0.01f);  // what plays goes on
    animation_->setToSetupPose();
    // "breath" only turns the arm, so its x has to come from the setup pose again.
    animation_->setAnimation(0, "breath", false);
    EXPECT_FLOAT_EQ(arm(), 10);  // what played has left nothing behind
    animation_->setAnimation(0, "late", true);
    // The times add up to 0.2, 0.8 and 1.2 s in a round of one second. At 0.8 the way from 30 to
    // 40 is 0.6 done: 36, and 10 from the setup pose make 46. The curve with a word in place of a
    // number thus counts as a straight line.
    for (const auto& [seconds, place] : {std::pair{0.2f, 10.0f}, {0.6f, 46.0f}, {0.4f, 10.0f}}) {
        run(seconds);  // before its first key, after it, and before it in the second round
        EXPECT_NEAR(arm(), place, 0.01f);
    }
}

// The same pair of files gives the same skeleton again. Another scale gives one of its own, with
// the arm at 2 x 10, and a missing atlas or skeleton file gives none.
TEST_F(SkeletonTest, FilesAreReadOnceForEachScaleAndAtlas) {
    auto& cache = skeleton::SkeletonCache::instance();
    const std::string json = folder_ + "/a.json", atlas = folder_ + "/a#0.atlas";
    EXPECT_EQ(cache.load(json, atlas), cache.load(json, atlas));
    const Ptr<SkeletonAnimation> large = SkeletonAnimation::create(json, atlas, 2);
    EXPECT_FLOAT_EQ(large->bonePosition("arm")->x, 20);
    EXPECT_FALSE(cache.load(json, folder_ + "/none#0.atlas"));
    EXPECT_FALSE(SkeletonAnimation::create(folder_ + "/none.json", atlas));
}

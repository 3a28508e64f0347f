/*
 * Tries sounds, flip books, JSON panels and stored photos on small files that the tests write
 * themselves. The Services fixture points the shared FileUtils to a folder of its own and removes
 * it afterwards. Sounds are started through SoundMgr but checked in SDL_mixer, whose channels tell
 * what really plays. The managers used here outlive a test, so those that touch time, layers or
 * frames put them back at the end.
 */
#include <SDL2/SDL_mixer.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/Audio.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Layer.h"
#include "engine/SpriteFrame.h"
#include "engine/Texture2D.h"
#include "engine/Widgets.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Sound.h"
#include "presentation/spare/ParseJson.h"
#include "presentation/spare/PhotoCache.h"

#include "../engine/Stage.h"

using namespace engine;

namespace {

// The folder's name is a member with an initializer, so it is ready before the constructor's body
// uses it, although it is declared further down.
struct Services : testing::Test {
    Services() {
        files.setRoot(root);
        files.setWritablePath(root + "written");
    }
    ~Services() override { files.removeFolder(root); }
    FileUtils& files = FileUtils::instance();
    const std::string root = testing::TempDir() + std::to_string(getpid()) + "-services/";
};

// Before any test's first sound opens the device.
const int kNeedsNoLoudspeaker = setenv("SDL_AUDIODRIVER", "dummy", 1);

// But for those that fade.
int voicesThatPlay() {
    int count = 0;
    // Asked with -1, Mix_AllocateChannels() changes nothing and returns the number of channels. A
    // voice that fades out still counts as playing for the mixer, so it has to be left out here.
    for (int voice = 0; voice < Mix_AllocateChannels(-1); ++voice)
        count += Mix_Playing(voice) && Mix_FadingChannel(voice) != MIX_FADING_OUT;
    return count;
}

// A second of silence.
std::string silence() {
    // At one byte a sample, 8000 samples a second make 8000 bytes of data. The samples are
    // unsigned, so silence is the middle value 0x80 and not zero.
    constexpr uint32_t kRate = 8000;
    std::string wave = "RIFF....WAVEfmt ";
    const auto add = [&](uint32_t value, int bytes) {
        // WAV numbers start with their lowest byte: 8000 is 0x1F40 and is written as 40 1F 00 00.
        for (int i = 0; i < bytes; ++i)
            wave += static_cast<char>(value >> 8 * i);
    };
    for (const auto& [value, bytes] :
         {std::pair<uint32_t, int>{16, 4}, {1, 2}, {1, 2}, {kRate, 4}, {kRate, 4}, {1, 2}, {8, 2}})
        add(value, bytes);
    wave += "data";
    add(kRate, 4);
    return wave + std::string(kRate, '\x80');
}

}  // namespace

TEST_F(Services, EffectsWaitWhileTheGameIsInTheBackground) {
    Clock::useVirtualTime(1'000'000'000);  // "at once" also on a busy machine
    for (const char* name : {"tension.mp3", "click.mp3"})
        files.write(root + name, silence());
    auto& sound = SoundMgr::getInstance();
    sound.preLoad({"tension.mp3"});
    const unsigned first = sound.playEffect("tension.mp3", true);
    ASSERT_NE(first, 0u);
    const unsigned click = sound.playEffect("click.mp3");
    EXPECT_NE(click, first);
    EXPECT_EQ(sound.playEffect("click.mp3"), click);  // at once with the other
    // Three calls but two voices: the repeated click shares the voice of the first.
    EXPECT_EQ(voicesThatPlay(), 2);
    sound.enteredBackground();
    // With -1 the mixer returns how many channels are paused, so both voices must have stopped and
    // later both go on.
    EXPECT_EQ(Mix_Paused(-1), 2);
    sound.enteredForeground();
    EXPECT_EQ(Mix_Paused(-1), 0);
    sound.stopEffect("tension.mp3");
    EXPECT_EQ(voicesThatPlay(), 1);
    sound.playEffect("tension.mp3", true);
    Audio::instance().unloadSilentEffects();  // these go on
    EXPECT_EQ(voicesThatPlay(), 2);
    sound.clearCache();  // what is let go of falls silent
    EXPECT_EQ(voicesThatPlay(), 1);
    sound.stopAllEffect();
    EXPECT_EQ(voicesThatPlay(), 0);
    // The clock is shared, so later tests would otherwise stand still in virtual time.
    Clock::useWallTime();
}

TEST_F(Services, SoundThatIsTurnedOnAtRestBringsNoMusic) {
    files.write(root + "room.wav", silence());
    auto& sound = SoundMgr::getInstance();
    sound.setVolume(0);
    sound.playMusic("room.wav");
    sound.pauseMusic();
    sound.setVolume(1);
    // Paused music still counts as playing for SDL_mixer. The first check shows that the music is
    // loaded and under way, the second that turning up the volume hasn't resumed it.
    EXPECT_TRUE(Mix_PlayingMusic());
    EXPECT_TRUE(Mix_PausedMusic());
    sound.stopMusic();
}

TEST_F(Services, FlipBooksChangeTheirPace) {
    std::string frames;
    for (const char* number : {"1", "2", "3", "4"})
        frames += std::string("<key>coin_") + number +
                  ".png</key><dict><key>frame</key><string>{{0,0},{1,1}}</string><key>offset</"
                  "key><string>{0,0}</string>"
                  "<key>sourceSize</key><string>{1,1}</string></dict>";
    files.write(root + "coins.plist",
                "<plist><dict><key>frames</key><dict>" + frames + "</dict></dict></plist>");
    // One white pixel is enough, as all four frames are cut from the same spot and are told apart
    // by name.
    Texture2D* texture = Texture2D::create({1, 1, std::vector<uint8_t>(4, 255)});
    ASSERT_TRUE(FrameCache::instance().addSheet("coins.plist", texture));
    Stage stage;
    auto& books = UISpriteFrameAnimationMgr::getInstance();
    books.setLayer(stage.scene);
    const Sprite* coin = books.create(
        nullptr, {.format = "coin_%d.png", .end = 4, .name = "coin", .forever = true, .delay = 0.15});
    ASSERT_NE(coin, nullptr);
    const auto showsAfter = [&](float seconds) {
        books.replay("coin");
        // A tiny step comes first, so that the measured one isn't the first after the replay.
        // Since each call replays the book, all three paces are compared from the same start.
        stage.run(1, 0.001f);
        stage.run(1, seconds);
        return coin->frame()->name();
    };
    // Without a pace being set, the book is as far after 0.35 s as with slowAction();
    // normalAction() gets it to the fourth picture in the same time.
    EXPECT_EQ(showsAfter(0.35f), "coin_2.png");
    books.normalAction();
    EXPECT_EQ(showsAfter(0.35f), "coin_4.png");
    books.slowAction();
    EXPECT_EQ(showsAfter(0.35f), "coin_2.png");
    // The stage ends with this test, but the manager doesn't. It has to let go of its books and of
    // the layer first.
    books.clear();
    books.setLayer(nullptr);
    FrameCache::instance().clear();
}

TEST_F(Services, WidgetsAreReadFromJson) {
    // In turn: nothing, a text cut short, a list at the top, no children, and children that aren't
    // a list. Each must give null, not an empty panel.
    for (const char* broken : {"", "{", "[]", "{}", R"({"Children": 3})"}) {
        files.write(root + "panel.json", broken);
        EXPECT_EQ(ParseJson::readJson("panel.json"), nullptr) << broken;
    }
    files.write(root + "panel.json", R"({"Children": [
        {"Type": "Slider"},
        {"Type": "Button"},
        {"Type": "ImageView", "Name": "back", "AnchorPoint": {"x": 0, "y": 1}, "Children": [
            {"Type": "Button", "Name": "ok", "FileData": "ok.png", "PositionPercent": {"x": 0.5, "y": "high"}}]},
        {"Name": "no type ends the list"},
        {"Type": "ImageView", "Name": "never"}]})");
    const Node* panel = ParseJson::readJson("panel.json");
    ASSERT_NE(panel, nullptr);
    // Of five entries one is left. The slider and the nameless button are passed over, and the
    // entry without a type stops the reading before "never".
    ASSERT_EQ(panel->children().size(), 1u);
    auto* back = panel->childByName<ImageView>("back");
    ASSERT_NE(back, nullptr);
    EXPECT_EQ(back->anchor(), (Vec2{0, 1}));
    // The button's place is a share of its parent's size and must follow this change: 0.5 × 200 =
    // 100. The "high" is no number, so y stays 0.
    back->setSize({200, 100});
    const auto* ok = back->childByName<Button>("ok");
    ASSERT_NE(ok, nullptr);
    EXPECT_EQ(ok->position(), (Vec2{100, 0}));
}

TEST_F(Services, PhotosAreKeptByTheirWholeAddress) {
    // 4 by 2 red pixels
    constexpr unsigned char kPicture[] = {137, 80,  78,  71, 13, 10, 26,  10, 0,  0,  0,  13,  73,  72,  68,
                                          82,  0,   0,   0,  4,  0,  0,   0,  2,  8,  6,  0,   0,   0,   127,
                                          168, 125, 99,  0,  0,  0,  18,  73, 68, 65, 84, 120, 218, 99,  248,
                                          207, 192, 240, 31, 25, 51, 160, 11, 0,  0,  15, 33,  15,  241, 254,
                                          69,  20,  99,  0,  0,  0,  0,   73, 69, 78, 68, 174, 66,  96,  130};
    const std::string_view photo(reinterpret_cast<const char*>(kPicture), sizeof kPicture);
    // Both addresses end alike and differ only in the middle. A name made from the last part alone
    // would show one person's photo for the other.
    const std::string ada = "http://photos/1/picture?type=large", ben = "http://photos/2/picture?type=large";
    ASSERT_TRUE(PhotoCache::saveInLocal(ada, photo));
    EXPECT_TRUE(PhotoCache::isIconInLocal(ada));
    EXPECT_FALSE(PhotoCache::isIconInLocal(ben));
    EXPECT_EQ(PhotoCache::createWithLocal(ben, {100, 50}), nullptr);
    const Sprite* shown = PhotoCache::createWithLocal(ada, {100, 50});
    ASSERT_NE(shown, nullptr);
    // The 4 by 2 picture is cut to a square, then stretched on each axis by itself: a side of s is
    // scaled by 100 / s across and 50 / s upwards.
    EXPECT_EQ(shown->size().width, shown->size().height);
    EXPECT_FLOAT_EQ(shown->size().width * shown->scaleX(), 100);
    EXPECT_FLOAT_EQ(shown->size().height * shown->scaleY(), 50);
}

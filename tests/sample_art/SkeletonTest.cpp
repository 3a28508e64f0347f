// What the game waits for in the sample skeletons: without an event or a bone there is no button, and the
// player is stuck.
#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "engine/Files.h"
#include "motion/Motion.h"
#include "motion/SymbolPictures.h"
#include "pictures/Rooms.h"
#include "skeleton/SkeletonData.h"

using skeleton::SkeletonData;

namespace {

// One row of demands. The text fields are lists of words parted by spaces, and every skeleton
// named in a row has to meet all the demands of that row.
struct Needed {
    const char* skeletons;
    const char* atlas;  // empty: the skeleton's name
    // The order matters: the first one is also the one that must last longer than zero and carry
    // the events.
    const char* animations;
    const char* events;  // of the first animation
    // Bones and skins have empty defaults, so a row that says nothing about them can leave them
    // out.
    const char* bones = "";
    const char* skins = "";
};

// To read a row, take bigwin_megawin: it needs the animations run and megawin, five events in run,
// and two skins. Events are checked in the first animation only, so bonus_polar_end has two rows,
// one that starts with start and asks for finish, and one that asks for over in the animation
// over. For the same reason game_polar_choose_freespin lists over before start. An atlas is named
// where several skeletons share one, as the three game_sword_collect ones do.
constexpr Needed kNeeded[] = {
    {"homepage_new", "", "breath", ""},
    {"lobby_top_bar_pig", "", "breath click", ""},
    {"game_win", "", "bigwin megawin superwin", ""},
    {"bigwin_megawin", "", "run megawin", "par01 par02 par03 springcoins over", "", "bigwin megawin"},
    {"superwin", "", "run", "par01 par02 par03 springcoins over"},
    {"freespins great", "", "start breath end", "par01"},
    {"freespins", "", "end", "par02"},
    {"great", "", "breath", "par02"},
    {"cup", "", "start breath", "par01"},
    {"activity_breakpig", "", "start", "pigmiss"},
    {"game_popup_levelup", "", "start", "01 num1 num2 num3 num4",
     "spine_game_popup_levelup_board spine_game_popup_levelup_max spine_game_popup_levelup_24hr "
     "spine_game_popup_levelup_3hr"},
    {"game_cowboy_freespin", "", "freespin", "number_in"},
    {"game_egypt_staff", "", "change", ""},
    {"game_egypt_bonusgame_door", "", "open", ""},
    {"game_pirate_ship game_pirate_cannon game_exploration_fiction_bx game_wolf_double game_hiphop_bottle "
     "game_polar_penguin game_japan_animation_man1 game_japan_animation_man2 game_japan_animation_pine "
     "game_flower_collect game_flower_fairy game_diamond777_jackpot4to8_diamond",
     "", "finish", ""},
    {"game_exploration_double", "", "x2 x3 x4", "jinbi yan"},
    {"game_sword_collect_minor", "game_sword_collect", "minor_finish minor_breath minor_over", ""},
    {"game_sword_collect_major", "game_sword_collect", "major_finish major_breath major_over", ""},
    {"game_sword_collect_super", "game_sword_collect", "super_finish super_breath super_over",
     "light_start super_start super_end"},
    {"game_science_collect_minor", "game_science_collect", "minor_finish minor_breath minor_over", ""},
    {"game_science_collect_major", "game_science_collect", "major_finish major_breath major_over", ""},
    {"game_science_collect_super", "game_science_collect", "super_finish super_breath super_over",
     "light_start super_start super_end"},
    {"game_science_frame", "", "breath", "",
     "minor major super minor1 minor2 minor3 minor4 minor5 major1 major2 major3 super1 super2 super3"},
    {"game_wolf_cutscenes game_halloween_cutscenes", "", "run jump", ""},
    {"game_tandry_double", "", "finish", "", "coins"},
    {"game_dog_roulette", "", "finish", "", "bone eff2"},
    {"game_dog_freespin", "", "finish", "over", "num_bz"},
    {"game_dog_great", "", "finish", "finish", "num_bz money_bz"},
    {"bonus_flower1 bonus_flower2 bonus_flower3", "", "stand1 stand2 open die", ""},
    {"bonus_flower_fairy", "", "stand finish", ""},
    {"game_circus_choose", "", "stop_1", ""},
    {"game_circus_collect_grand", "game_circus_collect", "grand_finish grand_over", ""},
    {"game_circus_collect_major", "game_circus_collect", "major_finish major_over", ""},
    {"game_circus_collect_mega", "game_circus_collect", "mega_finish mega_over", ""},
    {"game_circus_collect_megaready_mega", "game_circus_collect_megaready", "meagaready", ""},
    {"game_circus_multiple_balloon", "game_circus_multiple", "finish", ""},
    {"game_circus_multiple_t", "game_circus_multiple", "x2 x3", ""},
    {"game_diamond777_settlement_4 game_diamond777_settlement_9", "game_diamond777_settlement",
     "start breath over", "", "frame num_bz button"},
    {"game_vampire_bg", "", "day_breath night_breath day_to_night night_to_day", ""},
    {"game_vampire_specialspins", "", "start breath over", ""},
    {"game_vampire_freespins", "", "start breath over", "ok coin num", "coin_bz num_bz"},
    {"game_japan_animation_bonus", "", "start breath over", "finish"},
    {"game_japan_animation_scatter", "", "finish", "finish", "money"},
    {"game_japan_freespins", "", "finish", "finish", "money_bz num_bz"},
    {"game_halloween_choosefreespins", "", "start breath over", "", "1 2 3 btn1 btn2 btn3 x_1 x_2"},
    {"game_halloween_collect", "", "collect5 collect6 collect7 collect8 collect9", ""},
    {"game_halloween_collect_settlement", "game_halloween_collect", "start breath over", "",
     "n1 n2 select btn"},
    {"game_polar_choose_freespin", "", "over start breath", "over"},
    {"game_polar_settlement_freespin", "", "finish", "money num over"},
    {"bonus_polar_start", "", "finish", "finish over", "text_bz"},
    {"bonus_polar_penguin", "", "breath select", ""},
    {"bonus_polar_end", "", "start breath over", "finish", "money_bz button_bz"},
    {"bonus_polar_end", "", "over", "over"},
    {"game_hiphop_collect", "", "breath win", "", "time"},
    {"game_hiphop_settlement_collect", "", "start breath over", "n1 n2 n3 btn", "n1 n2 n3 btn"},
    {"game_hiphop_settlement_roulette", "", "finish", "", "btn icon num n", "got won"},
    {"game_magic_part", "", "breath change_to_wild", ""},
    {"game_magic_collect_part", "", "breath collect", ""},
    {"game_magic_collect_ui_3 game_magic_collect_ui_5 game_magic_collect_ui_11", "", "breath start", ""},
    {"game_magic_settlement_freespin game_magic_settlement_score", "", "start breath over", "num btn",
     "freespin_num btn"},
    {"game_farm_bonusgame_gold game_farm_bonusgame_bad game_farm_bonusgame_corn "
     "game_farm_bonusgame_watermelon game_farm_bonusgame_wheat",
     "", "grow", ""},
    {"game_farm_bonusgame_kettle", "", "water", ""},

    {"game_cars_wild game_russia_wild game_science_wild1", "", "finish change change_breath", ""},
    {"game_sea_wild", "", "finish change_to_wild", ""},
    {"game_jewelry_wild1", "game_jewelry_wild", "finish tox4", ""},
    {"game_egypt_wild_x3", "game_egypt_wild", "finish", ""},
    {"game_magic_wild", "", "finish_special start breath change_to_wild", ""},
    {"game_magic_1", "", "finish start change_to_wild", ""},
};

// Makes the skeletons once for all tests of the suite, since the tests only read them.
class SampleSkeletons : public testing::Test {
  protected:
    // The process number in the folder's name keeps test processes that run at the same time from
    // writing into, or deleting, each other's files.
    static void SetUpTestSuite() {
        folder_ = std::filesystem::path(testing::TempDir()) / ("skeletons" + std::to_string(getpid()));
        sample::makeSkeletons(folder_, sample::roomPanel);
        // read passes bare file names, so the folder has to be on the search path before the first
        // skeleton is read.
        engine::FileUtils::instance().addSearchPath((folder_ / "autospine").string());
    }
    // Runs after the last test of the suite. Until then the files must stay, as each test reads
    // them anew.
    static void TearDownTestSuite() { std::filesystem::remove_all(folder_); }

    // Turns the short names of the table into file names: game_sword_collect_minor with the atlas
    // game_sword_collect becomes spine_game_sword_collect_minor.json and
    // spine_game_sword_collect#0.atlas.
    static std::shared_ptr<const SkeletonData> read(const std::string& skeleton, const std::string& atlas) {
        return SkeletonData::read("spine_" + skeleton + ".json", "spine_" + atlas + "#0.atlas", 1);
    }

  private:
    static inline std::filesystem::path folder_;
};

}  // namespace

// Goes through the table row by row. Missing animations, events, bones and skins are noted and the
// search goes on, so one run shows as many holes as possible.
TEST_F(SampleSkeletons, HaveAllThatTheGameWaitsFor) {
    for (const Needed& needed : kNeeded) {
        for (const std::string& name : sample::words(needed.skeletons)) {
            // A failure further down names only the animation, event, bone or skin, so the trace
            // adds the skeleton it belongs to.
            SCOPED_TRACE(name);
            // The first character of an empty atlas name is the closing zero, and then the
            // skeleton's own name is used.
            const auto data = read(name, *needed.atlas ? needed.atlas : name);
            // A skeleton that can't be read ends the whole test here, and the rows after it are
            // not looked at. Going on would dereference null.
            ASSERT_TRUE(data);
            const auto animations = sample::words(needed.animations);
            for (const std::string& animation : animations)
                EXPECT_TRUE(data->findAnimation(animation)) << animation;
            // If the first animation is missing, the loop above has already reported it, and this
            // only keeps null from being used. Every row must name at least one animation, or the
            // index 0 would be out of range.
            if (const auto* first = data->findAnimation(animations[0])) {
                EXPECT_GT(first->duration, 0);
                for (const std::string& event : sample::words(needed.events))
                    EXPECT_TRUE(std::any_of(first->events.begin(), first->events.end(), [&](const auto& key) {
                        return key.name == event;
                    })) << event;
            }
            // findBone gives an index, and 0 is a valid one, so the test is for not negative
            // rather than for true.
            for (const std::string& bone : sample::words(needed.bones))
                EXPECT_GE(data->findBone(bone), 0) << bone;
            for (const std::string& skin : sample::words(needed.skins))
                EXPECT_TRUE(data->skins.count(skin)) << skin;
        }
    }
}

// These names are put together from theme and symbol, so a new theme is covered here without a row
// in the table.
TEST_F(SampleSkeletons, EveryRoomHasItsSymbolsAndItsWelcome) {
    for (const sample::Theme& theme : sample::kThemes) {
        const std::string prefix = std::string("game_") + theme.name + "_";
        // The skeleton and its atlas have the same name here, for instance spine_game_ followed by
        // the theme's name and _welcome.
        const auto welcome = read(prefix + "welcome", prefix + "welcome");
        ASSERT_TRUE(welcome) << theme.name;
        ASSERT_TRUE(welcome->findAnimation("welcome"));
        // It has to be the very first event, not just one of them. If there are no events, at()
        // throws and the test fails instead of reading past the end.
        EXPECT_EQ(welcome->findAnimation("welcome")->events.at(0).name, "light");
        for (const sample::Symbol& symbol : sample::symbolsOf(theme)) {
            const auto data = read(prefix + symbol.suffix, prefix + symbol.suffix);
            ASSERT_TRUE(data) << prefix << symbol.suffix;
            // Checked before the next line uses the pointer, since findAnimation gives null for an
            // unknown name.
            ASSERT_TRUE(data->findAnimation("finish"));
            // Anything from 0.8 to 1.2 seconds will do.
            EXPECT_NEAR(data->findAnimation("finish")->duration, 1, 0.2);
        }
    }
}

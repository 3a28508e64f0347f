/*
 * Holds the tables that tie the names of sounds to what is heard under them: effects as layers of
 * notes, tunes as rows of names, and sayings as words with a speaker. It computes nothing; a
 * change of sound is a change of a row. In effects and tunes one text lists several names with
 * spaces between them, while a saying has one name. Effects also carry a loudness, so that sounds
 * built from different voices and numbers of layers can be balanced against each other.
 */
#pragma once

#include "Speech.h"
#include "Synth.h"

// The sample effects. All are in C major, so that whatever sounds together fits.
namespace sample {

// The rows below fill this by position, so the order of the fields is part of the table: a field
// put in between would shift the numbers of the rows without an error, as step, volume and start
// are all doubles.
struct SoundLayer {
    Voice voice;
    // Notes are separated by spaces, and a plus joins those that sound together, as in "c5+e5+g5".
    const char* notes;  // "c5 e5+g5", see Recording::play
    // Together with the count of notes this sets how long a layer goes on. In "tip_win_roll" 28
    // steps of 0.1 and 14 of 0.2 both make 2.8 seconds, so its two layers end together; a change
    // to one of them needs the same change in the other.
    double step;        // seconds from note to note
    // Weighs a layer against the others of its effect. In the first row the Tick has 0.4 and so
    // stays behind the Marimba, which keeps the full 1.
    double volume = 1;
    // Lets a layer come in later than the rest. To set it, volume has to be written out too: 0.07,
    // 0.4, 0.25 in the row of "pirate_boom" are step, volume and start, so the coins follow the
    // first blow.
    double start = 0;
};

// One sound under all the names that mean it.
struct Effect {
    // Split by spaces. Long lists are written as several literals, which the compiler joins
    // without adding anything, so each piece but the last must end in a space. Without it
    // "bet_click" and a name on the next line would melt into one that nobody asks for.
    const char* names;
    // Belongs to the effect as a whole, whereas volume belongs to one layer. The rows run from
    // 0.036, for ticks that come in quick succession, to 0.12 for a doubled win.
    double loudness;  // as loudnessOf says
    // At least one in the rows below. Layers may differ in length: in "collect_coins" ten coins at
    // 0.055 take 0.55 seconds and four bells at 0.12 take 0.48.
    std::vector<SoundLayer> layers;
};

// Returns a reference to one table that lasts as long as the program, so callers can keep pointers
// into it. Series.cpp has an effects() of its own in an unnamed namespace inside sample; including
// this header there would make its calls ambiguous.
inline const std::vector<Effect>& effects() {
    using enum Voice;
    // Vectors need memory at run time, so the table is built at the first call, which C++ guards
    // against threads that come at once. A row reads as names, loudness, layers: "button_close"
    // has loudness 0.06 and a single layer, two Marimba notes 0.06 seconds apart. The inner braces
    // are the layer, the outer ones the list of them.
    static const std::vector<Effect> all = {
        // Buttons and windows
        {"button_press_2 common/button_press_2 button_press_level button_press_meue button_press_gift "
         "button_press_tom button_sys bet_click line_click store_bar_press spintable_click flower_click_on "
         "polar_bonus_tap polar_fs_tap",
         0.06,
         {{Marimba, "g5", 0.1}, {Tick, "c4", 0.1, 0.4}}},
        {"button_close", 0.06, {{Marimba, "g5 c5", 0.06}}},
        {"button_press_pig", 0.075, {{Flute, "c4 e4", 0.09}, {Marimba, "c5 e5", 0.09, 0.5}}},
        {"popup_all popup_menue popup_buy game_open2 gift_change",
         0.08,
         {{Bell, "g4 c5 e5", 0.06}, {Whoosh, "c4", 0.3, 0.3}}},
        {"africa_tap01 egypt_tap01 cars_tap01 cars_tap02 cowboy_tap01 cowboy_tap02 farm_tap_land "
         "farm_choose_kettle01 farm_choose_kettle02 jewelry_tap01 jewelry_tap02 pirate_tap01 russia_tap01 "
         "russia_tap02 sea_tap01 sea_tap02 classic_tap_bar classic_tap_cap double_choose01 double_choose02",
         0.08,
         {{Pluck, "e5 a5", 0.07}, {Tick, "c4", 0.1, 0.3}}},

        // Coins
        {"coin_get_tip", 0.045, {{Coin, "e6 b6", 0.05}}},  // of a shower
        {"cowboy_coin classic_get_coins africa_get_num get_num pirate_add pirate_score cowboy_gain "
         "classic_game_get polar_chess_collect polar_bonus_get",
         0.07,
         {{Coin, "e6 b6", 0.05}}},
        {"collect_coins buy_coins store_button_buy tom_get_coin polar_bonus_collect "
         "game_scene_pirate_bonus_get",
         0.1,
         {{Coin, "e6 g6 b6 e6 g6 b6 e7 g6 b6 e7", 0.055}, {Bell, "c5 e5 g5 c6", 0.12, 0.7}}},
        {"coins_run", 0.067, {{Coin, "e6 b6 g6 e6 b6 g6 e6 b6 g6 e6 b6 g6", 0.06}}},

        // Reels
        {"spin_stop_1 dog_reel_stop japan_reel_stop polar_spe_ball",
         0.09,
         {{Marimba, "c4", 0.1}, {Boom, "c4", 0.2, 0.5}}},
        {"common_roll classic_mac_roll", 0.075, {{Roll, "c4 c4 e4 c4 c4 e4 c4 c4", 0.09}}},
        {"double_end", 0.072, {{Marimba, "c6", 0.1}, {Tick, "g4", 0.1, 0.6}}},
        // Up to thirty a second, which add up.
        {"dog_reel_roll hiphop_reel_roll japan_reel_roll spintable_roll",
         0.036,
         {{Tick, "g4", 0.1}, {Marimba, "c6", 0.1, 0.3}}},
        {"tip_spe", 0.1, {{Bell, "c5 g5", 0.08}, {Boom, "c4", 0.2, 0.4}}},
        // As long as most reels turn fast: it ends with them.
        {"tip_win_roll",
         0.082,
         {{Marimba, "c5 e5 g5 e5 c5 e5 g5 e5 d5 g5 a5 g5 d5 g5 a5 g5 e5 g5 c6 g5 e5 g5 c6 g5 e5 g5 c6 g5",
           0.1},
          {Shaker, "c4 . c4 . c4 . c4 . c4 . c4 . c4 .", 0.2, 0.4}}},
        {"tip_win_sfx", 0.1, {{Bell, "e5 g5 c6", 0.08}}},
        {"double_poker01 double_poker02", 0.05, {{Whoosh, "g4", 0.1, 0.8}, {Tick, "c5", 0.1, 0.8, 0.15}}},

        // Wheels and things that begin
        {"dog_reel_start dog_reel_on dog_reel_box hiphop_reel_on hiphop_reel_box japan_reel_on "
         "japan_bonus_go "
         "spintable_up polar_bonus_box polar_efc_start vampire_spin_start game_scene_vampire_collect_start "
         "game_scene_vampire_gargoyle_choose wolf_big_start wolf_big_spin game_scene_circus_window "
         "hiphop_free_spin_box polar_fs_win game_scene_hiphop_collect04",
         0.1,
         {{Brass, "g4 c5 e5", 0.12, 0.6}, {Bell, "c5 e5 g5 c6", 0.1}}},
        {"pirate_fly egypt_move egypt_over polar_spe_ball_fly polar_spe_snow polar_spe_penguin "
         "game_scene_vampire_gargoyle_down vampire_spin_over polar_efc_ok plant_good plant_bad more_water",
         0.08,
         {{Whoosh, "c4", 0.5}, {Bell, "g5 e5 c5", 0.1, 0.4, 0.1}}},
        {"pirate_boom pirate_fire pig_break",
         0.11,
         {{Boom, "c4", 0.8}, {Coin, "e6 g6 b6 e7", 0.07, 0.4, 0.25}}},

        // Good, bad and done
        {"farm_plant_good farm_more_water flower_flo_open exploration_right "
         "egypt_right exploration_unlock egypt_open_box africa_animal_get cars_done jewelry_done sea_done",
         0.1,
         {{Bell, "c5 e5 g5 c6", 0.08}, {Marimba, "c4 . g4 .", 0.08, 0.6}}},
        {"africa_num_double num_double tandry_double game_scene_circus_double "
         "game_scene_exploration_win_double "
         "wolf_win_more vampire_win_more",
         0.12,
         {{Bell, "c5 c6 e5 e6 g5 g6", 0.07}, {Brass, "c5+e5+g5", 0.35, 0.4, 0.3}}},

        // Wild symbols: a glitter that rises
        {"car_wild_come classic_special_wild01 classic_special_wild02 flower_wild_change "
         "halloween_wild_come1 japan_bonus_win "
         "halloween_wild_come2 japan_wild_come jewelry_wild_change russia_wild_come science_wild_come "
         "sea_wild_come01 sea_wild_come02 wolf_wild_come1 wolf_wild_come2 polar_spe_wild "
         "game_scene_egypt_change_wild game_scene_pirate_change_wild game_scene_hiphop_change "
         "game_scene_hiphop_allwild game_scene_dog_win_wild game_scene_dog_10 game_scene_vampire_blood",
         0.1,
         {{Bell, "c5 d5 e5 g5 a5 c6 d6 e6 g6", 0.055}, {Whoosh, "e4", 0.6, 0.5}}},

        // Things collected and jackpots
        {"game_scene_circus_gem_in game_scene_science_gem_in game_scene_sword_gem_in "
         "game_scene_flower_bottle_in "
         "game_scene_circus_collect01 game_scene_hiphop_collect01",
         0.08,
         {{Bell, "g5 c6", 0.06}, {Marimba, "c5", 0.1, 0.5}}},
        {"game_scene_circus_gem_up game_scene_science_gem_up game_scene_sword_gem_up "
         "game_scene_flower_bottle_up "
         "game_scene_diamond777_up game_scene_halloween_up game_scene_circus_collect02 "
         "game_scene_hiphop_collect02",
         0.09,
         {{Bell, "c5 e5 g5", 0.06}}},
        {"game_scene_diamond777_down game_scene_halloween_down", 0.08, {{Bell, "g5 e5 c5", 0.06}}},
        {"game_scene_circus_collect03 game_scene_hiphop_collect03", 0.1, {{Bell, "c5 e5 g5 c6 e6", 0.07}}},
    };
    return all;
}

// What is played from tunes.txt: a tune stands for the whole row that it is in.
inline constexpr const char* kTuneNames[] = {
    "farm_plant_bad flower_flo_die exploration_bad double_lose",
    "africa_game_over01 cowboy_game_over egypt_game_over exploration_game_over farm_game_over "
    "flower_game_over pirate_game_over sea_game_over polar_bonus_over",
    "double_win spintable_win dog_reel_win hiphop_reel_win japan_reel_win japan_scatter_win "
    "game_scene_japan_win_scatter japan_fs_box chess_bonus dog_free_spin_box "
    "free_spin more_spin halloween_free_spin01",
    "game_scene_science_minor_win game_scene_sword_minor_win game_scene_flower_collect_win "
    "game_scene_hiphop_collect_win",
    "game_scene_science_major_win game_scene_sword_major_win game_scene_halloween_jackpot_win "
    "game_scene_diamond777_jackpot_win",
    "game_scene_science_super_win game_scene_sword_super_win levelUp_box",
    "exploration_win_bgm exploration_mini_open",  // the music of its bonus game
};

// What is said, after "vocie_".
struct Saying {
    // Without the prefix: "welcome_01" stands for "vocie_welcome_01", in just that spelling. The
    // prefix also keeps "double_win" and "double_lose" apart from the tunes of the same names.
    const char* name;
    const char* words;
    // Rows that leave this out are spoken by the woman. The "man_" in a name has no effect on it,
    // so a new saying for the man needs Speaker::Man written out as well.
    Speaker speaker = Speaker::Woman;
};

// As an inline constant the table is one object for all files that include this header, and it is
// ready before any code runs.
inline constexpr Saying kSayings[] = {
    {"welcome_01", "Welcome!"},
    {"5ofkind", "Five of a kind!"},
    {"big_win", "Big win!"},
    {"mega_win", "Mega win!"},
    {"super_win", "Super win!"},
    {"man_free_spin", "Free spins!", Speaker::Man},
    {"man_more_spin", "More free spins!", Speaker::Man},
    {"double_win", "You win!"},
    {"double_lose", "Oh no!"},
    {"double_chance", "Second chance!"},
    {"tournament_over", "The tournament is over!"},
};

}  // namespace sample

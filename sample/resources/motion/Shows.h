/*
 * Describes skeletons as plain data: each Show names one and gives its parts and animations as two
 * strings in a small notation. Page::add in Skeletons.cpp puts "spine_" before the name, hands
 * both strings to Scene::build and writes the result as JSON. kCommonShows goes whole onto one
 * page; a row of kRoomShows goes onto the page of the theme whose name its room equals.
 * kDiamondSettlement and the welcome strings are incomplete: makeRoom adds the last digit of the
 * name, or the parts from welcomeParts. To the compiler the notation is mere text, so a slip in it
 * doesn't stop the build.
 */
#pragma once

// The sample skeletons that are not symbols, in the notation of Scene.h. The game hangs its numbers and
// buttons on the bones and waits for the events: without "btn" there is no button, and the player is stuck.
namespace sample {

// Holds nothing but pointers to string literals, which live as long as the program, so the tables
// can be constexpr and a Show can be copied freely. Names can occur in both strings: in
// game_exploration_double the parts ~x2, ~x3 and ~x4 stand beside the animations x2, x3 and x4,
// and in the bonus_flower rows stand1, stand2, open and die do the same, so rename them on both
// sides. Rows fill the members by position; a new member belongs at the end and needs a default,
// or the strings would shift.
struct Show {
    // Becomes the file name: "cup" is written as spine_cup.json. All pages write into one folder
    // and are made side by side, so a name must be unique across both tables and also differ from
    // the rooms' symbols, whose names are "spine_game_", the room, "_" and a suffix; of two equal
    // names only one file would remain. In kDiamondSettlement it is just the beginning, to which
    // makeRoom appends '4' to '9'.
    const char* name;  // without "spine_"
    // Entries are split by spaces and read as what@x,y*size, the size being one number or width x
    // height: "panel@0,-30*1000x640" is a panel at 0,-30, 1000 wide and 640 high. Bones such as
    // =btn can do without a size. Text starts with ~ and can't hold a space, hence YOU_WON! and
    // FREE/SPINS; a name may precede it, as in ~bigwin:BIG_WIN!. Rows list rays, glows and panels
    // before what stands on them. Long strings consist of several literals that the compiler joins
    // as they are, so each but the last must end with a space.
    const char* parts;
    const char* animations;
    // Where a row leaves it out, Page::add lists the skeleton's own name for the page; otherwise
    // it lists "spine_" and this name instead. Several shows can give the same one: the three
    // game_sword_collect_ rows add spine_game_sword_collect, which the page's set keeps once.
    // game_halloween_collect gives none, because its own name is already the one that
    // game_halloween_collect_settlement asks for. The pictures go into the room's page either way;
    // this changes only the names handed to Atlas::write.
    const char* atlas = "";  // the shared atlas that the game asks for, when it isn't the skeleton's name
};

// Shows of the whole game; they share one page.
inline constexpr Show kCommonShows[] = {
    {"homepage_new", "~GOLDEN/REELS@0,70*460", "breath idle 3"},
    {"lobby_top_bar_pig", "🐷@0,0*92", "breath idle 2.4, click act 0.9"},
    {"game_win",
     "rays@0,0*1000 coins@0,-60*420 marquee:megawin@0,78*1160x480 gala:superwin@0,78*1240x480 "
     "=num@0,-17*620x120 ~bigwin:BIG_WIN!@0,170*190 ~megawin:MEGA_WIN!@0,170*190 "
     "~superwin:SUPER_WIN!@0,170*200",
     "bigwin stage 2.2, megawin stage 1.833, superwin stage 2.367"},
    {"bigwin_megawin",
     "rays@0,0*1200 coins@0,-80*460 marquee:run@0,20*1500x480 ~#bigwin:BIG_WIN!@0,20*330 "
     "~#megawin:MEGA_WIN!@0,20*290",
     "run whole 4.2 par01@0.3 par02@0.8 springcoins@1.0 par03@1.4 over@3.7, "
     "megawin whole 4.2 par01@0.3 par02@0.8 springcoins@1.0 par03@1.4 over@3.7"},
    {"superwin",
     "rays@0,90*1700 rays@0,90*1100 coins@0,-40*560 gala@0,75*1560x500 👑@0,400*250 ^SUPER_WIN!@0,90*290",
     "run whole 5 par01@0.3 par02@0.9 springcoins@1.1 par03@1.6 over@4.5"},
    {"freespins", "rays@0,0*1000 coins@0,-40*300 ~FREE/SPINS@0,0*430",
     "start in 1 par01@0.3, breath idle 1.6, end out 0.4 par02@0.05"},
    {"great", "rays@0,0*900 coins@0,-40*280 ~GREAT!@0,10*300",
     "start in 1 par01@0.3, breath idle 2 par02@0.3, end out 0.4"},
    {"cup", "rays@0,155*520 🏆@0,155*230", "start in 1 par01@0.4, breath idle 2.4"},
    {"activity_breakpig", "rays@-344,-30*900 🐷@-344,-30*420 coins@-344,-30*460 !🔨@-150,200*280",
     "start burst 3.7 pigmiss@1.8"},
    {"game_popup_levelup",
     "rays@0,200*1100 panel@0,-30*1000x640 ⭐@0,212*220 ~LEVEL_UP!@0,390*170 coins@0,200*360 "
     "=prize@0,82*440x74 coin@-160,82*60 =spine_game_popup_levelup_board@0,145 "
     "=spine_game_popup_levelup_max:NEW_MAX_BET@-310,-80*280x150 "
     "=spine_game_popup_levelup_24hr:DAILY_GIFT@0,-80*280x150 "
     "=spine_game_popup_levelup_3hr:3-HOUR_GIFT@310,-80*280x150",
     "start in 2 01@0.1 num1@0.7 num2@1.0 num3@1.2 num4@1.4"},
};

// Shows of the rooms, on the room's own page.
struct RoomShow {
    // Compared as text with the theme's name in makeRoom, so it must match to the letter; a row
    // whose room equals no theme is passed over without a message, and its file isn't written. It
    // chooses the page, and with it the colour and the panels that the Scene is built with, but it
    // isn't added to the skeleton's name.
    const char* room;
    // Its name is complete but for "spine_". As the room isn't put before it, names outside the
    // usual pattern are possible: bonus_flower1 and bonus_polar_start lack "game_" and the room,
    // yet lie on the pages of flower and polar. The welcome of a room needs no row, since makeRoom
    // builds it for each theme.
    Show show;
};

// It sleeps as a bud until the fairy wakes it.
inline constexpr const char* kFlowerLife = "stand1 idle 2, stand2 idle 2, open act 1, die idle 1";

// makeRoom runs through the whole table for each theme, so the rows of a room needn't stand
// together; their order is merely that in which they join the page. Some points belong together
// and must be moved together. In game_science_frame each •battery lies exactly on the bone of its
// slot, such as super1 at 685,215 and minor5 at 885,-305. In game_halloween_choosefreespins the
// columns stand at x -500, 0 and 500, and the bones x_1 and x_2 lie 60 beyond their X: 28 after
// -32 and 528 after 468. The first column has a fixed 1 instead of a bone.
inline constexpr RoomShow kRoomShows[] = {
    {"cowboy",
     {"game_cowboy_freespin",
      "rays@0,0*1000 =num@0,0*420x200 🤠@-420,0*240 🐎@420,0*240 ~FREE_SPINS!@0,210*200",
      "freespin whole 3 number_in@0.6"}},

    {"egypt",
     {"game_egypt_staff", "rays@0,-60*1000 ☀️@0,-80*400 !•queen@0,-130*330 ~WILD_MAGIC!@0,170*170",
      "change whole 4.8"}},
    {"egypt", {"game_egypt_bonusgame_door", "•leftwing@-72,34*502 •rightwing@72,34*502", "open open 0.7"}},

    {"pirate", {"game_pirate_ship", "rays@0,0*900 •galleon@0,40*520 •waves@0,-170*820", "finish whole 2.2"}},
    {"pirate",
     {"game_pirate_cannon", "rays@0,-80*800 💥@0,-70*480 •bomb@0,-80*230 ~BOOM!@0,170*190", "finish whole 2"}},

    {"exploration",
     {"game_exploration_fiction_bx", "!•chest@0,-235*330 💎@-210,-120*110 💎@210,-120*110", "finish whole 2"}},
    {"exploration",
     {"game_exploration_double", "rays@0,0*800 ~x2:X2@0,0*330 ~x3:X3@0,0*330 ~x4:X4@0,0*330",
      "x2 whole 2 jinbi@0.3 yan@0.8, x3 whole 2 jinbi@0.3 yan@0.8, x4 whole 2 jinbi@0.3 yan@0.8"}},

    {"sword",
     {"game_sword_collect_minor", "rays@0,60*1000 panel@0,-60*760x420 🛡️@0,245*260 ~MINOR@0,140*150",
      "minor_finish in 0.65, minor_breath idle 2, minor_over out 0.4", "game_sword_collect"}},
    {"sword",
     {"game_sword_collect_major", "rays@0,60*1000 panel@0,-60*760x420 👑@0,255*260 ~MAJOR@0,140*150",
      "major_finish in 0.65, major_breath idle 2, major_over out 0.4", "game_sword_collect"}},
    {"sword",
     {"game_sword_collect_super",
      "rays@0,60*1200 panel@0,-60*760x420 🐉@0,275*300 coins@0,100*420 ~SUPER@0,140*150",
      "super_finish in 0.65 light_start@0.4 super_start@0.2 super_end@0.6, super_breath idle 2, super_over "
      "out 0.4",
      "game_sword_collect"}},
    {"science",
     {"game_science_collect_minor", "rays@0,60*1000 panel@0,-60*760x420 🧪@0,245*260 ~MINOR@0,140*150",
      "minor_finish in 0.65, minor_breath idle 2, minor_over out 0.4", "game_science_collect"}},
    {"science",
     {"game_science_collect_major", "rays@0,60*1000 panel@0,-60*760x420 🧬@0,255*260 ~MAJOR@0,140*150",
      "major_finish in 0.65, major_breath idle 2, major_over out 0.4", "game_science_collect"}},
    {"science",
     {"game_science_collect_super",
      "rays@0,60*1200 panel@0,-60*760x420 🤖@0,275*300 coins@0,100*420 ~SUPER@0,140*150",
      "super_finish in 3 light_start@0.33 super_start@0.6 super_end@2.8, super_breath idle 2, super_over "
      "out 0.4",
      "game_science_collect"}},
    {"science",
     {"game_science_frame",
      "panel@765,285*340x250 ~SUPER@765,369*70 =super@765,300*290x70 =super1@685,215 =super2@765,215 "
      "=super3@845,215 •battery@685,215*64 •battery@765,215*64 •battery@845,215*64 panel@765,25*340x250 "
      "~MAJOR@765,109*70 =major@765,40*290x70 =major1@685,-45 "
      "=major2@765,-45 =major3@845,-45 •battery@685,-45*64 •battery@765,-45*64 •battery@845,-45*64 "
      "panel@765,-235*340x250 ~MINOR@765,-151*70 =minor@765,-220*290x70 "
      "=minor1@645,-305 =minor2@705,-305 =minor3@765,-305 =minor4@825,-305 =minor5@885,-305 "
      "•battery@645,-305*64 •battery@705,-305*64 •battery@765,-305*64 •battery@825,-305*64 "
      "•battery@885,-305*64",
      "breath idle 4"}},

    {"wolf", {"game_wolf_cutscenes", "•wolf@0,0*440", "run run 0.6, jump act 0.4"}},
    {"wolf", {"game_wolf_double", "rays@0,0*700 🐺@0,120*220 ~BIGGER/WIN!@0,-60*270", "finish whole 2.4"}},
    {"tandry",
     {"game_tandry_double", "rays@0,0*700 🍭@0,140*220 ~BIGGER/WIN!@0,-50*270 =coins@0,-320",
      "finish whole 2.6"}},

    {"dog",
     {"game_dog_roulette",
      "rays@0,0*1000 panel@0,0*760x460 🐶@0,260*280 ~YOU_WON!@0,110*130 =eff2@0,0*440x110 =bone@0,-50",
      "finish in 1.2"}},
    {"dog",
     {"game_dog_freespin",
      "rays@0,0*1000 🐕@-440,0*260 🐩@440,0*260 ~FREE_SPINS!@0,210*200 =num_bz@0,10*380x200",
      "finish whole 3 over@2.6"}},
    {"dog",
     {"game_dog_great",
      "rays@0,0*1000 panel@0,-40*860x520 🏆@0,330*260 ~GREAT!@0,175*160 =money_bz:COINS@0,-20*600x150 "
      "=num_bz:FREE_SPINS@0,-180*260x130",
      "finish whole 2.8 finish@0.7"}},

    {"flower",
     {"game_flower_collect",
      "rays@0,0*1300 panel@0,0*760x590 🧚‍♀️@-140,100*290 💐@140,95*250 ~FLOWER/BONUS!@0,-145*250",
      "finish whole 4"}},
    {"flower", {"game_flower_fairy", "glow@0,0*600 🧚‍♀️@0,0*420", "finish whole 5.2"}},
    {"flower",
     {"bonus_flower1", "•bud:stand1@0,0*170 🌹:stand2@0,0*190 🌹:open@0,0*190 🥀:die@0,0*170",
      kFlowerLife}},
    {"flower",
     {"bonus_flower2", "•bud:stand1@0,0*170 🌷:stand2@0,0*190 🌷:open@0,0*190 🥀:die@0,0*170",
      kFlowerLife}},
    {"flower",
     {"bonus_flower3", "•bud:stand1@0,0*170 🌻:stand2@0,0*190 🌻:open@0,0*190 🥀:die@0,0*170",
      kFlowerLife}},
    {"flower", {"bonus_flower_fairy", "🧚‍♀️@0,0*380", "stand idle 2.4, finish act 1.2"}},

    // A light around the reel that may bring the third scatter; the game places it two columns aside.
    {"circus", {"game_circus_choose", "ring@-563,45*320x800", "stop_1 idle 0.8"}},
    {"circus",
     {"game_circus_collect_grand",
      "rays@0,0*1100 panel@0,-30*820x520 ~MINOR@0,165*150 =num@0,50*600x120 🎪@0,-130*220",
      "grand_finish in 2.7, grand_over out 0.1", "game_circus_collect"}},
    {"circus",
     {"game_circus_collect_major",
      "rays@0,0*1100 panel@0,-30*820x520 ~MAJOR@0,165*150 =num@0,50*600x120 🦁@0,-130*220",
      "major_finish in 2.7, major_over out 0.1", "game_circus_collect"}},
    {"circus",
     {"game_circus_collect_mega",
      "rays@0,0*1100 panel@0,-30*820x520 ~SUPER@0,165*150 =num@0,50*600x120 🤡@0,-130*220",
      "mega_finish in 2.7, mega_over out 0.1", "game_circus_collect"}},
    {"circus",
     {"game_circus_collect_megaready_mega", "rays@0,0*360 🍭@0,0*240", "meagaready whole 1.4",
      "game_circus_collect_megaready"}},
    {"circus", {"game_circus_multiple_balloon", "🎈@0,0*200", "finish idle 1.4", "game_circus_multiple"}},
    {"circus",
     {"game_circus_multiple_t",
      "rays@0,0*800 ~x2:X2@0,0*330 ~x3:X3@0,0*330 ~x4:X4@0,0*330 ~x5:X5@0,0*330 ~x10:X10@0,0*330",
      "x2 whole 1.2, x3 whole 1.2, x4 whole 1.2, x5 whole 1.2, x10 whole 1.2", "game_circus_multiple"}},

    {"diamond777", {"game_diamond777_jackpot4to8_diamond", "💎@0,0*60", "finish idle 2"}},

    // Day leaves the room's own background as it is.
    {"vampire",
     {"game_vampire_bg",
      "sky@0,0*2600x1500 🌕@860,195*190 🦇@-700,330*120 🦇@-480,400*90 🦇@820,200*80",
      "day_breath day 3, night_breath night 3, day_to_night dusk 1.2, night_to_day dawn 1.2"}},
    {"vampire",
     {"game_vampire_specialspins",
      "panel@-60,-66*590x112 🌕@-300,-66*110 🦇@190,-66*80 ~NIGHT_SPINS@-40,-66*80",
      "start in 1, breath idle 2, over out 0.4"}},
    {"vampire",
     {"game_vampire_freespins",
      "rays@0,60*1100 panel@0,-45*900x710 🧛@0,370*280 ~YOU_WON!@0,225*150 =coin_bz:COINS@0,50*640x140 "
      "=num_field:FREE_SPINS@0,-130*280x140 =num_bz@0,-150",
      "start in 1.4 coin@0.6 num@0.8 ok@1.1, breath idle 2, over out 0.4"}},

    {"japan",
     {"game_japan_animation_pine", "🌸@-805,-300*170 🏮@-805,330*170 🏮@805,330*170 🌸@805,-300*170",
      "finish idle 4"}},
    {"japan", {"game_japan_animation_man1", "•rabbit@0,0*210", "finish run 3.7"}},
    {"japan", {"game_japan_animation_man2", "🐈@0,0*210", "finish run 3.7"}},
    {"japan",
     {"game_japan_animation_bonus", "rays@0,60*1100 ⛩️@0,60*420 ~BONUS!@0,-190*220",
      "start in 1.6 finish@1.3, breath idle 2, finish act 1, over out 0.4"}},
    {"japan",
     {"game_japan_animation_scatter",
      "rays@0,0*1100 panel@0,0*900x460 🎐@0,270*260 ~LUCKY_WIND!@0,90*150 =money@0,-80*600x150",
      "finish whole 4 finish@0.2"}},
    {"japan",
     {"game_japan_freespins",
      "tilt@17.5,0 rays@0,0*1100 panel@0,0*1000x560 🎎@0,310*280 ~YOU_WON!@0,150*150 =money_bz@0,0*640x130 "
      "=num_bz:FREE_SPINS@0,-180*280x140",
      "finish whole 4.77 finish@0.8"}},

    {"halloween", {"game_halloween_cutscenes", "👻@0,0*360", "run run 0.6, jump act 0.4"}},
    {"halloween",
     {"game_halloween_choosefreespins",
      "panel@-500,-50*440x600 panel@0,-50*440x600 panel@500,-50*440x600 🎃@-500,220*170 👻@0,220*170 "
      "🧟@500,220*170 ~CHOOSE_YOUR_SPINS@0,375*140 =1:FREE_SPINS@-500,35*270x144 "
      "=2:FREE_SPINS@0,35*270x144 "
      "=3:FREE_SPINS@500,35*270x144 =wins0:ALL_WINS@-500,-115*270x134 ~X@-526,-115*84 ~1@-476,-115*114 "
      "=wins1:ALL_WINS@0,-115*270x134 ~X@-32,-115*84 =x_1@28,-115 "
      "=wins2:ALL_WINS@500,-115*270x134 ~X@468,-115*84 =x_2@528,-115 =btn1@-500,-250 =btn2@0,-250 "
      "=btn3@500,-250",
      "start in 0.45, breath idle 2, over out 0.17"}},
    {"halloween",
     {"game_halloween_collect", "rays@0,0*1100 🎃@0,140*330 coins@0,0*420 ~JACKPOT!@0,-110*240",
      "collect5 whole 1.5, collect6 whole 1.5, collect7 whole 1.5, collect8 whole 1.5, collect9 whole 1.5"}},
    {"halloween",
     {"game_halloween_collect_settlement",
      "rays@0,60*1200 panel@0,-30*1100x800 🎃@-390,290*150 🎃@390,290*150 ~JACKPOT!@0,295*150 "
      "~CANDIES@-150,135*90 =n1@155,135*260x170 =n2@0,-65*980x200 =select@-305,-290*90x90 "
      "~SHARE@-150,-290*70 "
      "=btn@180,-290",
      "start in 0.3, breath idle 2, over out 0.17", "game_halloween_collect"}},

    {"polar", {"game_polar_penguin", "glow@0,0*420 🐧@0,0*250", "finish whole 2.4"}},
    {"polar",
     {"game_polar_choose_freespin",
      "panel@-494,-90*440x560 panel@-3,-90*440x560 panel@495,-90*440x560 🐧@-494,60*200 ⛄@-3,60*200 "
      "❄️@495,60*200 "
      "~CHOOSE_YOUR_SPINS@0,300*160",
      "start in 1, breath idle 2, over out 0.4 over@0.05"}},
    {"polar",
     {"game_polar_settlement_freespin",
      "rays@0,60*1100 panel@0,155*980x550 🐧@-390,290*240 ~YOU_WON!@0,450*120 =money_field@10,294*600x150 "
      "~FREE_SPINS@0,130*110 =num_field@20,-7*260x130",
      "finish whole 3 money@0.75 num@0.75 over@2.55"}},
    {"polar",
     {"bonus_polar_start",
      "rays@0,60*1100 panel@0,-80*840x260 🐧@0,260*330 ~PENGUIN_BONUS!@0,80*180 =text_bz@0,-100",
      "finish whole 4 finish@0.7 over@3.5"}},
    {"polar", {"bonus_polar_penguin", "🐧@0,66*310", "breath idle 2, select act 1"}},
    {"polar",
     {"bonus_polar_end",
      "rays@0,60*1100 panel@0,10*760x460 ~YOU_WON!@0,145*150 =money_bz@0,25*440x110 "
      "=button_bz@0,-120",
      "start in 1.2 finish@0.9, breath idle 2, over out 0.5 over@0.05"}},

    {"hiphop", {"game_hiphop_bottle", "🍾@0,0*215", "finish whole 2.2"}},
    {"hiphop",
     {"game_hiphop_collect",
      "glow@-720,405*120 ~COLLECT@-480,412*34 =line@-326,373*516x34 ~IN_TIME@400,419*32 "
      "=time@400,373*250x56",
      "breath idle 2, win idle 1.5, timeover idle 1"}},
    {"hiphop",
     {"game_hiphop_settlement_collect",
      "rays@0,60*1100 panel@0,-40*900x780 🎧@0,400*210 ~WELL_DONE!@0,275*140 =n1:COLLECTED@0,120*560x142 "
      "=n2:IN_TIME@0,-25*560x142 =n3:TOTAL@0,-170*560x142 =btn@0,-315",
      "start in 1.2 n1@0.5 n2@0.7 n3@0.9 btn@1.1, breath idle 2, over out 0.4"}},
    {"hiphop",
     {"game_hiphop_settlement_roulette",
      "rays@0,60*1100 panel@0,0*820x520 🎤@0,310*270 ~#won:YOU_WON!@0,160*150 ~#got:YOU_GOT!@0,160*150 "
      "=n@0,20*560x140 =icon@-170,20 =num@120,20 =btn@0,-80",
      "finish in 1"}},

    {"magic",
     {"game_magic_part", "glow@0,0*420 •wizard@0,-180*430", "breath idle 2.4, change_to_wild act 1.2"}},
    {"magic", {"game_magic_collect_part", "🎪@0,0*110", "breath idle 2, collect act 1"}},
    {"magic", {"game_magic_collect_ui_3", "!🎈@0,0*120 ~3@0,8*70", "breath idle 2, start act 1"}},
    {"magic", {"game_magic_collect_ui_5", "!🎈@0,0*120 ~5@0,8*70", "breath idle 2, start act 1"}},
    {"magic", {"game_magic_collect_ui_11", "!🎈@0,0*120 ~11@0,8*70", "breath idle 2, start act 1"}},
    {"magic",
     {"game_magic_settlement_freespin",
      "rays@0,60*1100 panel@0,0*820x540 🎩@0,320*270 ~FREE_SPINS!@0,160*150 =freespin_num@0,10*320x170 "
      "=btn@0,-180",
      "start in 1.2 num@0.6 btn@1, breath idle 2, over out 0.4"}},
    {"magic",
     {"game_magic_settlement_score",
      "rays@0,60*1100 panel@0,0*820x540 🏆@0,320*270 ~GREAT!@0,160*150 =freespin_num@0,10*700x170 =btn@0,-180",
      "start in 1.2 num@0.6 btn@1, breath idle 2, over out 0.4"}},

    {"farm", {"game_farm_bonusgame_kettle", "💧@-100,-60*90 •can@0,0*230", "water whole 1.5"}},
    {"farm", {"game_farm_bonusgame_gold", "glow@0,0*190 🌟@0,0*166", "grow in 1.2"}},
    {"farm", {"game_farm_bonusgame_bad", "🥀@0,0*166", "grow in 1.2"}},
    {"farm", {"game_farm_bonusgame_corn", "🌽@0,0*180", "grow in 1.2"}},
    {"farm", {"game_farm_bonusgame_watermelon", "🍉@0,0*180", "grow in 1.2"}},
    {"farm", {"game_farm_bonusgame_wheat", "•wheat@0,0*180", "grow in 1.2"}},
};

// The six settlements of Diamond 777 differ only in their number: "game_diamond777_settlement_4" to "…_9".
inline constexpr Show kDiamondSettlement = {
    "game_diamond777_settlement_",
    "rays@0,0*900 panel@0,0*1000x480 💎@-400,168*110 💎@400,168*110 ~JACKPOT!@0,168*130 "
    "=num_field:DIAMONDS@-330,-2*200x168 "
    "=frame_field:COINS@120,-2*640x168 =frame@120,338 =num_bz@-330,310 =button@0,136",
    "start in 0.7, breath idle 2, over out 0.17", "game_diamond777_settlement"};

// "game_<room>_welcome": the room's name between its best symbols.
inline constexpr const char* kWelcome = "welcome whole 3 light@2.6";
// Chosen for the theme japan alone; the other rooms get kWelcome. Both call the animation welcome
// and the event light, and in both the event comes 0.4 s before the end: 3 - 2.6 and 3.7 - 3.3.
// When a length changes, move the event with it to keep that rest. The parts come from
// welcomeParts in either case.
inline constexpr const char* kWelcomeWithGuests = "welcome whole 3.7 light@3.3";  // until they have come in

}  // namespace sample

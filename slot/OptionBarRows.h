/*
 * Constant tables from which OptionBar builds its widgets: kBar in every room, then either
 * kLinesAndBet or kMultiplier, and kDouble where doubling is switched on. Small constexpr
 * functions fill in the fields that rows of one kind share. A row names its parent, and its place
 * counts within that parent. The node names are the only tie to the code that moves, writes and
 * locks the widgets, so a name has to change in both at once.
 */
#pragma once

#include "common/Layout.h"

// The widgets of the slot room's bar, in points of the whole screen's width. Everybody finds them by name.
namespace option_bar {

using Common::LayoutRow;
using engine::Vec2;

inline constexpr const char* kFont = "slots_white_black.fnt";

// Order and visibility come last with defaults, since most pictures need neither. Fields that
// aren't named here keep the defaults of LayoutRow.
constexpr LayoutRow picture(const char* node, const char* parent, Vec2 place, const char* frame, int z = 0,
                            bool visible = true) {
    return {.node = node,
            .parent = parent,
            .type = Common::UI_IMAGE,
            .pos = place,
            .z = z,
            .params = {frame},
            .res = Common::RES_FRAME,
            .visible = visible};
}

// Reads 0 until OptionBar writes the real value. The scale may be replaced as well:
// AutoSpinButtonText starts with 0.8 and gets 0.4 or 0.16 from showAutoSpins().
constexpr LayoutRow text(const char* node, const char* parent, Vec2 place, float scale) {
    return {.node = node,
            .parent = parent,
            .type = Common::UI_BITMAP_TEXT,
            .pos = place,
            .scale = scale,
            .params = {"0", kFont}};
}

// Its pictures: at rest, pressed, disabled. With a single one it grows while it is pressed.
constexpr LayoutRow button(const char* node, const char* parent, Vec2 place, const char* up,
                           const char* down = nullptr, const char* off = nullptr, bool visible = true) {
    return {.node = node,
            .parent = parent,
            .type = Common::UI_BUTTON,
            .pos = place,
            .params = {up, down, off},
            .res = Common::RES_FRAME,
            .visible = visible};
}

// The same sign three times counts as three pictures, so the button keeps its size while it is
// pressed. It looks no different when disabled either; the DisableBar pictures show that.
constexpr LayoutRow step(const char* node, const char* parent, Vec2 place, const char* sign) {
    return button(node, parent, place, sign, sign, sign);
}

inline constexpr const char* kPlus = "game_scene_normal_bot_bar_plus.png";
inline constexpr const char* kMinus = "game_scene_normal_bot_bar_minus.png";
inline constexpr const char* kRound = "game_scene_normal_bot_bar_blackround.png";
// The bet and lines places serve both kinds of room and also the shades, which therefore lie
// exactly over what they cover. All four faces of the spin button use kSpinPlace.
inline constexpr Vec2 kBetPlace{591, 47}, kLinesPlace{203, 47}, kSpinPlace{1755, 72};
// OptionBar slides the totals and the double-up button to these same places, and shifts the win's
// text sideways from kWinPlace. Moving one here moves the end of its slide too.
inline constexpr Vec2 kTotalBetPlace{960, 120}, kTotalWinPlace{960, 127}, kDoublePlace{70, 43},
    kWinPlace{280, 34};
// Where the panel of automatic spins comes to stand once showAutoSpinChoice() has let it rise.
inline constexpr Vec2 kAutoSpinPlace{1740, 530};

// Parents stand before their children. The z values matter: the totals at 1 slide down behind the
// bar at 2, and the panel of automatic spins at 3 lies over everything. Of the four spin faces
// only SpinButton starts visible, and show() swaps them later.
inline constexpr LayoutRow kBar[] = {
    {.node = "GameBars", .type = Common::UI_LAYOUT, .layout = Common::LAYOUT_CENTER, .size = {1920, 1080}},
    picture("TotalsLedge", "GameBars", kTotalBetPlace, "game_scene_normal_bot_bar_ledge.png"),
    picture("TotalBetBar", "GameBars", kTotalBetPlace, "game_scene_normal_bot_bar_totalbet.png", 1),
    text("TotalBetText", "TotalBetBar", {416, 35}, 0.5f),
    picture("TotalWinBar", "GameBars", kTotalWinPlace, "game_scene_normal_bot_bar_totalwinbg.png", 1),
    text("TotalWinText", "TotalWinBar", {320, 33}, 0.5f),
    picture("OptionBar", "GameBars", {960, 47}, "game_scene_normal_bot_bar_bg.png", 2),
    picture("WinInfoBar", "OptionBar", {1074, 47}, "game_scene_normal_bot_bar_win.png"),
    text("WinText", "WinInfoBar", kWinPlace, 0.7f),
    picture("SpinBar", "OptionBar", {1640, 47}, "game_scene_normal_bot_bar_spin_bg.png"),
    button("MaxBetButton", "OptionBar", {1482, 47}, "game_btn_maxbet_up.png", "game_btn_maxbet_down.png",
           "game_scene_normal_bot_bar_blackmaxbet_btn.png"),
    button("SpinButton", "OptionBar", kSpinPlace, "game_btn_spin_up.png", "game_btn_spin_down.png", ""),
    button("SpinStopButton", "OptionBar", kSpinPlace, "game_btn_stop_up.png", "game_btn_stop_down.png", "",
           false),
    button("AutoSpinStopButton", "OptionBar", kSpinPlace, "game_btn_stopnumbers_on.png",
           "game_btn_stopnumbers_off.png", "game_btn_stopnumbers_off.png", false),
    text("AutoSpinButtonText", "AutoSpinStopButton", {145, 62}, 0.8f),
    button("FreeSpinButton", "OptionBar", kSpinPlace, "game_btn_freespin_up.png",
           "game_btn_freespin_down.png", "game_btn_freespin_down.png", false),
    text("FreeSpinButtonText", "FreeSpinButton", {145, 62}, 0.8f),
    picture("AutoSpinBar", "GameBars", kAutoSpinPlace, "game_scene_normal_bot_bar_holdforauto.png", 3, false),
    button("AutoSpinButtonUntilBonus", "AutoSpinBar", {165, 590}, "game_btn_untilbonus_up.png",
           "game_btn_untilbonus_down.png", "game_btn_untilbonus_down.png"),
    button("AutoSpinButton25", "AutoSpinBar", {165, 465}, "game_btn_normalbutton25_up.png",
           "game_btn_normalbutton25_down.png", "game_btn_normalbutton25_down.png"),
    button("AutoSpinButton50", "AutoSpinBar", {165, 340}, "game_btn_normalbutton50_up.png",
           "game_btn_normalbutton50_down.png", "game_btn_normalbutton50_down.png"),
    button("AutoSpinButton100", "AutoSpinBar", {165, 215}, "game_btn_normalbutton100_up.png",
           "game_btn_normalbutton100_down.png", "game_btn_normalbutton100_down.png"),
    button("AutoSpinButton200", "AutoSpinBar", {165, 90}, "game_btn_normalbutton200_up.png",
           "game_btn_normalbutton200_down.png", "game_btn_normalbutton200_down.png"),
};

// Kept out of kBar because it is added only where the switch allows it. Its parent, WinInfoBar, is
// in kBar.
inline constexpr LayoutRow kDouble =
    button("DoubleButton", "WinInfoBar", kDoublePlace, "game_btn_double_up.png", "game_btn_double_down.png",
           "game_btn_double_down.png");

// What can be chosen in most rooms, and in those that play for multiples of an amount.
inline constexpr LayoutRow kLinesAndBet[] = {
    picture("LinesButtonBar", "OptionBar", kLinesPlace, "game_scene_normal_bot_bar_lines_btn.png"),
    text("LinesButtonBarText", "LinesButtonBar", {185, 34}, 0.6f),
    step("LinesMinusButton", "LinesButtonBar", {45, 43}, kMinus),
    step("LinesAddButton", "LinesButtonBar", {325, 43}, kPlus),
    picture("LinesButtonDisableBar", "OptionBar", kLinesPlace, "game_scene_normal_bot_bar_blackminusplus.png",
            1, false),
    picture("BetButtonBar", "OptionBar", kBetPlace, "game_scene_normal_bot_bar_bet_btn.png"),
    text("BetButtonBarText", "BetButtonBar", {185, 34}, 0.6f),
    step("BetMinusButton", "BetButtonBar", {45, 43}, kMinus),
    step("BetAddButton", "BetButtonBar", {325, 43}, kPlus),
    picture("BetButtonDisableBar", "OptionBar", kBetPlace, "game_scene_normal_bot_bar_blackminusplus.png", 1,
            false),
};
// The base amount stands where the lines would be and has no buttons. The signs have a single
// picture, so they grow when pressed; they hang on round backgrounds, and {39, 39} counts within
// those. BetButtonDisableBar has the same name as in kLinesAndBet, so that lockStake() finds it in
// either kind of room. For that reason a bar must take only one of the two tables.
inline constexpr LayoutRow kMultiplier[] = {
    picture("BetCoinBar", "OptionBar", kLinesPlace, "game_scene_normal_bot_bar_coins_btn.png"),
    text("BetCoinBarText", "BetCoinBar", {185, 34}, 0.6f),
    picture("BetMultiplierBar", "OptionBar", kBetPlace, "game_scene_normal_bot_bar_multiplier_btn.png"),
    text("BetMultiplierBarText", "BetMultiplierBar", {185, 34}, 0.6f),
    picture("BetMultiplierMinusBg", "BetMultiplierBar", {45, 43}, kRound),
    picture("BetMultiplierAddBg", "BetMultiplierBar", {325, 43}, kRound),
    button("BetMultiplierMinusButton", "BetMultiplierMinusBg", {39, 39}, kMinus),
    button("BetMultiplierAddButton", "BetMultiplierAddBg", {39, 39}, kPlus),
    picture("BetButtonDisableBar", "OptionBar", kBetPlace, "game_scene_normal_bot_bar_blackminusplus.png", 1,
            false),
};

}  // namespace option_bar

/*
 * Records what five top bar messages and the two light messages bring, from construction on, and
 * sends nothing itself.
 */
#include "lobby/spare/TopBarNotes.h"

using namespace Common;

TopBarNotes::TopBarNotes() {
    for (const int told : {LOCAL_TOPBAR_GET_LEVEL_INFO_SUCCESS, LOCAL_TOPBAR_GET_MONEY_INOUT_INFO_SUCCESS,
                           LOCAL_TOPBAR_GET_STORE_INFO_SUCCESS, LOCAL_TOPBAR_GET_PIGGY_INGO_SUCCESS,
                           LOCAL_TOPBAR_GET_DEAL_INFO_SUCCESS}) {
        // The number is captured by value, as the loop variable is gone when the handler runs.
        regMessage(told, [this, told](const Telegram& telegram) { dataNames_[told] = telegram->dataName; });
    }
    regMessage(LOCAL_GAME_TOPBARLIGHT_ON, [this](const Telegram&) { isLight_ = true; });
    regMessage(LOCAL_GAME_TOPBARLIGHT_OFF, [this](const Telegram&) { isLight_ = false; });
}

#include "themes/FlyingWilds.h"
#include "themes/Panels.h"

namespace {

// Coins rain beside a cell until the wild is there.
constexpr FlyingWilds::Look kClassic = {.sound = "sound/classic_special_wild01.mp3",
                                        .lights = {"wild_shine01_%d.png", 30},
                                        .spread = 2,
                                        .herald = {"classic_wild_coins01_%d.png", 45, {-25, 0}},
                                        .heraldSeconds = 0.35f,
                                        .frame = {"classic_wild_kuang01_%d.png", 30},
                                        .framedAtRest = false,
                                        .flash = {"classic_wild_flash01_%d.png", 18},
                                        .landing = "sound/classic_special_wild02.mp3"};

// A queen's staff conjures them up in the dark.
constexpr FlyingWilds::Look kEgypt = {.sound = "sound/game_scene_egypt_change_wild.mp3",
                                      .figure = {"spine_game_egypt_staff", "change", {0.5f, 0.65f}, 5},
                                      .lights = {"egypt_m_wild_border01_%d.png", 31},
                                      .herald = {"egypt_m_wild_flash01_%d.png", 63},
                                      .heraldSeconds = 1.5f,
                                      .frame = {"egypt_m_wild_loop01_%d.png", 30}};

}  // namespace

SpinPanel* slotClassic(const ThemeSpec& theme, const ST_RoomInfo& room) {
    return engine::make<FlyingWilds>(theme, room, room.room_name == "egypt" ? kEgypt : kClassic);
}

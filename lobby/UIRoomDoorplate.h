#pragma once

#include "common/AssetsDLMgr.h"
#include "common/MessageCenter.h"
#include "engine/Drawing.h"
#include "engine/Widgets.h"
#include "net/RoomRecords.h"

// A room's tile in the lobby: what it is, how its tournament stands, whether the player may enter, and the
// way in. A room whose pack is missing is downloaded from here.
class UIRoomDoorplate : public engine::Widget, public Common::MessageClient {
  public:
    explicit UIRoomDoorplate(ST_RoomInfo room);
    bool init() override;

    // Stands in for the room that a page lacks.
    static ST_RoomInfo comingSoon();

  private:
    enum class State { Ready, Locked, PackMissing, Downloading };
    State state() const;
    void addIcon();
    void addTournament();
    void addDownload();
    void refresh();
    void showTournament();
    void enter();
    void downloadFailed();
    std::shared_ptr<Common::ST_RoomAssetsInfo> pack() const;

    ST_RoomInfo room_;
    int triesLeft_;
    engine::Button* icon_ = nullptr;
    engine::ImageView* mark_ = nullptr;  // a lock, or that the pack is missing
    engine::ImageView* download_ = nullptr;
    engine::ProgressTimer* ring_ = nullptr;
    engine::BitmapText* percent_ = nullptr;
    engine::BitmapText* tourName_ = nullptr;
    engine::BitmapText* tourTime_ = nullptr;
    engine::ImageView* tourState_ = nullptr;  // shown while it runs: its progress, players and prize
    engine::LoadingBar* tourProgress_ = nullptr;
    engine::BitmapText* tourPlayers_ = nullptr;
    engine::BitmapText* tourMoney_ = nullptr;
};

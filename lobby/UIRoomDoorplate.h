#pragma once

#include "common/AssetsDLMgr.h"
#include "common/MessageCenter.h"
#include "engine/Drawing.h"
#include "engine/Label.h"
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

    // Gives up the pack that is on its way; the tile takes no tap until the lobby is built again.
    void stopDownload();

  private:
    enum class State { Ready, Locked, PackMissing, Downloading, Stopped };
    State state() const;
    void addIcon();
    void addTournament();
    void addDownload();
    void refresh();
    void showTournament();
    void enter();
    void downloadFailed();

    ST_RoomInfo room_;
    int triesLeft_;
    bool isStopped_ = false;
    engine::Button* icon_ = nullptr;
    engine::ImageView* mark_ = nullptr;  // a lock, or that the pack is missing
    engine::ImageView* download_ = nullptr;
    engine::ProgressTimer* ring_ = nullptr;
    engine::Label* percent_ = nullptr;
    engine::Label* tourName_ = nullptr;
    engine::Label* tourTime_ = nullptr;
    engine::Node* tourState_ = nullptr;  // shown while it runs: its progress, players and prize
    engine::LoadingBar* tourProgress_ = nullptr;
    engine::Label* tourPlayers_ = nullptr;
    engine::Label* tourMoney_ = nullptr;
};

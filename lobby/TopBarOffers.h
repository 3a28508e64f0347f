#pragma once

#include "common/MessageCenter.h"
#include "engine/Node.h"

struct ST_ActivityInfo;

// What the top bar sells: coins, the piggy bank, and a deal that slides in while it runs. It moves the
// widgets that the top bar has built, and locks them while the reels turn.
class TopBarOffers : public engine::Node, public Common::MessageClient {
  public:
    bool init() override;
    void openCoinShop();
    void openPiggyBank();
    void openDeal();

  private:
    void lock(bool locked);
    void refreshDeal();
    void slideDeal(bool shows);
    void showPigMultiplier();
    void addPig();
    bool isDealShown_ = false;
};

#pragma once

#include "bonus/BonusGameScene.h"

// One of three cans says how often the field may be watered. Each watering lets a plant grow; good ones fill
// the granary, whose level is the prize.
class FarmBonusGame : public BonusGameScene {
  public:
    FarmBonusGame();
    bool initUI() override;

  protected:
    float showBoard(const BonusAnswer& answer) override;
    void picked() override;
    void reveal(const BonusAnswer& answer) override;
    void showEnd(const BonusAnswer& answer) override;

  private:
    void showCans();
    void showField(const BonusAnswer& answer);
    void water();
    void revealCans(const BonusAnswer& answer);
    void openCan(int can, const BonusThing& thing, bool isPicked);
    void grow(const BonusAnswer& answer);
    engine::Node& partOfPlot(const std::string& plot, const char* name) const;
    float barScale(int level) const;  // that reaches the level's marker
    int prize(int level) const;

    std::vector<int> prizes_;  // of the answer that opened the game
    int left_ = 0;             // waterings
};

#pragma once

#include "slot/SpinPanel.h"

// Whether the cell shows a wild symbol for which the server pays money.
bool isMoneyWild(const ST_RoomInfo& room, const ST_ResultCardInfo& card);

// A machine whose wild symbols may carry money: the server pays it with the spin. The amount is written on
// the symbol and grows for a moment when the symbol wins.
class WildMoneyPanel : public SpinPanel {
  public:
    struct Amount {
        const char* font;
        float scale;              // of one digit and a half; longer amounts are written smaller
        engine::Vec2 place = {};  // from the middle of the picture
    };
    struct Money {
        Amount dealt;
        Amount flown;                 // on symbols that came later
        const char* wins = "finish";  // what a symbol that carries something plays
        bool alwaysPops = false;      // not only among symbols that win a feature
    };
    WildMoneyPanel(const Theme& theme, ST_RoomInfo room, const Money& money)
        : SpinPanel(theme, std::move(room)), money_(money) {}

  protected:
    bool carriesMoney(const ST_ResultCardInfo& card) const { return isMoneyWild(room(), card); }
    bool paysAlone(const ST_ResultCardInfo& card) const override { return carriesMoney(card); }

    void dress(engine::Sprite& picture, const ST_ResultCardInfo& card) override;
    void flyToWild(Cell cell, int symbol) override;
    void changeTo(Cell cell, int symbol) override;
    std::string animationOf(Cell cell, Show show) const override;
    void symbolPlays(Cell cell, Show show, skeleton::SkeletonAnimation& figure) override;

  private:
    engine::Vec2 wayInside(Cell cell, const engine::Node& label) const;
    void writeMoney(Cell cell);
    void writeMoney(engine::Sprite& picture, const ST_ResultCardInfo& card, const Amount& look);
    const Money& money_;
};

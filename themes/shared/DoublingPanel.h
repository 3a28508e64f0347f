#pragma once

#include "themes/shared/WildMoneyPanel.h"

// A machine whose symbols may carry a factor for the wins of their lines. When the reels have stopped, each
// of them flashes and shows it, below a banner.
class DoublingPanel : public SpinPanel {
  public:
    struct Look {
        float flash, mark, end;  // seconds until each of them
        const char* frames;      // of the flash
        int frameCount, start;
        const char* sound;
        const char* banner;
        engine::Vec2 place;
        float scale;
        engine::Vec2 factor;  // from the symbol's middle
    };
    DoublingPanel(const Theme& theme, ST_RoomInfo room, const Look& look)
        : SpinPanel(theme, std::move(room)), look_(look) {}

  protected:
    static constexpr const char* kMark = "double";
    static int factorOf(const ST_ResultCardInfo& card);  // 1 for none
    // What says the factor on the symbol; hidden until it has flashed. Null when there is no picture for it.
    virtual engine::Node* makeMark(const ST_ResultCardInfo& card) = 0;
    virtual bool carriesFactor(const ST_ResultCardInfo& card) const { return factorOf(card) > 1; }
    virtual void bannerShows(skeleton::SkeletonAnimation&) {}
    virtual void flashBegins() {}

    bool paysAlone(const ST_ResultCardInfo& card) const override { return isMoneyWild(room(), card); }
    void dress(engine::Sprite& picture, const ST_ResultCardInfo& card) override;
    void specialCardsShow(Next next) override;

  private:
    void flash(Cell cell);
    const Look& look_;
};

#pragma once

#include "slot/SpinPanel.h"
#include "themes/shared/DarkShow.h"

// A machine whose wild symbols come flying onto the board while the reels turn. Each is heralded at its cell,
// and lands there in a frame.
class FlyingWilds : public SpinPanel {
  public:
    struct Frames {
        const char* pictures = "";
        int count = 0;            // 0 for none
        engine::Vec2 shift = {};  // from the middle of the cell
        engine::BlendMode blend = engine::kAdditiveBlend;
        int start = 0;
    };
    struct Look {
        const char* sound;     // as the show begins
        DarkShow figure = {};  // on the darkened board; without a skeleton it stays light
        Frames lights = {};    // beside the board, until the reels rest
        float spread = 0;      // they don't all come at once: seconds, at random
        Frames herald = {};
        float heraldSeconds = 0;
        Frames frame = {};
        bool framedAtRest = true;  // it stays until all lines have been shown together
        Frames flash = {};
        const char* landing = "";  // a sound
    };
    FlyingWilds(const Theme& theme, ST_RoomInfo room, const Look& look)
        : SpinPanel(theme, std::move(room)), look_(look) {}

  protected:
    // Heralds a wild; returns the seconds until it lands.
    virtual float approach(Cell cell);

    void spinBegins() override;
    void flyToBegins(const std::vector<Cell>& cells) override;
    void flyToWild(Cell cell, int symbol) override;
    void reelStops(size_t index) override;
    void specialCardsShow(Next next) override;
    void allLinesDone(Next next) override;

  private:
    void land(Cell cell, int symbol);
    void addLights();
    engine::Sprite* play(const Frames& frames, Cell cell, const std::string& name, int z,
                         bool forever = false);
    void undress(size_t reel);
    void undressAll();

    const Look& look_;
    engine::Ptr<engine::ColorLayer> dark_;
};

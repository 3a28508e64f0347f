#pragma once

#include "bonus/BonusGameScene.h"

// Eleven hiding places with three kinds of animals, and things that double everything. Three marks a kind
// tell how many of it were found.
class HuntBonusGame : public BonusGameScene {
  public:
    // What differs between the two hunts beside where their boards show rates and marks.
    struct Hunt {
        BonusGame game;
        const char* layout;
        const char* animal;  // what appears in a hiding place
        const char* points;  // its label
        const char* total;
        const char* pictures[4];  // by type from 1; the last one doubles
        const char* foundSound;
        const char* doubleSound;
        const char* flySound;
        const char* lights;  // over what was found
        const char* times;   // before the factor of what doubles
        bool tellsAllRates;  // once one animal was found; otherwise each kind's with its own first
    };
    explicit HuntBonusGame(const Hunt& hunt);

  protected:
    float showBoard(const BonusAnswer& answer) override;
    void reveal(const BonusAnswer& answer) override;
    void picked() override;

    virtual engine::BitmapText& rate(int type) const = 0;
    virtual engine::Node& mark(int type, int number) const = 0;
    // The lights of a doubling thing fly to what it doubles.
    virtual void doubled(const BonusAnswer& answer) = 0;

    // Uncovers in grey what wasn't picked; false when there is nothing.
    bool showRest(const BonusAnswer& answer);
    void flyFromPick(engine::Node& target, const char* sound, std::function<void()> landed = {});
    static std::string factor(const BonusAnswer& answer);  // "x4"

  private:
    std::string pointsOf(const BonusThing& thing) const;
    const char* pictureOf(const BonusThing& thing) const;
    engine::Node* freeMark(int type) const;  // null when all three are lit
    void count(const BonusAnswer& answer);
    const Hunt& hunt_;
};

#pragma once

#include "common/UIWindow.h"
#include "net/ActivityRecords.h"

// The piggy bank: coins that grow as the player plays, and are his when he buys the hammer.
class PigDialog : public Common::UIWindow {
  public:
    explicit PigDialog(std::string name);

    bool initUI() override;
    bool initMsg() override;
    bool bindUICallback() override;

  private:
    void enter();
    void showMultiple();
    void buyHammer();
    void breakPig();
    void showTreasure();
    std::string saved() const;  // as the server writes it

    ST_ActivityInfo pig_;
};

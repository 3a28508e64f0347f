#pragma once

#include "common/UIWindow.h"
#include "net/ActivityRecords.h"

namespace engine {
class BitmapText;
}

// One promotion, as its downloaded pack draws it: texts that the server prescribes, the time that is left,
// and buttons that buy the offer, open the piggy bank or close. The window's name is the promotion's.
class ActivityDialog : public Common::UIWindow {
  public:
    explicit ActivityDialog(std::string name);

    bool initUI() override;

  private:
    void addButtons();
    void addArea(const char* sound, std::function<void()> action);
    void fillTexts();
    void writePrice(engine::BitmapText& label);
    void showTime();  // left; the window goes with the offer
    void buyOffer();
    engine::BitmapText* text(size_t number) const;

    ST_ActivityInfo activity_;
    engine::Node* panel_ = nullptr;
    bool isBuying_ = false;
};

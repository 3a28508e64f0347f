#pragma once

#include "common/UIWindow.h"
#include "net/ActivityRecords.h"

// The strip along the bottom of the lobby. In its middle two timed gifts count down in turn and become a
// button when one is ready; beside them stand the buttons of the windows that exist.
class BottomBar : public Common::UIWindow {
  public:
    explicit BottomBar(std::string name) : UIWindow(std::move(name)) {}

    bool initUI() override;
    bool initMsg() override;

  private:
    struct Gift {
        ST_ActivityInfo record;
        long period = 1;  // seconds
    };

    void addWindowButtons();
    void addGiftPages();
    void readGifts();
    void startPages();
    void turnPage();
    void showGifts();
    void collect();
    void collected(size_t gift);
    static void askForVideo();
    void showNewsCount();

    engine::ImageView* strip_ = nullptr;
    engine::ImageView* giftFrame_ = nullptr;
    std::vector<Gift> gifts_;
    std::vector<engine::Node*> pages_;  // one a gift
    std::vector<engine::LoadingBar*> bars_;
    engine::Node* collectPage_ = nullptr;
    size_t shownPage_ = 0;
    bool isCollecting_ = false;
};

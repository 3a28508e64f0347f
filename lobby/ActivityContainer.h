#pragma once

#include "common/UIWindow.h"
#include "lobby/PageDots.h"
#include "net/ActivityRecords.h"

// The lobby's column of banners. The first leads to the coin shop; every promotion adds its own once its pack
// is here, which this window sees to. They turn by themselves or with a swipe; a tap opens the promotion.
class ActivityContainer : public Common::UIWindow {
  public:
    explicit ActivityContainer(std::string name) : UIWindow(std::move(name)) {}
    bool initUI() override;
    bool initMsg() override;
    void onEnter() override;
    void addPage(engine::Node* banner, const std::string& activity);

  private:
    struct Page {
        engine::Node* node;
        std::string activity;  // empty for the coin shop's
    };
    void listenToTouch();
    void addBanners(const ST_ActivityInfo& activity);
    void removeStalePages();
    void roll(int direction);
    void settle();
    void tapped();

    void fetchPacks();
    void packArrived(const ST_ActivityInfo& activity);
    void packFailed();
    void whenAllowed(std::function<void()> popUp);
    void greet(const ST_ActivityInfo& latest);
    void showSpinner(bool shows);

    engine::Panel* frame_ = nullptr;
    PageDots* dots_ = nullptr;
    std::vector<Page> pages_;
    size_t current_ = 0;
    bool isRolling_ = false;
    float dragged_ = 0;
    size_t expected_ = 0, arrived_ = 0, failed_ = 0;  // packs
    bool canPopUp_ = false;
    std::vector<std::function<void()>> popUps_;  // that wait until the player has collected his awards
};

#pragma once

#include <functional>
#include <string>

#include "common/UIWindow.h"

// What the windows of the shop do alike.

// Dims what lies below the window, takes every touch, and lets the panel jump into the middle of the screen.
void present(Common::UIWindow& window, engine::Node& panel, const std::string& sound = "sound/popup_all.mp3");

struct Sale {
    std::string product;
    int activityId = 0;
    std::string page;  // the window that sells, for the server
};
// Buys behind a modal wait that ends with the server's confirmation. Without it a notice says so.
void buy(const Sale& sale, std::function<void()> bought, std::function<void()> failed = {});

// The coins that were bought fly to the top bar, which counts them.
void flyPurchase(const engine::Node& from);

// Whether an advert may be shown at that place, the server's number for it.
void askForAdvert(int place, std::function<void()> open, std::function<void()> closed);

// The way out of a shop: the daily deal when one runs, and a rewarded video when one is open; then the window
// goes.
void leaveShop(Common::UIWindow& window, bool offersDeal);

bool isInRoom();

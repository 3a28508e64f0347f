#pragma once

#include <functional>
#include <string>

#include "common/UIWindow.h"

// What the windows of the shop do alike.

struct Sale {
    std::string product;
    int activityId = 0;
    std::string page = {};                          // the window that sells, for the server
    const char* closed = "sound/button_close.mp3";  // heard when the store has closed; may be empty
};
// Buys behind a modal wait that ends with the server's confirmation. Without it a notice says so.
void buy(const Sale& sale, std::function<void()> bought, std::function<void()> failed = {});

// The coins that were bought fly to the top bar, which counts them.
void flyPurchase(const engine::Node& from);

enum class Seen { Shown, Bought };
// For the statistics of promotions.
void countActivity(Seen seen, int activityId);

// The prize wheel, with the player's fresh state of it.
void openWheel();

// The coin shop takes the window's place; the window stays when the server doesn't say what there is.
// `closed` is heard as it goes.
void openShopInstead(Common::UIWindow& window, const char* closed = "");
// The way out of a shop: the window goes, and a rewarded video may be offered in its place.
void leaveShop(Common::UIWindow& window);

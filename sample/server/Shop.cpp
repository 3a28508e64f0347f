/*
 * Sells products, turns the prize wheel and pays for watched adverts. What a player has bought or
 * used is noted as a time in player_.collectedAt, from which the first purchase, the daily deal
 * and the hourly advert are worked out. A purchase runs from purchaseInfo(), which sees to it that
 * a receipt pays once, to handOver(), which gives out what the product's name promises. Purchases
 * and adverts can both grant a turn of the big wheel, which stays until getSpinWheelActivityInfo()
 * uses it.
 */
#include <algorithm>
#include <cmath>
#include <string_view>

#include "practice_server/Session.h"
#include "sample/Products.h"

// What is sold, and what is given for an advert.
namespace practice {

using sample::kProducts;
using sample::Product;

namespace {

constexpr int kPiggyBank = 600000;
constexpr int kSpecialDeal = 1010000;

constexpr double kWheelPrizes[] = {5'000,   10'000, 20'000, 8'000, 50'000, 15'000,
                                   100'000, 12'000, 30'000, 9'000, 25'000, 18'000};
constexpr int kBigWheel = 2;  // with ten times the prizes

// The places where the game offers a video, as it numbers them.
constexpr int kRoomEntered = 3;
constexpr int kShopCloses = 5;
constexpr int kDailyGift = 7;
constexpr int kWheelOffer = 8;
constexpr int kFullScreen = 1, kVideo = 2;
constexpr double kAdvertPay = 5'000;
constexpr double kFirstPurchaseGift = 100'000;
constexpr size_t kKeptReceipts = 64 * 1024;  // characters of the latest: older ones aren't sent again

bool isKind(const Product& product, std::string_view kind) {
    // A product's kind is the beginning of its name: "pig_1" is of the kind "pig". A name shorter
    // than the kind is compared whole and doesn't match.
    return std::string_view(product.name).substr(0, kind.size()) == kind;
}

float additionOf(const Product& product, int64_t now) {
    // A share of the product's coins, so 0.5 makes 1000 coins 1500. The weekend adds to it for
    // coin packs alone. The shop's list and the payment both ask for it at their own moment.
    return product.addition + (isKind(product, "coins") && isWeekend(now) ? sample::kWeekendAddition : 0);
}

}  // namespace

// --- shop

void Session::getShopInfo(const SFSObject&) {
    std::vector<ObjectPtr> items;
    for (const Product& product : kProducts) {
        if (!isKind(product, "coins")) continue;
        // Counts the coin packs listed so far, not the position in kProducts, so other products
        // may stand between them. The id is one higher.
        const auto index = static_cast<int16_t>(items.size());
        const int recommended = index == 2 ? 2 : index == 4 ? 1 : 0;
        items.push_back(object({{"id", int32_t{index + 1}},
                                {"index", index},
                                {"amount", static_cast<float>(product.coins)},
                                {"initialaddition", additionOf(product, server_.seconds())},
                                {"price", text(product.price)},
                                {"billing_str", text(product.name)},
                                {"recommendtype", static_cast<int16_t>(recommended)}}));
    }
    answer("getShopInfo", object({{"shopInfo", array(items)},
                                  {"is_first_purchase", isFirstPurchase()},
                                  {"small_shop_index", text("0,1,2")}}));
}

// A client that has lost the answer sends the same receipt again.
void Session::purchaseInfo(const SFSObject& params) {
    const std::string billing = params.GetUtfString("billing");
    // The line break ends each receipt in the saved text, so that one isn't taken for the
    // beginning of a longer one. It also makes an empty receipt one character long, which the test
    // for more than one refuses.
    const std::string receipt = params.GetUtfString("purchasedata") + '\n';
    const auto* product = std::find_if(std::begin(kProducts), std::end(kProducts),
                                       [&](const Product& one) { return billing == one.name; });
    const bool isKnown = product != std::end(kProducts) && receipt.size() > 1;
    const bool isPaidOut = player_.receipts.find(receipt) != std::string::npos;
    if (isKnown && !isPaidOut) {
        player_.receipts += receipt;
        // Cut from the front, where the oldest stand: of 65,600 characters the first 64 go. This
        // may leave the rest of a receipt at the beginning.
        if (player_.receipts.size() > kKeptReceipts)
            player_.receipts.erase(0, player_.receipts.size() - kKeptReceipts);
        handOver(*product);
    }
    // Also true for a receipt that was paid out before, so that the client stops sending it; it
    // brings no second payment.
    answer("purchaseInfo", object({{"is_add_suc", isKnown}}));
}

bool Session::isFirstPurchase() const {
    return server_.options_.greets && player_.collectedAt.count(kPurchased) == 0;
}

void Session::handOver(const Product& product) {
    // Has to come before the purchase is noted, after which isFirstPurchase() is false.
    if (isFirstPurchase()) credit(Reason::AtOnce, kFirstPurchaseGift);
    player_.collectedAt[kPurchased] = server_.seconds();
    player_.secondChances += product.secondChances;
    if (isKind(product, "deal")) player_.collectedAt[kBoughtDeal] = server_.seconds();
    if (isKind(product, "wheel")) grantTurn();
    // The bank starts again at a new player's value in the same step in which its content is
    // taken. With 1234.7 saved and a factor of 2, 2469 is paid, which is also the whole number
    // that describeOffers() shows.
    const double treasure = isKind(product, "pig") ? std::exchange(player_.piggyBank, Player().piggyBank) *
                                                         server_.script_.promotions().piggyBank()
                                                   : 0;
    credit(Reason::Purchase,
           std::floor(treasure) + product.coins * (1 + additionOf(product, server_.seconds())));
}

void Session::getUserIsPurchased(const SFSObject&) {
    answer("getUserIsPurchased", object({{"is_purchased", player_.collectedAt.count(kPurchased) > 0}}));
}

// The piggy bank, and the special deal once a day.
std::vector<ObjectPtr> Session::describeOffers() const {
    const int factor = server_.script_.promotions().piggyBank();
    const auto treasure = static_cast<int64_t>(player_.piggyBank * factor);
    std::vector<ObjectPtr> offers{
        object({{"activityid", int32_t{kPiggyBank}},
                {"billing_str", text("pig_1")},
                {"bigpicturedataseq", text(std::to_string(treasure) + ",0," + std::to_string(factor))}})};
    const auto bought = player_.collectedAt.find(kBoughtDeal);
    // A day counts from the purchase, not from midnight: a deal bought at second 1000 is offered
    // again from 87,400 on. The piggy bank is offered regardless.
    if (bought != player_.collectedAt.end() && server_.seconds() < bought->second + kDay) return offers;
    std::string names, prices, coins;
    for (const Product& product : kProducts) {
        if (!isKind(product, "deal")) continue;
        // The three lists are filled in step, so the same place in each belongs to the same
        // product.
        const char* comma = names.empty() ? "" : ",";
        names += std::string(comma) + product.name;
        prices += std::string(comma) + product.price;
        coins += comma + std::to_string(static_cast<int64_t>(product.coins));
    }
    offers.push_back(object({{"activityid", int32_t{kSpecialDeal}},
                             {"billing_str", text(names)},
                             {"pricesequence", text(prices)},
                             {"buycoin", text(coins)}}));
    return offers;
}

// --- prize wheel

double Session::wheelPrize(size_t sector) const {
    // The sector has to be below the number of prizes; nothing checks it here. Sector 4 on the big
    // wheel with doubled gifts gives 50,000 * 10 * 2 = 1,000,000.
    return kWheelPrizes[sector] * (player_.wheelLevel == kBigWheel ? 10 : 1) *
           server_.script_.promotions().gifts();
}

void Session::describeWheel(SFSObject& wheel, int sector) const {
    std::string prizes;
    for (size_t i = 0; i < std::size(kWheelPrizes); ++i)
        prizes += (i ? ";" : "") + std::to_string(static_cast<int>(wheelPrize(i)));
    wheel.PutUtfString("coins_sequence", prizes);
    wheel.PutInt("winIndex", sector);
    wheel.PutInt("multiplier", server_.script_.promotions().gifts());
    wheel.PutInt("cur_level", player_.wheelLevel);
    wheel.PutUtfString("billing_str", "wheel_1");
    wheel.PutDouble("spin_again_price", 0.99);
    // The highest prize on the big wheel, 100,000 * 10, with the promotion's factor. It has to
    // follow when the prizes change.
    wheel.PutInt("spin_again_max_val", 1'000'000 * server_.script_.promotions().gifts());
}

void Session::getSpinWheelActivityInfo(const SFSObject&) {
    const bool isTaken = takeGift(kWheel, kDay);
    // Drawn even when there is no turn, as the answer names a sector in any case; only a taken
    // turn is paid.
    const size_t sector = server_.random_() % std::size(kWheelPrizes);
    if (isTaken) credit(Reason::Wheel, wheelPrize(sector));
    answer("getSpinWheelActivityInfo",
           object({{"userActivityInfo",
                    array(activities(isTaken ? int{kWheel} : 0, static_cast<int>(sector)))}}));
    // Only now, since both the prize and the description of the wheel depend on the level. Without
    // a turn the big wheel stays for the next one.
    if (isTaken) player_.wheelLevel = 1;
}

void Session::grantTurn() {
    // Without a noted time the wheel doesn't have to wait for its day. Turns don't add up: two
    // granted before the next spin are worth one.
    player_.collectedAt.erase(kWheel);
    player_.wheelLevel = kBigWheel;
}

// --- adverts

// One an hour, and one on the way into a room, but not into a newcomer's first.
void Session::getAdIsOpen(const SFSObject& params) {
    const int place = params.GetInt("ad_pos");
    const bool isEntering = place == kRoomEntered, isNewcomer = player_.experience == 0;
    const bool isPlace = place == kShopCloses || place == kDailyGift || place == kWheelOffer;
    const auto watched = player_.collectedAt.find(kWatchedAdvert);
    // Only looks at the time; the hour begins when getAdMoney() takes the gift.
    const bool isDue = watched == player_.collectedAt.end() || server_.seconds() >= watched->second + kHour;
    const bool isInRoom =
        isEntering && server_.options_.greets && !isNewcomer && takeGift(kRoomAdvert, kHour);
    const bool isOpen = isDue && (isPlace || isInRoom);
    answer("getAdIsOpen", object({{"is_open", isOpen},
                                  {"ad_pos", int32_t{place}},
                                  {"ad_type", int32_t{isEntering ? kFullScreen : kVideo}},
                                  {"gain_money", static_cast<int32_t>(kAdvertPay)}}));
}

void Session::getAdMoney(const SFSObject& params) {
    // Within the hour the request gets no answer at all. After it, a video at the wheel brings a
    // turn and any other place brings coins.
    if (!takeGift(kWatchedAdvert, kHour)) return;
    if (params.GetInt("ad_pos") == kWheelOffer) {
        grantTurn();
    } else {
        credit(Reason::AtOnce, kAdvertPay);
    }
}

}  // namespace practice

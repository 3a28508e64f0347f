#pragma once

#include <string>
#include <vector>

struct ST_StoreItem {
    int id = 0;
    int index = 0;
    int recommendtype = 0;
    std::string billing_str;  // the store's product
    double price = 0;
    double amount = 0;
    double initialaddition = 0;  // the bonus as a share of the amount
    double addition_amount = 0;
    double total_amount = 0;
};

struct ST_StoreInfo {
    static constexpr const char* kPath = "NetPool/StoreInfo";
    std::vector<ST_StoreItem> items;
    bool is_first_purchase = false;
    int purchase_faster = 1;
    std::vector<int> small_shop_index;
};

struct ST_TradeFlow {
    double amount = 0;  // below 0 when it was spent
    int time = 0;
    int reason = 0;
    bool operator==(const ST_TradeFlow&) const = default;
};

struct ST_TradeInfo {
    static constexpr const char* kPath = "NetPool/TradeInfo";
    std::vector<ST_TradeFlow> flows;
};

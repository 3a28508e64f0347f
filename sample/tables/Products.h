#pragma once

// What the practice server pays for, and what the desktop's store asks for it.
namespace sample {

struct Product {
    const char* name;  // "coins_…" stand in the shop, "deal_…" are the special deal
    const char* price;
    double coins = 0;
    float addition = 0;  // a share of the coins on top
    int secondChances = 0;
    const char* title = nullptr;  // in the store; null for the coins' number
};

inline constexpr Product kProducts[] = {
    {"coins_1", "1.99", 500'000, 0, 0, "A purse of coins"},
    {"coins_2", "4.99", 1'500'000, 0.25f, 0, "A bag of coins"},
    {"coins_3", "9.99", 4'000'000, 0.5f, 0, "A chest of coins"},
    {"coins_4", "19.99", 10'000'000, 0.75f, 0, "A cart of coins"},
    {"coins_5", "49.99", 30'000'000, 1, 0, "A ship of coins"},
    {"coins_6", "99.99", 80'000'000, 1.5f, 0, "A palace of coins"},
    {"half_1", "4.99", 6'000'000},  // the deal of these hours: what "coins_3" gives, at half its price
    {"deal_1", "0.99", 600'000},
    {"deal_2", "2.99", 2'500'000},
    {"deal_3", "5.99", 6'000'000},
    {"double_1", "0.99", 0, 0, 1, "A second chance"},
    {"pig_1", "3.99", 0, 0, 0, "The hammer for your piggy bank"},
    {"wheel_1", "0.99", 0, 0, 0, "A turn of the big prize wheel"},  // with ten times the prizes
};

// What every package in the shop gives on top while it is weekend.
inline constexpr float kWeekendAddition = 0.25f;

}  // namespace sample

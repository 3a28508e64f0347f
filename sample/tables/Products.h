#pragma once

// What the practice server pays for, and what the desktop's store asks for it.
namespace sample {

struct Product {
    const char* name;
    const char* price;
    double coins;
    float addition;  // a share of the coins on top
    int secondChances = 0;
};

inline constexpr Product kProducts[] = {
    {"coins_1", "1.99", 500'000, 0},      {"coins_2", "4.99", 1'500'000, 0.25f},
    {"coins_3", "9.99", 4'000'000, 0.5f}, {"coins_4", "19.99", 10'000'000, 0.75f},
    {"coins_5", "49.99", 30'000'000, 1},  {"coins_6", "99.99", 80'000'000, 1.5f},
    {"double_1", "0.99", 0, 0, 1}};

}  // namespace sample

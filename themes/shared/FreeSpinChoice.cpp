/*
 * Turns two comma-separated texts of a spin's result into offers, and books the one that is taken
 * in the shared records. The choice goes into the next request, the number of spins into the last
 * result.
 */
#include "themes/shared/FreeSpinChoice.h"

#include <algorithm>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/UIManger.h"
#include "engine/Widgets.h"

using Common::CommonHelper;

namespace {
constexpr size_t kMostOffers = 3;  // the windows have no room for others
}

std::vector<FreeSpinOffer> offeredFreeSpins(const ST_SpinResultInfo_V2& result) {
    if (result.freespin_times_val.empty() || result.freespin_mutipl_val.empty()) return {};
    const auto spins = CommonHelper::StringSplit(result.freespin_times_val, ",");
    const auto factors = CommonHelper::StringSplit(result.freespin_mutipl_val, ",");
    std::vector<FreeSpinOffer> offers;
    // The shorter list decides: "10,15,20" with "5,3" gives two offers.
    for (size_t i = 0; i < std::min({spins.size(), factors.size(), kMostOffers}); ++i) {
        offers.push_back({CommonHelper::String2Int(spins[i]), CommonHelper::String2Int(factors[i])});
    }
    return offers;
}

void awaitChoice() {
    if (auto* left = Common::widget<engine::BitmapText>("FreeSpinButtonText")) left->setText("");
}

void takeFreeSpins(int spins, int ST_SpinInfo::*field, int choice) {
    if (auto* next = Common::edit<ST_SpinInfo>("takeFreeSpins")) next->*field = choice;
    auto* result = Common::edit<ST_SpinResultInfo_V2>("takeFreeSpins");
    if (!result) return;
    // He may have some left from before; those just won are of the kind that he has chosen.
    result->freespinnum = std::max(0, result->freespinnum - result->freeSpin_cur) + spins;
    // This must follow the sum above, which still needs the old value: with 15 spins left, 10 of
    // them just won, taking 20 makes 5 + 20 = 25.
    result->freeSpin_cur = spins;
}

#include "practice_server/Factors.h"

#include <algorithm>
#include <vector>

namespace practice {

namespace {

struct FactorRule {
    const char* room;
    unsigned oneIn;  // wins
    int factors[5];  // the first ones are dealt more often
    bool isPicked;
};
constexpr FactorRule kRules[] = {{"exploration", 20, {2, 2, 2, 3, 4}, false},
                                 {"vampire", 40, {2, 3, 4, 5, 10}, true}};

}  // namespace

Factor multiply(const sample::Theme& theme, double win, int wished, SFSObject& reply, std::mt19937& random) {
    const auto* rule = std::find_if(std::begin(kRules), std::end(kRules), [&](const FactorRule& one) {
        return theme.name == std::string_view(one.room);
    });
    if (rule == std::end(kRules) || win <= 0 || wished == 1) return {};
    if (wished == 0 && random() % rule->oneIn != 0) return {};
    std::vector<int> factors(std::begin(rule->factors), std::end(rule->factors));
    size_t dealt = std::min(random() % factors.size(), random() % factors.size());
    if (wished > 0) factors[dealt] = wished;
    const int factor = factors[dealt];
    if (rule->isPicked) {
        reply.PutBool("is_need_select_mul", true);
        reply.PutSFSArray("multiply_info", array(factors));
        reply.PutInt("select_index", static_cast<int32_t>(dealt));
    } else {
        reply.PutFloat("moneyMultiple", static_cast<float>(factor));
    }
    return {factor, rule->isPicked};
}

}  // namespace practice

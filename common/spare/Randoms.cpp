#include "common/spare/Randoms.h"

#include <algorithm>

#include "common/Time.h"

namespace Common {

namespace {

template <class Number>
Number draw(DistributionType type, int a, int b, std::mt19937& generator) {
    if (type == DistributionType::Normal)
        return static_cast<Number>(std::normal_distribution<double>(a, b)(generator));
    if (type == DistributionType::Binomial) {
        const double chance = std::clamp(static_cast<double>(b), 0.0, 1.0);
        return static_cast<Number>(std::binomial_distribution<int>(std::max(a, 0), chance)(generator));
    }
    if constexpr (std::is_integral_v<Number>) {
        return std::uniform_int_distribution<Number>(a, b)(generator);
    } else {
        return std::uniform_real_distribution<Number>(static_cast<Number>(a),
                                                      static_cast<Number>(b))(generator);
    }
}

template <class Number>
std::vector<Number> drawMany(DistributionType type, int a, int b, int count, std::mt19937 generator) {
    std::vector<Number> numbers;
    for (int i = 0; a < b && i < count; ++i)
        numbers.push_back(draw<Number>(type, a, b, generator));
    return numbers;
}

}  // namespace

void IndependentRandom::ResetGenerator() {
    ResetGenerator(static_cast<uint32_t>(Time::GetCurrentInMillSec()));
}

int IndependentRandom::GetIndependentRandInt(int a, int b) const {
    const auto one = GetRandIntList(a, b, 1);
    return one.empty() ? 0 : one[0];
}

float IndependentRandom::GetIndependentRandFloat(int a, int b) const {
    const auto one = GetRandFloatList(a, b, 1);
    return one.empty() ? 0 : one[0];
}

std::vector<int> IndependentRandom::GetRandIntList(int a, int b, int count) const {
    return drawMany<int>(type_, a, b, count, generator_);
}

std::vector<float> IndependentRandom::GetRandFloatList(int a, int b, int count) const {
    return drawMany<float>(type_, a, b, count, generator_);
}

}  // namespace Common

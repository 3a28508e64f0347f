/*
 * Draws all its numbers from one Mersenne Twister, seeded by the system until a seed is set, so
 * each draw moves the sequence on for every other caller.
 */
#include "common/RandomEngine.h"

#include <random>
#include <utility>

namespace Common {

namespace {
std::mt19937& generator() {
    static std::mt19937 random{std::random_device{}()};
    return random;
}
}  // namespace

int RandomEngine::RandSmallInt(int a, int b) {
    if (a > b) std::swap(a, b);
    return a == b ? a : std::uniform_int_distribution<int>(a, b - 1)(generator());
}

float RandomEngine::RandSmallFloat(float a, float b) {
    // In steps, so that rounding never reaches b.
    constexpr int kSteps = 10'000;
    // Between 0 and 0.5 there are 5,000 steps, numbered 0 to 4,999, so the greatest result is
    // about 0.4999.
    return a + static_cast<float>(RandSmallInt(0, static_cast<int>((b - a) * kSteps))) / kSteps;
}

// A float holds 24 bits exactly; with all 32 the greatest values would round up to 1.
float RandomEngine::Rand01() { return static_cast<float>(generator()() >> 8) / static_cast<float>(1 << 24); }

float RandomEngine::Normal() { return std::normal_distribution<float>()(generator()); }

void RandomEngine::seed(uint32_t value) { generator().seed(value); }

}  // namespace Common

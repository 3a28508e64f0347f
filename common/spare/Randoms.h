#pragma once

#include <cstdint>
#include <random>
#include <vector>

namespace Common {

enum class DistributionType { Uniform = 0, Normal = 1, Binomial = 2 };

// Random numbers of one's own, apart from the game's: until ResetGenerator() the same question has the same
// answer.
class IndependentRandom {
  public:
    IndependentRandom() { ResetGenerator(); }

    void SetDistributionType(DistributionType type) { type_ = type; }
    void ResetGenerator();  // by the clock
    void ResetGenerator(uint32_t seed) { generator_.seed(seed); }

    // Uniform from a to b, both for whole numbers; normal around a with the deviation b; or how many of `a`
    // tries succeed, each with the chance b. 0, or nothing, unless a < b.
    int GetIndependentRandInt(int a, int b) const;
    float GetIndependentRandFloat(int a, int b) const;
    std::vector<int> GetRandIntList(int a, int b, int count) const;
    std::vector<float> GetRandFloatList(int a, int b, int count) const;

  private:
    DistributionType type_ = DistributionType::Uniform;
    std::mt19937 generator_;
};

}  // namespace Common

#pragma once

#include <cstdint>

namespace Common {

// Random numbers for reels and effects; nothing that decides money.
class RandomEngine {
  public:
    static int RandSmallInt(int a, int b);          // from a up to, not including, b; a when they are equal
    static float RandSmallFloat(float a, float b);  // the same, in steps of 0.0001
    static float Rand01();                          // from 0 up to, not including, 1
    static float Normal();                          // around 0, with a deviation of 1
    static void seed(uint32_t value);               // the same seed gives the same run
};

}  // namespace Common

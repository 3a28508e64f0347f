/*
 * Gives out the fixed list of machines; the array is static, so the span stays valid after the
 * call returns.
 */
#include "themes/Machines.h"

std::span<const Machine* const> allMachines() {
    static constexpr const Machine* kMachines[] = {
        &kAfrica, &kCars,    &kCircus,    &kClassic, &kCowboy, &kDiamond777, &kDog,   &kEgypt, &kExploration,
        &kFarm,   &kFlower,  &kHalloween, &kHiphop,  &kJapan,  &kJewelry,    &kMagic, &kPolar, &kPriate,
        &kRussia, &kScience, &kSea,       &kSword,   &kTandry, &kVampire,    &kWolf};
    return kMachines;
}

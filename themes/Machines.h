#pragma once

#include "slot/SlotRoomFactory.h"

// The machines, each in the file of its name.
extern const Machine kAfrica, kCars, kCircus, kClassic, kCowboy, kDiamond777, kDog, kEgypt, kExploration,
    kFarm, kFlower, kHalloween, kHiphop, kJapan, kJewelry, kMagic, kPolar, kPriate, kRussia, kScience, kSea,
    kSword, kTandry, kVampire, kWolf;

// All of them, for the rooms.
std::span<const Machine* const> allMachines();

/*
 * Declares functions that each make a spin panel from a theme and a room. They share one
 * signature, so a single type of function pointer fits them all and a caller can choose by room
 * without knowing the class behind the panel. What comes back is a bare pointer to the base
 * SpinPanel. Theme and room are passed by const reference, so the call itself copies neither; a
 * new machine needs the same signature to fit in with the others.
 */
#pragma once

#include "slot/SpinPanel.h"

// The machines with features of their own; Themes.cpp says which room has which.
SpinPanel* slotAfrica(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotCars(const ThemeSpec& theme, const ST_RoomInfo& room);  // and Russia's
SpinPanel* slotCircus(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotClassic(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotCowboy(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotDiamond777(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotDog(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotExploration(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotFlower(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotHalloween(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotHiphop(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotJapan(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotJewelry(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotMagic(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotPolar(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotPriate(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotScience(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotSea(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotSword(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotTandry(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotVampire(const ThemeSpec& theme, const ST_RoomInfo& room);
SpinPanel* slotWolf(const ThemeSpec& theme, const ST_RoomInfo& room);

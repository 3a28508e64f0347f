#pragma once

#include <functional>
#include <string>

#include "engine/Widgets.h"
#include "skeleton/SkeletonAnimation.h"

// What the bonus wheels share. A wheel has eight sectors, counted against the clock; the first stands under
// the pointer when the wheel is built.
namespace wheel {

inline constexpr int kSectors = 8;

// A number on a sector, smaller where it would reach into the next ones.
void writeOnSector(engine::Node& wheel, const std::string& label, const std::string& number);

// The ring winds up a little before it turns.
void windUp(engine::Node& ring, std::function<void()> wound);
// Turns it so many times round and on to the sector.
void turnTo(engine::Node& ring, int rounds, int sector, float seconds, std::function<void()> stopped);

// The figure that presents the prize. Null when it can't be made.
skeleton::SkeletonAnimation* present(engine::Node& window, const std::string& skeleton,
                                     const std::string& skin = {});
// Numbers and buttons fade in on its bones.
void hang(skeleton::SkeletonAnimation& figure, const char* bone, engine::Node& thing, float delay);
void hangNumber(skeleton::SkeletonAnimation& figure, const char* bone, const std::string& number,
                const char* font, float delay);
struct CollectPictures {
    const char *up, *down;
};
void hangCollect(skeleton::SkeletonAnimation& figure, const char* bone, const CollectPictures& pictures,
                 float delay, std::function<void()> action);

}  // namespace wheel

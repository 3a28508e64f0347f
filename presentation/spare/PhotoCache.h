#pragma once

#include <string>
#include <string_view>

#include "engine/Sprite.h"

// Photos of players, kept by their address, so that they need no download the next time.
namespace PhotoCache {

bool isIconInLocal(const std::string& url);
bool saveInLocal(const std::string& url, std::string_view picture);  // the file as it came
// The square in its middle; null when it isn't kept.
engine::Sprite* createWithLocal(const std::string& url, engine::Size size);

}  // namespace PhotoCache

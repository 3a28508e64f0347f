#pragma once

#include <string>

class ActivityContainer;

// Adds a page to the lobby's banners, from the layout "activity/NAME/NAME_small/FILE" that is shipped with
// the game; a promotion's own pack brings its pages by itself. Without the file nothing is added.
void createActivityItems(ActivityContainer& banners, const std::string& name, const std::string& file);

#pragma once

#include <string>

#include "Paint.h"

namespace sample {

// The sign of that name from the three-dimensional set that tools/install-packages fetches, cut to its ink;
// null when the set is missing, or lacks it.
Picture signPicture(const std::string& emoji);

}  // namespace sample

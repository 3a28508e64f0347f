#pragma once

#include <vector>

namespace sample {

enum class Speaker { Woman, Man };

// English words as an announcer calls them, all equally loud.
std::vector<float> speak(Speaker speaker, const char* words);

}  // namespace sample

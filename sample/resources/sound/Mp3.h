#pragma once

#include <string>
#include <vector>

namespace sample {

// The samples (mono, -1 to 1) as an MP3 file that players repeat without a gap.
std::string encodeMp3(const std::vector<float>& samples, int sampleRate, int kilobits);

}  // namespace sample

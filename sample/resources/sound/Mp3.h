#pragma once

#include <string>
#include <vector>

namespace sample {

// The samples (-1 to 1, those of two channels by turns) as an MP3 file that players repeat without a gap.
std::string encodeMp3(const std::vector<float>& samples, int channels, int sampleRate, int kilobits);

}  // namespace sample

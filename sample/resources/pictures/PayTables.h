#pragma once

#include <filesystem>

namespace sample {

// Writes pay_table/: for each grid its lines as cells, as points to draw, their order and their colours.
void makePayTables(const std::filesystem::path& out);

}  // namespace sample

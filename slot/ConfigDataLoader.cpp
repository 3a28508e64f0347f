/*
 * Turns the pay-table files into tables and stores them in "LocalPool" under keys that begin with
 * the grid's name. loadConfig picks the loader by the list a file was added to and the grid by a
 * piece of the file's name, so files must be added before it is called.
 */
#include "slot/ConfigDataLoader.h"

#include <algorithm>
#include <cstdlib>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/Logger.h"
#include "engine/Files.h"

using Common::CommonHelper;

namespace {

struct Grid {
    const char* inFileNames;
    std::string entry;
    size_t rows, reels;
};

const Grid kGrids[] = {
    {"3x5", "3X5", 3, 5}, {"4x5", "4X5", 4, 5}, {"3x3", "3X3", 3, 3}, {"4x6", "4X6", 4, 6}};

// Fields of a line behind its label; empty lines have none.
std::vector<std::string> fields(const std::string& line, const char* separator) {
    // The first field is the label, so a line with nothing but a label gives no fields either.
    auto result = CommonHelper::StringSplit(line, separator);
    if (!result.empty()) result.erase(result.begin());
    return result;
}

// No table counts further.
int whole(const std::string& text) {
    // Clamped before the cast, because a double outside the range of int has no defined
    // conversion. Text that isn't a number counts as 0.
    constexpr double kMost = 100'000;
    return static_cast<int>(std::clamp(std::strtod(text.c_str(), nullptr), -kMost, kMost));
}

void loadLines(const std::string& text, const Grid& grid) {
    ST_PayTableLines table;
    for (const auto& line : CommonHelper::StringSplit(text, "\n")) {
        if (line.find_first_not_of(" \r") == std::string::npos) continue;
        auto cells = fields(line, ",");
        // A short line is filled up with empty cells, which whole reads as 0, and surplus cells
        // are dropped; the index below thus stays in range.
        cells.resize(grid.rows * grid.reels);
        auto& row = table.lines.emplace_back();
        for (size_t reel = 0; reel < grid.reels; ++reel) {
            // The file goes row by row, the table reel by reel. On a 3x5 grid, reel 1 at y 2 is
            // cell 2 × 5 + 1 = 11.
            for (size_t y = 0; y < grid.rows; ++y)
                row.push_back(whole(cells[y * grid.reels + reel]));
        }
    }
    Common::store("LocalPool/" + grid.entry + "Config", table);
}

void loadPoints(const std::string& text, const Grid& grid) {
    ST_LinesPoints table;
    for (const auto& line : CommonHelper::StringSplit(text, "\n")) {
        auto& points = table.lines.emplace_back();
        for (const auto& field : fields(line, ";")) {
            const auto pair = CommonHelper::StringSplit(field, ",");
            if (pair.size() >= 2)
                points.push_back({CommonHelper::String2Float(pair[0]), CommonHelper::String2Float(pair[1])});
        }
    }
    Common::store("LocalPool/" + grid.entry + "PointsConfig", table);
}

void loadMap(const std::string& text, const Grid& grid) {
    // Without a single digit nothing is stored.
    if (text.find_first_of("0123456789") == std::string::npos)
        return Common::Logger::log_error("ConfigDataLoader::_loadLineMapConfig error");
    std::vector<int> map;
    // The file counts lines from 1, the map from 0: "1,3,2" becomes 0, 2, 1.
    for (const auto& field : CommonHelper::StringSplit(text, ","))
        map.push_back(whole(field) - 1);
    Common::store("LocalPool/" + grid.entry + "LineMap", map);
}

void loadColors(const std::string& text, const Grid& grid) {
    ST_LinesColor table;
    for (const auto& line : CommonHelper::StringSplit(text, "\n")) {
        // Added before the line is looked at, so one without a colour leaves an empty entry and
        // those after it keep their places.
        auto& color = table.lines.emplace_back();
        const auto parts = fields(line, ";");
        if (parts.empty()) continue;
        for (const auto& part : CommonHelper::StringSplit(parts[0], ","))
            color.push_back(whole(part));
    }
    Common::store("LocalPool/" + grid.entry + "ColorConfig", table);
}

}  // namespace

void ConfigDataLoader::loadConfig() {
    // In the order of files_: the add methods of the class use the same indices, so the two must
    // change together.
    constexpr void (*kLoaders[])(const std::string&, const Grid&) = {loadLines, loadPoints, loadMap,
                                                                     loadColors};
    for (size_t kind = 0; kind < files_.size(); ++kind) {
        for (const auto& file : files_[kind]) {
            const auto text = engine::FileUtils::instance().read(file);
            for (const Grid& grid : kGrids) {
                if (file.find(grid.inFileNames) == std::string::npos) continue;
                if (text) kLoaders[kind](*text, grid);
                // The first grid that fits ends the search, even if the file could not be read.
                break;
            }
        }
    }
}

/*
 * Writes the pay lines of every grid in kGrids as four text files under pay_table. makePayTables
 * asks payLines for a grid's lines and builds all four texts in one pass over them, so a line has
 * the same number, counted from 1, in each file. The file names begin with the grid's rows and
 * reels, such as 3x5. A file that can't be written ends the run with an exception.
 */
#include "PayTables.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <stdexcept>

#include "sample/PayLines.h"

namespace sample {

namespace {

constexpr int kReel = 200;  // the points' unit space

struct Grid {
    int rows, reels;
    int row = 200;  // its height
    int above = 0;  // the first one
};
// The grid of three reels has lower rows that start further down: their middles lie at 62 + 80 =
// 142, 302 and 462, those of 3x5 at 100, 300 and 500.
constexpr Grid kGrids[] = {{3, 5}, {4, 5}, {3, 3, 160, 62}, {4, 6}};

// Neighbours differ as much as they can: each hue is a golden angle further.
std::string colorOf(size_t line) {
    const double hue = std::fmod(static_cast<double>(line) * 0.618034, 1.0) * 6;
    const double low = line % 2 ? 70 : 30, high = line % 3 ? 255 : 225;
    std::string color;
    for (const double start : {5.0, 3.0, 1.0}) {
        const double way = std::fmod(start + hue, 6.0);
        const double share = std::max(0.0, std::min({way, 4 - way, 1.0}));
        color += (color.empty() ? "" : ",") + std::to_string(std::lround(high - (high - low) * share));
    }
    return color;
}

void write(const std::filesystem::path& file, const std::string& text) {
    std::ofstream stream(file, std::ios::binary);
    // The stream holds text back, so a full disk may show only at the flush. A file that failed to
    // open is caught here as well.
    if (!(stream << text).flush()) throw std::runtime_error("can't write " + file.string());
}

}  // namespace

void makePayTables(const std::filesystem::path& out) {
    const auto folder = out / "pay_table";
    std::filesystem::create_directories(folder);
    for (const Grid& grid : kGrids) {
        const std::string shape = std::to_string(grid.rows) + "x" + std::to_string(grid.reels);
        const auto lines = payLines(grid.reels, grid.rows);
        std::string cells, points, order, colors;
        for (size_t i = 0; i < lines.size(); ++i) {
            // The last line gets no line break after it.
            const std::string number = std::to_string(i + 1), end = i + 1 < lines.size() ? "\n" : "";
            cells += number;
            for (int row = 0; row < grid.rows; ++row) {
                for (const int crossed : lines[i])
                    cells += crossed == row ? ",1" : ",0";
            }
            cells += end;
            // From edge to edge, through the cells' middles.
            const auto point = [&grid](double x, int row) {
                const int y = grid.above + row * grid.row + grid.row / 2;
                return ";" + std::to_string(std::lround(x)) + "," + std::to_string(y);
            };
            points += number + point(0, lines[i].front());
            for (size_t reel = 0; reel < lines[i].size(); ++reel)
                points += point((static_cast<double>(reel) + 0.5) * kReel, lines[i][reel]);
            points += point(grid.reels * kReel, lines[i].back()) + end;
            order += (i ? "," : "") + number;
            colors += number + ";" + colorOf(i) + end;
        }
        write(folder / (shape + ".txt"), cells);
        write(folder / (shape + "_points.txt"), points);
        write(folder / (shape + "_lineindexall.txt"), order);
        write(folder / (shape + "_color.txt"), colors);
    }
}

}  // namespace sample

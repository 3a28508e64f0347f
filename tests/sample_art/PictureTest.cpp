// The pictures and tables of the sample set as the build has made them: what is missing here is a hole on the
// screen.
#include <gtest/gtest.h>
#include <rapidjson/document.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>

#include "engine/PropertyList.h"
#include "motion/SymbolPictures.h"
#include "sample/PayLines.h"

namespace fs = std::filesystem;

namespace {

// The tests look at what a build has left under the source tree, so the resources must be built
// first. If the folder is not there, walking through it throws and the suite fails.
const fs::path kSet = fs::path(SOURCE_FOLDER) / "build/resources";

std::string contentOf(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

// The set is walked once for the suite, and the tests only look things up in the two static
// collections.
class SamplePictures : public testing::Test {
  protected:
    // A file is noted by its bare name, so equal names in different folders count as one. Property
    // lists are read as sprite sheets only when they lie directly in a folder named autores. Each
    // of these must also have its texture beside it.
    static void SetUpTestSuite() {
        for (const auto& entry : fs::recursive_directory_iterator(kSet)) {
            files_.insert(entry.path().filename());
            if (entry.path().extension() != ".plist" || entry.path().parent_path().filename() != "autores")
                continue;
            const auto sheet = engine::parsePropertyList(contentOf(entry.path()));
            EXPECT_TRUE(fs::exists(entry.path().parent_path() / sheet["metadata"]["textureFileName"].text));
            for (const auto& [name, frame] : sheet["frames"].entries)
                frames_[name] = frame["sourceSize"].pair();
        }
    }

    // A picture may be a frame inside a sheet or a file of its own, and either will do.
    static bool exists(const std::string& name) { return frames_.count(name) || files_.count(name); }

    // Goes down through the whole layout tree. A part without one of the keys is fine, but a key
    // that is there must name something that exists. Only the last part of the path counts, so a
    // picture in the wrong folder is not noticed.
    static void expectPictures(const rapidjson::Value& part) {
        for (const char* key : {"picture", "pressed", "disabled", "font"}) {
            if (!part.HasMember(key)) continue;
            EXPECT_TRUE(exists(fs::path(part[key].GetString()).filename())) << part[key].GetString();
        }
        if (!part.HasMember("children")) return;
        for (const auto& child : part["children"].GetArray())
            expectPictures(child);
    }

    static inline std::map<std::string, engine::Vec2> frames_;
    static inline std::set<std::string> files_;
};

}  // namespace

TEST_F(SamplePictures, AreThereForEveryLayout) {
    int layouts = 0;
    for (const auto& entry : fs::recursive_directory_iterator(kSet / "res")) {
        if (entry.path().extension() != ".csb") continue;
        SCOPED_TRACE(entry.path());
        rapidjson::Document document;
        // The .csb files of this set hold JSON text, which is why a JSON parser can read them.
        document.Parse(contentOf(entry.path()).c_str());
        ASSERT_TRUE(document.IsObject());
        expectPictures(document);
        ++layouts;
    }
    // Without this an empty folder would pass, as the loop would have nothing to check.
    EXPECT_GT(layouts, 0);
}

TEST_F(SamplePictures, FillTheCellsOfEveryRoom) {
    for (const sample::Theme& theme : sample::kThemes) {
        SCOPED_TRACE(theme.name);
        const std::string scene = std::string("game_scene_") + theme.name;
        for (const char* ending : {"_bg.webp", "_elements_bg.webp", "_paytable_bg1.webp"})
            EXPECT_TRUE(exists(scene + ending)) << ending;
        EXPECT_TRUE(exists(std::string("game_lobby_icons_") + theme.name + ".png"));
        for (const char* music : {"_level_bgm.mp3", "_win_bgm.mp3"})
            EXPECT_TRUE(exists(theme.name + std::string(music))) << music;
        const auto& family = sample::familyOf(theme);
        for (const sample::Symbol& symbol : sample::symbolsOf(theme)) {
            // Symbols are looked up among the sheet frames alone, because only those have a known
            // size. The assertion ends the test before a missing frame could be dereferenced.
            const auto found = frames_.find(scene + "_chess_" + symbol.suffix + ".png");
            ASSERT_NE(found, frames_.end()) << symbol.suffix;
            EXPECT_EQ(found->second.x, family.cellWidth / 2) << symbol.suffix;
            // A symbol may be several cells long, and its picture has half the size of those
            // cells. Adding one before halving takes an odd height up: a total of 125 gives 63.
            EXPECT_EQ(found->second.y, (family.cellHeight * symbol.length + 1) / 2) << symbol.suffix;
        }
    }
}

// The lines that are drawn over the reels are the ones that the server counts.
TEST(SamplePayTables, DrawTheLinesThroughTheirCells) {
    struct Grid {
        int rows, reels, row, middle;  // in the points' space a cell is 200 wide
    };
    for (const auto& [rows, reels, row, middle] :
         {Grid{3, 5, 200, 100}, {4, 5, 200, 100}, {3, 3, 160, 142}, {4, 6, 200, 100}}) {
        SCOPED_TRACE(testing::Message() << rows << "x" << reels);
        std::ifstream file(kSet / "pay_table" /
                           (std::to_string(rows) + "x" + std::to_string(reels) + "_points.txt"));
        // The file has one text line for each pay line, in the order in which payLines returns
        // them.
        for (const sample::PayLine& line : sample::payLines(reels, rows)) {
            std::string text;
            ASSERT_TRUE(std::getline(file, text));
            std::istringstream fields(text);
            std::map<int, int> points;  // y by x
            // The first field is no point, so it is read and dropped. The ones after it are "x,y"
            // pairs.
            std::getline(fields, text, ';');
            for (int x = 0, y = 0; std::getline(fields, text, ';');) {
                ASSERT_EQ(std::sscanf(text.c_str(), "%d,%d", &x, &y), 2);
                points[x] = y;
            }
            // The drawn line has to pass through the middle of its cell on each reel. In the 3x5
            // grid, reel 2 is looked up at x = 2 * 200 + 100 = 500, and row 1 must lie at y = 1 *
            // 200 + 100 = 300. In the 3x3 grid, row 1 lies at 160 + 142 = 302. An x that the file
            // lacks reads as 0, which is less than the middle of the top row, so it fails too.
            for (int reel = 0; reel < reels; ++reel)
                EXPECT_EQ(points[reel * 200 + 100], line[static_cast<size_t>(reel)] * row + middle);
        }
        EXPECT_TRUE(file.peek() == EOF);  // a line break at the end would be one line more
    }
}

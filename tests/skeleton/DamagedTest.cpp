// Files that came with a pack or from the network, damaged or made to do harm: each is passed over, at once.
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "engine/Files.h"
#include "engine/Json.h"
#include "engine/LayoutFile.h"
#include "engine/PropertyList.h"
#include "engine/Texture2D.h"
#include "skeleton/SkeletonAnimation.h"

using namespace engine;

namespace {

std::string times(const std::string& text, int count) {
    std::string result;
    for (int i = 0; i < count; ++i)
        result += text;
    return result;
}

// Builds a picture whose header may promise anything: the sizes and the data length are written as
// given, but no data follows and the checksums are zero. The 5 beside the second literal is
// needed, since a string made from that literal alone would end at its first zero byte.
std::string png(uint32_t width, uint32_t height, uint32_t dataLength) {
    const auto number = [](uint32_t value) {
        std::string bytes;
        // PNG numbers have their highest byte first, so 13 becomes 0, 0, 0, 13.
        for (int shift = 24; shift >= 0; shift -= 8)
            bytes += static_cast<char>(value >> shift);
        return bytes;
    };
    return "\x89PNG\r\n\x1a\n" + number(13) + "IHDR" + number(width) + number(height) +
           std::string("\x08\x06\0\0\0", 5) + number(0) + number(dataLength) + "IDAT" + number(0);
}

// An empty image stands for a refusal. Taken at its word, the first header would cost 30,000 x
// 30,000 pixels of four bytes, 3.6 billion bytes.
TEST(Damaged, PicturesTakeNoMemory) {
    // The chunk promises 0x34, that is 52 bytes, and 45 follow.
    const std::string webp = "RIFF" + std::string("\x40\0\0\0", 4) + "WEBPVP8L" +
                             std::string("\x34\0\0\0\x2f", 5) + "\xff\xff\xff\x0f" + times("x", 40);
    for (const std::string& bytes :
         {png(30'000, 30'000, 0), png(8, 8, 1'900'000'000), png(0, 8, 0), webp,
          std::string("\xff\xd8\xff", 3), std::string("BM") + times("\x7f", 80), std::string("RIFF")})
        EXPECT_TRUE(decodeImage(bytes).empty());
}

TEST(Damaged, DepthEndsNothing) {
    EXPECT_TRUE(parseJson(times("{\"children\":[", 60'000)).IsNull());
    // Well formed, so it is refused for its depth alone.
    EXPECT_TRUE(parseJson(times("[", 60'000) + times("]", 60'000)).IsNull());
    // Brackets within a string are no depth: these 400 are text, and the escaped quotes between
    // them don't end it.
    EXPECT_TRUE(parseJson("[\"" + times("[{\\\"", 200) + "\"]").IsArray());
    const auto list =
        parsePropertyList("<plist>" + times("<array>", 100'000) + times("</array>", 100'000) + "</plist>");
    EXPECT_EQ(list.items.size(), 1u);
}

// The figure must come to life all the same. The first file gives a number for an attachment and
// has no animation "a". The second has its last key at 1e-9 s, so a loop of that length would go
// round a billion times in the one second of update().
TEST(Damaged, SkeletonsWithoutSensePlayNothing) {
    const auto folder = std::filesystem::temp_directory_path() / ("damaged" + std::to_string(getpid()));
    const auto& files = FileUtils::instance();
    files.write(folder / "page.png", png(8, 8, 0));
    files.write(folder / "it.atlas", "\npage.png\nb\n  size: 8, 8\n  orig: 8, 8\n");
    const std::string body = R"({"bones":[{"name":"b"}],"slots":[{"name":"b","bone":"b"}],)";
    for (const char* rest : {R"("skins":{"default":{"b":{"b":5}}}})",
                             R"("animations":{"a":{"events":[{"time":1e-9,"name":"e"}]}}})"}) {
        files.write(folder / "it.json", body + rest);
        const Ptr figure = skeleton::SkeletonAnimation::create(folder / "it.json", folder / "it.atlas");
        ASSERT_TRUE(figure) << rest;
        figure->setAnimation(0, "a", true);
        figure->update(1);
    }
    std::filesystem::remove_all(folder);
}

}  // namespace

/*
 * Calls the small text, number, duration, digest and logging helpers with fixed input and compares
 * the exact results. The cases stand alone, but the random engine and the log cache are shared by
 * the whole process, so their tests seed or clear them first.
 */
#include <gtest/gtest.h>

#include "common/CommonHelper.h"
#include "common/Logger.h"
#include "common/MD5.h"
#include "common/RandomEngine.h"
#include "common/Time.h"
#include "common/spare/Conversions.h"

using namespace Common;
using Helper = CommonHelper;

TEST(Helper, WritesAmounts) {
    EXPECT_EQ(Helper::FormatWithCommas(1234567.891, 2), "1,234,567.89");
    EXPECT_EQ(Helper::FormatWithCommas(999, 0), "999");
    EXPECT_EQ(Helper::FormatWithCommas(-1234.5, 1), "-1,234.5");
    // This one rounds and the next cuts: 1239999 is 1.239999 million, which gives 1.24M here and
    // 1.23M there.
    EXPECT_EQ(AmountFormatWithDigit(1239999, "M", 2), "1.24M");
    EXPECT_EQ(Helper::AmountWithDigit(1239999, "M", 2), "1.23M");
    EXPECT_EQ(Helper::AmountWithDigit(1500, "K", 0), "1K");
    EXPECT_EQ(Helper::AmountWithDigit(1500, "", 0), "1,500");
    EXPECT_EQ(Helper::ClipFloatString("3.14159", 2), "3.14");
    EXPECT_EQ(Helper::ClipFloatString("12", 2), "12.00");
    EXPECT_EQ(Helper::ClipFloatString("1.", 2), "");
    // The number is the length of the whole result, point included: 5 gives "12.00", 3 leaves a
    // bare point.
    EXPECT_EQ(ClipIntString("12", 5), "12.00");
    EXPECT_EQ(ClipIntString("12", 3), "12.");
}

TEST(Helper, ReadsNumbersAndTexts) {
    for (const char* good : {"0", "-12", "3.5"})
        EXPECT_TRUE(Helper::IsDigit(good)) << good;
    for (const char* bad : {"", "-", "1.", ".5", "1a"})
        EXPECT_FALSE(Helper::IsDigit(bad)) << bad;
    EXPECT_TRUE(String2Bool("10"));
    for (const char* no : {"", "00", "-1", "1.5"})
        EXPECT_FALSE(String2Bool(no)) << no;
    EXPECT_EQ(Helper::StringSplit("a,b,,c", ","), (std::vector<std::string>{"a", "b", "", "c"}));
    EXPECT_EQ(Helper::StringSplit("", ",").size(), 1u);
    EXPECT_EQ(Helper::StringSplit("abc", ""), std::vector<std::string>{"abc"});
    EXPECT_EQ(Helper::StringReplace("aXYbXY", "XY", "-"), "a-b-");
    EXPECT_EQ(Helper::StringReplace("abc", "", "-"), "abc");
    // The length is passed because the zero byte would otherwise end the literal.
    EXPECT_EQ(Helper::String2Hex(std::string("\0\xff", 2)), "00FF");
    EXPECT_EQ(String2WString("é€"), L"é€");
}

TEST(Random, StaysInItsRange) {
    RandomEngine::seed(1);
    EXPECT_EQ(RandomEngine::RandSmallInt(5, 5), 5);
    bool seen[3] = {};
    for (int i = 0; i < 1000; ++i)
        seen[RandomEngine::RandSmallInt(3, 0)] = true;  // the ends may stand crosswise
    EXPECT_TRUE(seen[0] && seen[1] && seen[2]);
}

TEST(Time, WritesDurations) {
    EXPECT_EQ(Time::NormalizeTimeString(25 * 3600 + 61), "25:01:01");
    EXPECT_EQ(Time::NormalizeTimeString(3599), "00:59:59");
}

TEST(MD5, KnowsItsDigests) {
    MD5 md5;
    md5.ComputMd5("");
    EXPECT_EQ(md5.GetMd5(), "d41d8cd98f00b204e9800998ecf8427e");
    // The same object is used again: nothing of the first digest may leak into the second.
    md5.ComputMd5("abc");
    EXPECT_EQ(md5.GetMd5(), "900150983cd24fb0d6963f7d28e17f72");
}

TEST(Logger, KeepsTheLastLines) {
    MemLogCache::clear();
    for (int i = 0; i < 1000; ++i)
        Logger::log_debug("%d", i);
    // The cache does not keep all 1000 lines. Only the last one is left, at index 0, so the long
    // message below lands at index 1, where it is cut from 20,000 to 16,380 characters.
    ASSERT_EQ(MemLogCache::size(), 1);
    EXPECT_EQ(MemLogCache::line(0).message, "999");
    Logger::log_debug("%s", std::string(20'000, 'x').c_str());
    EXPECT_EQ(MemLogCache::line(1).message.size(), 16'380u);
}

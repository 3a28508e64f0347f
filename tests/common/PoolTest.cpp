/*
 * Checks the pools of named values that are addressed by paths such as "NetPool/Coins" and read
 * back by the type they were stored with. The pools belong to a center shared by the process, so
 * values outlive a test, and one that needs an unused name removes it first.
 */
#include <gtest/gtest.h>

#include "common/DataPool.h"

using namespace Common;

namespace {
struct PoolTest : testing::Test {
    PoolTest() { createDataPools(); }
};
}  // namespace

TEST_F(PoolTest, ReadsByPathAndType) {
    store("NetPool/Coins", 7);
    DataPathFinder finder;
    EXPECT_EQ(finder.getValueByType<int>("NetPool/Coins"), 7);
    // Nothing is converted: an int that is read as long gives the default 0.
    EXPECT_EQ(finder.getValueByType<long>("NetPool/Coins"), 0);
    // One part between pool and name is passed over. Two of them, as in the first path below, find
    // nothing.
    EXPECT_EQ(finder.getValueByType<int>("NetPool/anything/Coins"), 7);
    for (const char* path :
         {"NetPool/a/b/Coins", "LocalPool/Coins", "NetPool", "NetPool/", "", "Nowhere/Coins"}) {
        EXPECT_FALSE(finder.getDataByPath(path)) << path;
    }
    EXPECT_EQ(read<int>("NetPool/Coins", "Test::read"), 7);
    EXPECT_FALSE(read<double>("NetPool/Coins", "Test::read"));
    EXPECT_EQ(readOr("NetPool/Missing", 3), 3);
}

TEST_F(PoolTest, ReadersSeeWhatIsStoredLater) {
    store("LocalPool/Text", std::string("old"));
    // Holds the entry itself and not a copy, so a later store() under the same path shows through
    // it.
    const auto entry = DataPathFinder().getDataByPath("LocalPool/Text");
    store("LocalPool/Text", std::string("new"));
    EXPECT_EQ(entry->getValueByType<std::string>().second, "new");
    *edit<std::string>("LocalPool/Text", "Test::edit") = "changed";
    EXPECT_EQ(*peek<std::string>("LocalPool/Text", "Test::peek"), "changed");
}

TEST_F(PoolTest, NamesAreTakenOnce) {
    const auto pool = DataCenter::getInstance().getDataPoolByName("LocalPool");
    pool->removeDataByName("Once");
    EXPECT_EQ(pool->addData(std::make_shared<ST_Data>("Once", 1)), 1);
    // The 0 means refused, and the first value stays.
    EXPECT_EQ(pool->addData(std::make_shared<ST_Data>("Once", 2)), 0);
    EXPECT_EQ(readOr("LocalPool/Once", 0), 1);
    EXPECT_EQ(DataCenter::getInstance().addDataPool(std::make_shared<DataPool>("NetPool")), 0);
    // An entry that is added by a path is filed under its own name.
    DataPathFinder().updateDataByPath(std::make_shared<ST_Data>("OwnName", 5), "LocalPool/PathName");
    EXPECT_EQ(readOr("LocalPool/OwnName", 0), 5);
}

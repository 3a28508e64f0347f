/*
 * Feeds a goal broken and partial server text: the symbol must survive the broken kind, and a good
 * text must change only the two values it names.
 */
#include "themes/hiphop/TimedBar.h"

#include <gtest/gtest.h>

namespace {

TEST(TimedGoal, TakesWhatTheServerNames) {
    TimedGoal goal{4, 60, 100, 50};
    for (const char* damaged : {"", "{", "[1]", R"({"collect_symbol_index":"x"})"}) {
        goal.read(damaged);
        EXPECT_EQ(goal.symbol, 4) << damaged;
    }
    goal.read(R"({"collect_symbol_index":7,"collect_in_time_money":12.5})");
    EXPECT_EQ(goal.symbol, 7);
    EXPECT_EQ(goal.inTime, 12.5);
    EXPECT_EQ(goal.secondsLeft, 60);
    EXPECT_EQ(goal.money, 100);
}

}  // namespace

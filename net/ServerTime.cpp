#include "net/ServerTime.h"

#include <algorithm>

#include "common/DataPool.h"
#include "common/FileOperation.h"
#include "common/Time.h"

long serverNow() { return Common::Time::GetCurrentInSec() - Common::readOr("NetPool/TimeStamp", 0L); }

long secondsLeft(long serverTime) { return std::max(serverTime - serverNow(), 0L); }

const ST_ActivityInfo* liveDeal(const std::vector<ST_ActivityInfo>& activities) {
    for (const auto& activity : activities) {
        if (activity.activityid != ACTIVITY_DEAL || secondsLeft(activity.end_time) == 0) continue;
        if (Common::FileOperation::isDirExist(activity.activity_path, false)) return &activity;
    }
    return nullptr;
}

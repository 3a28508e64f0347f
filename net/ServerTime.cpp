/*
 * Subtracts the stored offset, local minus server time, from the local clock.
 */
#include "net/ServerTime.h"

#include <algorithm>

#include "common/DataPool.h"
#include "common/Time.h"

long serverNow() { return Common::Time::GetCurrentInSec() - Common::readOr("NetPool/TimeStamp", 0L); }

long secondsLeft(long serverTime) { return std::max(serverTime - serverNow(), 0L); }

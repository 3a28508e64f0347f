#pragma once

#include "net/ActivityRecords.h"

// The server's clock, from the difference that its answers gave.
long serverNow();
// Seconds until that moment of the server's clock; 0 when it is past.
long secondsLeft(long serverTime);

// The promotion that runs now and whose pack is here; null when there is none.
const ST_ActivityInfo* liveDeal(const std::vector<ST_ActivityInfo>& activities);

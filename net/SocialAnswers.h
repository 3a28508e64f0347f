#pragma once

#include "net/Fields.h"
#include "net/SlotsNetParser.h"

// The answers about other players. Each is stored in "NetPool"; returned is the message that announces it.

int updateRoomRank(const NetObject& answer);
int getTourHistory(const NetObject& answer);
int getGlobalRank(const NetObject& answer);
Answer updateRankResult(const NetObject& answer);
int getFriendsInfo(const NetObject& answer);
int getNewsNum(const NetObject& answer);
int updateNewsNum(const NetObject& answer);
int collectGift(const NetObject& answer);
Answer sideSlidingNotify(const NetObject& answer);

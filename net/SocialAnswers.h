#pragma once

#include "net/Fields.h"

// The answers about other players. Each is stored in "NetPool"; returned is the message that announces it.

int updateRoomRank(const NetObject& answer);
int getTourHistory(const NetObject& answer);
int getGlobalRank(const NetObject& answer);
int updateRankResult(const NetObject& answer);
int getFriendsInfo(const NetObject& answer);
int getNewsNum(const NetObject& answer);
int updateNewsNum(const NetObject& answer);
int collectGift(const NetObject& answer);
int sideSlidingNotify(const NetObject& answer);

#pragma once

#include "practice_server/Answers.h"
#include "practice_server/Machine.h"

// What the server tells of its rooms.
namespace practice {

// In rooms from this one on the stake is the bet times kBaseAmount, and there are no lines to choose.
constexpr int kFirstRoomWithoutLines = 12;
constexpr int kBaseAmount = 50;

inline int baseAmount(const Machine& machine) {
    return machine.theme().room < kFirstRoomWithoutLines ? 0 : kBaseAmount;
}

ObjectPtr describeRoom(const Machine& machine, int index, int64_t now, const std::string& packsAddress,
                       const std::string& packsFolder);
std::vector<ObjectPtr> describeSymbols(const Machine& machine);

}  // namespace practice

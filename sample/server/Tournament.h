#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "practice_server/Answers.h"

namespace practice {

// Rounds of play for prizes against made-up rivals, half an hour each with a pause at its end, in some rooms
// by turns. Points are wins, measured in stakes.
class Tournament {
  public:
    static constexpr int kRound = 1800;    // seconds, with the pause
    static constexpr int kPlaying = 1500;  // seconds
    static constexpr int kPlayers = 21;
    static constexpr int kPrizePlaces = 10;
    static constexpr int kOwnFace = 1;  // of a player without a photo

    struct Cup {
        int room;
        const char* name;
    };
    static const Cup& cupAt(int64_t now);
    static double pool();  // all prizes together

    struct Result {
        int64_t start = 0;
        int place = 0;
        double reward = 0;
    };

    static int64_t start(int64_t now) { return now - now % kRound; }
    static bool runs(int64_t now) { return now % kRound < kPlaying; }

    // What a player has won in the latest round that he played.
    struct Score {
        int64_t start = 0;  // 0: in none whose result he has yet to hear
        int points = 0;
    };
    static void add(Score& score, int points, int64_t now);
    // As "updateRoomRank" tells it.
    static ObjectPtr standing(const Score& score, const std::string& photo, int64_t now);
    static std::optional<Result> takeResult(Score& score, int64_t now);  // once, of a finished round
};

}  // namespace practice

/*
 * Derives the tournament from the clock: rounds begin at multiples of kRound, and the rivals'
 * points follow from the time elapsed, so the only state kept is the caller's Score. add()
 * collects points during play, standing() ranks them at a given moment, and takeResult() ranks
 * them as at the end of play and clears the Score.
 */
#include "practice_server/Tournament.h"

#include <algorithm>
#include <utility>

namespace practice {

namespace {

struct Prize {
    const char* places;
    int last;
    double coins;
};
// Must stay in rising order of last: each row covers the places after the row before it, which
// pool() and takeResult() rely on.
constexpr Prize kPrizes[] = {{"1", 1, 100'000}, {"2-3", 3, 50'000}, {"4-10", 10, 10'000}};

constexpr Tournament::Cup kCups[] = {{2, "Classic Cup"}, {5, "Jewel Cup"}, {8, "Gold Rush Cup"}};

// These twenty and the player make up kPlayers. standing() indexes the ranking by that number, so
// change both together.
constexpr const char* kNames[] = {"Ada",  "Ben",  "さくら", "Dario", "Emma", "สมชาย", "Gina",
                                  "Hugo", "Ines", "Jonas",  "Kim",   "Leo",  "Mara",  "लक्ष्मी",
                                  "Olga", "Paul", "Rosa",   "Sam",   "Tara", "Uwe"};

constexpr int kFirstFace = 2, kFaces = 8;  // of the rivals

struct Line {
    std::string name;
    int points;
    int face;
    bool isMe;
};

// Everybody by points; rivals score steadily.
std::vector<Line> ranking(int points, int64_t elapsed) {
    std::vector<Line> lines = {{"You", points, Tournament::kOwnFace, true}};
    int best = 40 * Tournament::kPlayers;
    int face = 0;
    for (const char* name : kNames) {
        // Halfway through play, at 750 seconds, the first rival has 840 * 750 / 1500 = 420 points.
        // Faces run from 2 to 9 and then start again.
        lines.push_back({name, static_cast<int>(best * elapsed / Tournament::kPlaying),
                         kFirstFace + face++ % kFaces, false});
        best -= 40;
    }
    // The player was added first and the sort is stable, so he stands ahead of rivals with equal
    // points.
    std::stable_sort(lines.begin(), lines.end(),
                     [](const Line& a, const Line& b) { return a.points > b.points; });
    return lines;
}

int placeIn(const std::vector<Line>& lines) {
    const auto me = std::find_if(lines.begin(), lines.end(), [](const Line& line) { return line.isMe; });
    return static_cast<int>(me - lines.begin()) + 1;
}

ObjectPtr describe(const Line& line, int place, const std::string& ownPhoto) {
    return object({{"user_name", text(line.name)},
                   {"rankvalue", int32_t{place}},
                   {"pts", int32_t{line.points}},
                   {"icon", text(line.isMe ? ownPhoto : "")},
                   {"guest_icon_id", static_cast<int16_t>(line.face)},
                   {"rank_in", line.points > 0},
                   {"isMe", line.isMe}});
}

}  // namespace

const Tournament::Cup& Tournament::cupAt(int64_t now) {
    // The cup changes with the round and lasts through its pause: at 5400 seconds, round 3 % 3 = 0
    // gives the first one.
    return kCups[static_cast<size_t>(now / kRound) % std::size(kCups)];
}

double Tournament::pool() {
    double sum = 0;
    int before = 0;
    // Multiplies each prize by the number of its places: 1 * 100,000 + 2 * 50,000 + 7 * 10,000 =
    // 270,000.
    for (const Prize& prize : kPrizes)
        sum += prize.coins * (prize.last - std::exchange(before, prize.last));
    return sum;
}

void Tournament::add(Score& score, int points, int64_t now) {
    if (!runs(now)) return;
    // The first points of a new round replace an older score, so its result has to be taken before
    // this.
    if (score.start != start(now)) score = {start(now), 0};
    score.points += points;
}

ObjectPtr Tournament::standing(const Score& score, const std::string& photo, int64_t now) {
    const auto lines = ranking(score.start == start(now) ? score.points : 0, now - start(now));
    std::vector<ObjectPtr> top, near, prizes;
    for (int place = 1; place <= 3; ++place)
        top.push_back(describe(lines[static_cast<size_t>(place - 1)], place, photo));
    // Keeps three neighbours within the list: place 1 shows 1 to 3, and place 21 shows 19 to 21.
    const int middle = std::clamp(placeIn(lines), 2, kPlayers - 1);
    for (int place = middle - 1; place <= middle + 1; ++place)
        near.push_back(describe(lines[static_cast<size_t>(place - 1)], place, photo));
    for (const Prize& prize : kPrizes)
        prizes.push_back(object({{"rank_range", text(prize.places)}, {"coins", prize.coins}}));
    return object({{"topPlayer", array(top)}, {"nearPlayer", array(near)}, {"rankPrizeInfo", array(prizes)}});
}

std::optional<Tournament::Result> Tournament::takeResult(Score& score, int64_t now) {
    if (score.start == 0 || now < score.start + kPlaying) return std::nullopt;
    // Ranking at kPlaying makes the place independent of how late the result is asked for.
    const int place = placeIn(ranking(score.points, kPlaying));
    const auto* prize = std::find_if(std::begin(kPrizes), std::end(kPrizes),
                                     [place](const Prize& one) { return place <= one.last; });
    // A place beyond 10 still yields a result, with a reward of 0. Emptying the score sets start
    // to 0, so the next call returns nothing.
    return Result{std::exchange(score, {}).start, place, prize == std::end(kPrizes) ? 0 : prize->coins};
}

}  // namespace practice

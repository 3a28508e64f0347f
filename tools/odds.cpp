/*
 * Measures the rooms by playing them against servers inside this process. Worker threads draw
 * themes from a shared counter, and each theme gets a Player with its own server and its own
 * made-up clock. A Player sends requests over a local connection; answers come back through hear,
 * which keeps the latest of each command and adds up the winnings. The playing methods read those
 * answers straight after asking, so they depend on an answer arriving before the request returns.
 * main then turns the totals into a table and an exit code.
 */
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <string>
#include <thread>
#include <vector>

#include "practice_server/Payload.h"
#include "practice_server/Server.h"
#include "sample/Themes.h"
#include "server_client/Wire.h"

// Plays every room of the practice server and prints what it gives back, and how often each of its features
// comes. Fails when a room gives too much or too little, or keeps a feature for itself.
namespace {

using practice::object;
using practice::ObjectPtr;
using practice::SFSObject;
using Sfs2X::Wire::Frame;
using Sfs2X::Wire::Kind;

constexpr double kLeast = 0.85, kMost = 0.98;  // of the stakes
// Compared after whole division: in 20000 spins, 100 times give 200 and pass, while 99 give 202
// and are marked.
constexpr int kRarest = 200;                   // paid spins to a feature

// kNames follows this order, and kFeatures, being last, is the size of times_.
enum Feature { FreeSpins, BonusGame, Flying, Changing, Money, Factor, Jackpot, FullBar, kFeatures };
constexpr const char* kNames[] = {"free",  "bonus",  "flying",  "change",
                                  "money", "factor", "jackpot", "full bar"};

// Somebody who plays one room on and on, and takes everything that it offers.
class Player {
  public:
    // The server's clock and the connection's callback both hold this, so a Player has to stay
    // where it was built.
    explicit Player(const sample::Theme& theme)
        : theme_(theme), server_({.seed = 7, .now = [this] { return now_; }}) {
        server_.script().add("1 loss; level 60");
        connection_ = server_.accept([this](const Frame& frame) { hear(frame); }, [] {});
        connection_->received({Kind::Login, object({{"user", practice::text("AD_SINGLEodds")},
                                                    {"zone", practice::text("slots")}})});
        // Comes after the script line and before the measuring: won_ is cleared behind it and
        // spins_ leaves it out, so it touches neither side of share().
        spin(1, 50);
        won_ = 0;
    }

    // Brings the total of paid spins up to the given number, so a second call goes on from where
    // the first stopped. Free spins are played out within the paid spin that brought them: their
    // winnings count, but they add nothing to the stakes.
    void play(int spins) {
        const int lines = static_cast<int>(practice::Machine(theme_).lineCount());
        for (; spins_ < spins; ++spins_) {
            spin(theme_.room, lines);
            takeOffers();
            // Each free spin replaces the stored answer, so the condition looks at what the newest
            // one says is left.
            while (answers_["getSpin"]->GetShort("freespinnum") > 0) {
                spin(theme_.room, lines);
                takeOffers();
            }
        }
        // With 20 lines and 20000 spins the stake is 10 * 20 * 20000 = 4000000.
        staked_ = kBet * lines * spins_;
    }

    double share() const { return won_ / staked_; }
    int timesOf(Feature feature) const { return times_[feature]; }

  private:
    static constexpr double kBet = 10;
    static constexpr int64_t kSpinTakes = 4'000'000;  // microseconds

    // The answer goes through hear into answers_, where callers look for it by the same command.
    // The room is written into the caller's object.
    void ask(const char* command, const ObjectPtr& params) {
        params->PutInt("room_id", room_);
        connection_->received({Kind::Extension, object({{"cmd", practice::text(command)},
                                                        {"params", practice::wrap(*params)}})});
    }

    void hear(const Frame& frame) {
        // Other kinds of frame, such as those that aren't answers to a command, carry nothing to
        // count.
        if (frame.kind != Kind::Extension) return;
        const std::string command = frame.content->GetUtfString("cmd");
        if (command == "moneyInOut") return;
        const ObjectPtr answer = practice::unwrap(*frame.content->GetSFSObject("params"));
        answers_[command] = answer;
        // What the level, friends and gifts bring has nothing to do with the machine.
        constexpr int kOfMachines[] = {7, 11, 15, 17};
        // -1 stands for any other command and matches none of the reasons below.
        const int reason = command == "updateMoney" ? answer->GetInt("type") : -1;
        if (std::ranges::find(kOfMachines, reason) != std::end(kOfMachines)) won_ += answer->GetDouble("add");
        if (reason == 17 && answer->GetDouble("add") > 0) ++times_[FullBar];
    }

    void spin(int room, int lines) {
        room_ = room;
        // Time passes for the server only here, so thousands of spins needn't wait for a real
        // clock.
        now_ += kSpinTakes;
        // Goes round 1, 2, 3, 1, so that the free spin choices get equal turns; the index sent
        // below is one less, 0 to 2.
        choice_ = choice_ % 3 + 1;
        ask("getSpin", object({{"bet", static_cast<float>(kBet)},
                               {"lines", int32_t{lines}},
                               {"free_spin_type", int32_t{choice_}},
                               {"freespin_times_range_index", int32_t{choice_ - 1}}}));
    }

    void takeOffers() {
        // The reference stays good through the requests below, because none of them is a getSpin
        // that would replace this answer.
        const SFSObject& result = *answers_["getSpin"];
        count(result);
        if (result.GetBool("is_need_select_mul")) ask("multiplyDisplayOver", object());
        if (result.GetShort("result_type") == 1) playBonus();
        if (theme_.name == std::string_view("hiphop")) ask("getCollectMoney", object());
    }

    // Counts a feature at most once per spin, however many cards show it: three cards with flyto
    // still add one. Free spins are counted too. FullBar is missing here because hear learns of it
    // from the money messages.
    void count(const SFSObject& result) {
        const auto add = [this](Feature feature, bool came) { times_[feature] += came; };
        add(FreeSpins, result.GetInt("freeSpin_cur") > 0);
        add(BonusGame, result.GetShort("result_type") == 1);
        add(Factor, result.GetFloat("moneyMultiple") > 1 || result.GetBool("is_need_select_mul"));
        add(Jackpot, result.GetInt("collect_amount_final") > 3);
        bool flies = false, changes = false, pays = false;
        const auto reels = result.GetSFSObject("map_info")->GetSFSArray("roll_info");
        for (size_t reel = 0; reel < reels->Size(); ++reel) {
            const auto cards = reels->GetSFSObject(reel)->GetSFSArray("card_info");
            for (size_t row = 0; row < cards->Size(); ++row) {
                const auto card = cards->GetSFSObject(row);
                flies |= card->ContainsKey("flyto");
                changes |= card->ContainsKey("changeto");
                pays |= card->ContainsKey("extra_value");
            }
        }
        add(Flying, flies);
        add(Changing, changes);
        add(Money, pays);
    }

    void playBonus() {
        ask("getStartBonus", object());
        // Tries buttons 1 to 39 until the answer says the bonus is over; the limit keeps a bonus
        // that never ends from hanging the run. Looking up a command that was never answered gives
        // null, which skips the picking.
        for (int pick = 1; answers_["getStartBonus"] && pick < 40; ++pick) {
            ask("getBonusNext", object({{"selected_btn", practice::text(std::to_string(pick))}}));
            const std::string json = answers_["getBonusNext"]->GetUtfString("jsondata");
            if (json.find(R"("is_end":true)") != std::string::npos) break;
        }
        ask("bonusDisplayFinished", object());
        ask("bonusBalanceFinished", object());
    }

    const sample::Theme& theme_;
    // In microseconds. Declared before server_, whose clock reads it.
    int64_t now_ = 1'800'000'000'000'000;
    practice::Server server_;
    // Declared after server_, so it is destroyed before the server it came from.
    std::unique_ptr<Sfs2X::LocalConnection> connection_;
    std::map<std::string, ObjectPtr> answers_;  // the latest of each command
    int room_ = 1, choice_ = 0, spins_ = 0;
    double won_ = 0, staked_ = 0;
    int times_[kFeatures] = {};
};

}  // namespace

int main(int count, char** arguments) {
    // Text that isn't a number gives 0 spins; share() is then 0 / 0, which fails both comparisons,
    // and the rooms are marked.
    const int spins = count > 1 ? std::atoi(arguments[1]) : 20'000;
    // Has its full size from the start, so threads write to separate rows and the table keeps the
    // order of the themes.
    std::vector<std::string> rows(std::size(sample::kThemes));
    std::atomic<size_t> next = 0;
    std::atomic<bool> isFair = true;
    const auto work = [&] {
        // Taking a number and moving the counter on is one atomic step, so no theme is played
        // twice.
        for (size_t i = next++; i < rows.size(); i = next++) {
            const sample::Theme& theme = sample::kThemes[i];
            Player player(theme);
            player.play(spins);
            const bool isGood = player.share() >= kLeast && player.share() <= kMost;
            char cell[64];
            std::snprintf(cell, sizeof cell, "%-12s %5.1f %%%c", theme.name, 100 * player.share(),
                          isGood ? ' ' : '!');
            rows[i] = cell;
            isFair = isFair && isGood;
            for (int feature = 0; feature < kFeatures; ++feature) {
                const int times = player.timesOf(static_cast<Feature>(feature));
                const bool isRare = times > 0 && spins / times > kRarest;
                // A feature that never came prints a dash and isn't held against the room; the
                // zero case also avoids dividing by it.
                std::snprintf(cell, sizeof cell, times ? " %9d%c" : "         - ", times ? spins / times : 0,
                              isRare ? '!' : ' ');
                rows[i] += cell;
                isFair = isFair && !isRare;
            }
        }
    };
    std::vector<std::jthread> workers;
    // hardware_concurrency may return 0 when the number is unknown.
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        workers.emplace_back(work);
    // Destroying a jthread joins it, so the rows are complete before they are printed.
    workers.clear();
    std::printf("%d spins      back  ", spins);
    for (const char* name : kNames)
        std::printf(" %9s ", name);
    std::printf("  (one in so many spins)\n");
    for (const std::string& row : rows)
        std::printf("%s\n", row.c_str());
    return isFair ? 0 : 1;
}

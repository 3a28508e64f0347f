#pragma once

#include <set>
#include <string>

namespace practice {

// What the server may celebrate for a while, by the game's numbers; an order runs it. The holiday and the
// black friday double gifts and the daily wheel, the latter the piggy bank too.
enum Promotion { kTripleExperience = 1300009, kBlackFriday = 1300010, kHoliday = 1300011 };

class Promotions {
  public:
    void run(const std::string& name);  // throws std::invalid_argument when nobody knows it
    void endAll() { running_.clear(); }

    const std::set<Promotion>& running() const { return running_; }
    bool runs(Promotion promotion) const { return running_.count(promotion) > 0; }
    int experience() const { return runs(kTripleExperience) ? 3 : 1; }  // these three: how many times as much
    int gifts() const { return runs(kBlackFriday) || runs(kHoliday) ? 2 : 1; }
    int piggyBank() const { return runs(kBlackFriday) ? 2 : 1; }

  private:
    std::set<Promotion> running_;
};

}  // namespace practice

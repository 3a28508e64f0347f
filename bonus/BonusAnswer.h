#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

// What a thing that can be picked held: points, a factor or more picks, by its type. What the types mean is
// each game's own.
struct BonusThing {
    int value = 0;
    int type = 0;
    std::string btn_name;  // the number of the thing, in games whose things are picked once
};

// What the server says about a bonus game, at its start and after every pick. A game reads what it needs.
struct BonusAnswer {
    std::vector<BonusThing> selected_btns;  // all picks so far; the last is the one just answered
    std::vector<BonusThing> tobeshow_btns;  // what the things held that were not picked, in their order
    std::vector<std::vector<BonusThing>> tobeshow_levels;  // the same of each level, where all stay in sight
    std::vector<BonusThing> typecount;                     // what each type is worth by now
    std::vector<BonusThing> showVector;                    // the pay table of a small machine
    std::vector<int> score_list;                           // the prize of each level
    std::vector<int> coin_list, bet_list;  // the sectors of a double wheel, and which were won
    int coin_index = -1, bet_index = -1;
    std::vector<int> freespin_list;                      // the free spins on the sectors of a wheel
    int freespin_index = -1, locked_columns_index = -1;  // the sectors won on its rings
    int index = -1;         // the sector won on a single wheel; its sectors are tobeshow_btns
    int symbol_index = -1;  // the symbol that some of them hold
    int leftCount = 0;      // picks left
    int total = 0;
    double money = 0;  // what the polar game multiplies
    double bets = 0;   // the total is won so many times
    bool is_end = false;

    // Each of so many things that wasn't the picked one, by its number from 1, with what it held.
    void eachOther(int things, int picked,
                   const std::function<void(int number, const BonusThing& thing)>& visit) const;
    // The same of those that aren't shown yet, as a game that ends uncovers them.
    void eachLeft(int things, const std::function<bool(int number)>& isShown,
                  const std::function<void(int number, const BonusThing& thing)>& visit) const;
    // Good picks where a bad one ends the game. A bad one counts only as the first.
    int found() const;
};

// How some games read their answers unlike the others.
struct AnswerRules {
    bool keepsAll = false;  // things without a value or a type count too
    bool stepEnds = false;  // where there is a "step", it tells whether the game is over
};

// Of the answer's JSON text; nothing when it isn't one. Members that can't be read stay empty.
std::optional<BonusAnswer> praseJson(const std::string& text, AnswerRules rules = {});

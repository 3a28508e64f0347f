#pragma once

#include <deque>
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "practice_server/Answers.h"
#include "practice_server/Machine.h"
#include "practice_server/Promotions.h"

namespace practice {

// A field that overrides what the server would say.
struct Field {
    std::string key;
    std::string value;
};

// One spin as somebody wants it.
struct Order {
    Wish wish;
    int levels = 0;             // to rise by
    int factor = 0;             // of the win; 0: by chance
    float hurry = 0;            // of the last reels, times as fast; 0: when they may win a feature
    bool isFull = false;        // the bar of what the machine gathers
    std::vector<Field> fields;  // of the whole answer
    struct Cell {
        size_t reel = 0;  // from 0, rows from the top
        size_t row = 0;
        std::vector<Field> fields;
    };
    std::vector<Cell> cells;
};

// Something said to the client on its own, or fields that change an answer.
struct Saying {
    std::string command;
    std::vector<Field> fields;
};

// Puts the fields into an object; a value is a truth, a number or a text by its look.
void putFields(const std::vector<Field>& fields, SFSObject& target);

// What a person or a test wants to see next, one line an order; README.md describes them. Read from a file,
// which may change while the server runs, or added by add().
class Script {
  public:
    enum class Trouble { None, Silent, Drop, Error, Refuse };

    explicit Script(std::string file = {}) : file_(std::move(file)) {}
    void add(const std::string& line);  // throws std::invalid_argument when it makes no sense

    std::optional<Order> nextSpin(int room);
    Trouble nextTrouble(const std::string& command);
    std::vector<Field> nextAnswer(const std::string& command);
    std::vector<Saying> takePushes();
    const Promotions& promotions();

  private:
    void readFile();
    std::string file_;
    std::filesystem::file_time_type readAt_{};
    std::map<int, std::deque<Order>> spins_;  // room 0 stands for any
    std::map<std::string, std::deque<Trouble>> troubles_;
    std::map<std::string, std::deque<std::vector<Field>>> answers_;
    std::vector<Saying> pushes_;
    Promotions promotions_;
};

}  // namespace practice

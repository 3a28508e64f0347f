/*
 * Parses script lines into queues that are used up as requests come in: spins by room, troubles
 * and answers by command, besides pushes and promotions. add() sorts a line by its first word, and
 * readPart() fills an Order from the pieces between semicolons. nextSpin(), nextTrouble() and
 * promotions() first look whether the file has changed; nextAnswer() and takePushes() give what
 * was read last. Reading the file again drops all that waits, also what came through add().
 */
#include "practice_server/Script.h"

#include <algorithm>
#include <charconv>
#include <fstream>
#include <iostream>
#include <sstream>
#include <stdexcept>
#include <utility>

namespace practice {

namespace {

// Splits at the first '=', so "a=b=c" gives the key "a" and the value "b=c". White space ends a
// word, so a value can't hold a blank, but it may be empty.
std::vector<Field> readFields(std::istream& in) {
    std::vector<Field> fields;
    for (std::string word; in >> word;) {
        const size_t equals = word.find('=');
        if (equals == std::string::npos) throw std::invalid_argument("no value in " + word);
        fields.push_back({word.substr(0, equals), word.substr(equals + 1)});
    }
    return fields;
}

struct WishWord {
    const char* word;
    Wish::Kind kind;
    int number = 0;  // when the order names none
};
constexpr WishWord kWishes[] = {
    {"loss", Wish::Kind::Loss},       {"lines", Wish::Kind::Lines},      {"scatter", Wish::Kind::Scatter},
    {"jackpot", Wish::Kind::Jackpot}, {"wilds", Wish::Kind::Wilds},      {"money", Wish::Kind::Money},
    {"bonus", Wish::Kind::Bonus},     {"five", Wish::Kind::FiveOfAKind}, {"big", Wish::Kind::Great, 1},
    {"mega", Wish::Kind::Great, 2},   {"super", Wish::Kind::Great, 3}};

// Adds one piece to an order that may hold others already: a later wish, level or factor replaces
// the earlier one, while fields and cells add up. An empty piece, as between two semicolons,
// throws.
void readPart(const std::string& part, Order& order) {
    std::istringstream in(part);
    std::string word;
    in >> word;
    int number = 0;
    const auto* wish = std::find_if(std::begin(kWishes), std::end(kWishes),
                                    [&](const WishWord& one) { return word == one.word; });
    if (wish != std::end(kWishes)) {
        // "mega" alone takes 2 from the table, "mega 5" takes 5.
        order.wish = {wish->kind, in >> number ? number : wish->number};
    } else if (word == "level") {
        constexpr int kMostLevels = 200;
        // "level" alone rises by 1, "level 500" by 200 and "level -3" by 0.
        order.levels = in >> number ? std::clamp(number, 0, kMostLevels) : 1;
    } else if (word == "full") {
        order.isFull = true;
    } else if (word == "factor") {
        in >> order.factor;
    } else if (word == "hurry") {
        in >> order.hurry;
    } else if (word == "set") {
        for (auto& field : readFields(in))
            order.fields.push_back(std::move(field));
    } else if (word == "cell") {
        Order::Cell cell;
        in >> cell.reel >> cell.row;
        // Reel and row must come first, for the rest of the piece is read as fields: "cell 2 0
        // a=1" puts a into the top row of the third reel.
        cell.fields = readFields(in);
        order.cells.push_back(std::move(cell));
    } else {
        throw std::invalid_argument("unknown order " + word);
    }
}

// A number counts only when it uses up the whole word: "12" becomes an int32_t, "12.5" a double,
// "12a" stays text. An empty word would pass that test too, so it is ruled out separately.
Value valueOf(const std::string& word) {
    if (word == "true" || word == "false") return word == "true";
    const char* end = word.data() + word.size();
    int32_t number = 0;
    if (std::from_chars(word.data(), end, number).ptr == end && !word.empty()) return number;
    double real = 0;
    if (std::from_chars(word.data(), end, real).ptr == end && !word.empty()) return real;
    return word;
}

// Texts also when they hold a number.
bool isText(const std::string& key) {
    return key == "extra_value" || key == "accumulate_money" || key.ends_with("_val");
}

}  // namespace

void putFields(const std::vector<Field>& fields, SFSObject& target) {
    for (const Field& field : fields) {
        // Looked up before Put() replaces it: what was text stays text, even if the new value
        // looks like a number. Other types follow valueOf(), so a double needs 5.0 and not 5.
        const Value* old = target.Find(field.key);
        const bool keepText = isText(field.key) || (old && std::holds_alternative<std::string>(*old));
        target.Put(field.key, keepText ? Value(field.value) : valueOf(field.value));
    }
}

void Script::add(const std::string& line) {
    std::istringstream in(line);
    std::string first, second;
    in >> first;
    if (first.empty() || first[0] == '#') return;

    const std::map<std::string, Trouble> kinds = {{"silent", Trouble::Silent},
                                                  {"drop", Trouble::Drop},
                                                  {"error", Trouble::Error},
                                                  {"refuse", Trouble::Refuse}};
    const auto trouble = kinds.find(first);
    if (trouble != kinds.end()) {
        if (!(in >> second)) throw std::invalid_argument("which command? " + line);
        // One line makes one trouble; to drop a command twice, write the line twice.
        troubles_[second].push_back(trouble->second);
        return;
    }
    if (first == "run") {
        in >> second;
        return promotions_.run(second);
    }
    if (first == "answer" || first == "push") {
        if (!(in >> second)) throw std::invalid_argument("which command? " + line);
        auto fields = readFields(in);
        if (first == "push") {
            pushes_.push_back({second, std::move(fields)});
        } else {
            answers_[second].push_back(std::move(fields));
        }
        return;
    }
    // "*" leaves this at 0, the queue that nextSpin() falls back on.
    int room = 0;
    if (first != "*" && std::from_chars(first.data(), first.data() + first.size(), room).ec != std::errc())
        throw std::invalid_argument("unknown order " + first);
    Order order;
    for (std::string part; std::getline(in, part, ';');)
        readPart(part, order);
    // Queued only once all pieces are read, so a piece that throws leaves no half order behind.
    spins_[room].push_back(std::move(order));
}

void Script::readFile() {
    std::error_code error;
    const auto changed = std::filesystem::last_write_time(file_, error);
    // A file that is missing or not named leaves the orders alone, so a Script can live on add()
    // only.
    if (error || changed == readAt_) return;
    // Noted before reading, so that a change made meanwhile shows as a new time at the next call.
    readAt_ = changed;
    // The file is read from its start again, so orders kept from the last time would come twice.
    spins_.clear();
    troubles_.clear();
    answers_.clear();
    pushes_.clear();
    promotions_.endAll();
    std::ifstream in(file_);
    for (std::string line; std::getline(in, line);) {
        // A bad line is reported and skipped; the ones after it still count.
        try {
            add(line);
        } catch (const std::exception& problem) {
            std::cerr << file_ << ": " << problem.what() << '\n';
        }
    }
}

namespace {

template <class T>
std::optional<T> takeFirst(std::deque<T>& waiting) {
    if (waiting.empty()) return std::nullopt;
    T first = std::move(waiting.front());
    waiting.pop_front();
    return first;
}

}  // namespace

std::optional<Order> Script::nextSpin(int room) {
    readFile();
    // Orders for this very room go first. With one for room 5 and one for "*" waiting, room 5
    // takes its own and then the other, while room 6 takes the "*" at once.
    auto order = takeFirst(spins_[room]);
    return order ? order : takeFirst(spins_[0]);
}

Script::Trouble Script::nextTrouble(const std::string& command) {
    readFile();
    return takeFirst(troubles_[command]).value_or(Trouble::None);
}

std::vector<Field> Script::nextAnswer(const std::string& command) {
    return takeFirst(answers_[command]).value_or(std::vector<Field>{});
}

// Hands over all of them and leaves the list empty, so each is said once.
std::vector<Saying> Script::takePushes() { return std::exchange(pushes_, {}); }

// The reference is to the live set, which a later reading of the file changes.
const Promotions& Script::promotions() {
    readFile();
    return promotions_;
}

}  // namespace practice

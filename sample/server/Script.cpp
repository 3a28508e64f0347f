#include "practice_server/Script.h"

#include <fstream>
#include <iostream>
#include <sstream>
#include <stdexcept>

namespace practice {

namespace {

std::vector<Field> readFields(std::istream& in) {
    std::vector<Field> fields;
    for (std::string word; in >> word;) {
        const size_t equals = word.find('=');
        if (equals == std::string::npos) throw std::invalid_argument("no value in " + word);
        fields.push_back({word.substr(0, equals), word.substr(equals + 1)});
    }
    return fields;
}

void readPart(const std::string& part, Order& order) {
    std::istringstream in(part);
    std::string word;
    in >> word;
    int number = 0;
    if (word == "loss") {
        order.wish = {Wish::Kind::Loss, 0};
    } else if (word == "lines") {
        in >> number;
        order.wish = {Wish::Kind::Lines, number};
    } else if (word == "scatter") {
        in >> number;
        order.wish = {Wish::Kind::Scatter, number};
    } else if (word == "bonus") {
        order.wish = {Wish::Kind::Bonus, 0};
    } else if (word == "five" || word == "big" || word == "mega" || word == "super") {
        order.wish = {Wish::Kind::FiveOfAKind, 0};
        order.winType = word == "big" ? 1 : word == "mega" ? 2 : word == "super" ? 3 : 0;
    } else if (word == "level") {
        order.levelUp = true;
    } else if (word == "set") {
        for (auto& field : readFields(in))
            order.fields.push_back(std::move(field));
    } else if (word == "cell") {
        Order::Cell cell;
        in >> cell.reel >> cell.row;
        cell.fields = readFields(in);
        order.cells.push_back(std::move(cell));
    } else {
        throw std::invalid_argument("unknown order " + word);
    }
}

}  // namespace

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
        troubles_[second].push_back(trouble->second);
        return;
    }
    const int room = first == "*" ? 0 : std::stoi(first);
    Order order;
    for (std::string part; std::getline(in, part, ';');)
        readPart(part, order);
    spins_[room].push_back(std::move(order));
}

void Script::readFile() {
    std::error_code error;
    const auto changed = std::filesystem::last_write_time(file_, error);
    if (error || changed == readAt_) return;
    readAt_ = changed;
    spins_.clear();
    troubles_.clear();
    std::ifstream in(file_);
    for (std::string line; std::getline(in, line);) {
        try {
            add(line);
        } catch (const std::exception& problem) {
            std::cerr << file_ << ": " << problem.what() << '\n';
        }
    }
}

std::optional<Order> Script::nextSpin(int room) {
    readFile();
    for (const int key : {room, 0}) {
        auto& waiting = spins_[key];
        if (waiting.empty()) continue;
        Order order = std::move(waiting.front());
        waiting.pop_front();
        return order;
    }
    return std::nullopt;
}

Script::Trouble Script::nextTrouble(const std::string& command) {
    readFile();
    auto& waiting = troubles_[command];
    if (waiting.empty()) return Trouble::None;
    const Trouble trouble = waiting.front();
    waiting.pop_front();
    return trouble;
}

}  // namespace practice

#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "engine/Application.h"

// Plays the game from a script, in virtual time, as a person would: README.md describes the lines. The same
// script and seed give the same run.
class Driver {
  public:
    // `machines` are their names with blanks between them, `order` takes what the script asks of the practice
    // server, `coins` tells what the player has there.
    Driver(engine::Application& application, std::string machines,
           std::function<void(const std::string&)> order, std::function<double()> coins);
    // 0 when every line could be done; else 1, with the stage and the line on the error output.
    int play(const std::string& scriptFile);

  private:
    bool act(const std::string& line);
    bool waitFor(const std::function<bool()>& condition);
    bool tap(const std::string& name, float held = 0);
    bool turn(const std::vector<std::string>& buttons, const std::string& wanted);
    void drag(engine::Vec2 from, engine::Vec2 to);
    void frame();

    engine::Application& application_;
    std::string machines_;
    std::function<void(const std::string&)> order_;
    std::function<double()> coins_;
    std::set<int> heard_;  // messages since the last tap
    std::string noted_;    // a text to compare with
};

#pragma once

#include <functional>
#include <string>

namespace device {

enum class Reply { Accepts, Declines, Fails };

// What a stand-in wants to know from the player, over everything that the game shows. The answer comes later.
// Without a scene nobody can be asked, and it is `unasked`.
struct Question {
    std::string title;
    std::string text;
    std::string accept;  // what the key says
    std::function<void(Reply)> replied;
    Reply unasked = Reply::Accepts;
    size_t keys = 3;  // to accept, to decline, to let it fail for practice
};
void ask(const Question& question);

}  // namespace device

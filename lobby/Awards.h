#pragma once

#include <string>

namespace Common {
class UIWindow;
}

// Coins that wait for the player. A notice tells of each, and its button collects them.

// The awards that the login told of, one after the other; message 81 tells that none is left.
void checkAward();
// The notice of the one that the server has pushed; null when it says nothing.
Common::UIWindow* makePushedAward(const std::string& name);

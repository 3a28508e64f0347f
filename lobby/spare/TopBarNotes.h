#pragma once

#include <map>
#include <string>

#include "common/MessageCenter.h"

// What the top bar is told and doesn't show: where the latest record of each kind lies, and whether lights
// run over it while the reels turn.
class TopBarNotes : public Common::MessageClient {
  public:
    TopBarNotes();
    // The path that came with 102 (level), 105 (coins moved), 108 (shop), 111 (piggy bank) or 114 (deal).
    const std::string& dataName(int message) { return dataNames_[message]; }
    bool isLight() const { return isLight_; }

  private:
    std::map<int, std::string> dataNames_;
    bool isLight_ = false;
};

#pragma once

#include <optional>
#include <string>

#include "common/Singleton.h"

namespace Common {

// Settings that notice a change from outside: each value lies under an encoded name beside a digest, and the
// settings file as a whole has one too. This hides nothing from somebody who knows how it is done.
class GameDataEncrytion : public ISingleton<GameDataEncrytion> {
  public:
    void SaveData(const std::string& name, const std::string& value);
    std::optional<std::string> GetData(const std::string& name) const;  // empty when missing or changed
    bool IsDataFileValid() const;  // nothing has written the settings file since the last SaveData()
};

}  // namespace Common

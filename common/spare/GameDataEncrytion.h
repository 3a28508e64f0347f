#pragma once

#include <optional>
#include <string>
#include <type_traits>

#include "common/CommonHelper.h"
#include "common/Singleton.h"
#include "common/spare/Conversions.h"

namespace Common {

// Settings that notice a change from outside: each value lies under an encoded name beside a digest, and the
// settings file as a whole has one too. This hides nothing from somebody who knows how it is done.
class GameDataEncrytion : public ISingleton<GameDataEncrytion> {
  public:
    void SaveData(const std::string& name, const std::string& value);
    std::optional<std::string> GetData(const std::string& name) const;  // empty when missing or changed

    // Numbers and truths.
    template <class T>
    void SaveValue(const std::string& name, T value) {
        SaveData(name, std::is_floating_point_v<T> ? CommonHelper::Double2String(static_cast<double>(value))
                                                   : Long2String(static_cast<int64_t>(value)));
    }
    template <class T>
    std::optional<T> GetValue(const std::string& name) const {
        const auto text = GetData(name);
        if (!text) return std::nullopt;
        return std::is_floating_point_v<T> ? static_cast<T>(CommonHelper::String2Double(*text))
                                           : static_cast<T>(String2Long(*text));
    }

    bool SaveMD5() const;          // for a settings file that was changed otherwise, and means it
    bool IsDataFileValid() const;  // nothing has written the settings file since
};

}  // namespace Common

#pragma once

#include <memory>
#include <string>

#include "common/Layout.h"

namespace Common {

// Layout files: "UICfg/WINDOW.ui" in the player's folder, where they are saved, or among the resources; in
// the text form of the schema "Layout.fbs" or as its raw bytes. A window without a file builds the table in
// its code.
class LayoutConfigManager {
  public:
    // Empty when there is no good file.
    static std::shared_ptr<s_LayoutInfo> loadLayoutConfig(const std::string& name);
    static bool saveLayoutConfig(const std::string& name, const s_LayoutInfo& root);
    static void setConfigBinaryState(bool raw);
};

}  // namespace Common

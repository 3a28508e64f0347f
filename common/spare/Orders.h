#pragma once

#include <functional>
#include <string>
#include <vector>

#include "common/UIFactory.h"

namespace Common {

// A widget that was asked for by itself, without a layout.
struct s_Order {
    int id;  // counts on
    std::string name;
    engine::Widget* widget;  // null when the kind makes none
};

// The parameters are those of a layout row of that kind, with pictures from files. `setter` does what its
// node would say.
s_Order produceUI(UI_WIDGET_TYPE type, const std::vector<std::string>& params, const std::string& name,
                  const std::function<void(engine::Widget&)>& setter = {});

}  // namespace Common

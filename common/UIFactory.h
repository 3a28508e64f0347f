#pragma once

#include <memory>

#include "common/Layout.h"
#include "engine/Widgets.h"

namespace Common {

// Turns a layout tree into widgets. `owner` is the window for which they are registered by name. Null when
// the root's kind makes no widget.
engine::Widget* produceUI(const s_LayoutInfo& node, engine::Widget* parent, const void* owner);

}  // namespace Common

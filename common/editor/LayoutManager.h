#pragma once

#include <vector>

#include "common/UIWindow.h"

namespace Common {

// A widget on stage, and the node of its window's layout that it was built from.
struct LayoutPart {
    engine::Ptr<UIWindow> window;
    engine::Ptr<engine::Widget> widget;
    s_LayoutInfo* node = nullptr;  // lives as long as the window
};

// Finds what the windows on stage are made of. The topmost window comes first, and in it parents before their
// children.
class LayoutManager {
  public:
    static std::vector<LayoutPart> getLayouts();
    // What a finger at that place means: in the topmost window that has something there, the smallest part.
    static LayoutPart partAt(engine::Vec2 place);
};

// Writes into the node that its widget was moved, so that it is built at the new place.
struct LayoutAdatper {
    static void refreshLayoutInfo(const LayoutPart& part, engine::Vec2 way);
};

}  // namespace Common

#pragma once

#include <vector>

#include "common/editor/LayoutManager.h"

namespace Common {

// What was done to the windows' layouts since they were last saved, and the parts that are marked for more.
class LayoutEdits {
  public:
    void move(const LayoutPart& part, engine::Vec2 way);

    // Marked parts are red. False when it is marked already.
    bool selectWidget(const LayoutPart& part);
    void unselectWidget(const LayoutPart& part);
    void clearSelectWidget();
    // Into the middle of its parent: {1, 0} across, {0, 1} upwards.
    void centerSelected(engine::Vec2 axis);
    // As wide, or as high, as the part that was marked first.
    void equalizeSelected(bool widths);

    void save();   // a file for each window that was changed
    void reset();  // undoes what wasn't saved

  private:
    struct Selected {
        LayoutPart part;
        engine::Color3 color;
    };
    struct Change {
        LayoutPart part;
        s_LayoutInfo node;  // as it was
        engine::Vec2 position;
        engine::Size size;
    };
    void remember(const LayoutPart& part);

    std::vector<Selected> selected_;
    std::vector<Change> changes_;
};

}  // namespace Common

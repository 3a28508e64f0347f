#pragma once

#include "common/UIWindow.h"

// For developers: while it lies over the screen, a finger moves the windows' parts instead of pressing them.
// Where a part was put is logged as its layout row would say it.
class LayoutEditor : public Common::UIWindow {
  public:
    explicit LayoutEditor(const std::string& name) : UIWindow(name) {}
    bool initUI() override;

  private:
    void select(engine::Node* part);
    void drop() const;

    engine::Ptr<engine::Node> selected_;
};

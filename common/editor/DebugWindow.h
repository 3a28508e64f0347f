#pragma once

#include "common/editor/LayoutEdits.h"

namespace Common {

// The layout editor, for developers: a layer over the whole stage. A finger moves the windows' parts instead
// of pressing them, and a tap marks them in red; the game goes on below.
class DebugWindow : public UIWindow {
  public:
    DebugWindow() : UIWindow("Common") {}
    bool initUI() override;
    bool bindUICallback() override;
    void onExit() override;

  private:
    void began(const engine::Touch& touch);
    void moved(const engine::Touch& touch);
    void ended();

    LayoutEdits edits_;
    engine::Ptr<engine::Node> panel_;  // one of the editor's own, under the finger
    LayoutPart part_;                  // or a part of another window
    bool isDrag_ = false;
};

// Switches the editor on and off. A window that covers the developers' bar may do so itself.
class DebugManager {
  public:
    static void enterUIDebug();
    static void exitUIDebug();
    static bool getDebugMode();
};

}  // namespace Common

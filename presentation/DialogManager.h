#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "common/Singleton.h"
#include "common/UIWindow.h"

// Where a pop-up waits: ordinary ones and the shop show one at a time, notices likewise, forced ones at once.
enum DIALOG_SHOW_GROUP { GROUP_DIALOG = 0, GROUP_SHOP = 2, GROUP_NOTICE = 3, GROUP_FORCED = 4 };

// Decides when pop-up windows appear over the running scene. They are handed in and shown on the main tick,
// the highest tag first, while nothing holds them back.
class DialogManager : public Common::ISingleton<DialogManager> {
  public:
    // False when the player has switched that kind off; the window is then never shown.
    bool push_Back(Common::UIWindow* window, DIALOG_SHOW_GROUP group = GROUP_DIALOG, int tag = 1);
    bool has(const std::string& windowName) const;  // it waits, or is shown
    bool isFree(DIALOG_SHOW_GROUP group) const;     // what is handed in now would be shown at once
    void erase(DIALOG_SHOW_GROUP group);            // what waits in that group; forced windows stay
    void clean();                                   // all but the forced windows

    void setIsCanShow(bool can) { canShow_ = can; }  // held back during spins and changes of scene
    // The player has something to watch, at least for so long.
    void rest(float seconds) { rest_ = std::max(rest_, seconds); }
    void goOn() { rest_ = 0; }      // he has asked for a window himself
    void setDialogShow(bool show);  // the player's switches, kept as settings
    void setLayerShow(bool show);
    bool getDialogShow() const { return dialogShow_; }
    bool getLayerShow() const { return layerShow_; }

    void update(float elapsed);  // on the main tick

  private:
    friend class Common::ISingleton<DialogManager>;
    DialogManager();
    bool isHeldBack(const engine::Scene& scene) const;
    struct Waiting {
        engine::Ptr<Common::UIWindow> window;
        DIALOG_SHOW_GROUP group;
    };
    std::vector<Waiting> dialogArry_;
    std::vector<Waiting> layerArry_;
    std::vector<Waiting> forceDialogArry_;
    bool canShow_ = true;
    float rest_ = 0;
    float noticesRest_ = 0;
    bool dialogShow_ = true;
    bool layerShow_ = true;
};

// Makes a window that another room of the house has filed, and hands it in, unless it is there already.
void queueWindow(const std::string& window, const std::string& name, DIALOG_SHOW_GROUP group = GROUP_DIALOG,
                 int tag = 1);
// The daily deal's window, when a deal runs and its pack is here; false without one.
bool offerDeal();

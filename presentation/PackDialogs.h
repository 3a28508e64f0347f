#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>

#include "common/AssetsDLMgr.h"
#include "common/UIWindow.h"

// A window with a picture, one button and a cross. The top bar is greyed while it stands.
class PackDialog : public Common::UIWindow {
  public:
    struct Look {
        std::string prefix;  // of the widgets' names: one of each kind may be open
        const char* panel;
        Common::RESOURCE_TYPE panelSource;
        std::array<std::string, 3> faces;  // of the button; the last two may be missing
        engine::Vec2 buttonPlace;
        float buttonScale;
        const char* label;
        engine::Vec2 labelPlace;
        engine::Vec2 closePlace;
    };
    PackDialog(std::string name, const Look& look, std::function<void()> pressed);
    bool initUI() override;
    bool bindUICallback() override;

  protected:
    void press();

  private:
    Look look_;
    std::function<void()> pressed_;
};

// Offers to download a room's missing pack; `started` runs when the player agrees.
class PreDownloadDialog : public PackDialog {
  public:
    PreDownloadDialog(std::string name, std::shared_ptr<Common::ST_RoomAssetsInfo> pack,
                      std::function<void()> started = {});
};

// Says that a room's pack is here; the room's picture leads into it, and so does the text below.
class FinshDownloadDialog : public PackDialog {
  public:
    FinshDownloadDialog(std::string name, std::string icon, std::function<void()> play);
    bool initUI() override;
    // For the pack that has come; null when no room has it.
    static Common::UIWindow* ofPack(const std::string& name);
};

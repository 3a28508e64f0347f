#pragma once

#include <functional>
#include <span>
#include <string>

#include "common/Layout.h"
#include "common/MessageCenter.h"
#include "engine/Layer.h"
#include "engine/Touch.h"
#include "engine/Widgets.h"

namespace Common {

using TouchCallback = std::function<void(engine::Widget* sender, engine::TouchEventType type)>;

// Base of every scene layer, dialog, bar, slot panel and bonus game: a named layer that hears messages.
//
// It is built once: init() runs initUI() and then initMsg(). On stage its callbacks are bound; when it leaves
// they are unbound, its widgets are forgotten and it hears nothing more, also when it is shown again.
class UIWindow : public engine::Layer, public MessageClient {
  public:
    explicit UIWindow(std::string name);
    ~UIWindow() override;
    bool init() override;

    virtual bool initUI() { return true; }
    virtual bool initMsg() { return true; }
    virtual bool bindUICallback() { return true; }

    void onEnter() override;
    void onExit() override;

    const std::string& windowName() const { return windowName_; }
    // What whoever opened the window goes on with when the player is done with it.
    void onClosed(std::function<void()> goOn) { closed_ = std::move(goOn); }

  protected:
    // Leaves the stage and tells whoever opened the window.
    void close();

    // Builds the widgets of the window's layout file, or of the table when there is none, and adds them to
    // the window. Returns the root.
    engine::Widget* buildLayout(std::span<const LayoutRow> rows, const std::string& prefix = {});

    // Every phase of a touch on the widget whose row names this callback. Unbound by itself when the window
    // leaves.
    void bindTouchCallback(const std::string& name, TouchCallback callback);
    // Only when the finger is lifted inside: the usual button.
    void onReleased(const std::string& name, std::function<void()> action);

  private:
    std::string windowName_;
    std::function<void()> closed_;
};

}  // namespace Common

#pragma once

#include <functional>
#include <span>
#include <string>

#include "common/Layout.h"
#include "common/MessageCenter.h"
#include "common/UIManger.h"
#include "engine/Layer.h"

namespace Common {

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
    // What the window's first widgets were built from; null when it has no table. For the layout editor.
    s_LayoutInfo* layout() const { return layout_.get(); }
    // What whoever opened the window goes on with when the player is done with it.
    void onClosed(std::function<void()> goOn) { closed_ = std::move(goOn); }

  protected:
    // Leaves the stage and tells whoever opened the window.
    void close();

    // Builds the widgets of the table and adds them to the window. Returns the root. The window's layout
    // file, when there is one, replaces its first table.
    engine::Widget* buildLayout(std::span<const LayoutRow> rows, const std::string& prefix = {});

    // Every phase of a touch on the widget whose row names this callback. Unbound by itself when the window
    // leaves.
    void bindTouchCallback(const std::string& name, TouchCallback callback);
    void unbindTouchCallback(const std::string& name);
    // Only when the finger is lifted inside: the usual button.
    void onReleased(const std::string& name, std::function<void()> action);

  private:
    std::shared_ptr<s_LayoutInfo> storedOr(const std::shared_ptr<s_LayoutInfo>& table) const;
    std::string windowName_;
    std::shared_ptr<s_LayoutInfo> layout_;
    std::function<void()> closed_;
};

}  // namespace Common

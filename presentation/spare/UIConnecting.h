#pragma once

#include <memory>
#include <string>

#include "common/UIWindow.h"
#include "net/spare/UIDataRequestor.h"

// Stands before everything while a window connects; it knows how to ask for the window's data.
class UIConnecting : public Common::UIWindow {
  public:
    explicit UIConnecting(std::string name) : UIWindow(std::move(name)) {}
    void attachRequestor(std::shared_ptr<UIDataRequestor> requestor) { requestor_ = std::move(requestor); }
    void sendingRequest();
    void stopLoading();  // takes away what turns meanwhile, a child "uiloading"
    void addGrayLayer();
    void removeGrayLayer();
    bool initUI() override;

  private:
    std::shared_ptr<UIDataRequestor> requestor_;
};

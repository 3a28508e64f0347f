/*
 * Fills the screen with a background while something connects, and passes the request on to the
 * attached requestor; without one, sendingRequest does nothing.
 */
#include "presentation/spare/UIConnecting.h"

#include "presentation/Modal.h"

namespace {
constexpr const char* kGrayLayer = "garyLayer";
}

bool UIConnecting::initUI() {
    const Common::LayoutRow rows[] = {{.node = "UIConnectingBG",
                                       .type = Common::UI_IMAGE,
                                       .layout = Common::LAYOUT_CENTER,
                                       .z = 1,
                                       .params = {"game_homepage_bg.jpg"}}};
    swallowTouches(*this);
    buildLayout(rows);
    return true;
}

void UIConnecting::sendingRequest() {
    if (requestor_) requestor_->sendRequest();
}

void UIConnecting::stopLoading() {
    // Nothing here adds this child; if there is none, the call does nothing.
    if (engine::Node* turning = childByName("uiloading")) turning->removeFromParent();
}

void UIConnecting::addGrayLayer() { dim(*this, 125, 1)->setName(kGrayLayer); }

void UIConnecting::removeGrayLayer() {
    // Takes one layer for each call, so every addGrayLayer needs a removal of its own.
    if (engine::Node* layer = childByName(kGrayLayer)) layer->removeFromParent();
}

/*
 * Runs two timers on the window for one request, the first for the waiting circle and the second
 * for giving up. Whoever calls begin must call end when the answer comes, or the error message
 * goes out.
 */
#include "bonus/ServerWait.h"

#include "common/Messages.h"
#include "presentation/LoadingLayer.h"

namespace {

constexpr const char* kSlow = "slow answer";
constexpr const char* kLost = "lost answer";
constexpr float kPatience = 0.6f;  // seconds; the circle is seen 0.4 later
constexpr float kForEver = 0;

}  // namespace

void ServerWait::begin(int request) {
    window_.scheduleOnce(kSlow, kPatience, [this, request](float) {
        circle_ = waitFor(request, {}, {}, {}, {.send = false, .timeout = kForEver, .parent = &window_});
    });
    window_.scheduleOnce(kLost, Common::kAnswerWithin, [this](float) {
        end();
        Common::MessageCenter::getInstance().sendMessage(Common::MSG_SERVER_ERROR);
    });
}

void ServerWait::end() {
    window_.unschedule(kSlow);
    window_.unschedule(kLost);
    // Emptied before the removal, so a further end finds no circle.
    if (const auto circle = std::exchange(circle_, nullptr)) circle->removeFromParent();
}

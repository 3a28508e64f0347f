/*
 * Hands out coin awards one at a time. checkAward() finds a login award that waits and shows its
 * notice; the button collects it, coins fly, the money is posted, and after a pause checkAward()
 * looks for the next. When none waits, it sends the message that lets the lobby's promotions pop
 * up. A pushed award takes the same way from its own notice.
 */
#include "lobby/Awards.h"

#include "common/DataPool.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Layer.h"
#include "net/MoneyPool.h"
#include "net/RequestRecords.h"
#include "presentation/FlyAnimationLayer.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Notices.h"

namespace {

struct Award {
    WARNING_DIALOG_TYPE notice;
    int type;
    MoenyChangeReasonType reason;
};

struct LoginAward {
    const char* setting;  // 1 while it waits
    Award award;
};
constexpr LoginAward kLoginAwards[] = {
    {"is_collect_device", {WARNING_WELCOME, 0, MONEY_WELCOME_AWARD}},
    {"is_collect_facebook", {WARNING_CONNECT_FACEBOOK, 1, MONEY_FACEBOOK_AWARD}},
};
constexpr float kAboveGift = 300;
constexpr Award kPushedAward{WARNING_PUSHED_NOTICE, 2, MONEY_PURCHASE};

void collect(const Award& award) {
    // The handlers keep a reference to the award and run after this call has returned, so it must
    // be one of the constants above, which last as long as the program.
    const auto landed = [&award] {
        postMoney(award.reason);
        engine::Director::instance().runningScene()->scheduleOnce("nextAward", kCountSeconds,
                                                                  [](float) { checkAward(); });
    };
    const auto fly = [landed] {
        const engine::Scene& scene = *engine::Director::instance().runningScene();
        const engine::Node* gift = scene.findByName("GiftPlate");  // of the lobby
        flyCoinsToTopBar(gift ? *gift : scene, 25, 50, landed, {.raised = gift ? kAboveGift : 0});
    };
    Common::store(ST_AwardData{award.type});
    waitFor(Common::LOCAL_GET_AWARD, fly, {}, {}, {.path = ST_AwardData::kPath});
}

WarningDialog* noticeOf(const Award& award, const std::string& name) {
    return WarningDialog::create(name, award.notice, [&award] { collect(award); });
}

}  // namespace

void checkAward() {
    auto& settings = engine::UserDefaults::instance();
    for (const auto& [setting, award] : kLoginAwards) {
        if (settings.getInt(setting, 2) != 1) continue;
        // Marked before the notice shows, so the next check passes it by and goes on to the next
        // row.
        settings.setInt(setting, 2);
        showOverScene(noticeOf(award, "warningdialog"));
        return;
    }
    Common::MessageCenter::getInstance().sendMessage(Common::LOCAL_LOBBY_CAN_POP_UP_ACTIVITY);
}

Common::UIWindow* makePushedAward(const std::string& name) { return noticeOf(kPushedAward, name); }

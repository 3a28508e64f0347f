#include "lobby/TestBar.h"

#include "common/editor/DebugWindow.h"
#include "engine/Actions.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"

using namespace engine;

namespace {

// The code of a kind of spin is its place here, from 1.
constexpr const char* kSpins[] = {"BONUS",     "SCATTER",  "Wild",     "BigWin",   "MegaWin",
                                  "SupperWin", "FreeSpin", "ExtraOne", "ExtraTwo", "ExtraThree"};
constexpr float kWidth = 191;
constexpr float kFoot = 150, kStep = 65;

}  // namespace

bool TestBar::initUI() {
    column_ = ColorLayer::create({20, 10, 40, 220}, {kWidth, kStep * (std::size(kSpins) + 1.5f)});
    column_->setPosition(size().width, kFoot);
    addChild(column_);
    for (size_t i = 0; i < std::size(kSpins); ++i)
        addSpin(static_cast<int>(i) + 1, kSpins[i]);
    addButton(std::size(kSpins) + 1, "LAYOUT", Common::DebugManager::enterUIDebug);
    Button* arrow = Button::create("game_btn_more_back1.png", {}, {}, PictureSource::Frame);
    arrow->setName("TestFirstBarShowSecondBarButton");
    arrow->setPosition(-35, column_->size().height / 2);
    onPressed(
        *arrow, [this] { switchState(); }, "sound/popup_all.mp3");
    column_->addChild(arrow);
    return true;
}

void TestBar::addSpin(int code, const char* caption) {
    addButton(static_cast<size_t>(code), caption,
              [this, code] { sendMessage(Common::LOCAL_TEST_SPIN, "", 0, std::make_shared<int>(code)); });
}

void TestBar::addButton(size_t place, const char* caption, std::function<void()> pressed) {
    Button* button = Button::create("game_btn_normalbutton_up.png", "game_btn_normalbutton_down.png", {},
                                    PictureSource::Frame);
    button->setName("TestBar" + std::string(caption) + "Button");
    button->setScale(0.5f);
    button->setPosition(kWidth / 2, column_->size().height - kStep * (static_cast<float>(place) - 0.25f));
    addText(*button, caption, "slots_white_black.fnt", {button->size().width / 2, button->size().height / 2},
            0.35f);
    onPressed(*button, std::move(pressed));
    column_->addChild(button);
}

void TestBar::switchState() {
    isOpen_ = !isOpen_;
    column_->stopAllActions();
    const float x = isOpen_ ? size().width - kWidth : size().width;
    column_->runAction(act::easeOut(act::moveTo(0.4f, {x, kFoot}), 10));
}

/*
 * Builds two panels at the right edge, a narrow tab and a column of buttons, of which one is out
 * at a time. The arrow on each calls switchState to bring in the other. The column's buttons send
 * LOCAL_TEST_SPIN with a code, except the last, which enters the layout editor.
 */
#include "lobby/TestBar.h"

#include "common/editor/DebugWindow.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"

using namespace engine;

namespace {

struct Spin {
    const char *button, *caption;
};
// The code of a kind of spin is its place here, from 1.
constexpr Spin kSpins[] = {{"TestBarBonusButton", "BONUS"},       {"TestBarScatterButton", "SCATTER"},
                           {"TestBarWildButton", "Wild"},         {"TestBarBigWinButton", "BigWin"},
                           {"TestBarMegaWinButton", "MegaWin"},   {"TestBarSupperWinButton", "SupperWin"},
                           {"TestBarFreeSpinButton", "FreeSpin"}, {"TestBarExtraOneButton", "ExtraOne"},
                           {"TestBarExtraTwoButton", "ExtraTwo"}, {"TestBarExtraThreeButton", "ExtraThree"}};
// The first button is at 0.95 and each next one 0.075 lower. The ten spins end at 0.275, LAYOUT
// takes place 10 at 0.2, and the arrow back is at 0.05, so two more would run into it.
constexpr float kHighest = 0.95f, kStep = 0.075f;  // of the column's height
constexpr float kFoot = 146;                       // as the rank bar at the other edge
constexpr float kTab = 103, kColumn = 191;         // widths

void put(Node& panel, Button& button, const char* name, Vec2 place) {
    button.setName(name);
    panel.addChild(&button, 5);
    button.setNormalizedPosition(place);
}

void addArrow(Node& panel, const char* name, Vec2 place, bool flipped, std::function<void()> pressed) {
    Button* arrow = Button::create("game_btn_more_back1.png", {}, {}, PictureSource::Frame);
    arrow->setFlipX(flipped);
    onPressed(*arrow, std::move(pressed), "sound/popup_all.mp3");
    put(panel, *arrow, name, place);
}

void addCaption(Node& column, const char* name, const char* caption, size_t place,
                std::function<void()> pressed) {
    Button* button = Button::create("game_btn_normalbutton_up.png", "game_btn_normalbutton_down.png", {},
                                    PictureSource::Frame);
    button->setScale(0.4f);
    addText(*button, caption, "slots_white_black.fnt", {button->size().width / 2, button->size().height / 2},
            0.2f);
    onPressed(*button, std::move(pressed));
    put(column, *button, name, {0.5f, kHighest - kStep * static_cast<float>(place)});
}

}  // namespace

bool TestBar::initUI() {
    const auto addPanel = [this](const char* picture, float x) {
        ImageView* panel = addView(*this, picture, {x, kFoot}, 5);
        // With the lower left corner as anchor, x is the panel's left edge: width - kTab shows the
        // tab, and plain width leaves the column just outside.
        panel->setAnchor({0, 0});
        return panel;
    };
    tab_ = addPanel("game_scene_normal_rank_bg.png", size().width - kTab);
    tab_->setFlipX(true);
    column_ = addPanel("game_scene_normal_test_bg.png", size().width);
    column_->setOpacity(0);
    column_->setVisible(false);
    addArrow(*tab_, "TestFirstBarShowSecondBarButton", {0.5f, 0.2f}, false, [this] { switchState(true); });
    addArrow(*column_, "TestSecondBarShowFirstBarButton", {0.5f, 0.05f}, true,
             [this] { switchState(false); });
    addButtons();
    return true;
}

void TestBar::addButtons() {
    // The code is the index plus one, so BONUS sends 1 and BigWin, at index 3, sends 4. A new kind
    // in the middle of the table would shift the codes after it.
    for (size_t i = 0; i < std::size(kSpins); ++i)
        addCaption(*column_, kSpins[i].button, kSpins[i].caption, i, [this, code = static_cast<int>(i) + 1] {
            sendMessage(Common::LOCAL_TEST_SPIN, "", 0, std::make_shared<int>(code));
        });
    addCaption(*column_, "TestBarLayoutButton", "LAYOUT", std::size(kSpins),
               Common::DebugManager::enterUIDebug);
}

void TestBar::switchState(bool opens) {
    // Without this a second press during the slide would start the same movement again.
    if (opens == isOpen_) return;
    isOpen_ = opens;
    constexpr float kWait = 0.2f;  // the other one goes first
    // On opening, the tab leaves at once and the column follows after 0.2 seconds; on closing, the
    // column leaves first and the tab waits.
    slideBar(*tab_, {size().width - (opens ? 0 : kTab), kFoot}, !opens, opens ? 0 : kWait);
    slideBar(*column_, {size().width - (opens ? kColumn : 0), kFoot}, opens, opens ? kWait : 0);
}

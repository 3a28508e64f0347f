/*
 * Shows a panel of friends with a tick each and hands the ticked ids to FacebookEventHandler, to
 * invite them or to send them gifts. The state that the methods share is rows_: readFriends fills
 * it from the data pool, fillList gives each row its widgets, and the search and the tick buttons
 * change its flags and then have the widgets redrawn. After readFriends has replaced the rows,
 * fillList must run, since new rows have no widgets until then. A row that the search hides loses
 * its tick, so act can take the ticks as they are.
 */
#include "social/FacebookFriendInviteDialog.h"

#include <regex.h>

#include "common/CommonHelper.h"
#include "common/DataPool.h"
#include "common/ResourceCache.h"
#include "net/FacebookEventHandler.h"
#include "net/SocialRecords.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Notices.h"
#include "presentation/Pictures.h"
#include "presentation/ShareButton.h"
#include "social/UIFriendItem.h"

using namespace engine;
using namespace Common;

namespace {

constexpr UIFriendItem::Look kPlain{"game_invitefriends_board.png",
                                    "single/game_invitefriends_board_headframe.png"};
constexpr UIFriendItem::Look kTicked{"game_invitefriends_select_board.png",
                                     "single/game_invitefriends_select_board_headframe.png"};
constexpr size_t kLongestName = 16;  // bytes
constexpr const char* kInvite = "game_invitefriends_invite_btn.png";
constexpr Vec2 kMiddle{0.5f, 0.5f};
constexpr float kTopBar = 140, kFootBar = 130, kEdge = 25;  // the panel's bars, and what lies around them
constexpr float kSearchIcon = 106;                          // with its margin

void setFace(Button& button, const char* face) { button.setPictures(face, face, {}, PictureSource::Frame); }

Button* addButton(Node& parent, const char* face, const std::string& name, Vec2 place,
                  std::function<void()> action) {
    Button* button = Button::create(face, face, {}, PictureSource::Frame);
    button->setName(name);
    button->setPosition(place);
    onPressed(*button, std::move(action));
    parent.addChild(button, 3);
    return button;
}

}  // namespace

// The data comes first, so that without a friends list the window fails before it has built
// anything. fillList has to follow the three add methods, because it uses list_, selectAll_ and
// action_, which are null until those have run.
bool FacebookFriendInviteDialog::initUI() {
    if (!readFriends()) return false;
    swallowTouches(*this);
    dim(*this, 90);
    ImageView* panel = ImageView::create(SpriteFactory::GenResName("single/game_invitefriends_bg.png"));
    panel->setPosition(size().width / 2, size().height / 2);
    addChild(panel);
    addTopBar(*panel);
    addActionButton(*panel);
    addList(*panel);
    fillList();
    popIn(*panel);
    return true;
}

// A gift changes who may get the next one.
bool FacebookFriendInviteDialog::initMsg() {
    regMessage(LOCAL_GIFT_SEND_SUCCESS, [this](const Telegram&) {
        // The pool still has the friends as they were before the gift, hence the wait before
        // reading. The callback holds a Ptr to the window and not a bare this, as the player may
        // close it meanwhile.
        waitFor(LOCAL_UPDATE_FRIENDS_INFO_LIST_GET_SKD_DATA_BEGIN,
                [self = Ptr<FacebookFriendInviteDialog>(this)] {
                    self->readFriends();
                    self->fillList();
                });
    });
    return true;
}

// The rows are gathered in a local list and moved over at the end, so a missing record returns
// false and leaves rows_ as it was. For gifts, friends who aren't giftable are left out. An empty
// list counts as success; fillList shows a picture for it.
bool FacebookFriendInviteDialog::readFriends() {
    constexpr const char* kCaller = "FacebookFriendDialog::create";
    std::vector<Row> rows;
    if (isForGifts()) {
        const auto* list = peek<ST_FriendsInfoList>(kCaller);
        if (!list) return false;
        for (const ST_FriendsInfo& one : list->friends)
            if (one.isgiftable) rows.push_back({one.facebook_user_id, one.name, one.icon});
    } else {
        const auto* list = peek<ST_InviteFriendsList>(kCaller);
        if (!list) return false;
        for (const ST_InviteFriendInfo& one : list->friends)
            rows.push_back({one.id, one.name, one.icon});
    }
    rows_ = std::move(rows);
    return true;
}

void FacebookFriendInviteDialog::addTopBar(ImageView& panel) {
    const Size size = panel.size();
    ImageView* bar = addView(panel, "game_invitefriends_browntop.png",
                             {size.width / 2, size.height - kEdge - kTopBar / 2}, 200);
    ImageView* box = addView(*bar, "game_invitefriends_search_bg.png", {60, kTopBar / 2});
    box->setAnchor({0, 0.5f});
    const float width = box->size().width, height = box->size().height;
    addPicture(*box, "game_invitefriends_search_icon.png", {40, height / 2}, {0, 0.5f});
    TextField* field = TextField::create("Search Friends", "fonts/arial.ttf", 70);
    field->setName("PickerSearch");
    field->setSize({width - 2 * kSearchIcon, height * 3 / 4});
    field->setRoom(width - 2 * kSearchIcon);
    field->setPosition(width / 2, height / 2);
    field->onChange([this](TextField* changed) { searchFriend(changed->text()); });
    box->addChild(field, 1);
    addButton(*box, "game_invitefriends_search_close.png", "PickerSearchClear",
              {width - kSearchIcon + 22, height / 2}, [this, field] {
                  // Read before setText empties the field. With no search to undo, searchFriend is
                  // left out, because it would go through tickAll and overwrite the ticks set by
                  // hand.
                  const bool wasSearching = !field->text().empty();
                  field->setText("");
                  field->focus();
                  if (wasSearching) searchFriend("");
              });

    selectAll_ = addButton(*bar, "game_invitefriends_select_all_btn2.png", "PickerSelectAll", {}, [this] {
        const bool isOn = !areAllTicked_;
        tickAll(isOn);
        // With no row shown, showTicks counts everyone as ticked: a press while the button is on
        // gives isOn false, tickAll still leaves areAllTicked_ true, and this call sets it to
        // false.
        turnSelectAll(isOn);  // also while the search shows nobody
    });
    selectAll_->setAnchor({0, 0.5f});
    selectAll_->setPosition(60 + width, kTopBar / 2);
    Button* close = addButton(*bar, "game_btn_close1_up.png", "PickerClose", {bar->size().width, kTopBar},
                              [this] { removeFromParent(); });
    close->setPictures("game_btn_close1_up.png", "game_btn_close1_down.png", {}, PictureSource::Frame);
}

void FacebookFriendInviteDialog::addActionButton(ImageView& panel) {
    const Vec2 place{panel.size().width / 2, kEdge + kFootBar / 2};
    addPicture(panel, "game_invitefriends_brownbelow.png", place, {0.5f, 0.5f}, 2);
    action_ = addButton(panel, isForGifts() ? "game_friends_sentgift.png" : kInvite, "PickerAction", place,
                        [this] { act(); });
}

void FacebookFriendInviteDialog::addList(ImageView& panel) {
    list_ = ScrollView::create();
    list_->setSize({panel.size().width - 40, panel.size().height - kTopBar - kFootBar - 40});
    // Halfway between the two bars: on a panel 900 high the lower one ends at 155 and the upper
    // one begins at 735, and (900 - 140 + 130) / 2 is 445.
    list_->setPosition(panel.size().width / 2, (panel.size().height - kTopBar + kFootBar) / 2);
    list_->setBarColor({0, 191, 255, 255});
    panel.addChild(list_, 1);
}

void FacebookFriendInviteDialog::fillList() {
    list_->inner()->removeAllChildren();
    for (size_t i = 0; i < rows_.size(); ++i) {
        Row& row = rows_[i];
        // A name of 16 bytes stays whole; from 17 on it is cut with a limit of 15 and gets three
        // dots.
        const bool isLong = row.name.size() > kLongestName;
        row.item = UIFriendItem::create(kTicked);
        row.item->addPhoto(row.icon, 60, row.item->size().height * 2 / 3);
        row.item->addLine(isLong ? CommonHelper::CutText(row.name, kLongestName - 1) + "..." : row.name, 50,
                          {0.2f, 0.5f}, 450);
        const Size board = row.item->size();
        row.check =
            addButton(*row.item, "game_invitefriends_check_highlight.png", "PickerCheck" + std::to_string(i),
                      {board.width - 50, board.height / 2}, [this, i] {
                          // Goes by index and not by reference, since readFriends replaces the
                          // whole vector. showTicks also sets the select-all button: one unticked
                          // row turns it off, and ticking the last one turns it on again.
                          rows_[i].isTicked = !rows_[i].isTicked;
                          showTicks();
                      });
        list_->inner()->addChild(row.item);
    }
    if (rows_.empty())
        addPicture(*list_->inner(), "game_invitefriends_friendsempty_text.png",
                   {list_->size().width / 2, list_->size().height / 2});
    selectAll_->setEnabled(!rows_.empty());
    action_->setEnabled(!rows_.empty());
    showShownRows();
    showTicks();
}

void FacebookFriendInviteDialog::showShownRows() {
    std::vector<UIFriendItem*> shown;
    for (const Row& row : rows_) {
        row.item->setVisible(row.isShown);
        if (row.isShown) shown.push_back(row.item);
    }
    showInList(*list_, shown, 2);
}

void FacebookFriendInviteDialog::showTicks() {
    bool areAllTicked = true;
    for (const Row& row : rows_) {
        row.item->setLook(row.isTicked ? kTicked : kPlain);
        setFace(*row.check, row.isTicked ? "game_invitefriends_check_highlight.png"
                                         : "game_invitefriends_check_black.png");
        // A hidden row doesn't count against the button: with two shown rows ticked and a third
        // hidden and unticked, the result is still true. No rows at all give true as well.
        areAllTicked &= row.isTicked || !row.isShown;
    }
    turnSelectAll(areAllTicked);
}

void FacebookFriendInviteDialog::turnSelectAll(bool isOn) {
    areAllTicked_ = isOn;
    setFace(*selectAll_,
            isOn ? "game_invitefriends_select_all_btn2.png" : "game_invitefriends_select_all_btn1.png");
}

void FacebookFriendInviteDialog::tickAll(bool isTicked) {
    for (Row& row : rows_)
        row.isTicked = row.isShown && isTicked;
    showTicks();
}

// The text is a basic regular expression; one that isn't complete yet changes nothing.
void FacebookFriendInviteDialog::searchFriend(const std::string& text) {
    regex_t pattern;
    // A text such as "[" doesn't compile, and the return comes before any flag has changed.
    // regfree is due for a pattern that did compile.
    if (regcomp(&pattern, text.c_str(), REG_ICASE | REG_NOSUB | REG_NEWLINE) != 0) return;
    // The pattern may match anywhere in the name and in either case: "an" finds both Joanna and
    // Dan, "^an" finds neither.
    for (Row& row : rows_)
        row.isShown = regexec(&pattern, row.name.c_str(), 0, nullptr, REG_NOTEOL) == 0;
    regfree(&pattern);
    // Has to come after the isShown flags, which tickAll reads. The shown rows take the state of
    // the select-all button, so ticks set one by one don't outlast a search: with one of ten
    // friends unticked the button is off, and the next letter typed unticks the rest.
    tickAll(areAllTicked_);
    showShownRows();
}

std::vector<std::string> FacebookFriendInviteDialog::tickedIds() const {
    std::vector<std::string> ids;
    for (const Row& row : rows_)
        if (row.isTicked) ids.push_back(row.id);
    return ids;
}

void FacebookFriendInviteDialog::act() {
    if (!isForGifts()) {
        // The answer may come after the player has closed the window, and action_ is needed then,
        // so the callback holds a Ptr to the window.
        const auto thank = [self = Ptr<FacebookFriendInviteDialog>(this)] {
            thankForSharing(*self->action_, "game_menu_share_thankyou_small.png", kInvite);
        };
        return FacebookEventHandler::inviteFriends(tickedIds(), thank);
    }
    // The ids are gathered when the warning's action runs, not when it opens.
    addChild(WarningDialog::create(
                 "warningdialog", WARNING_COINS_SENT, [this] { FacebookEventHandler::sendGift(tickedIds()); },
                 true),
             1000);
}

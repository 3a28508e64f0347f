/*
 * Shows the player's past tournaments and the global leaderboard as two pages under tabs. A press
 * on a tab goes to turnTo, which waits for that page's data and then calls show; show replaces
 * content_, the one node that holds the whole page. Both pages take their records from the kept
 * data and build their lists with addList and addRows, so the data has to be there before show
 * runs.
 */
#include "social/TournamentsDialog.h"

#include "common/DataPool.h"
#include "net/FacebookEventHandler.h"
#include "presentation/LoadingLayer.h"
#include "presentation/Modal.h"
#include "presentation/Pictures.h"
#include "presentation/ShareButton.h"
#include "presentation/Sound.h"
#include "social/UIFriendItem.h"

using namespace engine;
using namespace Common;

namespace {

constexpr const char* kWhite = "slots_white_black.fnt";
constexpr Vec2 kLeft{0, 0.5f}, kRight{1, 0.5f};
constexpr const char* kShare = "game_leaderboard_share_btn.png";
constexpr const char* kSharePressed = "game_btn_lerderboard_share.png";
constexpr Size kPage{1545, 816};  // below the tabs
constexpr float kPageFoot = 13;
constexpr UIFriendItem::Look kTournament{"game_history_board.png"};
constexpr UIFriendItem::Look kPlayer{"game_leaderboard_bg.png", "single/game_leaderboard_headframe.png"};

// The order gives the page numbers: kHistory is 0 and the leaderboard 1.
constexpr LobbyPage::Tab kTabs[] = {
    {"HistoryTab", "game_history_on.png", "game_history_off.png"},
    {"LeaderboardTab", "game_leaderboard_on.png", "game_leaderboard_off.png"}};
constexpr size_t kHistory = 0;

// One column of the history table. The member pointer lets a single loop in showHistory write all
// columns, and kind chooses how the text is set.
struct Column {
    float x;  // a share of the row
    std::string ST_SingleHistoryInfo::*text;
    enum { Figure, Amount, Words } kind = Figure;
};
constexpr Column kColumns[] = {{0.06f, &ST_SingleHistoryInfo::tour_start},
                               {0.19f, &ST_SingleHistoryInfo::room_name, Column::Words},
                               {0.37f, &ST_SingleHistoryInfo::tour_name, Column::Words},
                               {0.53f, &ST_SingleHistoryInfo::total_money, Column::Amount},
                               {0.67f, &ST_SingleHistoryInfo::tour_duration},
                               {0.76f, &ST_SingleHistoryInfo::final_rank_people},
                               {0.84f, &ST_SingleHistoryInfo::place},
                               {0.95f, &ST_SingleHistoryInfo::reward, Column::Amount}};

constexpr float kWordsRoom = 0.15f;  // of the row

// Amounts come with six decimals.
std::string withCents(const std::string& amount) {
    // Cuts the last four characters and doesn't round: "1500.000000" becomes "1500.00". Shorter
    // texts pass unchanged, since size() - 4 would wrap around for them.
    return amount.size() < 4 ? amount : amount.substr(0, amount.size() - 4);
}

}  // namespace

bool TournamentsDialog::initUI() {
    LobbyPage::initUI();
    addTabs(kTabs, 5, [this](size_t page) { turnTo(page); });
    // Goes past turnTo, with neither its sound nor its request, so whoever opens the dialog has to
    // have fetched the history, as RankResultDialog does.
    show(kHistory);
    return true;
}

bool TournamentsDialog::initMsg() {
    regMessage(LOCAL_FB_SHARE_SUCCESS, [this](const Telegram&) {
        // The button exists just while the leaderboard is shown and goes with its page, so it is
        // looked up when the message comes and no pointer to it is kept.
        if (auto* button = findByName<Button>("LeaderboardShare"))
            thankForSharing(*button, "game_menu_share_thankyou_small.png", kShare, kSharePressed);
    });
    return LobbyPage::initMsg();
}

// The old page stays until the answer for the new one is in.
void TournamentsDialog::turnTo(size_t page) {
    playSound("sound/gift_change.mp3");
    waitFor(page == kHistory ? LOCAL_GET_TOUR_HISTORY : LOCAL_GET_GLOBAL_RANK, [this, page] { show(page); });
}

void TournamentsDialog::show(size_t page) {
    lightTab(page);
    // Removing the one node takes the whole old page with it. content_ must point to the new node
    // before the page is built, because the methods below add to it.
    if (content_) content_->removeFromParent();
    content_ = Node::create();
    content_->setPosition((size().width - kPage.width) / 2, kPageFoot);
    addChild(content_, 2);
    page == kHistory ? showHistory() : showLeaderboard();
}

void TournamentsDialog::showHistory() {
    const float middle = kPage.width / 2;
    Sprite* head = addPicture(*content_, "game_history_menu.png", {middle, kPage.height}, {0.5f, 1});
    Sprite* girl = addPicture(*content_, "game_history_girl1.png", {middle, 0}, {0.5f, 0});
    // The heights of both pictures set the size of the list, so without them there is none.
    if (!head || !girl) return;
    const auto history = kept<ST_MyHistoryList>().tournaments;
    const float headFoot = kPage.height - head->size().height;
    // The list hangs from the foot of the head and ends above the girl's lower part. With a head
    // of 100 and a girl of 300 its top is at 716 and its height 716 - 450 + 50 = 316.
    ScrollView* list = addList(headFoot, headFoot - girl->size().height * 1.5f + 50, {106, 90, 205, 255});
    addRows(*list, kTournament, history.size(), [&](size_t index, UIFriendItem& row) {
        for (const Column& column : kColumns) {
            const std::string& text = history[index].*column.text;
            const float width = row.size().width, height = row.size().height;
            const Vec2 place{column.x * width, height / 2};
            // Names may be long and are held to 0.15 of the row; figures and amounts are sized by
            // the row's height.
            if (column.kind == Column::Words)
                addWords(row, text, 0.35f * height, place, kWordsRoom * width, {0.5f, 0.5f});
            else
                addHighText(row, column.kind == Column::Amount ? withCents(text) : text, "slots_white.fnt",
                            place, 0.4f * height);
        }
    });
    if (history.empty())
        addText(*content_, "Play in a tournament to see it here", kWhite, {middle, 450}, 0.35f);
}

void TournamentsDialog::showLeaderboard() {
    Sprite* board = addPicture(*content_, "game_leaderboard_yourplaceboard.png",
                               {kPage.width / 2, kPage.height}, {0.5f, 1});
    if (!board) return;
    const auto ranking = kept<ST_GlobalRankList>();
    addOwnPlace(*board, ranking.self);
    const float boardFoot = kPage.height - board->size().height;
    // Leaves 70 units free at the foot of the page.
    ScrollView* list = addList(boardFoot, boardFoot - 70, {138, 43, 226, 255});
    addRows(*list, kPlayer, ranking.top.size(), [&](size_t index, UIFriendItem& row) {
        const auto& player = ranking.top[index];
        const Size size = row.size();
        // The place comes from the order of the list, so the records have to arrive sorted with
        // the best first. The first three get a picture, such as "game_leaderboard_no1.png", the
        // others a number.
        const std::string place = std::to_string(index + 1);
        const Vec2 placeAt{0.06f * size.width, size.height / 2};
        if (index < 3) {
            addPicture(row, "game_leaderboard_no" + place + ".png", placeAt);
        } else {
            addHighText(row, place, kWhite, placeAt, 0.3f * size.height);
        }
        row.addPhoto(player.icon, 0.16f * size.width, size.height * 2 / 3, player.guest_icon_id);
        row.addLine(player.user_name, 50, {0.21f, 0.5f}, 900);
        addHighText(row, "Level " + player.user_level, kWhite, {0.9f * size.width, size.height / 2},
                    0.3f * size.height);
    });
}

void TournamentsDialog::addOwnPlace(Node& board, const ST_RankPlayerInfo& own) {
    const float width = board.size().width, height = board.size().height, middle = height / 2 - 10;
    addPicture(board, "game_leaderboard_yourplace_text.png", {0.06f * width, 0.6f * height - 5});
    addHighText(board, own.rankvalue, kWhite, {0.06f * width, 0.25f * height}, height / 3);
    addPortrait(board, {own.icon, own.guest_icon_id, "single/game_leaderboard_headframe_player.png"},
                {0.16f * width, middle}, 0.8f * height - 20);
    const Sprite* star = addPicture(board, "game_leaderboard_star.png", {0.6f * width, height / 2}, kRight);
    // The name may run up to 20 units before the star. On a board 1500 wide with a star of 60,
    // that is 900 - 60 - 20 = 820; starting at 315, the name has 505. A missing star counts as 0.
    const float nameEnd = 0.6f * width - (star ? star->size().width : 0) - 20;
    addWords(board, own.user_name, 70, {0.21f * width, middle}, nameEnd - 0.21f * width);
    addHighText(board, "Level " + own.user_level, kWhite, {0.6f * width + 20, middle}, height / 3, kLeft);

    Button* share = Button::create(kShare, kSharePressed, {}, PictureSource::Frame);
    share->setName("LeaderboardShare");
    share->setPosition(0.98f * width - share->size().width / 2, middle);
    // Without a Facebook login when the page is built, the button is there but can't be pressed.
    share->setEnabled(sdkbox::PluginFacebook::isLoggedIn());
    onPressed(*share, [] { FacebookEventHandler::shareMsg(FB_SHARE_TOURNAMENTS); });
    board.addChild(share, 1);
}

// A list that scrolls, below that height of the page.
ScrollView* TournamentsDialog::addList(float top, float height, Color4 barColor) {
    auto* list = ScrollView::create();
    list->setSize({kPage.width, height});
    list->setBarColor(barColor);
    // Anchored at its upper edge, so top is where the list begins and height reaches down from
    // there.
    list->setAnchor({0.5f, 1});
    list->setPosition(kPage.width / 2, top);
    content_->addChild(list);
    return list;
}

// Makes count rows and has fill write each one. fill runs before this returns, so callers may
// capture their locals by reference. A count of 0 leaves an empty list.
void TournamentsDialog::addRows(ScrollView& list, const UIFriendItem::Look& look, size_t count,
                                const std::function<void(size_t, UIFriendItem&)>& fill) {
    std::vector<UIFriendItem*> rows;
    for (size_t i = 0; i < count; ++i) {
        rows.push_back(UIFriendItem::create(look));
        list.inner()->addChild(rows.back());
        fill(i, *rows.back());
    }
    // Called once all rows are made and filled, with the rows in the order of their index.
    showInList(list, rows);
}

#include "social/TournamentsDialog.h"

#include <algorithm>

#include "common/CommonHelper.h"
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
constexpr Vec2 kMiddle{0.5f, 0.5f}, kLeft{0, 0.5f}, kRight{1, 0.5f};
constexpr const char* kShare = "game_leaderboard_share_btn.png";
constexpr float kWidth = 1500;
constexpr Size kList{kWidth, 560};
constexpr float kListFoot = 140;
constexpr float kHeadY = 760;  // what stands over the list

struct TabRow {
    const char *on, *off;
    int request;
};
constexpr TabRow kTabs[] = {{"game_history_on.png", "game_history_off.png", LOCAL_GET_TOUR_HISTORY},
                            {"game_leaderboard_on.png", "game_leaderboard_off.png", LOCAL_GET_GLOBAL_RANK}};

struct Column {
    float x;  // a share of the row
    std::string ST_SingleHistoryInfo::*text;
    bool isAmount = false;
};
constexpr Column kColumns[] = {
    {0.06f, &ST_SingleHistoryInfo::tour_start},    {0.19f, &ST_SingleHistoryInfo::room_name},
    {0.37f, &ST_SingleHistoryInfo::tour_name},     {0.53f, &ST_SingleHistoryInfo::total_money, true},
    {0.67f, &ST_SingleHistoryInfo::tour_duration}, {0.76f, &ST_SingleHistoryInfo::final_rank_people},
    {0.845f, &ST_SingleHistoryInfo::place},        {0.94f, &ST_SingleHistoryInfo::reward, true}};

void addName(Node& row, const std::string& text, float fontSize, Vec2 place) {
    Label* name = Label::create(text, "fonts/arial.ttf", fontSize);
    name->setAnchor(kLeft);
    name->setPosition(place);
    row.addChild(name, 1);
}

}  // namespace

bool TournamentsDialog::initUI() {
    LobbyPage::initUI();
    addTab(Page::History, size().width / 2 - 270);
    addTab(Page::Leaderboard, size().width / 2 + 270);
    show(Page::History);
    return true;
}

bool TournamentsDialog::initMsg() {
    regMessage(LOCAL_FB_SHARE_SUCCESS, [this](const Telegram&) {
        if (auto* button = findByName<Button>("LeaderboardShare"))
            thankForSharing(*button, "game_menu_share_thankyou_small.png", kShare);
    });
    return LobbyPage::initMsg();
}

void TournamentsDialog::addTab(Page page, float x) {
    const auto index = static_cast<size_t>(page);
    tabs_[index] = ImageView::create(kTabs[index].off, PictureSource::Frame);
    tabs_[index]->setName(page == Page::History ? "HistoryTab" : "LeaderboardTab");
    tabs_[index]->setPosition(x, 900);
    onPressed(*tabs_[index], [this, page] {
        if (page != page_) turnTo(page);
    });
    addChild(tabs_[index], 3);
}

void TournamentsDialog::turnTo(Page page) {
    playSound("sound/gift_change.mp3");
    waitFor(kTabs[static_cast<size_t>(page)].request, [this, page] { show(page); });
}

void TournamentsDialog::show(Page page) {
    page_ = page;
    for (size_t i = 0; i < 2; ++i)
        tabs_[i]->setPicture(i == static_cast<size_t>(page) ? kTabs[i].on : kTabs[i].off,
                             PictureSource::Frame);
    if (content_) content_->removeFromParent();
    content_ = Node::create();
    content_->setPosition((size().width - kWidth) / 2, 0);
    addChild(content_, 2);
    page == Page::History ? showHistory() : showLeaderboard();
}

void TournamentsDialog::showHistory() {
    addPicture(*content_, "game_history_menu.png", {kWidth / 2, kHeadY + 10});
    addPicture(*content_, "game_history_girl1.png", {kWidth / 2, kListFoot - 70});
    const auto history = readOr<ST_MyHistoryList>("NetPool/MyHistoryList", {}).tournaments;
    addRows(76, history.size(), [&](size_t index, Node& row) {
        addPicture(row, "game_history_board.png", {kWidth / 2, 0});
        for (const Column& column : kColumns) {
            const std::string& text = history[index].*column.text;
            const std::string shown =
                column.isAmount ? CommonHelper::FormatWithCommas(CommonHelper::String2Double(text), 0) : text;
            addText(row, shown, kWhite, {column.x * kWidth, 0}, 0.19f);
        }
    });
    if (history.empty())
        addText(*content_, "Play in a tournament to see it here", kWhite, {kWidth / 2, 450}, 0.35f);
}

void TournamentsDialog::showLeaderboard() {
    Sprite* board = addPicture(*content_, "game_leaderboard_yourplaceboard.png", {kWidth / 2, kHeadY});
    const auto ranking = readOr<ST_GlobalRankList>("NetPool/GlobalRankList", {});
    if (board) addOwnPlace(*board, ranking.self);
    addRows(110, ranking.top.size(), [&](size_t index, Node& row) {
        const auto& player = ranking.top[index];
        addPicture(row, "game_leaderboard_bg.png", {kWidth / 2, 0});
        const std::string place = std::to_string(index + 1);
        if (index < 3) {
            addPicture(row, "game_leaderboard_no" + place + ".png", {0.06f * kWidth, 0});
        } else {
            addText(row, place, kWhite, {0.06f * kWidth, 0}, 0.35f);
        }
        addPortrait(row, {player.icon, player.guest_icon_id, "single/game_leaderboard_headframe.png"},
                    {0.16f * kWidth, 0}, 76);
        addName(row, player.user_name, 44, {0.21f * kWidth, 0});
        addText(row, "Level " + player.user_level, kWhite, {0.9f * kWidth, 0}, 0.3f);
    });
}

void TournamentsDialog::addOwnPlace(Node& board, const ST_RankPlayerInfo& own) {
    const float middle = board.size().height / 2;
    addPicture(board, "game_leaderboard_yourplace_text.png", {0.07f * kWidth, middle + 30});
    addText(board, own.rankvalue, kWhite, {0.07f * kWidth, middle - 18}, 0.36f);
    addPortrait(board, {own.icon, own.guest_icon_id, "single/game_leaderboard_headframe_player.png"},
                {0.16f * kWidth, middle}, 100);
    addName(board, own.user_name, 56, {0.21f * kWidth, middle});
    Sprite* star = addPicture(board, "game_leaderboard_star.png", {0.6f * kWidth, middle}, kRight);
    if (star) addText(board, "Level " + own.user_level, kWhite, {0.61f * kWidth, middle}, 0.36f, kLeft);

    Button* share = Button::create(kShare, kShare, {}, PictureSource::Frame);
    share->setName("LeaderboardShare");
    share->setPosition(0.98f * kWidth - share->size().width / 2, middle);
    share->setEnabled(sdkbox::PluginFacebook::isLoggedIn());
    onPressed(*share, [] { FacebookEventHandler::shareMsg(FB_SHARE_TOURNAMENTS); });
    board.addChild(share, 1);
}

// Rows from the top down, in a list that scrolls.
void TournamentsDialog::addRows(float height, size_t count, const std::function<void(size_t, Node&)>& fill) {
    const float step = height * 7 / 6;
    auto* list = ScrollView::create();
    list->setSize(kList);
    const float inner = std::max(kList.height, step * static_cast<float>(count));
    list->setInnerSize({kWidth, inner});
    list->setPosition(0, kListFoot);
    list->setAnchor({0, 0});
    content_->addChild(list);
    for (size_t i = 0; i < count; ++i) {
        Node* row = Node::create();
        row->setPosition(0, inner - step * (static_cast<float>(i) + 0.5f));
        list->inner()->addChild(row);
        fill(i, *row);
    }
}

void TournamentsDialog::close() {
    sendMessage(LOCAL_UI_ACTIVATE_ON, "", 0, std::make_shared<int>(1));
    removeFromParent();
}

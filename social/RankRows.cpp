// What the rank bar writes on its panels.
#include <algorithm>
#include <cmath>

#include "common/CommonHelper.h"
#include "common/UIManger.h"
#include "engine/Actions.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Pictures.h"
#include "social/RankBar.h"

using namespace engine;
using namespace Common;

namespace {

constexpr const char* kYellow = "slots_yellow.fnt";
constexpr const char* kWhite = "slots_white.fnt";
constexpr const char* kBrown = "slots_brown.fnt";
constexpr Vec2 kMiddle{0.5f, 0.5f}, kLeft{0, 0.5f}, kRight{1, 0.5f};
constexpr float kBandHeight = 39;
// Longer names are cut to this and get two dots.
constexpr size_t kLongestName = 20;  // bytes
constexpr float kNameRoom = 370;
constexpr float kFigureRoom = 74;  // between a neighbour's photo and the edge of the panel
constexpr float kPoolRoom = 102;   // between the medal and the K
constexpr float kTopPhoto = 0.9f;  // how large the best players' photos and medals are

// An index past the end gives a default row, so the callers can draw three places however short
// the list is.
template <class Row>
Row rowAt(const std::vector<Row>& rows, size_t index) {
    return index < rows.size() ? rows[index] : Row();
}

// The unit isn't written, since the K is a picture in the layout: 1250000 is handed on as 1250.
std::string thousands(double value) { return CommonHelper::ClipFloatString(std::to_string(value / 1000), 0); }

std::string shortened(const std::string& name) {
    return name.size() <= kLongestName ? name : CommonHelper::CutText(name, kLongestName) + "..";
}

// Row may be a neighbour or a top player; it needs icon and guest_icon_id. An id of 3 names
// "game_guestphoto_3_small.png" as the guest's face.
template <class Row>
void addPhoto(Node& parent, const Row& row, Vec2 place, float scale) {
    Node* photo =
        roundPhoto(row.icon, 52, "game_guestphoto_" + std::to_string(row.guest_icon_id) + "_small.png");
    photo->setPosition(place);
    photo->setScale(scale);
    parent.addChild(photo);
}

// A new row takes the place of the old one of that name.
Node& freshRow(Node& parent, const std::string& name, Vec2 place, int z) {
    parent.removeChildByName(name);
    Node* row = Node::create();
    row->setCascade(true);
    row->setPosition(place);
    parent.addChild(row, z, name);
    return *row;
}

}  // namespace

void RankBar::showTotals() {
    auto* pool = widget<BitmapText>("CoinPoolText");
    pool->setText(thousands(room_.total_money));
    // Fitted after the text is set, because the width depends on the digits.
    fitWidth(*pool, 0.175f, kPoolRoom);
    // Counts above 1000 are cut down to whole thousands: 1000 stays "1000", while 1999 becomes
    // "1K".
    const int players = room_.cur_people_amount;
    widget<BitmapText>("PlayerNumText")
        ->setText(players > 1000 ? std::to_string(players / 1000) + "K" : std::to_string(players));
}

// The gauge is as full as there are prizes for the players, and stays as it is when there is neither a
// tournament nor a prize. The mark stands where the player does: the first at the gauge's upper end, the last
// at its foot.
void RankBar::showPlace(bool tellsChange) {
    const int players = room_.cur_people_amount, prizes = room_.max_win_rank_count;
    // With 20 prizes for 80 players the gauge stands at 25. The float factor comes first, so the
    // division isn't done in whole numbers.
    if (room_.is_start || prizes > 0)
        widget<LoadingBar>("RankProcessBar")->setPercent(players > 0 ? 100.0f * prizes / players : 0);
    // Also keeps the division below from a zero; the mark then stays where it was.
    if (players <= 0) return;
    for (const auto& row : ranking_.nearPlayer) {
        if (!row.isMe || !row.rank_in) continue;
        if (tellsChange) {
            // The tip compares with lastRank_, so it has to come before the new rank is stored.
            // Calls without tellsChange leave lastRank_ alone, and so the first ranking that
            // arrives sets it without showing a tip.
            rankChangeTip(row.rankvalue);
            lastRank_ = row.rankvalue;
        }
        // Among 10 players the first gets (10 - 1 + 1) / 10 = 1 and the last 0.1. The clamp
        // catches a rank that doesn't fit the player count, as the two come from different
        // records.
        const float height = static_cast<float>(players - row.rankvalue + 1) / static_cast<float>(players);
        // The gauge is turned by -90 degrees, so its x runs upwards on the screen and takes the
        // height.
        widget("RankPos")->setNormalizedPosition({std::clamp(height, 0.0f, 1.0f), 1});
    }
}

// Draws three rows from the top down, at y 475, 335 and 195, replacing those of the last ranking.
void RankBar::createNeighberRankItem() {
    Node& panel = *widget("RankBarSecondLevelBarBg");
    for (size_t i = 0; i < 3; ++i) {
        auto player = rowAt(ranking_.nearPlayer, i);
        if (player.isNull) player.icon.clear();  // at an empty place stands a guest's face
        Node& row =
            freshRow(panel, "NearPlayer" + std::to_string(i), {0, 475 - 140 * static_cast<float>(i)}, 8);
        // A real player who has no rank yet gets a picture in place of photo, rank and points.
        if (!player.isNull && !player.rank_in) {
            addPicture(row, "game_scene_normal_rank_wintorank_text.png", {90, 60});
            continue;
        }
        const auto write = [&](int figure, const char* font, float y, float scale) {
            // An empty place shows 0 for both rank and points.
            const std::string text = std::to_string(player.isNull ? 0 : figure);
            fitWidth(*addText(row, text, font, {150, y}, scale), kFigureRoom);
        };
        addPhoto(row, player, {60, 60}, 1);
        write(player.rankvalue, player.isMe ? kYellow : kWhite, 85, 0.2f);
        addPicture(row, "game_scene_normal_rank_statisticmore_points_text.png", {145, 55});
        write(player.pts, kBrown, 25, 0.1f);
    }
}

void RankBar::createTopPlayerRankItem() {
    Node& panel = *widget("RankBarThirdLevelBar");
    for (size_t i = 0; i < 3; ++i) {
        const auto player = rowAt(ranking_.topPlayer, i);
        Node& row =
            freshRow(panel, "TopPlayer" + std::to_string(i), {10, 575 - 120 * static_cast<float>(i)}, 1);
        addPicture(row, "game_scene_normal_rank_statisticmore2_rankbar.png", {}, {0, 0});
        addPhoto(row, player, {55, 55}, kTopPhoto);
        // There are medals for the places 1 to 3; other values, as in a row without a player, get
        // none.
        if (player.rankvalue >= 1 && player.rankvalue <= 3) {
            const std::string place = std::to_string(player.rankvalue);
            Sprite* medal = addPicture(row, "game_scene_normal_rank_statisticmore2_rank" + place + ".png",
                                       {55, 55}, kMiddle, 2);
            // The medal lies over the photo at the same point, so it takes the same scale.
            if (medal) medal->setScale(kTopPhoto);
        }
        addWords(row, shortened(player.user_name), 27, {125, 75}, kNameRoom);
        addPicture(row, "game_scene_normal_rank_statisticmore_pts_text.png", {145, 35});
        addText(row, std::to_string(player.pts), kWhite, {165, 35}, 0.1f, kLeft);
    }

    // The old list and its head go before the check for an empty one, or the prizes of the last
    // ranking would stay on the panel.
    panel.removeChildByName("Prizes");
    panel.removeChildByName("PrizesHead");
    if (ranking_.rankPrizeInfo.empty()) return;
    const float width = panel.size().width;
    auto* prizes = ScrollView::create();
    prizes->setBarVisible(false);
    prizes->setSize({width, 234});
    // The inside is never lower than the window on it, which holds 234 / 39 = 6 bands. Eight bands
    // make it 312 high and it scrolls.
    const float height = std::max(234.0f, kBandHeight * static_cast<float>(ranking_.rankPrizeInfo.size()));
    prizes->setInnerSize({width, height});
    prizes->setAnchor({0, 1});
    prizes->setPosition(0, 273);
    panel.addChild(prizes, 2, "Prizes");
    constexpr float kFromLeft = 30, kFromRight = 20;
    // Bands are placed by their middle, from the top down: with a height of 234 the first is at
    // 214.5, the next at 175.5.
    float y = height - kBandHeight / 2;
    bool isDark = false;  // every second band
    for (const auto& band : ranking_.rankPrizeInfo) {
        if (isDark)
            addPicture(*prizes->inner(), "game_scene_normal_rank_statisticmore2_blackbar.png",
                       {width / 2, y});
        isDark = !isDark;
        addText(*prizes->inner(), band.rank_range, kWhite, {kFromLeft, y}, 0.15f, kLeft);
        addText(*prizes->inner(), CommonHelper::WholeDigitsText(band.coins), kYellow, {width - kFromRight, y},
                0.15f, kRight);
        y -= kBandHeight;
    }
    // Its foot is at 273, where the list has its top, so it sits right above the prizes.
    Sprite* head =
        addPicture(panel, "game_scene_normal_rank_statisticmore2_blackbar.png", {0, 273}, {0, 0}, 1);
    if (!head) return;
    // The name by which the next call finds and removes it.
    head->setName("PrizesHead");
    addText(*head, "PRIZES:", kYellow, {kFromLeft, kBandHeight / 2}, 0.1375f, kLeft);
}

// Clears the old tip and its animation first, even when no new one follows. The smaller rank is
// the better: from 5 to 3 reads "Ranking up 2", from 3 to 5 "Ranking down 2".
void RankBar::rankChangeTip(int rank) {
    removeChildByName("RankChange");
    UISpriteFrameAnimationMgr::getInstance().eraseAnimate("RankChangeAni");
    if (lastRank_ == 0 || rank == lastRank_) return;
    const bool rises = rank < lastRank_;
    Sprite* tip = addPicture(
        *this, rises ? "game_scene_normal_rank_rankingup.png" : "game_scene_normal_rank_rankingdown.png",
        {500, kFoot}, {0.5f, 1}, 4);
    if (!tip) return;
    tip->setName("RankChange");
    const Size size = tip->size();
    UISpriteFrameAnimationMgr::getInstance().create(
        tip, {.format = rises ? "rankingup_%d.png" : "rankingdown_%d.png",
              .end = 6,
              .name = "RankChangeAni",
              .forever = true,
              .position = {size.width / 2, size.height / 2},
              .z = 1});
    const float x = size.width / 2 - 25;
    addText(*tip, std::to_string(rank), kYellow, {x, 0.4f * size.height}, 0.5f, kMiddle, 2);
    addText(*tip, (rises ? "Ranking up " : "Ranking down ") + std::to_string(std::abs(rank - lastRank_)),
            kWhite, {x, 0.7f * size.height}, 0.2f, kMiddle, 2);
    // The tip starts with its upper edge at kFoot, rises by 225, stands for 5 seconds, sinks back
    // and removes itself, 7 seconds in all.
    tip->runAction(act::sequence({act::easeOut(act::moveBy(1, {0, 225}), 10), act::delay(5),
                                  act::easeOut(act::moveBy(1, {0, -225}), 10), act::removeSelf()}));
}

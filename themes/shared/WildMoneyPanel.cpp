/*
 * Writes amounts of money on symbols and makes them pop when the symbols play. A symbol that stays
 * as dealt gets its label in dress; one that turns into another gets it in flyToWild or changeTo,
 * once the base class has done its part. The label has a fixed name, by which symbolPlays finds it
 * in the figure.
 */
#include "themes/shared/WildMoneyPanel.h"

#include <algorithm>

#include "engine/Actions.h"
#include "presentation/Pictures.h"

using namespace engine;

namespace {

constexpr const char* kLabel = "WildMoney";
constexpr float kWidth = 0.85f;  // most of a cell that an amount takes

// The symbol that is seen in the end.
int seenOn(const ST_ResultCardInfo& card) {
    // A symbol that flies in goes before a change, and a change before the card dealt; a negative
    // number means there is none. With flyto -1, changeto 7 and card 3, it is 7.
    return card.flyto >= 0 ? card.flyto : card.changeto >= 0 ? card.changeto : card.card_id;
}

// Grows for a moment, and goes there meanwhile.
void pop(Node& label, Vec2 way) {
    // A label that is still popping is left alone, since a fresh start would take its swollen
    // scale for the normal one.
    if (label.runningActions() > 0) return;
    const float scale = label.scaleX();
    // Both sequences take 0.6 + 1 + 0.4 = 2 seconds and run side by side. Each undoes itself, so
    // the label ends at its old size and place.
    label.runAction(act::sequence({act::easeOut(act::scaleTo(0.6f, 2 * scale), 10), act::delay(1),
                                   act::easeIn(act::scaleTo(0.4f, scale), 10)}));
    label.runAction(act::sequence({act::easeOut(act::moveBy(0.6f, way), 10), act::delay(1),
                                   act::easeIn(act::moveBy(0.4f, way * -1), 10)}));
}

}  // namespace

bool isMoneyWild(const ST_RoomInfo& room, const ST_ResultCardInfo& card) {
    // The symbol seen in the end counts, so a plain card that turns into a wild is one too. A
    // symbol that the room doesn't know is none.
    const ST_CardInfo* symbol = findSymbol(room, seenOn(card));
    return !card.extra_value.empty() && card.extra_value != "0" && symbol && symbol->symboltype == CARD_WILD;
}

void WildMoneyPanel::writeMoney(Sprite& picture, const ST_ResultCardInfo& card, const Amount& look) {
    if (!carriesMoney(card)) return;
    const Vec2 place = Vec2{picture.size().width / 2, picture.size().height / 2} + look.place;
    // A single digit would hang over the symbol's edge.
    const size_t digits = std::max<size_t>(2, card.extra_value.substr(0, card.extra_value.find('.')).size());
    // Only digits before the point count: "1250" divides the scale by 5, "12.50" by 3, and "5" by
    // 3 as well because of the minimum of two. The fitting below still shrinks what remains too
    // wide.
    const float scale = look.scale / static_cast<float>(digits + 1);
    Label* label = addText(picture, "$" + card.extra_value, look.font, place, scale, {0.5f, 0.5f}, 1000);
    label->setName(kLabel);
    fitWidth(*label, kWidth * cellSize().width);
}

void WildMoneyPanel::writeMoney(Cell cell) {
    const auto* card = reel(cell.reel).cardAt(cell.row);
    if (card) writeMoney(*card->sprite, dealt(cell), money_.flown);
}

void WildMoneyPanel::dress(Sprite& picture, const ST_ResultCardInfo& card) {
    // A symbol that is yet to turn into another gets no amount here; it is written when the new
    // one is there.
    if (seenOn(card) == card.card_id) writeMoney(picture, card, money_.dealt);
}

void WildMoneyPanel::flyToWild(Cell cell, int symbol) {
    // The base class goes first, so that the label is put on the sprite that the cell has by then.
    SpinPanel::flyToWild(cell, symbol);
    writeMoney(cell);
}

void WildMoneyPanel::changeTo(Cell cell, int symbol) {
    SpinPanel::changeTo(cell, symbol);
    writeMoney(cell);
}

std::string WildMoneyPanel::animationOf(Cell cell, Show show) const {
    const std::string& carried = dealt(cell).extra_value;  // money or a factor
    // Anything but an empty text or "0" selects the special animation, except while a feature is
    // shown.
    const bool isSpecial = show != Show::Feature && !carried.empty() && carried != "0";
    return isSpecial ? money_.wins : SpinPanel::animationOf(cell, show);
}

void WildMoneyPanel::symbolPlays(Cell cell, Show show, skeleton::SkeletonAnimation& figure) {
    // Figures without an amount have no such label. One that has it pops in each feature, but with
    // all lines only if the look asks for it.
    Node* label = figure.childByName(kLabel);
    if (label && (show == Show::Feature || (show == Show::AllLines && money_.alwaysPops)))
        pop(*label, wayInside(cell, *label));
}

// The reels' window would cut off what grows at its edges.
Vec2 WildMoneyPanel::wayInside(Cell cell, const Node& label) const {
    // At double size the label reaches its present full width to either side of its middle. One 80
    // wide in a cell of 100 would stick out by 80 - 50 = 30, and moves inwards by that much.
    const float beside = std::max(0.0f, label.size().width * label.scaleX() - cellSize().width / 2);
    // Only the outer reels push the label sideways, the first to the right and the last to the
    // left.
    const bool isFirst = cell.reel == 0, isLast = cell.reel + 1 == result().map_info.roll_info.size();
    // In the top row a label above the figure's origin comes down to its height; other rows don't
    // move up or down.
    const float above = cell.row == 0 ? std::max(0.0f, label.position().y) : 0;
    return {isFirst ? beside : isLast ? -beside : 0, -above};
}

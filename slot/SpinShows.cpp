// What a machine shows of its wins.
#include <algorithm>
#include <utility>

#include "common/DataPool.h"
#include "engine/Actions.h"
#include "net/MoneyPool.h"
#include "presentation/FrameAnimations.h"
#include "presentation/Pictures.h"
#include "presentation/Sound.h"
#include "presentation/SpineAnimations.h"
#include "slot/ConfigDataLoader.h"
#include "slot/SpinPanel.h"

using namespace engine;

namespace {

constexpr float kStillShow = 1.0f;  // of symbols that don't move
constexpr size_t kFiveOfAKind = 5;

// What hangs on a symbol goes along with whoever stands for it.
void moveChildren(Node& from, Node& to, Vec2 shift) {
    // The list is copied, because taking a child off its parent changes the list that would
    // otherwise be walked.
    const auto children = from.children();
    for (const Ptr<Node>& child : children) {
        child->removeFromParent(false);
        child->setPosition(child->position() + shift);
        to.addChild(child);
    }
}

Vec2 middleOf(const Node& node) { return {node.size().width / 2, node.size().height / 2}; }

}  // namespace

// Shows all lines at once, then sends the finished message through allLinesDone(). The wait is as
// long as the longest symbol animation. With nothing to show, the end comes within this very call,
// so areLinesShown_ is set before it.
void SpinPanel::totalLinesShow() {
    owesCoins() ? postMoney(MONEY_SPIN_WIN) : tellWin();
    areLinesShown_ = true;
    // hasLines is taken here, before addMoneyLine() may add a line of its own. It therefore speaks
    // of the server's lines alone.
    const auto over = ofThisSpin([this, hasLines = !result_.line_info.empty()] {
        // Lines that are shown one by one next stay until then, or they would blink; in free spins until the
        // reels start. Without any, what plays by itself goes on.
        const bool stay = canSkipResultShow() || (isOrdinary() && result_.freespinnum > 0);
        // restSymbols() stops just the figures and leaves frames and lines in place, while
        // hideShow() takes all three away.
        if (hasLines) stay ? restSymbols() : hideShow();
        allLinesDone(ofThisSpin([this] { sendMessage(Common::LOCAL_GAME_SPIN_TOTALLINES_SHOW_FINISHED); }));
    });
    std::vector<Cell> cells;
    for (const auto& line : result_.line_info) {
        if (!isLineShown(line)) continue;
        drawWin(line);
        if (line.pos.size() >= kFiveOfAKind) sendMessage(Common::LOCAL_GAME_FIVE_KIND);
        for (const Cell cell : cellsIn(line, Show::AllLines)) {
            // Lines cross: frames that lie on each other would glare.
            if (std::ranges::find(cells, cell) == cells.end()) cells.push_back(cell);
        }
    }
    // Comes after the loop, so a money line is neither drawn nor played here. If it is the only
    // line, cells is empty, playSymbols() returns kStillShow and the show lasts one second.
    addMoneyLine();
    if (result_.line_info.empty()) return over();
    playRoomSound("_all_win");
    later(playSymbols(cells, Show::AllLines), over);
}

// Symbols that win without a line are one of their own in the one-by-one show.
void SpinPanel::addMoneyLine() {
    if (theme_.shows.moneyLine == Theme::MoneyLine::None) return;
    ST_ResultLine_V2 line;
    eachCell([&](Cell cell, const ST_ResultCardInfo& card) {
        if (!paysAlone(card)) return;
        // Cells are numbered from 1, down each reel and then on to the next. With three rows, reel
        // 2 and row 1 give 2 * 3 + 1 + 1 = 8. cellsOf() undoes this, so the two have to change
        // together.
        line.pos.push_back(static_cast<int>(cell.reel) * rows() + cell.row + 1);
        if (const ST_CardInfo* symbol = symbolAt(cell)) line.wincard = symbol->symbolindex;
    });
    // Asked before the push below. OnlyAlone adds the line just where there is no other, InTurn
    // also behind the others.
    const bool isAlone = result_.line_info.empty();
    if (!line.pos.empty() && (isAlone || theme_.shows.moneyLine == Theme::MoneyLine::InTurn))
        result_.line_info.push_back(line);
}

// Bonus and scatter lines are left to showFeatureLine(). A line whose symbol the room doesn't know
// is shown.
bool SpinPanel::isLineShown(const ST_ResultLine_V2& line) const {
    const ST_CardInfo* symbol = findSymbol(room_, line.wincard);
    return !symbol || (symbol->symboltype != CARD_BONUS && symbol->symboltype != CARD_SCATTER);
}

std::vector<SpinPanel::Cell> SpinPanel::cellsOf(const ST_ResultLine_V2& line) const {
    std::vector<Cell> cells;
    for (const int number : line.pos) {
        const Cell cell{static_cast<size_t>((number - 1) / rows()), (number - 1) % rows()};
        // The number itself has to be tested: 0 would come out as reel 0, row -1, since C++ rounds
        // towards zero. The second test drops numbers beyond the board, such as 16 with five reels
        // of three rows.
        if (number > 0 && cell.reel < reels_.size()) cells.push_back(cell);
    }
    return cells;
}

// Shows one line, waits for it and calls itself for the next, round and round. Each turn first
// clears what the turn before has left.
void SpinPanel::singleLineShow() {
    if (result_.line_info.empty()) return;
    hideShow();
    // Only one is left out: where no line has a turn, something has to be shown all the same.
    if (!hasTurn(result_.line_info[nextLine()])) ++cycle_;
    // nextLine() is asked again because the step above may have gone past the end: of three lines,
    // if the last has no turn, cycle_ becomes 3 and the first line is shown.
    const float shown = showLine(result_.line_info[nextLine()]);
    ++cycle_;
    // The extra time is for symbols that have played. If none did, the next line follows straight
    // after the wait that playSymbols() returned.
    const float stays = playing_.empty() ? 0 : theme_.shows.stays;
    later(shown, [this, stays] {
        if (theme_.shows.staysBare) removeFrames();
        stays > 0 ? later(stays, [this] { singleLineShow(); }) : singleLineShow();
    });
}

// Also ends the first round when it wraps. It runs before showLine() is entered, so the first line
// of the second round is already without its symbol's sound.
size_t SpinPanel::nextLine() {
    if (cycle_ >= result_.line_info.size()) {
        cycle_ = 0;
        isFirstCycle_ = false;
    }
    return cycle_;
}

float SpinPanel::showLine(const ST_ResultLine_V2& line) {
    const ST_CardInfo* symbol = findSymbol(room_, line.wincard);
    if (isFirstCycle_ && symbol)
        playSound("sound/game_scene_" + room_.room_name + "_" + symbol->game_pic_suf + ".mp3");
    drawWin(line);
    return playSymbols(cellsIn(line, Show::OneLine), Show::OneLine);
}

// The message isn't sent directly, as for a bonus, but handed to scattersShown() as the step that
// follows.
void SpinPanel::scatterCardsShow() {
    showFeatureLine(CARD_SCATTER, "_scatter", [this] {
        scattersShown(ofThisSpin([this] { sendMessage(Common::LOCAL_GAME_SPIN_SCATTER_SHOW_FINISHED); }));
    });
}

void SpinPanel::bonusCardsShow() {
    showFeatureLine(CARD_BONUS, "_bonus",
                    [this] { sendMessage(Common::LOCAL_GAME_SPIN_BONUS_SHOW_FINISHED); });
}

// The pointer leads into result_.line_info, so it holds only until a line is added there, as
// addMoneyLine() does. Null if no line has a symbol of that type.
const ST_ResultLine_V2* SpinPanel::lineOf(CARDTYPE type) const {
    for (const auto& line : result_.line_info) {
        const ST_CardInfo* symbol = findSymbol(room_, line.wincard);
        if (symbol && symbol->symboltype == type) return &line;
    }
    return nullptr;
}

// The first line of that kind, wild symbols on it too.
void SpinPanel::showFeatureLine(CARDTYPE type, const std::string& sound, Next over) {
    if (result_.line_info.empty()) return over();
    playRoomSound("_all_win");
    const ST_ResultLine_V2* line = lineOf(type);
    // There are wins but none of this kind: the common win sound still gets its second before the
    // next step. Without any win the step comes at once.
    if (!line) return later(kStillShow, std::move(over));
    playSound("sound/game_scene_" + room_.room_name + sound + ".mp3");
    drawWin(*line);
    endShow(playSymbols(cellsIn(*line, Show::Feature), Show::Feature), std::move(over));
}

// The server's name is used for the shows of all lines and of features; a line shown alone plays
// "finish". playSymbol() falls back to "finish" too if the skeleton lacks the named animation.
std::string SpinPanel::animationOf(Cell cell, Show show) const {
    const std::string& named = dealt(cell).mapstopani;
    return theme_.shows.playsServersShow && show != Show::OneLine && !named.empty() ? named : "finish";
}

// Frames the cells, starts their symbols and returns the seconds to wait: the longest animation,
// so 2 for figures of 1.2 and 2 seconds, or kStillShow if none has a length. It doesn't wait
// itself; callers pass the result on.
float SpinPanel::playSymbols(const std::vector<Cell>& cells, Show show) {
    const bool isFramed = show == Show::OneLine || (show == Show::AllLines && !theme_.shows.drawsLines) ||
                          (show == Show::Feature && theme_.shows.framesFeatures);
    float longest = 0;
    for (const Cell cell : cells) {
        if (isFramed) frameCell(cell);
        if (show == Show::OneLine && theme_.shows.sparks) {  // they go with the frames
            if (auto* spray = addSpray(stage_.on(Stage::Lines), theme_.shows.sparks, centreOf(cell)))
                frames_.emplace_back(spray);
        }
        // Tested after the frame is made, so a cell whose symbol stays still is marked all the
        // same.
        if (!symbolAt(cell) || !playsIn(cell, show)) continue;
        const Sprite* picture = reels_[cell.reel]->cardAt(cell.row)->sprite;
        // Lines cross: a symbol plays once. One that something covers doesn't play.
        const bool plays = std::any_of(playing_.begin(), playing_.end(),
                                       [&](const Playing& other) { return other.picture == picture; });
        if (plays || !picture->visible() || picture->opacity() == 0) continue;
        if (auto* figure = playSymbol(cell, animationOf(cell, show))) {
            symbolPlays(cell, show, *figure);
            // Read from the animation that is really set, and after symbolPlays() has had the
            // figure in hand: it need not be the one asked for.
            longest = std::max(longest, figure->animationSeconds(figure->currentAnimation()));
        }
    }
    return longest > 0 ? longest : kStillShow;
}

// Puts a skeleton in the place of a card's picture and notes the pair in playing_, from which
// restSymbols() undoes it. On null the card is left as it was.
skeleton::SkeletonAnimation* SpinPanel::playSymbol(Cell cell, const std::string& animation) {
    const ST_CardInfo* symbol = symbolAt(cell);
    if (!symbol || !symbol->spine) return nullptr;
    const auto& card = *reels_[cell.reel]->cardAt(cell.row);
    auto* figure = UISpineAnimationMgr::getInstance().createAnimationToParent(
        &stage_.on(Stage::Symbols), {.skeleton = "spine_game_" + room_.room_name + "_" + symbol->game_pic_suf,
                                     .name = "SymbolShow",
                                     .position = placeOf(card)});
    if (!figure) return nullptr;
    figure->setAnimation(0, figure->hasAnimation(animation) ? animation : "finish", false);
    card.sprite->setVisible(false);
    // A picture's children are placed from its corner, a skeleton's from its middle. On a picture
    // of 280 by 270, a child at (140, 135) goes to (0, 0).
    moveChildren(*card.sprite, *figure, middleOf(*card.sprite) * -1);
    playing_.push_back({figure, card.sprite});
    return figure;
}

// Hangs on the panel itself, not on a layer of the stage, so the reels' window doesn't cut it off.
// It isn't in playing_ and removes itself at the end, so the pointer is good only while it plays.
skeleton::SkeletonAnimation* SpinPanel::playOnce(const std::string& skeleton, Vec2 place,
                                                 const std::string& animation) {
    constexpr int kOverAll = 1000;
    constexpr double kScale = 0.89;  // of all figures that cross a board
    return UISpineAnimationMgr::getInstance().createAnimationToParent(this, {.skeleton = skeleton,
                                                                             .animation = animation,
                                                                             .position = place,
                                                                             .z = kOverAll,
                                                                             .scale = kScale,
                                                                             .removeOnEnd = true});
}

// The frame repeats forever and goes only with removeFrames(), hence its place in frames_. A cell
// without a symbol gets the frame for 0.
void SpinPanel::frameCell(Cell cell) {
    const ST_CardInfo* symbol = symbolAt(cell);
    const Theme::Frame& look = frameOf(symbol ? symbol->symbolindex : 0);
    auto* frame = UISpriteFrameAnimationMgr::getInstance().create(
        &stage_.on(Stage::Frames), {.format = std::string(look.pictures.format),
                                    .end = look.pictures.count,
                                    .name = "CardBaseFrame",
                                    .start = look.pictures.start,
                                    .forever = true,
                                    .position = centreOf(cell) + look.shift,
                                    .scale = look.scale,
                                    .blend = look.blend});
    if (frame) frames_.emplace_back(frame);
}

void SpinPanel::drawWin(const ST_ResultLine_V2& line) {
    if (theme_.shows.drawsLines) drawLine(line.line_id);
}

// Adds one pay line to lines_ without clearing it, so lines pile up until someone calls clear(). A
// negative number draws nothing.
void SpinPanel::drawLine(int line) {
    if (line < 0) return;
    // Makes the key of the board's own files: three rows and five reels read "3X5PointsConfig" and
    // "3X5ColorConfig".
    const std::string grid = std::to_string(rows()) + "X" + std::to_string(theme_.board.reels);
    const auto* points =
        Common::peek<ST_LinesPoints>("LocalPool/" + grid + "PointsConfig", "SpinPanel::drawLine");
    const auto* colors =
        Common::peek<ST_LinesColor>("LocalPool/" + grid + "ColorConfig", "SpinPanel::drawLine");
    const auto index = static_cast<size_t>(line);
    // The room may number its lines otherwise than the file; without an entry the number is used
    // as it is. A negative entry turns into a huge size_t and fails the range check below.
    const auto row = index < room_.line_map.size() ? static_cast<size_t>(room_.line_map[index]) : index;
    if (!points || !colors || row >= points->lines.size()) return;
    Color4 color{255, 215, 80, 255};
    if (row < colors->lines.size() && colors->lines[row].size() >= 3) {
        const auto& parts = colors->lines[row];
        color = {static_cast<uint8_t>(parts[0]), static_cast<uint8_t>(parts[1]),
                 static_cast<uint8_t>(parts[2]), 255};
    }
    const Theme::Board& board = theme_.board;
    // The upper edge of the first visible row, as heights fall downwards: a top of 180 with one
    // hidden row of 270 gives -90, before linesHigher.
    const float top = board.top - board.cell.height * static_cast<float>(board.hidden) + board.linesHigher;
    // In the file a cell is 200 wide and lineRow high. With left -695 and cells 280 wide, x = 300
    // gives -695 + 420 = -275, the middle of the second reel.
    const auto place = [&](Vec2 point) {
        return Vec2{board.left + point.x / 200 * board.cell.width,
                    top - point.y / board.lineRow * board.cell.height};
    };
    const auto& path = points->lines[row];
    const auto draw = [&](float radius, Color4 ink) {
        for (size_t i = 1; i < path.size(); ++i)
            lines_->drawSegment(place(path[i - 1]), place(path[i]), radius, ink);
    };
    // Two thirds of the way to white: 80 becomes 80 + 116 = 196.
    const auto lit = [](uint8_t part) { return static_cast<uint8_t>(part + (255 - part) * 2 / 3); };
    for (const float beyond : {1.6f, 0.8f})  // soft edges
        draw(6 + beyond, {40, 20, 60, 70});
    // From wide to narrow, since each stroke covers the one before: dark rim, faint glow, the
    // line's colour, bright core.
    draw(6, {40, 20, 60, 255});
    draw(4.6f, {color.r, color.g, color.b, 120});
    draw(4, color);
    draw(1.3f, {lit(color.r), lit(color.g), lit(color.b), 255});
}

// clearShowAnimation() leaves lines_ alone, so it is cleared here as well. A count of 0 leaves the
// board without lines.
void SpinPanel::drawLines(int count) {
    clearShowAnimation();
    lines_->clear();
    for (int line = 0; line < count; ++line)
        drawLine(line);
}

void SpinPanel::restSymbols() {
    for (const auto& [figure, picture] : playing_) {
        // Before the figure is removed, or the children would go with it. Half the picture's size
        // is added back, as playSymbol() took it off.
        moveChildren(*figure, *picture, middleOf(*picture));
        figure->removeFromParent();
        picture->setVisible(true);
    }
    playing_.clear();
}

void SpinPanel::hideShow() {
    restSymbols();
    removeFrames();
    lines_->clear();
}

void SpinPanel::removeFrames() {
    for (const auto& frame : frames_)
        frame->removeFromParent();
    frames_.clear();
}

// The lines stay until the reels start, or the player has drawn others.
void SpinPanel::clearShowAnimation() {
    stopAllActions();
    restSymbols();
    removeFrames();
    // The next one-by-one show begins with the first line again.
    cycle_ = 0;
}

/*
 * Handles the two games that may follow a win: a room's bonus game and the double-up with cards. A
 * bonus game is stored as seed and picks, and the handlers replay it whenever they need its state;
 * the double-up keeps its stake, cards and last loss in the room. In both, the account changes as
 * soon as a result is known, while the client is told of the balance only after its own display
 * has finished. That last step also closes a double-up, whereas a bonus game is cleared by
 * bonusBalanceFinished.
 */
#include <charconv>

#include "practice_server/Session.h"

namespace practice {

namespace {

// Several games name what was picked by their window; there it makes no difference.
int pickOf(const std::string& name) {
    int pick = 0;
    // A name that does not start with a number leaves the pick at 0; of "3abc" the 3 is taken.
    std::from_chars(name.data(), name.data() + name.size(), pick);
    return pick;
}

ObjectPtr describeBonus(const BonusState& state) {
    return object({{"name", text("bonus")}, {"jsondata", text(state.json)}});
}

// Cards are suits: 3 heart, 4 diamond, 5 spade, 6 club. Guesses: those, or 1 red and 2 black.
constexpr int kRed = 1, kBlack = 2, kFirstSuit = 3, kDiamond = 4, kLastSuit = 6;

// Hearts and diamonds, 3 and 4, are red, the rest black: for card 4 the guesses 4 and 1 are right.
// Colours and suits share no number, so one comparison cannot be taken for the other.
bool isRight(int guess, int card) { return guess == card || guess == (card <= kDiamond ? kRed : kBlack); }

int drawCard(std::mt19937& random) { return kFirstSuit + static_cast<int>(random() % 4); }

}  // namespace

// --- bonus games

void Session::getIsBonus(const SFSObject& params) {
    const SavedRoom* room = openRoom(params);
    // A game that was played to its end but not yet cleared no longer counts as open.
    const bool isOpen =
        room && room->bonus.seed != 0 && !playBonus(openMachine(params)->theme().name, room->bonus).ended;
    answer("getIsBonus", object({{"is_bonus", isOpen}}));
}

void Session::getStartBonus(const SFSObject& params) {
    const SavedRoom* room = openRoom(params);
    if (!room || room->bonus.seed == 0) return answer("error", object());
    answer("getStartBonus", describeBonus(playBonus(openMachine(params)->theme().name, room->bonus)));
}

void Session::getBonusNext(const SFSObject& params) {
    SavedRoom* room = openRoom(params);
    if (!room || room->bonus.seed == 0) return answer("error", object());
    const char* theme = openMachine(params)->theme().name;
    BonusState state = playBonus(theme, room->bonus);
    // Picks and payment happen only while the game still runs. A request after the end gets the
    // final state again and pays nothing.
    if (!state.ended) {
        room->bonus.picks.push_back(pickOf(params.GetUtfString("selected_btn")));
        state = playBonus(theme, room->bonus);
        // Every accepted pick adds what the new state reports, so playBonus must not report money
        // or free spins before they are due, or they would be credited again with the next pick.
        // The client is not told here; bonusDisplayFinished does that.
        player_.coins += state.money;
        room->freeSpins += state.freeSpins;
        if (state.wildReel > 0) room->wildReel = state.wildReel;
    }
    answer("getBonusNext", describeBonus(state));
}

// The game has shown the end: now its balance may rise.
void Session::bonusDisplayFinished(const SFSObject& params) {
    SavedRoom* room = openRoom(params);
    if (!room || room->bonus.seed == 0 || room->bonus.isTold) return;
    const BonusState state = playBonus(openMachine(params)->theme().name, room->bonus);
    if (!state.ended) return;
    // The flag lets the balance be announced once, however often the client reports the end.
    room->bonus.isTold = true;
    tell(Reason::AtOnce, state.money);
}

// Room 0 when there was no bonus game: the client takes every answer for a new one.
void Session::bonusBalance(const SFSObject& params) {
    const SavedRoom* room = openRoom(params);
    BonusState state;
    if (room && room->bonus.seed != 0) state = playBonus(openMachine(params)->theme().name, room->bonus);
    const int type = room && state.ended ? winType(state.money, room->bet * room->lines) : 0;
    answer("bonusBalance", object({{"money", state.money},
                                   {"room_id", int32_t{state.ended ? params.GetInt("room_id") : 0}},
                                   {"win_type", static_cast<int16_t>(type)}}));
}

void Session::bonusBalanceFinished(const SFSObject& params) {
    SavedRoom* room = openRoom(params);
    if (!room) return;
    const BonusState state = playBonus(openMachine(params)->theme().name, room->bonus);
    if (!state.ended) return;
    // The game counts a great prize as the spin's win, which can be doubled.
    if (winType(state.money, room->bet * room->lines) > 0) room->lastWin = state.money;
    // Back to seed 0, which the other handlers read as no game.
    room->bonus = {};
}

// --- double-up: the account changes with every guess, the client hears of it when the cards are put away

void Session::getIsDouble(const SFSObject& params) {
    SavedRoom* room = openRoom(params);
    // The stake stays in the account during the game, so a win that has been partly spent can't be
    // doubled.
    const bool hasWin = room && room->lastWin > 0 && room->lastWin <= player_.coins;
    const bool isAllowed = hasWin || (room && room->doubleUp.open);
    // Asking again while a game is open keeps its stake and cards.
    if (isAllowed && !room->doubleUp.open) {
        room->doubleUp = {.stake = room->lastWin, .start = room->lastWin, .open = true};
        // Four random cards serve as the history at the start, written like "3,6,4,5".
        for (int i = 0; i < 4; ++i)
            room->doubleUp.cards += (i > 0 ? "," : "") + std::to_string(drawCard(server_.random_));
    }
    answer("getIsDouble", object({{"is_double", isAllowed}}));
}

void Session::getIsRecoverDouble(const SFSObject& params) {
    SavedRoom* room = openRoom(params);
    // What was spent elsewhere meanwhile is at stake no more.
    if (room && room->doubleUp.stake > player_.coins) room->doubleUp = {};
    answer("getIsRecoverDouble", object({{"is_recover_double", room && room->doubleUp.open}}));
}

void Session::getResumeDouble(const SFSObject& params) {
    const SavedRoom* room = openRoom(params);
    if (!room) return answer("error", object());
    const DoubleUp& game = room->doubleUp;
    // The stake is 0 after a wrong guess, so it also tells how the last guess went.
    const bool hasStake = game.stake > 0;
    answer("getResumeDouble", object({{"double_selected_money", game.stake},
                                      {"double_history_card", text(game.cards)},
                                      {"double_sel_multiple", static_cast<int16_t>(game.multiple)},
                                      {"double_cur_guess_right", hasStake},
                                      {"double_is_display_over", hasStake},
                                      {"user_double_chance", static_cast<int16_t>(player_.secondChances)},
                                      {"double_billing_str", text("double_1")},
                                      {"double_price", 0.99},
                                      {"double_get_chance", int32_t{1}}}));
}

void Session::getPlayDouble(const SFSObject& params) {
    SavedRoom* room = openRoom(params);
    const int guess = params.GetShort("double_sel_type");
    const bool isGuess = guess >= kRed && guess <= kLastSuit;
    // Everything is checked before a card is drawn. A stake of 0 means the game was lost or never
    // opened.
    if (!room || !isGuess || room->doubleUp.stake <= 0 || room->doubleUp.stake > player_.coins)
        return answer("error", object());
    DoubleUp& game = room->doubleUp;
    const int card = drawCard(server_.random_);
    const bool right = isRight(guess, card);
    // A colour is right half the time and doubles, a suit one time in four and quadruples, so on
    // average neither side gains.
    game.multiple = guess >= kFirstSuit ? 4 : 2;
    // The oldest card drops out in front: "3,6,4,5" and a new 4 become "6,4,5,4".
    game.cards = game.cards.substr(game.cards.find(',') + 1) + "," + std::to_string(card);
    if (right) {
        // The account holds the stake already, so it gets only the difference: 100 on the right
        // suit adds 300 and the stake becomes 400.
        player_.coins += game.stake * (game.multiple - 1);
        game.stake *= game.multiple;
    } else {
        player_.coins -= game.stake;
        // Kept for getReLive. The stake is 0 as long as this is set, so no further guess is
        // possible until the loss is taken back.
        game.lost = game.stake;
        game.stake = 0;
    }
    answer("getPlayDouble", object({{"guess_all_money", game.stake},
                                    {"new_card", text(std::to_string(card))},
                                    {"is_guess_right", right}}));
}

void Session::getReLive(const SFSObject& params) {
    SavedRoom* room = openRoom(params);
    const bool isGranted = room && room->doubleUp.lost > 0 && player_.secondChances > 0;
    if (isGranted) {
        --player_.secondChances;
        room->doubleUp.stake = room->doubleUp.lost;
        room->doubleUp.lost = 0;
        // The wrong guess took the stake out of the account, so it must return there as well as to
        // the game.
        player_.coins += room->doubleUp.stake;
    }
    answer("getReLive", object({{"is_re_live", isGranted},
                                {"double_selected_money", room ? room->doubleUp.stake : 0.0},
                                {"user_double_chance", static_cast<int16_t>(player_.secondChances)}}));
}

void Session::doubleDisplayFinished(const SFSObject& params) {
    SavedRoom* room = openRoom(params);
    if (!room || !room->doubleUp.open) return;
    // Sums up all guesses in one change: begun with 100, a final stake of 400 tells of 300 and a
    // lost game of -100.
    tell(Reason::AtOnce, room->doubleUp.stake - room->doubleUp.start);
    room->doubleUp = {};
    // The same win can't be doubled a second time.
    room->lastWin = 0;
}

}  // namespace practice

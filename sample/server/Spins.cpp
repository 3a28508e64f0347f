/*
 * Plays spins and describes rooms to the client. getSpin() takes the stake or a free spin and
 * passes one Spin through deal(), fillBars(), payJackpots(), countFreeSpin() and multiplyWin().
 * Their order matters, as the later steps work on the outcome and the SavedRoom that the earlier
 * ones have left. The reply is also kept as the room's last spin, so that the room can be shown
 * again. A gain that the player has yet to uncover is already in his account, but stays in
 * uncovered_ until multiplyDisplayOver() tells it.
 */
#include <algorithm>

#include "practice_server/Factors.h"
#include "practice_server/Gather.h"
#include "practice_server/Gems.h"
#include "practice_server/Jackpots.h"
#include "practice_server/Session.h"
#include "practice_server/TimedBar.h"

namespace practice {

namespace {

constexpr double kPiggyShare = 0.05;  // of every stake

// What a machine has saved up for the player, from the smallest prize.
std::string savedUp(const SavedRoom& room) {
    // A machine with several pots describes them all; one with a single pot puts it first and
    // fills up with zeros, so 1250.7 becomes "1250,0,0,0,0,0,0".
    if (!room.pots.empty()) return savedForJackpots(room.pots);
    return std::to_string(static_cast<int64_t>(room.pot)) + ",0,0,0,0,0,0";
}

// It may bring the third bonus or scatter symbol: then it runs longer, and the first such reel faster.
bool isTense(const Machine& machine, const Outcome& outcome, size_t reel) {
    // The two kinds are counted apart: one bonus and one scatter symbol make nothing tense.
    // Exactly two are needed, so the tension ends once the third has come, and the first two reels
    // can't be tense unless one reel holds two.
    for (const sample::Kind kind : {sample::Kind::Bonus, sample::Kind::Scatter}) {
        int found = 0;
        for (size_t before = 0; before < reel; ++before) {
            for (const int id : outcome.reels[before])
                found += machine.symbols()[static_cast<size_t>(id - 1)].kind == kind;
        }
        if (found == 2) return true;
    }
    return false;
}

ObjectPtr describeReels(const Machine& machine, const Outcome& outcome, const Order& order) {
    constexpr float kStops = 0.5f, kStopsTense = 1.7f, kHurry = 1.3f;  // seconds, times as fast
    std::vector<ObjectPtr> reels;
    bool wasTense = false;
    for (size_t reel = 0; reel < outcome.reels.size(); ++reel) {
        const bool tense = isTense(machine, outcome, reel);
        const bool isLast = reel + 1 == outcome.reels.size();
        // With two scatters on the first two of five reels and no third, the others each run 1.7
        // seconds, at speeds of 1.3, 1 and 1. A hurry in the order takes precedence on the last
        // reel.
        const float speed = isLast && order.hurry > 0 ? order.hurry : tense && !wasTense ? kHurry : 1;
        wasTense = tense;
        std::vector<ObjectPtr> cards;
        for (size_t row = 0; row < outcome.reels[reel].size(); ++row) {
            cards.push_back(
                object({{"card_id", int64_t{outcome.reels[reel][row]}}, {"mapstopani", text("finish")}}));
            for (const SpecialCell& cell : outcome.specials) {
                if (cell.reel != reel || cell.row != row) continue;
                // A negative number means that the cell has no such change, so the field is left
                // out.
                if (cell.changeto >= 0) cards.back()->PutInt("changeto", cell.changeto);
                if (cell.flyto >= 0) cards.back()->PutInt("flyto", cell.flyto);
                if (!cell.carried.empty()) cards.back()->PutUtfString("extra_value", cell.carried);
                if (!cell.show.empty()) cards.back()->PutUtfString("mapstopani", cell.show);
            }
            // The order's fields come last, after what the machine's special cells have set.
            for (const auto& cell : order.cells) {
                if (cell.reel == reel && cell.row == row) putFields(cell.fields, *cards.back());
            }
        }
        reels.push_back(object(
            {{"stoptime", tense ? kStopsTense : kStops}, {"stopspeed", speed}, {"card_info", array(cards)}}));
    }
    return object({{"roll_info", array(reels)}});
}

// A machine waits for the player's first spin as after a lost one: of any symbols, three that open a feature
// might lie there and have won nothing.
ObjectPtr describeOpening(const Machine& machine) {
    // The room number as seed gives a room the same opening each time and leaves the server's own
    // random numbers untouched.
    std::mt19937 random(static_cast<unsigned>(machine.theme().room));
    const Outcome lost = machine.spin(1, machine.lineCount(), false, {.kind = Wish::Kind::Loss}, random);
    return object(
        {{"room_id", int32_t{machine.theme().room}}, {"map_info", describeReels(machine, lost, {})}});
}

std::shared_ptr<SFSArray> describeLines(const Outcome& outcome) {
    std::vector<ObjectPtr> lines;
    for (const WinningLine& line : outcome.lines) {
        lines.push_back(object({{"line_id", int64_t{line.line}},
                                {"wincard", int32_t{line.symbol}},
                                {"line_money", line.money},
                                {"pos", array(line.cells)}}));
    }
    return array(lines);
}

ObjectPtr describeSaved(int id, const SavedRoom& room, int64_t now) {
    auto saved = object({{"room_id", int32_t{id}},
                         {"cur_bet_num", static_cast<float>(room.bet)},
                         {"cur_line_num", static_cast<int16_t>(room.lines)},
                         {"free_spin_num", static_cast<int16_t>(room.freeSpins)},
                         // At night the bar shows the share that is left of all.
                         {"freespin_num_all",
                          static_cast<int16_t>(room.freeSpinsPlayed + (room.isNight ? room.freeSpins : 0))},
                         {"freespin_type", int32_t{room.isNight ? 4 : room.freeSpinKind}},
                         {"collect_freespin_num_already", int32_t{room.gathered}},
                         {"free_spin_money", room.freeSpinMoney},
                         {"freespin_bet", int32_t{room.freeSpinsOffered > 0 ? 0 : room.freeSpinFactor}},
                         {"is_selected_freespin_type", room.freeSpinsOffered == 0},
                         {"collect_bonus_num", int32_t{room.gathered}},
                         {"accumulate_money", text(savedUp(room))}});
    if (room.timedSymbol > 0) {
        saved->PutUtfString("last_spin_result_json_data", describeTimedBar(room, now));
    } else {  // also when it is 0: what is left out stays as the game knows it
        saved->PutUtfString("last_spin_result_json_data",
                            "{\"wild_coins_sum\":" + std::to_string(static_cast<int64_t>(room.pot)) + "}");
    }
    if (room.lastSpin) {
        // A copy, so that bringing the count of free spins up to date doesn't alter the stored
        // spin.
        auto spin = std::make_shared<SFSObject>(*room.lastSpin);
        spin->PutInt("freespin_num_all", room.freeSpinsPlayed);
        saved->PutSFSObject("last_spin_info", spin);
    }
    return saved;
}

// What the game's test bar asks for.
Order orderOf(int spinType) {
    constexpr Wish::Kind kWishes[] = {Wish::Kind::Any,   Wish::Kind::Bonus,  Wish::Kind::Scatter,
                                      Wish::Kind::Wilds, Wish::Kind::Great,  Wish::Kind::Great,
                                      Wish::Kind::Great, Wish::Kind::Scatter};
    Order order;
    // A number outside the table gives the default order, so whatever the client sends can't read
    // past the end.
    if (spinType < 0 || spinType >= static_cast<int>(std::size(kWishes))) return order;
    order.wish.kind = kWishes[spinType];
    // The three great wins stand at 4 to 6 and become 1 to 3: type 5 orders number 2.
    if (order.wish.kind == Wish::Kind::Great) order.wish.number = spinType - 3;
    return order;
}

// The kind of free spins that was chosen comes with the first of them.
void chooseFreeSpins(const sample::Theme& theme, const SFSObject& params, SavedRoom& room) {
    const FreeSpinKinds* kinds = freeSpinKinds(theme);
    if (room.freeSpinsOffered == 0 || !kinds) return;
    // Counted in 64 bits, so that an extreme number from the client can't overflow in the
    // subtraction. The clamp then turns a choice out of range into the nearest kind.
    const int64_t wanted = int64_t{params.GetInt(kinds->field)} - kinds->first;
    const auto kind = std::clamp<int64_t>(wanted, 0, 2);
    // The offered spins are already in freeSpins, so only the difference is added: with 2 left
    // from before, 10 offered and a kind of 15, 12 becomes 17.
    room.freeSpins += kinds->spins[kind] - room.freeSpinsOffered;
    room.freeSpinFactor = kinds->factors[kind];
    room.freeSpinKind = static_cast<int>(kind) + 1;
    // Closes the choice: the kind in later requests is ignored until spins are offered again.
    room.freeSpinsOffered = 0;
}

// A spin on its way from the order to the answer.
struct Spin {
    const Machine& machine;
    SavedRoom& room;
    const FreeSpinKinds* kinds;  // that the player may choose from; null in most rooms
    bool isFree;
    double stake;
    Order order;
    Outcome outcome = {};
    ObjectPtr features = object();  // what the machine's own say in the answer
    Jackpot jackpot = {};
    double added = 0;  // won beside the lines

    // The game multiplies the wins of such a series before the player's eyes.
    bool showsFactor() const { return isFree && kinds && kinds->isShown; }
};

void deal(Spin& spin, std::mt19937& random) {
    const SavedRoom& room = spin.room;
    Wish& wish = spin.order.wish;
    // A paid spin keeps the order as it is; night, snow and wild reel belong to a series of free
    // spins.
    if (spin.isFree) {
        wish.isNight = room.isNight;
        wish.snow = room.freeSpinKind;
        wish.wildReel = room.wildReel;
    }
    spin.outcome = spin.machine.spin(room.bet, room.lines, spin.isFree, wish, random);
    // A board that was ordered for a certain result gets no factor by chance, only one that the
    // order names.
    if (spin.order.factor > 0 || wish.kind == Wish::Kind::Any)
        carryFactor(spin.machine, spin.outcome, spin.order.factor, random);
}

void fillBars(Spin& spin, int64_t now, std::mt19937& random) {
    const sample::Theme& theme = spin.machine.theme();
    SavedRoom& room = spin.room;
    const Wish::Kind wish = spin.order.wish.kind;
    if (barOpensBonus(theme)) {
        // An ordered loss or line is just that.
        if (wish == Wish::Kind::Loss || wish == Wish::Kind::Lines) room.gathered = 0;
        if (wish == Wish::Kind::Bonus) room.gathered = fullBar(theme);
    }
    // The bar is set before gather() so that this very spin finds it full.
    if (spin.order.isFull) room.gathered = fullBar(theme);
    spin.added += gather(spin.machine, spin.stake, spin.isFree, spin.outcome, room, *spin.features, random);
    if (!hasTimedBar(theme)) return;
    // A free spin costs nothing, so it reaches the timed bar with a stake of 0.
    fillTimedBar(spin.isFree ? 0 : spin.stake, spin.outcome, now, room);
    spin.features->PutUtfString("spin_result_json_data", describeTimedBar(room, now));
}

void payJackpots(Spin& spin) {
    SavedRoom& room = spin.room;
    // The jackpot is only worked out here. getSpin() books it later, because the series' factor
    // must not multiply it.
    spin.jackpot = collectsGems(spin.machine.theme())
                       ? payGems(spin.machine, spin.stake, spin.outcome.gems, room, *spin.features)
                       : payJackpot(spin.machine, room.bet, room.lines, spin.outcome, room, *spin.features);
}

void countFreeSpin(Spin& spin) {
    // A factor that the game shows itself is left to multiplyWin(); applied here as well, it would
    // count twice. Otherwise the lines and the total are multiplied alike, so that they still
    // match.
    const int factor = spin.showsFactor() ? 1 : spin.room.freeSpinFactor;
    for (WinningLine& line : spin.outcome.lines)
        line.money *= factor;
    spin.outcome.win *= factor;
    // Relies on getSpin() to come here only with a free spin left. Spins won by this one are added
    // afterwards.
    --spin.room.freeSpins;
    ++spin.room.freeSpinsPlayed;
}

Factor multiplyWin(Spin& spin, std::mt19937& random) {
    int wished = spin.order.factor;
    // An order's factor comes before that of the series. A remaining 0 leaves the factor to
    // multiply(), and 1 leaves the win alone, which is also what an order for a certain result
    // gets unless it names a factor.
    if (wished == 0 && spin.showsFactor() && spin.room.freeSpinFactor > 1) wished = spin.room.freeSpinFactor;
    // A jackpot is paid as it is.
    if (spin.jackpot.money > 0 || (wished == 0 && spin.order.wish.kind != Wish::Kind::Any)) wished = 1;
    return multiply(spin.machine.theme(), spin.outcome.win, wished, *spin.features, random);
}

// The player is to choose the kind of the free spins that he has won.
void offerKinds(const Spin& spin, SFSObject& reply) {
    const FreeSpinKinds* kinds = spin.kinds;
    if (!kinds || spin.outcome.freeSpins == 0 || spin.order.wish.number != 0) return;
    if ((spin.isFree && !kinds->again) || spin.room.isNight) return;
    // Notes how many of the room's free spins may be exchanged; chooseFreeSpins() takes them off
    // again when the choice arrives. The Spin is const, but its room is a reference and can be
    // changed.
    spin.room.freeSpinsOffered = spin.outcome.freeSpins;
    if (!kinds->told) return;
    reply.PutUtfString("freespin_times_val", joined(kinds->spins, ','));
    reply.PutUtfString("freespin_mutipl_val", joined(kinds->factors, ','));
}

ObjectPtr describeSpin(const Spin& spin, int winType) {
    const Outcome& outcome = spin.outcome;
    const SavedRoom& room = spin.room;
    // A bonus game goes before free spins when a spin brings both.
    const int result = outcome.bonus ? 1 : outcome.freeSpins > 0 ? 2 : 0;
    auto reply = object({{"room_id", int32_t{spin.machine.theme().room}},
                         {"oneTimeGainMoney", outcome.win},
                         {"win_type", static_cast<int16_t>(winType)},
                         {"result_type", static_cast<int16_t>(result)},
                         {"freespinnum", static_cast<int16_t>(room.freeSpins)},
                         {"freeSpin_cur", int32_t{outcome.freeSpins}},
                         {"freespin_num_all", int32_t{room.freeSpinsPlayed}},
                         {"freespin_money", room.freeSpinMoney},
                         {"accumulate_money", text(savedUp(room))},
                         {"line_info", describeLines(outcome)},
                         {"map_info", describeReels(spin.machine, outcome, spin.order)}});
    // Put last, so that a machine's own field replaces a general one of the same name.
    for (const auto& [key, value] : spin.features->Values())
        reply->Put(key, value);
    return reply;
}

}  // namespace

void Session::getRoomInfo(const SFSObject&) {
    std::vector<ObjectPtr> rooms, symbols;
    for (const Machine& machine : server_.machines_) {
        // The number of rooms so far is the machine's position, the same one by which
        // openMachine() finds the level that unlocks it.
        auto room = describeRoom(machine, static_cast<int>(rooms.size()), server_.options_.packs);
        const auto play = describePlay(machine, player_.level, server_.seconds());
        for (const auto& [key, value] : play->Values())
            room->Put(key, value);
        rooms.push_back(room);
        for (auto& symbol : describeSymbols(machine))
            symbols.push_back(std::move(symbol));
    }
    answer("getRoomInfo", object({{"roominfo", array(rooms)}, {"roomcardinfo", array(symbols)}}));
}

void Session::getUserRoomInfo(const SFSObject&) {
    std::vector<ObjectPtr> rooms;
    for (const auto& [id, room] : player_.rooms)
        rooms.push_back(describeSaved(id, room, server_.seconds()));
    answer("getUserRoomInfo", object({{"userroominfo", array(rooms)}}));
}

void Session::getUserRoomInfoWithRoomID(const SFSObject& params) {
    SavedRoom* room = openRoom(params);
    if (!room) return answer("getUserRoomInfoWithRoomID", object());
    // Makes up a board for a room that has never been played and keeps it, so that the next visit
    // shows the same. openMachine() can't be null here, as openRoom() has just passed the same
    // test.
    if (!room->lastSpin) room->lastSpin = describeOpening(*openMachine(params));
    answer("getUserRoomInfoWithRoomID",
           object({{"userroominfo",
                    array(std::vector{describeSaved(params.GetInt("room_id"), *room, server_.seconds())})}}));
}

// Room 0 is the lobby.
void Session::enterRoom(const SFSObject& params) {
    const bool isLobby = params.GetInt("room_id") == 0;
    answer("enterRoom", object({{"is_success", isLobby || openMachine(params) != nullptr}}));
    isLobby ? updateRoomInfo(params) : tellRanking(params.GetInt("room_id"));
}

void Session::updateRoomInfo(const SFSObject&) {
    endTournament();
    const int64_t now = server_.seconds();
    // Remembers which round the client knows about, so that tellRanking() announces a new one
    // once.
    toldRound_ = Tournament::start(now);
    std::vector<ObjectPtr> rooms;
    for (const Machine& machine : server_.machines_)
        rooms.push_back(describePlay(machine, player_.level, now));
    answer("updateRoomInfo", object({{"cur_time", static_cast<int32_t>(now)}, {"roominfo", array(rooms)}}));
}

void Session::tellRanking(int room) {
    const int64_t now = server_.seconds();
    if (room != Tournament::cupAt(now).room || !Tournament::runs(now)) return;
    // updateRoomInfo() sets toldRound_, so the next spins of this round skip it. It also goes
    // ahead of the ranking that belongs to the new round.
    if (toldRound_ != Tournament::start(now)) updateRoomInfo({});  // it has begun
    answer("updateRoomRank", Tournament::standing(player_.tournament, player_.icon, now));
}

bool Session::payStake(const Machine& machine, const SFSObject& params, SavedRoom& room) {
    const double bet = params.GetFloat("bet");
    const int base = baseAmount(machine);
    // Where the machine has a base amount, this takes the place of the lines and the client's
    // number is ignored.
    const int lines = base > 0 ? base : params.GetInt("lines");
    // Written as a negation so that a bet that is not a number is refused too: each comparison
    // with it is false.
    if (!(bet > 0 && bet <= mostBet(machine.theme().room, player_.level)) || lines <= 0 ||
        lines > machine.lineCount())
        return false;
    if (bet * lines > player_.coins) return false;
    // From here on the spin is paid for; the checks above have changed nothing. A bet of 100 on 25
    // lines takes 2500 coins and puts 125 into the piggy bank.
    player_.coins -= bet * lines;
    player_.piggyBank += bet * lines * kPiggyShare;
    room.bet = bet;
    room.lines = lines;
    // A paid spin begins only when no free ones are left, so what the last series has left behind
    // is cleared here.
    room.freeSpinsPlayed = 0;
    room.freeSpinMoney = 0;
    room.freeSpinFactor = 1;
    room.isNight = false;
    room.wildReel = 0;
    room.freeSpinKind = 0;
    return true;
}

void Session::earnExperience(int room, double stake, int levels, SFSObject& reply) {
    player_.experience += static_cast<int64_t>(stake) * server_.script_.promotions().experience();
    // An order for levels lifts the experience to the threshold of the level wanted, and never
    // lowers it.
    if (levels > 0) player_.experience = std::max(player_.experience, experienceOf(player_.level + levels));
    const int before = player_.level;
    // One spin may bring several levels. Each passes through here with its own reward, 50,000 for
    // reaching level 5, and with the rooms that open at exactly that level, so none is skipped.
    while (player_.experience >= experienceOf(player_.level + 1)) {
        ++player_.level;
        const int32_t reward = 10'000 * player_.level;
        const auto rises = static_cast<float>(player_.level - 1);
        answer("level_up", object({{"level_up_reward", reward},
                                   {"next_level", int32_t{player_.level}},
                                   {"maxbetamountperline", int32_t{mostBet(room, player_.level)}},
                                   {"coinamount_3", static_cast<int32_t>(giftCoins(k3HoursGift))},
                                   {"coinamount_24", static_cast<int32_t>(giftCoins(k24HoursGift))},
                                   {"reward_up_per_3", kGiftGrows * rises},
                                   {"reward_up_per_24", kGiftGrows * rises}}));
        credit(Reason::LevelUp, reward);
        std::vector<ObjectPtr> opened;
        for (size_t i = 0; i < server_.machines_.size(); ++i) {
            if (unlockLevel(static_cast<int>(i)) != player_.level) continue;
            opened.push_back(object({{"room_id", static_cast<int16_t>(server_.machines_[i].theme().room)}}));
        }
        if (!opened.empty()) answer("unlockRoom", object({{"roomlist", array(opened)}}));
    }
    // Once, after the last level, as the list of rooms depends only on the level reached.
    if (player_.level != before) updateRoomInfo({});  // with higher bets
    reply.PutShort("level", static_cast<int16_t>(player_.level));
    reply.PutLong("cur_exp", player_.experience);
    reply.PutLong("totalexp", experienceOf(player_.level + 1));
    reply.PutLong("last_level_totalexp", experienceOf(player_.level));
}

void Session::getSpin(const SFSObject& params) {
    const Machine* machine = openMachine(params);
    SavedRoom* room = openRoom(params);
    if (!room) return answer("error", object());
    const int id = machine->theme().room;
    // Settled before anything is counted: the last free spin of a series brings freeSpins to 0 and
    // still is a free one.
    const bool isFree = room->freeSpins > 0;
    if (isFree) chooseFreeSpins(machine->theme(), params, *room);
    if (!isFree && !payStake(*machine, params, *room)) return answer("error", object());
    tellRanking(id);  // as the last spin left it: this one's would give the win away

    Spin spin{.machine = *machine,
              .room = *room,
              .kinds = freeSpinKinds(machine->theme()),
              .isFree = isFree,
              .stake = room->bet * room->lines,
              .order = server_.script_.nextSpin(id).value_or(orderOf(params.GetInt("spin_type")))};
    Outcome& outcome = spin.outcome;
    deal(spin, server_.random_);
    fillBars(spin, server_.seconds(), server_.random_);
    payJackpots(spin);
    if (isFree) countFreeSpin(spin);
    const Factor factor = multiplyWin(spin, server_.random_);
    // Only what the factor adds: a win of 200 with a factor of 3 gives 400 here, as the 200 are
    // booked on their own.
    const double multiplied = outcome.win * (factor.factor - 1);
    // Has to stand before the jackpot is booked into outcome.win below, or it would count twice.
    if (isFree) room->freeSpinMoney += outcome.win + spin.jackpot.money + multiplied;
    room->freeSpins += outcome.freeSpins;
    (spin.jackpot.isCounted ? outcome.win : spin.added) += spin.jackpot.money;
    if (!factor.isPicked) spin.added += multiplied;
    const int type = winType(outcome.win + multiplied, spin.stake);
    // Described after the won spins were added, so the reply's number of free spins includes them.
    const ObjectPtr reply = describeSpin(spin, type);
    offerKinds(spin, *reply);
    if (outcome.bonus)
        room->bonus = {1 + static_cast<int64_t>(server_.random_()),
                       outcome.bonusBet > 0 ? outcome.bonusBet : room->bet,
                       {}};
    room->doubleUp = {};

    // The rewards for new levels are credited and queued before the spin's own gain, and the reply
    // receives its level fields here.
    earnExperience(id, isFree ? 0 : spin.stake, spin.order.levels, *reply);
    // Also without a win: the game takes its balance from the latest change that it was told.
    credit(Reason::Spin, outcome.win + spin.added);
    // The full gain is filed, without taking off the stake. A free spin without a win files
    // nothing, for it cost nothing.
    if (const double won = outcome.win + spin.added; won > 0) {
        file(Flow::Won, won);
    } else if (!isFree) {
        file(Flow::Lost, spin.stake);
    }
    uncovered_ = factor.isPicked ? multiplied : 0;
    // With 10,000 coins, a win of 200 and a factor of 3 still to be picked, the client has just
    // been told 10,200, while the account now holds 10,600. If the next spin comes before the
    // pick, the message is lost but not the coins.
    player_.coins += uncovered_;
    // All that the game shows as this spin's win can be doubled.
    room->lastWin = isFree || outcome.freeSpins > 0 ? 0 : outcome.win + spin.added + uncovered_;
    reply->PutDouble("curmoney", player_.coins);
    // The order's fields come after all others, so they have the last word.
    putFields(spin.order.fields, *reply);
    room->lastSpin = reply;
    answer("getSpin", reply);
    pushAfterSpin(id, spin.stake, outcome.win, type);
}

// He has seen by what his win was multiplied.
void Session::multiplyDisplayOver(const SFSObject& params) {
    SavedRoom* room = openRoom(params);
    // The stored spin is changed so that a player who returns to the room isn't asked to pick
    // again.
    if (room && room->lastSpin) room->lastSpin->PutBool("is_need_select_mul", false);
    // tell() and not credit(), since getSpin() has already put the coins into the account.
    if (uncovered_ > 0) tell(Reason::Jackpot, uncovered_);
    uncovered_ = 0;
}

// What a full bar has saved up.
void Session::getCollectMoney(const SFSObject& params) {
    SavedRoom* room = openRoom(params);
    if (!room) return answer("error", object());
    // The bar is paid out before it is described, so the answer shows what is left after that.
    credit(Reason::FullBar, payTimedBar(server_.seconds(), *room));
    answer("getCollectMoney",
           object({{"updateCollectInfo", text(describeTimedBar(*room, server_.seconds()))}}));
}

// What happens around the player while he plays.
void Session::pushAfterSpin(int room, double stake, double win, int winType) {
    constexpr unsigned kSpinsPerNotice = 40;
    constexpr int kSuperWin = 3;
    auto& random = server_.random_;
    if (random() % kSpinsPerNotice == 0) {
        const auto& theme = server_.machines_[random() % server_.machines_.size()].theme();
        answer("sideSlidingNotify", object({{"name", text("notice")},
                                            {"type", int16_t{0}},
                                            {"room_id", int32_t{theme.room}},
                                            {"guest_icon_id", static_cast<int32_t>(1 + random() % 6)},
                                            {"player_name", text("A lucky guest")},
                                            {"money", 1000.0 * static_cast<double>(100 + random() % 900)}}));
    }
    const int64_t now = server_.seconds();
    if (room == Tournament::cupAt(now).room) {
        // An older round is closed before this spin's points are added.
        endTournament();
        // Points measure the win against the stake, so high bets have no advantage: 250 won with
        // 100 give 25. The stake is above 0, as payStake() accepts no other.
        Tournament::add(player_.tournament, static_cast<int>(10 * win / stake), now);
    }
    // try_emplace() succeeds only while nothing is noted yet, so the player is asked after his
    // first super win and not after later ones.
    if (winType == kSuperWin && player_.collectedAt.try_emplace(kAskedToRate, server_.seconds()).second)
        answer("comment", object());
}

}  // namespace practice

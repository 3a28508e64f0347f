/*
 * Plays against a practice server in this process and checks that wins, balances and saved state
 * agree with what the server says. The fixture publishes the server under a local name, logs a
 * client in and holds the clock, which a test moves by hand. A test orders coming results through
 * the script, sends the commands that take up those orders, and compares the coins before and
 * after. Restarting with a players' file shows what survives, and restarting without one gives a
 * new player. The tests of machines and of the script file work on those classes directly, without
 * a server.
 */
#include <sqlcipher/sqlite3.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>

#include "Client.h"
#include "practice_server/Server.h"

using namespace practice;

namespace {

// A server in this process, on a clock that stands still unless moved.
class Play : public testing::Test {
  protected:
    Play() { restart(); }
    // The name must not lead to a server that is about to be destroyed.
    ~Play() override { Sfs2X::LocalServer::publish("local:", nullptr); }

    void restart(const std::string& playersFile = {}) {
        client.reset();
        // Plain assignment would build the new server while the old one still had the players'
        // file in use.
        server.reset();
        // The server asks for the time through this object, so a change of now takes effect at
        // once. The fixed seed makes the runs repeatable.
        server = std::make_unique<Server>(
            Options{.playersFile = playersFile, .seed = 5, .now = [this] { return now; }});
        Sfs2X::LocalServer::publish("local:", server.get());
        client = std::make_unique<Client>();
        client->login("local:");
    }
    // Asking also moves whatever arrived earlier into seen, so a push that a test wants to await
    // has to be fetched before the coins are counted.
    double coins() { return client->ask("getUserInfo")->GetDouble("money"); }
    // The stake is bet times lines: 10 * 50 = 500 by default, and 10 * 27 = 270 in room 26.
    ObjectPtr spin(int room, double bet = 10) {
        return client->ask("getSpin", object({{"room_id", int32_t{room}},
                                              {"bet", static_cast<float>(bet)},
                                              {"lines", int32_t{room == 26 ? 27 : 50}}}));
    }

    // In microseconds. The start falls on a Friday, on which the test of the shop relies.
    int64_t now = 1'800'000'000'000'000;
    std::unique_ptr<Server> server;
    std::unique_ptr<Client> client;
};

ObjectPtr in(int room) { return object({{"room_id", int32_t{room}}}); }

// Reel and row count from zero, while card ids count from one.
int cardAt(const SFSObject& result, size_t reel, size_t row) {
    const auto cards = result.GetSFSObject("map_info")->GetSFSArray("roll_info")->GetSFSObject(reel);
    return static_cast<int>(cards->GetSFSArray("card_info")->GetSFSObject(row)->GetLong("card_id"));
}

}  // namespace

// Every machine gives back about what it takes, and says no more and no less than it shows.
TEST(Machines, PayHonestly) {
    for (const auto& theme : sample::kThemes) {
        const Machine machine(theme);
        std::mt19937 random(3);
        double paid = 0;
        int wins = 0, toSpin = 0;
        constexpr int kSpins = 20'000;
        // The index counts paid spins. A free spin takes it back by one, so three free spins won
        // at i = 7 all leave it at 8 for the next paid spin. The second condition plays out free
        // spins still owed after the last paid one.
        for (int i = 0; i < kSpins || toSpin > 0; ++i) {
            const bool isFree = toSpin > 0;
            if (isFree) --toSpin, --i;
            // The index is the same for a whole run of free spins, so the run keeps one value from
            // 1 to 3; a paid spin gets 0.
            const Wish wish{.snow = isFree ? 1 + i % 3 : 0};
            const Outcome outcome = machine.spin(1, machine.lineCount(), isFree, wish, random);
            paid += outcome.win;
            wins += outcome.win > 0;
            toSpin += outcome.freeSpins;
            const auto kindOf = [&](int id) { return machine.symbols()[static_cast<size_t>(id - 1)].kind; };
            ptrdiff_t scatters = 0;
            for (const auto& reel : outcome.reels)
                scatters += std::ranges::count(reel, sample::Kind::Scatter, kindOf);
            bool haveWon = false;
            for (const WinningLine& line : outcome.lines) {
                haveWon |= kindOf(line.symbol) == sample::Kind::Scatter;
                // Cells count from one, down each reel in turn. With three rows, cell 5 gives (5 -
                // 1) / 3 = 1 and (5 - 1) % 3 = 1, the middle of the second reel.
                for (const int cell : line.cells) {
                    const int id = outcome.seen[static_cast<size_t>((cell - 1) / theme.rows)]
                                               [static_cast<size_t>((cell - 1) % theme.rows)];
                    ASSERT_TRUE(id == line.symbol || kindOf(id) == sample::Kind::Wild) << theme.name;
                }
            }
            // Holds in both directions: three scatters without their win fail, and so does a
            // scatter win with fewer than three.
            ASSERT_EQ(haveWon, scatters >= 3) << theme.name;
        }
        // Wins of free spins count in the sum, but their stakes don't, as nobody paid them.
        const double share = paid / (double{kSpins} * machine.lineCount());
        EXPECT_GT(share, 0.7) << theme.name;  // bonus games and jackpots add the rest
        EXPECT_LT(share, 1.0) << theme.name;
        EXPECT_GT(wins, kSpins / 4) << theme.name;
    }
}

// Whoever orders one sees the win that its name promises, in every machine.
TEST(Machines, DealGreatWinsByTheirNames) {
    for (const auto& theme : sample::kThemes) {
        const Machine machine(theme);
        std::mt19937 random(3);
        // Runs along with the names: big is 1, mega 2 and super 3 in the terms of winType().
        int type = 0;
        for (const char* name : {"big", "mega", "super"}) {
            ++type;
            Script script;
            script.add(std::string("* ") + name);
            // The star fits any room. The order is used up by this one call, so its wish is kept
            // and dealt twenty times.
            const Wish wish = script.nextSpin(theme.room)->wish;
            for (int i = 0; i < 20; ++i) {
                const Outcome outcome = machine.spin(10, machine.lineCount(), false, wish, random);
                EXPECT_EQ(winType(outcome.win, 10 * machine.lineCount()), type) << theme.name << " " << name;
            }
        }
    }
}

TEST_F(Play, AMachineOpensOnReelsThatHaveWonNothing) {
    for (const auto& theme : sample::kThemes) {
        // A room refuses to open until the player's level is high enough, so he loses cheap spins
        // in room 4, with one level gained for each, until it lets him in.
        while (!client->ask("enterRoom", in(theme.room))->GetBool("is_success")) {
            server->script().add("4 loss; level");
            spin(4, 1);
        }
        if (theme.room == 4) continue;  // it has been played
        const Machine machine(theme);
        const auto rooms =
            client->ask("getUserRoomInfoWithRoomID", in(theme.room))->GetSFSArray("userroominfo");
        const auto board = rooms->GetSFSObject(0)->GetSFSObject("last_spin_info");
        std::map<sample::Kind, int> found;
        for (size_t reel = 0; reel < static_cast<size_t>(theme.reels); ++reel) {
            // at() throws on a card id that the machine doesn't have, where plain indexing would
            // read past the symbols.
            for (size_t row = 0; row < static_cast<size_t>(theme.rows); ++row)
                ++found[machine.symbols().at(static_cast<size_t>(cardAt(*board, reel, row) - 1)).kind];
        }
        EXPECT_LT(found[sample::Kind::Bonus], 3) << theme.name;
        EXPECT_LT(found[sample::Kind::Scatter], 3) << theme.name;
    }
}

// Left out, it would stay as the game knows it.
TEST_F(Play, ARoomTellsAlsoThatNothingIsSavedUp) {
    const auto rooms = client->ask("getUserRoomInfoWithRoomID", in(4))->GetSFSArray("userroominfo");
    EXPECT_EQ(rooms->GetSFSObject(0)->GetUtfString("last_spin_result_json_data"), R"({"wild_coins_sum":0})");
}

TEST_F(Play, FreeSpinsCountDownAndSurviveARestart) {
    const auto file = std::filesystem::path(testing::TempDir()) / (std::to_string(getpid()) + "-players.db");
    std::filesystem::remove(file);
    restart(file);
    server->script().add("4 scatter 3");
    const auto won = spin(4);
    EXPECT_EQ(won->GetShort("result_type"), 2);
    EXPECT_EQ(won->GetShort("freespinnum"), 3);
    // The total of the run stays 0 until its last free spin, which tells 3.
    EXPECT_EQ(won->GetInt("freespin_num_all"), 0);
    server->script().add("4 lines 1");
    const double before = coins();
    const auto first = spin(4);
    // A free spin takes no stake, so the win is the whole difference.
    EXPECT_EQ(first->GetDouble("curmoney"), before + first->GetDouble("oneTimeGainMoney"));

    restart(file);
    // Of three free spins one was played, so two must come back from the file, along with the
    // board of that spin.
    const auto rooms = client->ask("getUserRoomInfoWithRoomID", in(4))->GetSFSArray("userroominfo");
    EXPECT_EQ(rooms->GetSFSObject(0)->GetShort("free_spin_num"), 2);
    EXPECT_EQ(cardAt(*rooms->GetSFSObject(0)->GetSFSObject("last_spin_info"), 2, 1), cardAt(*first, 2, 1));
    // Two losses leave the first win as the sum of the run, which the last spin has to tell.
    server->script().add("4 loss");
    server->script().add("4 loss");
    spin(4);
    const auto last = spin(4);
    EXPECT_EQ(last->GetShort("freespinnum"), 0);
    EXPECT_EQ(last->GetInt("freespin_num_all"), 3);
    EXPECT_EQ(last->GetDouble("freespin_money"), first->GetDouble("oneTimeGainMoney"));
    EXPECT_EQ(coins(), before + first->GetDouble("oneTimeGainMoney"));
    // Lets go of the file before it is removed.
    restart();
    std::filesystem::remove(file);
}

TEST_F(Play, TheChosenKindOfFreeSpinsCounts) {
    // The orders wait in line and the spins take them one by one: 29 of them lead from level 1 to
    // level 30.
    for (int level = 1; level < 30; ++level)
        server->script().add("4 loss; level");
    for (int level = 1; level < 30; ++level)
        spin(4, 1);
    server->script().add("14 scatter");
    const auto won = spin(14, 1);
    EXPECT_EQ(won->GetUtfString("freespin_times_val"), "18,9,6");
    const auto saved = client->ask("getUserRoomInfoWithRoomID", in(14))->GetSFSArray("userroominfo");
    EXPECT_FALSE(saved->GetSFSObject(0)->GetBool("is_selected_freespin_type"));
    auto choice = in(14);
    // Counts from zero, so 2 picks the 6 of "18,9,6", and after the first spin 5 are left.
    choice->PutInt("freespin_times_range_index", 2);
    server->script().add("14 lines 1");
    // Room and choice are enough for a free spin; neither bet nor lines are sent.
    const auto first = client->ask("getSpin", choice);
    EXPECT_EQ(first->GetShort("freespinnum"), 5);
    const double line = first->GetSFSArray("line_info")->GetSFSObject(0)->GetDouble("line_money");
    // The total equals the one winning line, so a factor that comes with the choice has to be in
    // the line's money already and not added on top.
    EXPECT_EQ(first->GetDouble("oneTimeGainMoney"), line);
    EXPECT_EQ(std::fmod(line, 3), 0);
}

TEST_F(Play, AJackpotPaysWhatWasSavedUpOnce) {
    server->script().add("4 loss; level 40");
    spin(4, 1);
    // Gives the result and what was paid beyond the win it shows. The stake of 270 is added back,
    // so a plain loss gives 0.
    const auto play = [&](const char* order) {
        server->script().add(order);
        const double before = coins();
        const auto result = spin(26, 10);
        const double win = result->GetDouble("oneTimeGainMoney");
        return std::pair{result, coins() - before + 10 * 27 - win};
    };
    std::string saved;
    // Each stake of 270 adds 2 to what is saved up, hence 6 after three losses.
    for (int i = 0; i < 3; ++i)
        saved = play("26 loss").first->GetUtfString("accumulate_money");
    EXPECT_EQ(saved.substr(0, 2), "6,");  // of three stakes
    const auto [won, paid] = play("26 jackpot 5");
    EXPECT_EQ(won->GetInt("collect_amount_final"), 5);
    EXPECT_EQ(won->GetUtfString("accumulate_money").substr(0, 4), "8,8,");
    // The spin that wins adds its own 2 first, so 8 coins saved up are paid on top of the fixed
    // 800. The result still shows them as they were when won.
    EXPECT_EQ(paid, 10 * 100 * 0.8 + 8);
    // The first sum goes on from 8 to 10, while the second was paid out and starts again with this
    // stake's 2. A jackpot that left it standing would show 10 here too.
    EXPECT_EQ(play("26 loss").first->GetUtfString("accumulate_money").substr(0, 5), "10,2,");
}

TEST_F(Play, ABarAgainstTheClockPaysWhatItSaysOnce) {
    server->script().add("4 loss; level 60");
    spin(4);
    // The first bar is filled in time. For the second an hour passes beforehand, and the extra
    // money for speed has to be 0.
    for (const bool isInTime : {true, false}) {
        if (!isInTime) now += int64_t{3'600'000'000};
        server->script().add("24 loss; full");
        spin(24, 20);
        const auto rooms = client->ask("getUserRoomInfoWithRoomID", in(24))->GetSFSArray("userroominfo");
        const std::string told = rooms->GetSFSObject(0)->GetUtfString("last_spin_result_json_data");
        EXPECT_EQ(told.find("\"collect_in_time_money\":0") == std::string::npos, isInTime) << told;
        // Skips the key, its closing quote and the colon, hence the 2; stod then reads up to the
        // first character that isn't part of a number.
        const auto numberOf = [&told](const std::string& key) {
            return std::stod(told.substr(told.find(key) + key.size() + 2));
        };
        const double before = coins();
        client->ask("getCollectMoney", in(24));
        EXPECT_EQ(coins(), before + numberOf("accumulate_money") + numberOf("collect_in_time_money"));
        EXPECT_GT(coins(), before);
        const double after = coins();
        // A second request finds the bar already paid out and must not move the balance.
        client->ask("getCollectMoney", in(24));
        EXPECT_EQ(coins(), after);
    }
}

TEST_F(Play, AMultipliedWinIsPaidInFull) {
    server->script().add("4 loss; level 40");
    spin(4, 1);
    // The game multiplies the first two before the player's eyes, and hears of the third as it is.
    for (const auto& [room, shown] : {std::pair{11, 3}, {19, 3}, {14, 1}}) {
        server->script().add(std::to_string(room) + " lines 1; factor 3");
        const double before = coins();
        const auto result = spin(room, 1);
        const double win = result->GetDouble("oneTimeGainMoney");
        EXPECT_GT(win, 0);
        // The stake is 1 * 50. A told win of 10 adds 30 coins in rooms 11 and 19, where the factor
        // isn't in it yet, and 10 in room 14, where it is.
        EXPECT_EQ(coins(), before - 50 + win * shown) << room;
        EXPECT_EQ(result->GetDouble("curmoney"), coins()) << room;
    }
}

TEST_F(Play, ScatterSymbolsPayTheCoinsThatTheyCarry) {
    server->script().add("4 loss; level 40");
    spin(4, 1);
    server->script().add("8 scatter");
    const double before = coins();
    const auto result = spin(8, 1);
    double won = 0;
    const auto lines = result->GetSFSArray("line_info");
    for (size_t i = 0; i < lines->Size(); ++i) {
        const auto line = lines->GetSFSObject(i);
        // Lines with a negative id stay out of the sum, and the balance at the end has to agree
        // without them; the coins on the cards are added below.
        if (line->GetLong("line_id") >= 0) won += line->GetDouble("line_money");
    }
    const auto reels = result->GetSFSObject("map_info")->GetSFSArray("roll_info");
    int carriers = 0;
    for (size_t reel = 0; reel < reels->Size(); ++reel) {
        const auto cards = reels->GetSFSObject(reel)->GetSFSArray("card_info");
        for (size_t row = 0; row < cards->Size(); ++row) {
            const std::string carried = cards->GetSFSObject(row)->GetUtfString("extra_value");
            // Most cards may carry nothing, and stod would throw on an empty text.
            if (carried.empty()) continue;
            ++carriers;
            won += std::stod(carried);
        }
    }
    // Without this the balance could agree although no symbol carried a coin.
    EXPECT_GE(carriers, 3);
    EXPECT_EQ(coins(), before - 50 + won);
}

TEST_F(Play, BonusGamesEndAndPayOnce) {
    constexpr int kPolar = 22;  // a bar leads to its game, not a symbol
    for (const auto& theme : sample::kThemes) {
        const std::string symbols = theme.symbols;
        if (symbols.find("bonus") == std::string::npos && theme.room != kPolar) continue;
        SCOPED_TRACE(theme.name);
        // A new player for each machine, so neither level nor open games are left from the one
        // before.
        restart();
        while (client->ask("enterRoom", in(theme.room))->GetBool("is_success") == false) {
            server->script().add("4 loss; level");
            spin(4, 1);
        }
        server->script().add(std::to_string(theme.room) + " bonus");
        ASSERT_EQ(spin(theme.room, 1)->GetShort("result_type"), 1);
        const double before = coins();
        EXPECT_TRUE(client->ask("getIsBonus", in(theme.room))->GetBool("is_bonus"));
        // Before the game has been played there is nothing to settle, which room 0 says.
        EXPECT_EQ(client->ask("bonusBalance", in(theme.room))->GetInt("room_id"), 0);
        std::string state = client->ask("getStartBonus", in(theme.room))->GetUtfString("jsondata");
        // Takes the buttons in order, a different one each time, until the state says that the
        // game is over. The limit keeps a game that doesn't end from looping forever; the check
        // below then fails.
        for (int pick = 1; pick < 20 && state.find("\"is_end\":false") != std::string::npos; ++pick) {
            auto params = in(theme.room);
            params->PutUtfString("selected_btn", std::to_string(pick));
            state = client->ask("getBonusNext", params)->GetUtfString("jsondata");
        }
        EXPECT_NE(state.find("\"is_end\":true"), std::string::npos) << state;
        const auto balance = client->ask("bonusBalance", in(theme.room));
        EXPECT_EQ(balance->GetInt("room_id"), theme.room);
        EXPECT_EQ(coins(), before + balance->GetDouble("money"));
        client->send("bonusBalanceFinished", in(theme.room));
        // Once the end is confirmed, asking for the balance again finds nothing left to pay.
        EXPECT_EQ(client->ask("bonusBalance", in(theme.room))->GetInt("room_id"), 0);
    }
}

TEST_F(Play, DoublingMovesTheBalanceByTheStake) {
    server->script().add("4 five");
    const double win = spin(4)->GetDouble("oneTimeGainMoney");
    const double before = coins();
    ASSERT_TRUE(client->ask("getIsDouble", in(4))->GetBool("is_double"));
    double stake = win;
    int right = 0, wrong = 0;
    // Guesses the same way until the first miss, so at most one wrong answer is there to be taken
    // back.
    for (int i = 0; i < 20 && wrong == 0; ++i) {
        auto guess = in(4);
        guess->PutShort("double_sel_type", 1);
        const auto result = client->ask("getPlayDouble", guess);
        const int card = std::stoi(result->GetUtfString("new_card"));
        EXPECT_EQ(result->GetBool("is_guess_right"), card <= 4);
        stake = card <= 4 ? stake * 2 : 0;
        (card <= 4 ? right : wrong)++;
        EXPECT_EQ(result->GetDouble("guess_all_money"), stake);
        // The win was paid with the spin and is now at stake. With a win of 100, a right guess
        // leaves the balance 100 above before, and a wrong one 100 below it.
        EXPECT_EQ(coins(), before - win + stake);
    }
    EXPECT_EQ(client->ask("getReLive", in(4))->GetBool("is_re_live"), true);
    // The miss is undone and the doubled stake comes back: after two right guesses and a miss, a
    // win of 100 stands at 400 again.
    EXPECT_EQ(coins(), before - win + win * std::pow(2, right));
    // A second request must not pay again, which the sum told next would show.
    client->ask("getReLive", in(4));
    client->send("doubleDisplayFinished", in(4));
    // Tells the change over the whole game: 300 for a win of 100 and two right guesses.
    EXPECT_EQ(client->await("updateMoney")->GetDouble("add"), win * std::pow(2, right) - win);
    EXPECT_FALSE(client->ask("getIsDouble", in(4))->GetBool("is_double"));
}

TEST_F(Play, NobodyDoublesWhatHeHasSpentElsewhere) {
    server->script().add("4 super");
    const double win = spin(4)->GetDouble("oneTimeGainMoney");
    ASSERT_TRUE(client->ask("getIsDouble", in(4))->GetBool("is_double"));
    EXPECT_TRUE(client->ask("getIsRecoverDouble", in(4))->GetBool("is_recover_double"));
    // Ordered losses of 20 * 50 = 1000 take the balance below the win, which then can't be staked
    // any more.
    while (coins() >= win) {
        server->script().add("1 loss");
        // A spin without an answer ends the test here; otherwise the coins wouldn't fall and the
        // loop would go on.
        ASSERT_TRUE(spin(1, 20));
    }
    EXPECT_FALSE(client->ask("getIsRecoverDouble", in(4))->GetBool("is_recover_double"));
    EXPECT_FALSE(client->ask("getIsDouble", in(4))->GetBool("is_double"));
}

TEST_F(Play, GiftsComeOncePerPeriod) {
    const double before = coins();
    client->ask("get3HoursActivityInfo");
    // The second request within the period is answered too, but pays nothing.
    client->ask("get3HoursActivityInfo");
    EXPECT_EQ(coins(), before + 20'000);
    now += 3 * 3600 * 1'000'000LL;
    client->ask("get3HoursActivityInfo");
    EXPECT_EQ(coins(), before + 40'000);
    now -= 365 * 24 * 3600 * 1'000'000LL;  // the clock was ahead
    // The last gift now lies a year ahead of the clock. After a new login the player must wait
    // three hours for the next one, not a year and three hours.
    client = std::make_unique<Client>();
    client->login("local:");
    now += 3 * 3600 * 1'000'000LL;
    client->ask("get3HoursActivityInfo");
    EXPECT_EQ(coins(), before + 60'000);
}

TEST_F(Play, TheShopGivesWhatItSaysAndMoreAtWeekends) {
    double onFriday = 0;
    for (const bool isWeekend : {false, true}) {
        const auto goods = client->ask("getShopInfo")->GetSFSArray("shopInfo")->GetSFSObject(1);
        // The addition is a share of the amount: 1000 coins with 0.5 are worth 1500.
        const double worth = goods->GetFloat("amount") * (1.0 + goods->GetFloat("initialaddition"));
        const double before = coins();
        // A new order number for each purchase, since a receipt that was used before pays nothing.
        client->ask("purchaseInfo", object({{"billing", text(goods->GetUtfString("billing_str"))},
                                            {"purchasedata", text(isWeekend ? "order 2" : "order 1")}}));
        EXPECT_EQ(coins(), before + worth);
        // Both rounds expect true: the first compares with 0, the second asks for more on Saturday
        // than on Friday.
        EXPECT_EQ(worth > onFriday, isWeekend || onFriday == 0);
        onFriday = worth;
        now += 24 * 3600 * 1'000'000LL;
    }
}

TEST_F(Play, WhoConnectsHearsAtOnceOfHisCoins) {
    client->send("loginWithFacebook", object({{"facebook_user_id", text("7")}}));
    // This answer comes unasked and before the one to the login. Awaiting the login first would
    // drop it.
    EXPECT_EQ(client->await("getVersion")->GetShort("is_collect_facebook"), 1);
    EXPECT_TRUE(client->await("loginWithFacebook")->GetBool("isSuccess"));
}

TEST_F(Play, AFriendGetsOneGiftADayAndEveryGiftPaysOnce) {
    const auto alex = object(
        {{"facebook_user_id_array", array(std::vector{object({{"facebook_user_id", text("1001")}})})}});
    const auto isGiftable = [&] {
        const auto friends = client->ask("getFriendsInfo", alex)->GetSFSArray("friendsInfoList");
        return friends->GetSFSObject(0)->GetBool("isgiftable");
    };
    const auto inbox = [&] { return client->ask("getNewsNum")->GetSFSArray("newsNum"); };
    EXPECT_TRUE(isGiftable());
    client->ask("sendGift", alex);
    EXPECT_FALSE(isGiftable());
    const size_t received = inbox()->Size();
    // The gift of the day is spent, so another attempt must leave the inbox as it was.
    client->ask("sendGift", alex);
    EXPECT_EQ(inbox()->Size(), received);

    // Starts at the balance and adds what each gift in the inbox promises, to be compared with the
    // coins once they are collected.
    double worth = coins();
    std::vector<ObjectPtr> ids;
    for (size_t i = 0; i < received; ++i) {
        const auto gift = inbox()->GetSFSObject(i);
        worth += gift->GetDouble("amount");
        ids.push_back(object({{"gift_id", gift->GetLong("user_infobox_id")}}));
    }
    const auto all = object({{"collect_gift_array", array(ids)}});
    EXPECT_TRUE(client->ask("collectGift", all)->GetBool("success"));
    // The same ids again are refused, and the balance below shows that they weren't paid twice.
    EXPECT_FALSE(client->ask("collectGift", all)->GetBool("success"));
    EXPECT_EQ(coins(), worth);
    now += 24 * 3600 * 1'000'000LL;
    EXPECT_TRUE(isGiftable());
    client->ask("sendGift", alex);
    now -= 365 * 24 * 3600 * 1'000'000LL;  // the clock was ahead
    // As with the timed gifts, a new login must bring a date from the future back, so that one day
    // of waiting is enough.
    client = std::make_unique<Client>();
    client->login("local:");
    now += 24 * 3600 * 1'000'000LL;
    EXPECT_TRUE(isGiftable());
}

TEST_F(Play, NobodySpinsWithoutTheCoinsOrTheLevel) {
    const double before = coins();
    // One fault in each row, among them a stake beyond the balance, lines outside 1 to 50 and a
    // room above the player's level. NaN is there because comparisons such as bet < 0 are false
    // for it and let it through.
    for (const auto& [room, bet, lines] : {std::tuple{4, 1e9f, 50},
                                           {4, -5.f, 50},
                                           {4, NAN, 50},
                                           {4, 1.f, 0},
                                           {4, 1.f, 51},
                                           {26, 1.f, 27},
                                           {99, 1.f, 50}}) {
        client->send("getSpin",
                     object({{"room_id", int32_t{room}}, {"bet", bet}, {"lines", int32_t{lines}}}));
        client->await("error");
    }
    EXPECT_EQ(coins(), before);
}

TEST(ScriptFile, IsReadAgainWhenItChanges) {
    const auto file = std::filesystem::path(testing::TempDir()) / (std::to_string(getpid()) + "-script.txt");
    // The comment and the nonsense are passed over. The order for room 4 comes first, the star
    // serves the second spin, and the third finds nothing.
    std::ofstream(file) << "# orders\n4 lines 2\nnonsense\n* bonus\n";
    Script script(file);
    EXPECT_EQ(script.nextSpin(4)->wish.number, 2);
    EXPECT_EQ(script.nextSpin(4)->wish.kind, Wish::Kind::Bonus);
    EXPECT_FALSE(script.nextSpin(4));
    std::ofstream(file) << "drop getSpin\n";
    // Both writes may fall within one tick of the file's time stamp, so the change is made visible
    // by moving it a second on.
    std::filesystem::last_write_time(file, std::filesystem::last_write_time(file) + std::chrono::seconds(1));
    EXPECT_EQ(script.nextTrouble("getSpin"), Script::Trouble::Drop);
    EXPECT_EQ(script.nextTrouble("getSpin"), Script::Trouble::None);
    std::filesystem::remove(file);
}

TEST_F(Play, TournamentsOutliveARestartAndEndWithAPrize) {
    const auto file = std::filesystem::path(testing::TempDir()) / (std::to_string(getpid()) + "-players.db");
    std::filesystem::remove(file);
    restart(file);
    // Goes back to the start of a round, so the whole playing time lies ahead and the restart
    // falls within it.
    now -= now % (Tournament::kRound * 1'000'000LL);
    const int room = Tournament::cupAt(now / 1'000'000).room;
    client->send("enterRoom", object({{"room_id", int32_t{room}}}));
    EXPECT_EQ(client->await("updateRoomRank")->GetSFSArray("topPlayer")->Size(), 3u);
    server->script().add("* five");
    // Looks through what came up to the spin's result for the player's own row; -1 means that no
    // ranking with him in it was told.
    const auto pointsToldWithSpin = [&] {
        int points = -1;
        client->seen.clear();
        spin(room, 1);
        for (const auto& [command, answer] : client->seen) {
            if (command != "updateRoomRank") continue;
            const auto near = answer->GetSFSArray("nearPlayer");
            for (size_t i = 0; i < near->Size(); ++i)
                if (near->GetSFSObject(i)->GetBool("isMe")) points = near->GetSFSObject(i)->GetInt("pts");
        }
        return points;
    };
    EXPECT_EQ(pointsToldWithSpin(), 0);  // his new place would give the win away
    // The points of the first win show up with the next spin.
    EXPECT_GT(pointsToldWithSpin(), 0);
    restart(file);
    const double before = coins();
    // Playing time is over by now, and the server that has to give the prize knows of the points
    // from the file alone.
    now += Tournament::kPlaying * 1'000'000LL;
    // Gives the server an occasion to tell the result.
    client->send("HelloServer");
    const auto result = client->await("updateRankResult");
    EXPECT_GT(result->GetInt("place"), 0);
    EXPECT_EQ(coins(), before + result->GetDouble("reward"));
    EXPECT_EQ(client->ask("getTourHistory")->GetSFSArray("tourHistory")->Size(), 1u);
    restart();
    std::filesystem::remove(file);
}

TEST_F(Play, DamagedAccountsAreSetAside) {
    const auto folder = std::filesystem::temp_directory_path() / ("players" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    const std::string file = folder / "players.db";
    // No database at all: the server has to start anyway, with an account that can be played and
    // kept from then on.
    std::ofstream(file) << std::string(8192, 'x');
    restart(file);
    spin(4);
    const double left = coins();
    restart(file);
    EXPECT_EQ(coins(), left);

    // The server lets go of the file before the test changes it behind its back.
    client.reset();
    server.reset();
    const auto damage = [&file](const char* sql) {
        sqlite3* database = nullptr;
        sqlite3_open(file.c_str(), &database);
        EXPECT_EQ(sqlite3_exec(database, sql, nullptr, nullptr, nullptr), SQLITE_OK);
        sqlite3_close(database);
    };
    // A list ("sentGifts") with nothing where a gift should be.
    damage(
        "UPDATE player SET state = "
        "replace(state, X'73656E7447696674730900000000', X'73656E744769667473090000000100')");
    // One bad entry in a list must not cost the player his coins.
    restart(file);
    EXPECT_EQ(coins(), left);
    // A state that is cut off or missing can't be read, so the player starts again with the coins
    // of a new one.
    for (const char* sql :
         {"UPDATE player SET state = substr(state, 1, 40)", "UPDATE player SET state = NULL"}) {
        damage(sql);
        restart(file);
        EXPECT_EQ(coins(), Player().coins) << sql;
    }
    // What can't be kept isn't confirmed either.
    damage("DROP TABLE player");
    client->send("purchaseInfo", object({{"billing", text("coins_1")}, {"purchasedata", text("order 1")}}));
    // The server works within this call, so its failure to save comes out here. The next call must
    // not bring a confirmation after all.
    EXPECT_THROW(client->fox.ProcessEvents(), std::runtime_error);
    client->fox.ProcessEvents();
    EXPECT_TRUE(client->answers.empty());
    client.reset();
    server.reset();
    std::filesystem::remove_all(folder);
}

TEST_F(Play, TroubleComesOnOrder) {
    auto& script = server->script();
    script.add("answer getVersion enterscene=false");
    // The order changes one answer, and the next is as usual again.
    EXPECT_FALSE(client->ask("getVersion")->GetBool("enterscene"));
    EXPECT_TRUE(client->ask("getVersion")->GetBool("enterscene"));

    const double before = coins();
    const auto purchase = object({{"billing", text("coins_1")}, {"purchasedata", text("order 1")}});
    // The refusal must leave no trace: no coins, no purchase on record, and the same receipt still
    // good for the attempt below.
    script.add("refuse purchaseInfo");
    EXPECT_FALSE(client->ask("purchaseInfo", purchase)->GetBool("is_add_suc"));
    EXPECT_EQ(coins(), before);
    EXPECT_FALSE(client->ask("getUserIsPurchased")->GetBool("is_purchased"));
    // Asked again with the same receipt it confirms, and pays nothing.
    for (int i = 0; i < 2; ++i)
        EXPECT_TRUE(client->ask("purchaseInfo", purchase)->GetBool("is_add_suc"));
    EXPECT_TRUE(client->ask("getUserIsPurchased")->GetBool("is_purchased"));
    const auto unpaid = object({{"billing", text("coins_1")}});
    EXPECT_FALSE(client->ask("purchaseInfo", unpaid)->GetBool("is_add_suc"));
    // Two confirmations and one refusal for want of a receipt add up to a single payment.
    EXPECT_EQ(coins(), before + 500'000);

    script.add("push purchaseCompensation title=Sorry text=Coins");
    client->send("HelloServer");
    EXPECT_EQ(client->await("purchaseCompensation")->GetUtfString("title"), "Sorry");

    script.add("silent getCommonParam");
    script.add("error getWaitPeopleNum");
    // The second request fails loudly and was sent later, so once its error is here the first
    // would have been answered too. That shows silence without waiting for a timeout.
    client->send("getCommonParam");
    client->send("getWaitPeopleNum");
    client->await("error");
    for (const auto& answer : client->seen)
        EXPECT_NE(answer.command, "getCommonParam");

    // The cell is named by reel and row from zero, as the check below reads it: the first reel,
    // second card.
    script.add("4 loss; set moneyMultiple=3; cell 0 1 changeto=12 extra_value=500");
    const auto result = spin(4);
    EXPECT_EQ(result->GetInt("moneyMultiple"), 3);
    const auto reel = result->GetSFSObject("map_info")->GetSFSArray("roll_info")->GetSFSObject(0);
    EXPECT_EQ(reel->GetSFSArray("card_info")->GetSFSObject(1)->GetUtfString("extra_value"), "500");

    script.add("drop getSpin");
    client->send("getSpin", in(4));
    client->await("lost");
    script.add("refuse login");
    // Goes step by step because Client::login() would wait for a success that doesn't come, and
    // fail.
    client = std::make_unique<Client>();
    client->fox.Connect("local:");
    client->fox.ProcessEvents();
    client->fox.Send(Sfs2X::Requests::LoginRequest("me", "", "slots", object()));
    client->await("refused");
}

#include "practice_server/Rooms.h"

#include <algorithm>
#include <filesystem>

namespace practice {

namespace {

constexpr char kBets[] = "1,2,5,10,20,50,100,200,500,1000";
constexpr int kOpenRooms = 8;  // at level 1; each further one asks for a level more
constexpr int kShippedVersion = 100;
constexpr int kTournamentRoom = 2;

std::string joined(const std::vector<int>& numbers) {
    std::string text;
    for (const int number : numbers)
        text += (text.empty() ? "" : ",") + std::to_string(number);
    return text;
}

std::string lineChoices(const Machine& machine) {
    std::vector<int> choices;
    for (const int lines : {1, 5, 10, 20, 30, 40}) {
        if (lines < machine.lineCount()) choices.push_back(lines);
    }
    choices.push_back(machine.lineCount());
    return joined(choices);
}

// The strips for the turning reels: a tall symbol is named once.
std::string showStrips(const Machine& machine) {
    std::string text;
    for (const auto& strip : machine.strips()) {
        std::vector<int> order;
        for (size_t i = 0; i < strip.size();
             i += static_cast<size_t>(machine.symbols()[strip[i] - 1].length)) {
            order.push_back(strip[i]);
        }
        text += (text.empty() ? "" : ";") + joined(order);
    }
    return text;
}

}  // namespace

ObjectPtr describeRoom(const Machine& machine, int index, int64_t now, const std::string& packsAddress,
                       const std::string& packsFolder) {
    const auto& theme = machine.theme();
    const auto time = static_cast<int32_t>(now);
    const std::string pack = std::string("game_scene_") + theme.name + ".zip";
    const bool downloads = !packsFolder.empty() && std::filesystem::exists(packsFolder + "/" + pack);
    const auto set = object({{"spinspiale", int32_t{0}},
                             {"spialehavetape", int32_t{1}},
                             {"spinshowsequence", text(showStrips(machine))}});
    return object({
        {"room_id", int32_t{theme.room}},
        {"room_name", text(theme.name)},
        {"room_index", static_cast<int16_t>(index)},
        {"room_state", int16_t{1}},
        {"level_unlock", static_cast<int16_t>(std::max(index - kOpenRooms + 2, 1))},
        {"room_version", static_cast<int16_t>(downloads ? kShippedVersion + 1 : kShippedVersion)},
        {"res_addr", text(downloads ? packsAddress + "/" + pack : "")},
        {"res_md5", text("")},
        {"axisx", static_cast<int16_t>(theme.reels)},
        {"axisy", static_cast<int16_t>(theme.rows)},
        {"betsequence", text(kBets)},
        {"linesequence", text(lineChoices(machine))},
        {"betbaseamount", int32_t{baseAmount(machine)}},
        {"spialeshow", text("0")},
        {"spinshowsequence_all", array(std::vector<ObjectPtr>{set})},
        {"is_start", theme.room == kTournamentRoom},
        {"tour_name", text(theme.room == kTournamentRoom ? "Classic Cup" : "")},
        {"tour_start", time - 600},
        {"tour_finish", time + 3000},
        {"rest_start", int32_t{0}},
        {"rest_finish", int32_t{3000}},
        {"total_money", 5'000'000.0},
        {"cur_people_amount", int32_t{37 + theme.room * 11}},
        {"max_bonus_win_val", int64_t{1'000'000}},
        {"bonus_goods_bet", text("5,20,100")},
        {"collectnumrequied", int16_t{20}},
        {"collect_pricerate", text("10;20;50;100;200;400;800")},
        {"coins_requied", text("50;100;200;400;800;1600;3200")},
        {"relatedfreetimes", text("8;12;20")},
    });
}

std::vector<ObjectPtr> describeSymbols(const Machine& machine) {
    std::vector<ObjectPtr> symbols;
    for (const auto& symbol : machine.symbols()) {
        symbols.push_back(object({{"room_id", int32_t{machine.theme().room}},
                                  {"symbolindex", static_cast<int16_t>(symbol.id)},
                                  {"symboltype", static_cast<int16_t>(symbol.kind)},
                                  {"game_pic_suf", text(symbol.suffix)},
                                  {"spine", int32_t{symbol.skeleton}},
                                  {"length", int32_t{symbol.length}}}));
    }
    return symbols;
}

}  // namespace practice

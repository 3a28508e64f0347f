/*
 * Reads the server's JSON answer for a bonus game into a BonusAnswer and helps to lay its things
 * out on the board. Missing or mistyped fields become defaults instead of errors, and only a
 * document that is not an object gives no answer at all. praseJson builds everything from a few
 * small readers, and AnswerRules adapts it to games whose answers differ.
 */
#include "bonus/BonusAnswer.h"

#include "common/CommonHelper.h"
#include "engine/Json.h"

using Json = rapidjson::Value;

namespace {

// The pointer leads into the document and is good only as long as that lives. The value must be an
// object, as FindMember requires.
const Json* member(const Json& object, const char* key) {
    const auto found = object.FindMember(key);
    return found == object.MemberEnd() ? nullptr : &found->value;
}

int whole(const Json& object, const char* key, int fallback = 0) {
    const Json* value = member(object, key);
    // IsInt is strict: a number in quotes, 2.0 or one too large for an int gives the fallback.
    return value && value->IsInt() ? value->GetInt() : fallback;
}

std::string text(const Json& object, const char* key) {
    const Json* value = member(object, key);
    return value && value->IsString() ? value->GetString() : "";
}

std::vector<BonusThing> things(const Json* list, bool keepsAll = false) {
    std::vector<BonusThing> result;
    if (!list || !list->IsArray()) return result;
    for (const Json& thing : list->GetArray()) {
        if (!thing.IsObject()) continue;
        // With keepsAll a thing such as {"value": 5} stays and gets type 0; otherwise it is
        // dropped, because it has no type.
        if (!keepsAll && !(thing.HasMember("value") && thing.HasMember("type"))) continue;
        result.push_back({whole(thing, "value"), whole(thing, "type"), text(thing, "btn_name")});
    }
    return result;
}

// A text of numbers: "100,200,500".
std::vector<int> numbers(const Json& object, const char* key, const char* separator) {
    std::vector<int> result;
    const std::string list = text(object, key);
    // An absent or empty list gives no numbers, without asking StringSplit what an empty text
    // splits into.
    if (list.empty()) return result;
    for (const auto& number : Common::CommonHelper::StringSplit(list, separator))
        result.push_back(Common::CommonHelper::String2Int(number));
    return result;
}

}  // namespace

void BonusAnswer::eachOther(int count, int picked,
                            const std::function<void(int, const BonusThing&)>& visit) const {
    eachLeft(
        count, [picked](int number) { return number == picked; }, visit);
}

void BonusAnswer::eachLeft(int count, const std::function<bool(int)>& isShown,
                           const std::function<void(int, const BonusThing&)>& visit) const {
    // The things carry no place numbers, so they are dealt out in order to the places not yet
    // shown. With count 5, place 2 shown and things a, b, c, place 1 gets a, 3 gets b and 4 gets
    // c; place 5 is not visited, as nothing is left.
    auto thing = tobeshow_btns.begin();
    for (int number = 1; number <= count && thing != tobeshow_btns.end(); ++number) {
        if (!isShown(number)) visit(number, *thing++);
    }
}

int BonusAnswer::found() const {
    const int picks = static_cast<int>(selected_btns.size());
    // A last pick of type 0 does not count, unless it is the only one: types 1, 3, 0 give 2, but a
    // single 0 gives 1.
    return picks >= 2 && selected_btns.back().type == 0 ? picks - 1 : picks;
}

std::optional<BonusAnswer> praseJson(const std::string& json, AnswerRules rules) {
    const rapidjson::Document document = engine::parseJson(json);
    if (!document.IsObject()) return std::nullopt;
    BonusAnswer answer;
    answer.selected_btns = things(member(document, "selected_btns"), rules.keepsAll);
    const Json* others = member(document, "tobeshow_btns");
    answer.tobeshow_btns = things(others, rules.keepsAll);
    // Some answers hold a list for each level instead of a flat one, and the first element decides
    // which it is. The flat reading above skips the inner arrays, since they are not objects, so
    // only tobeshow_levels is filled.
    if (others && others->IsArray() && !others->Empty() && (*others)[0].IsArray()) {
        for (const Json& level : others->GetArray())
            answer.tobeshow_levels.push_back(things(&level));
    }
    answer.typecount = things(member(document, "typecount"));
    answer.showVector = things(member(document, "showVector"));
    answer.leftCount = whole(document, "leftCount");
    answer.total = whole(document, "total");
    const Json* bets = member(document, "bets");
    answer.bets = bets && bets->IsNumber() ? bets->GetDouble() : 0;
    const Json* money = member(document, "money");
    answer.money = money && money->IsNumber() ? money->GetDouble() : 0;
    const Json* end = member(document, "is_end");
    answer.is_end = end && end->IsTrue();
    // Where the rules say so, a step that is present overrides is_end: 0 means the game goes on,
    // any other whole number that it is over.
    if (rules.stepEnds && member(document, "step")) answer.is_end = whole(document, "step") != 0;
    answer.score_list = numbers(document, "score_list", ";");
    answer.coin_list = numbers(document, "coin_list", ",");
    answer.bet_list = numbers(document, "bet_list", ",");
    answer.freespin_list = numbers(document, "freespin_list", ",");
    // The indexes fall back to -1, because 0 is a valid first place and could not be told from a
    // missing field.
    answer.freespin_index = whole(document, "freespin_index", -1);
    answer.locked_columns_index = whole(document, "locked_columns_index", -1);
    answer.coin_index = whole(document, "coin_index", -1);
    answer.bet_index = whole(document, "bet_index", -1);
    answer.index = whole(document, "index", -1);
    answer.symbol_index = whole(document, "symbol_index", -1);
    return answer;
}

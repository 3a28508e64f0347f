/*
 * Looks up the word of an order in a fixed table and adds its promotion to the running set, where
 * a second run of the same one changes nothing.
 */
#include "practice_server/Promotions.h"

#include <map>
#include <stdexcept>

namespace practice {

void Promotions::run(const std::string& name) {
    static const std::map<std::string, Promotion> names = {
        {"experience", kTripleExperience}, {"black-friday", kBlackFriday}, {"holiday", kHoliday}};
    const auto found = names.find(name);
    if (found == names.end()) throw std::invalid_argument("unknown promotion " + name);
    running_.insert(found->second);
}

}  // namespace practice

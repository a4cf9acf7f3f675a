/*
 * Gives each distinct mechanic text a lasting index, in a single table that is built on first use.
 */
#include "heroes/stats/AbilityId.h"

#include <deque>

#include "engine/base/Errors.h"

struct AbilityId::Registry {
    // The named mechanics go in first and in list order, so that their indexes match the constants
    // that the header numbers from the same list.
    Registry() {
#define REGISTER_MECHANIC(Name, text) Intern(text);
        NAMED_MECHANICS(REGISTER_MECHANIC)
#undef REGISTER_MECHANIC
    }

    AbilityId Intern(std::string_view text) {
        if (ids.Add(text, AbilityId(ids.count()))) texts.emplace_back(text);
        return ids.At(text);
    }

    OrderedMap<std::string, AbilityId> ids;
    // Position equals index. A deque keeps its elements in place when it grows at the end, so
    // references from value() stay valid.
    std::deque<std::string> texts;
};

AbilityId::Registry& AbilityId::registry() {
    static Registry theRegistry;
    return theRegistry;
}

AbilityId AbilityId::FromString(std::string_view text) {
    if (!text.empty()) return registry().Intern(text);
    Errors::Report("AbilityId", "AbilityId null");
    return {};
}

const OrderedMap<std::string, AbilityId>& AbilityId::AllAbilityIds() {
    return registry().ids;
}

const std::string& AbilityId::value() const {
    static const std::string nothing;
    return *this ? registry().texts[index_] : nothing;
}

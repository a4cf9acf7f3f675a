#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "heroes/stats/NamedMechanics.h"

// Names one mechanic: a number that talents, buffs, rules and trinkets can change, such as "mec_weapon_dmg". Each text
// is interned as a small index, so an id is passed by value and finds its Skill without hashing. A default-made id
// names nothing.
class AbilityId {
public:
    constexpr AbilityId() = default;

    // Registers a text that is new. An empty text is reported and gives the id that names nothing.
    static AbilityId FromString(std::string_view text);
    static const OrderedMap<std::string, AbilityId>& AllAbilityIds();

    const std::string& value() const;
    const std::string& ToString() const { return value(); }
    // The position in the order of registration; -1 for the id that names nothing.
    constexpr int index() const { return index_; }
    constexpr explicit operator bool() const { return index_ >= 0; }
    constexpr bool operator==(const AbilityId&) const = default;

#define DECLARE_MECHANIC(Name, text) static const AbilityId Name;
    NAMED_MECHANICS(DECLARE_MECHANIC)
#undef DECLARE_MECHANIC

private:
    struct Registry;

#define NUMBER_MECHANIC(Name, text) k##Name,
    enum Named { NAMED_MECHANICS(NUMBER_MECHANIC) };
#undef NUMBER_MECHANIC

    constexpr explicit AbilityId(int index) : index_(index) {}
    static Registry& registry();

    int index_ = -1;
};

#define DEFINE_MECHANIC(Name, text) inline constexpr AbilityId AbilityId::Name{k##Name};
NAMED_MECHANICS(DEFINE_MECHANIC)
#undef DEFINE_MECHANIC

template <>
struct std::hash<AbilityId> {
    size_t operator()(AbilityId id) const { return static_cast<size_t>(id.index()); }
};

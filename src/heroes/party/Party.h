#pragma once

#include "heroes/roster/HeroesManager.h"

// The heroes in the battle, in slot order. Empty outside one, and before the managers exist.
inline const List<Ref<Hero>>& Party() {
    static const List<Ref<Hero>> nobody;
    return HeroesManager::exists() ? HeroesManager::instance()->heroesInMission : nobody;
}

// Whether that slot of a party of that size is in the row. A lone hero is in both.
constexpr bool IsFrontlineSlot(int slot, int partySize) {
    return partySize <= 2 ? slot == 0 : slot % 2 == 1;
}
constexpr bool IsBacklineSlot(int slot, int partySize) {
    return partySize == 1 || !IsFrontlineSlot(slot, partySize);
}

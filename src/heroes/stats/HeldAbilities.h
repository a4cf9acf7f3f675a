#pragma once

#include "battle/combat/heroes/Hero.h"
#include "heroes/gear/TrinketInstance.h"

// Calls visit(trinket, ability, index of the ability) for every ability of the hero's trinkets, slot by slot.
template <class Visit>
void ForEachHeldAbility(const Hero& holder, Visit visit) {
    for (const std::shared_ptr<TrinketInstance>& trinket : holder.trinkets) {
        if (!trinket) continue;
        int index = 0;
        for (const TrinketAbility& ability : trinket->abilities()) visit(trinket, ability, index++);
    }
}

/*
 * Opens a league once enough unlocked heroes have the stars it asks for.
 */
#include "liveops/tournament/CruxTier.h"

#include "heroes/roster/HeroesManager.h"

bool CruxTier::IsTierUnlocked(int tier) {
    if (!Exists(tier)) return false;
    int fit = 0;
    for (const auto& [id, hero] : HeroesManager::heroRoster()) {
        // Stops at the fourth fit hero. For league 2, three heroes with 2 stars are not enough.
        if (hero->IsHeroUnlocked(true) && hero->stars() >= MinStars(tier) && ++fit == minNumberOfHeroes) return true;
    }
    return false;
}

int CruxTier::GetHighestUnlockedTier() {
    int tier = static_cast<int>(Requirements.size()) - 1;
    while (tier >= 0 && !IsTierUnlocked(tier)) --tier;
    return tier;
}

#pragma once

#include "engine/base/List.h"

class HeroData;

// The comparisons are positive when x ranks above y.
namespace CommonUtils {

// Unlocked heroes rank above locked ones and tie with each other. It may unlock a hero who has the shards.
int CompareLockedHeroes(HeroData& x, HeroData& y);
int CompareStarsHeroes(const HeroData& x, const HeroData& y, int starNr);
// The order of the hero picker: unlocked, with enough stars, free if asked for, and then the strongest.
void SortHeroCollectionDescending(List<HeroData*>& collection, bool unusedHeroesFirst, int starNr);

}  // namespace CommonUtils

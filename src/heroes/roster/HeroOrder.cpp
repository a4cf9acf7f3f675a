#include "heroes/roster/HeroOrder.h"

#include "heroes/roster/HeroData.h"

namespace {

using LockRank = std::tuple<bool, std::string_view, int, std::string_view>;

LockRank LockRankOf(const HeroData& hero) {
    if (hero.IsHeroUnlocked()) return {true, "", 0, ""};
    return {false, hero.rarity(), hero.unlockRequiredStars(), hero.id()};
}

}  // namespace

int CommonUtils::CompareLockedHeroes(HeroData& x, HeroData& y) {
    for (HeroData* hero : {&x, &y}) hero->IsHeroUnlocked(true);
    const auto order = LockRankOf(x) <=> LockRankOf(y);
    return (order > 0) - (order < 0);
}

int CommonUtils::CompareStarsHeroes(const HeroData& x, const HeroData& y, int starNr) {
    return (x.stars() >= starNr) - (y.stars() >= starNr);
}

void CommonUtils::SortHeroCollectionDescending(List<HeroData*>& collection, bool unusedHeroesFirst, int starNr) {
    // The check may unlock a hero, which must not happen in the middle of the sort.
    for (HeroData* hero : collection) hero->IsHeroUnlocked(true);

    using Rank = std::tuple<LockRank, bool, bool, int64_t, std::string_view, int>;
    OrderedMap<const HeroData*, Rank> ranks;
    for (const HeroData* hero : collection) {
        const bool free = unusedHeroesFirst && hero->attachedToMission().empty();
        ranks[hero] = {LockRankOf(*hero),    hero->stars() >= starNr, free,
                       hero->GetHeroPower(), hero->rarity(),          hero->stars()};
    }
    collection.Sort([&](const HeroData* x, const HeroData* y) { return ranks.At(x) > ranks.At(y); });
}

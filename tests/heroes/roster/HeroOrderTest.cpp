/*
 * Launches the game, gives four 1Common heroes different lock states, stars and mission status,
 * and checks where the roster sort puts them with its flag on and off.
 */
#include "heroes/roster/HeroOrder.h"

#include "heroes/roster/HeroData.h"
#include "support/GameTest.h"

using HeroOrderTest = GameTest;

TEST_F(HeroOrderTest, UsableHeroesComeFirst) {
    Launch();
    List<HeroData*> heroes;
    for (const auto& [id, hero] : profile().heroRoster) {
        if (hero->rarity() == "1Common" && heroes.count() < 4) heroes.push_back(hero.get());
    }
    for (HeroData* hero : heroes) hero->SetHeroLockState(HeroData::LockState::Unlocked);
    HeroData *locked = heroes[0], *weak = heroes[1], *busy = heroes[2], *free = heroes[3];
    locked->SetHeroLockState(HeroData::LockState::Locked);
    locked->SetStars(0);
    weak->SetStars(2);
    busy->SetStars(7);
    busy->SetAttachedToMission("Miss_PvE_01_Burlington");
    free->SetStars(3);

    CommonUtils::SortHeroCollectionDescending(heroes, true, 3);
    EXPECT_THAT(heroes, testing::ElementsAre(free, busy, weak, locked));
    // With true, the free hero at 3 stars passed the busy one at 7. With false stars decide, 7
    // before 3, and the 2-star hero stays behind both.
    CommonUtils::SortHeroCollectionDescending(heroes, false, 3);
    EXPECT_THAT(heroes, testing::ElementsAre(busy, free, weak, locked));
    EXPECT_EQ(CommonUtils::CompareLockedHeroes(*locked, *weak), -1);
}

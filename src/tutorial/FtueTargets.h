#pragma once

#include "core/singletons/LoomSingleton.h"

// The fixed controls that the scripted lines point at. The game scene names them, so one that is moved or renamed fails
// as the scene loads, and not in the middle of somebody's first minutes.
class FtueTargets : public LoomSingleton<FtueTargets> {
public:
    FIELDS(heroCard, heroPortrait, heroUpgrade, heroAbility, stageRewards, weaponUpgrade, loadoutGrid, loadoutChange,
           loadoutClose, missionClaim, summon, summonOffers, summonClose, heroPull, heroPullClose, pullOne, pullTen,
           pullDone, journeyClose, cruxStart)

    // Of the first hero in the battle.
    Ref<GameObject> heroCard, heroPortrait, heroUpgrade, heroAbility;
    Ref<GameObject> stageRewards, weaponUpgrade, loadoutGrid, loadoutChange, loadoutClose, missionClaim;
    Ref<GameObject> summon, summonOffers, summonClose, heroPull, heroPullClose, pullOne, pullTen, pullDone;
    Ref<GameObject> journeyClose, cruxStart;
};

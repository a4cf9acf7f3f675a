#pragma once

#include "battle/combat/heroes/Hero.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroData.h"
#include "missions/model/MissionManager.h"

// What the lines that play in the first mission know of it.
namespace FirstMission {

// The stages whose rewards the player is taught to claim. tools/rewards/stage_rewards.py has to agree.
inline constexpr int kScrapStage = 1;
inline constexpr int kWeaponStage = 2;
// The first hero's talent for health, which the ability leads to.
inline constexpr int kGuidedSkill = 4;

inline bool IsBeingFought() {
    return MissionManager::instance()->IsFTUEMissionActive() && MissionManager::CurrentMission()->started() &&
           Party().count() == 2;
}

// These are for while it is being fought.
inline Hero& FirstHero() {
    return *Party()[0];
}
inline Hero& SecondHero() {
    return *Party()[1];
}
inline bool HasPassed(int stage) {
    return MissionManager::CurrentMission()->currentLevel() > stage;
}

}  // namespace FirstMission

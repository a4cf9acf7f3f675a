#include "battle/modes/RuleSet.h"

#include "battle/driver/LevelManager.h"
#include "heroes/roster/HeroesManager.h"
#include "missions/model/MissionManager.h"
#include "rewards/grant/RewardsManager.h"

REGISTER_COMPONENT(RuleSet)

namespace {

// Every kind of wave follows the regular curve, without its power of ten.
GVNumber AtCurrentStage(const GVNumber& factor, const GVNumber& base, const GVNumber& exponentPerStage) {
    const int stage = LevelManager::instance()->GetCurrentLevel();
    return factor * GVNumber::Pow(base, stage * exponentPerStage.ToDouble_Unsafe());
}

}  // namespace

void RuleSet::PlaceHeroes(bool startingMission) {
    HeroesManager::instance()->PlaceHeroes();
    if (startingMission) {
        LevelManager::BeginAttempt(*MissionManager::CurrentMission());
    } else {
        LevelManager::ResumeAttempt();
    }
}

void RuleSet::GiveRewardForZombie(Zombie* zombie, const DamageInformation* dmgInfo, bool fromTap) {
    RewardsManager::instance()->PayForZombie(zombie, dmgInfo, fromTap);
}

GVNumber RuleSet::GetZombiesHealth(WaveType, Mission*) {
    const BaseWaveFormulaData& curve = MissionManager::CurrentMission()->GetDifficultyCurve().regularWave;
    return AtCurrentStage(curve.healthMult, curve.healthBaseValue, curve.healthPowerMultiplier);
}

GVNumber RuleSet::GetZombiesDamage(WaveType, Mission*) {
    const BaseWaveFormulaData& curve = MissionManager::CurrentMission()->GetDifficultyCurve().regularWave;
    return AtCurrentStage(curve.damageMult, curve.damageBaseValue, curve.damagePowerMultiplier);
}

Routine RuleSet::MissionEndAnimations(RoutineHandle, bool, bool) {
    co_await NextFrame();
}

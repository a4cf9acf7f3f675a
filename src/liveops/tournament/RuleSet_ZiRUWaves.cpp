// When the waves of a tournament run come, and how strong they are.

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/GameTimeManager.h"
#include "battle/driver/LevelManager.h"
#include "core/time/TimerUtility.h"
#include "heroes/party/Party.h"
#include "liveops/tournament/RuleSet_ZiRU.h"
#include "missions/model/MissionManager.h"

namespace {

// Every kind of wave follows it.
const BaseWaveFormulaData& RegularCurveOf(Mission* mission) {
    // Without a mission the current one is used, which must then exist.
    return (mission ? mission : MissionManager::CurrentMission())->GetDifficultyCurve().regularWave;
}

}  // namespace

// With a plateau at wave 40 and an offset of 3, the plateau timer applies from tier 38 on. Before
// that the interval shrinks with the speed: 10 seconds at double speed are 5 real ones.
TimeSpan RuleSet_ZiRU::WaveInterval() const {
    const bool nearsPlateau = difficultyTier > plateauWave - spawnWaveOffset;
    return TimeSpan::FromSeconds(nearsPlateau ? plateauWaveTimer
                                              : waveEveryXSeconds / GameTimeManager::speedMultiplier());
}

void RuleSet_ZiRU::StartWave() {
    nextWaveTime = TimerUtility::CurrentTime() + WaveInterval();
}

bool RuleSet_ZiRU::ForceStartWave() {
    if (cruxState != CruxPlayState::Gameplay) return false;
    if (LevelManager::instance()->activeZombies.count() >= maxZombiesOnScreen) return false;
    // In whole seconds, so a wave comes a second after it is due.
    if ((nextWaveTime - TimerUtility::CurrentTime()).seconds() >= 0) return false;
    // Keeps the same wave from being forced again until StartWave sets the next due time.
    nextWaveTime = DateTime::Max();
    return true;
}

// Moves on by one tier in all. From 5 it tests 7 and settles on 6, so a plateau is found one wave
// before it is reached.
void RuleSet_ZiRU::IncrementWave() {
    // The test looks one wave further than the next.
    difficultyTier += 2;
    if (!plateauEnabled) {
        const GVNumber waveHealth = GetZombiesHealth(WaveType::Standard, nullptr);
        if (Outgrows(waveHealth, WeightedTeamDamage())) {
            // Health must be taken before plateauEnabled is set, as GetZombiesHealth builds on
            // this value afterwards.
            plateauWaveHealth = waveHealth;
            plateauWave = difficultyTier;
            plateauEnabled = true;
        }
    }
    --difficultyTier;
}

GVNumber RuleSet_ZiRU::WeightedTeamDamage() const {
    GVNumber damage;
    for (Hero* hero : Party()) damage += hero->meleeWeapon->GetDamage(nullptr) + hero->rangedWeapon->GetDamage(nullptr);
    return damage * teamDamagePlateauMult;
}

bool RuleSet_ZiRU::Outgrows(const GVNumber& waveHealth, const GVNumber& teamDamage) const {
    // With the default weights of 5 and 0.125, the team is outgrown once health exceeds 40 times
    // its summed weapon damage.
    return teamDamage < waveHealth * waveHealthPlateauMult;
}

GVNumber RuleSet_ZiRU::AtCurrentTier(const GVNumber& factor, const GVNumber& base,
                                     const GVNumber& exponentPerTier) const {
    // At tier 8 with an offset of 2 and 0.5 per tier the exponent is 5. A base of 2 and a factor
    // of 3 then give 96, plus the flat power of ten.
    const double exponent = (exponentPerTier * (difficultyTier + offsetStages)).ToDouble_Unsafe();
    return factor * GVNumber::Pow(base, exponent) + GVNumber(std::pow(10.0, offsetPower));
}

GVNumber RuleSet_ZiRU::GetZombiesHealth(WaveType, Mission* miss) {
    // With a plateau health of 3000 at wave 7 and a multiplier of 1.5, tiers 6, 7 and 8 get 2000,
    // 3000 and 4500. Damage has no such switch and stays on its curve.
    if (plateauEnabled)
        return plateauWaveHealth *
               std::pow(plateuIncrementalMultiplier, static_cast<float>(difficultyTier - plateauWave));
    const BaseWaveFormulaData& curve = RegularCurveOf(miss);
    return AtCurrentTier(curve.healthMult, curve.healthBaseValue, curve.healthPowerMultiplier);
}

GVNumber RuleSet_ZiRU::GetZombiesDamage(WaveType, Mission* miss) {
    const BaseWaveFormulaData& curve = RegularCurveOf(miss);
    return AtCurrentTier(curve.damageMult, curve.damageBaseValue, curve.damagePowerMultiplier);
}

// Uses difficultyTier itself as the counter, since the health formula reads it, and puts the old
// value back on return. The result is kNoPlateau if no tier below that outgrows the team.
int RuleSet_ZiRU::GetEstimatedPlateauWave(GVNumber& teamDamage, GVNumber& zombieHealth) {
    const int tierNow = difficultyTier;
    teamDamage = WeightedTeamDamage();
    for (; difficultyTier < kNoPlateau; ++difficultyTier) {
        zombieHealth = GetZombiesHealth(WaveType::Standard, nullptr);
        if (Outgrows(zombieHealth, teamDamage)) break;
    }
    return std::exchange(difficultyTier, tierNow);
}

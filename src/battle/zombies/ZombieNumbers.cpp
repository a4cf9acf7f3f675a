#include "battle/zombies/ZombieNumbers.h"

#include "battle/driver/LevelManager.h"
#include "battle/modes/RuleSet.h"
#include "core/formulas/MissionCurves.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"

REGISTER_COMPONENT(ZombieNumbers)

namespace {

using FromRules = GVNumber (RuleSet::*)(WaveType, Mission*);
using FromCurve = GVNumber (BaseWaveFormulaData::*)(int) const;

const BaseWaveFormulaData* CurveForWave(const WaveFormulaData& curve, WaveType waveType) {
    switch (waveType) {
        case WaveType::Standard: return &curve.regularWave;
        case WaveType::Boss: return &curve.bossWave;
        case WaveType::Horde:
        case WaveType::HordeAndBoss: return &curve.hordeWave;
    }
    return nullptr;
}

GVNumber ZombieValue(WaveType waveType, Mission* given, int stage, FromRules fromRules, FromCurve fromCurve) {
    Mission* fought = MissionManager::CurrentMission();
    Mission* mission = given ? given : fought;
    if (!LevelManager::exists() || !MissionManager::exists() || !mission) return GVNumber::Zero;

    const Ref<LevelManager> battle = LevelManager::instance();
    // Squads in other missions are judged by the zombies that they meet there.
    if (battle->currentGameRules && mission == fought)
        return std::invoke(fromRules, *battle->currentGameRules, waveType, given);
    const BaseWaveFormulaData* curve = CurveForWave(mission->GetDifficultyCurve(), waveType);
    if (!curve) return GVNumber::Zero;
    return std::invoke(fromCurve, curve, stage == ZombieNumbers::kCurrentStage ? battle->GetCurrentLevel() : stage);
}

}  // namespace

GVNumber ZombieNumbers::GetZombiesHealth(WaveType waveType, Mission* mission, int stage) const {
    return ZombieValue(waveType, mission, stage, &RuleSet::GetZombiesHealth, &BaseWaveFormulaData::GetHealth);
}

GVNumber ZombieNumbers::GetZombiesDamage(WaveType waveType, Mission* mission, int stage) const {
    return ZombieValue(waveType, mission, stage, &RuleSet::GetZombiesDamage, &BaseWaveFormulaData::GetDamage);
}

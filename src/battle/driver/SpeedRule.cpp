#include "battle/driver/SpeedRule.h"

#include "heroes/stats/SkillsManager.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionStateProcessor.h"

SpeedRule SpeedRule::Of(const Mission& mission) {
    const auto stage = static_cast<float>(mission.currentLevel());
    if (mission.gameMode() == GameMode::Raid) {
        const float share = SkillsManager::GetRulesValue({}, AbilityId::RuleSpeedUp).ToFloat_Unsafe() / 100;
        const auto stages = static_cast<float>(mission.nbLevels());
        return {share * stages, share > 0 && stage / stages <= share};
    }
    const float share = SkillsManager::GetTotalSkillValue(AbilityId::RuleSpeedUp).ToFloat_Unsafe() / 100;
    const int highestStage = mission.HardMode() ? MissionStateProcessor::MaxStagesReachedStory_HardMode
                                                : MissionStateProcessor::MaxStagesReachedStory;
    const float lastStage = share * static_cast<float>(highestStage);
    return {lastStage, mission.subSet() != SubSet::Seasonal && lastStage > stage};
}

#include "state/sections/SaveSections.h"
#include "state/startup/GameLoadingManager.h"

namespace SaveSections {

// Pending(tutorial)
void SaveFtue(GameStateManager&) {}
void LoadFtue(GameStateManager&) {
    GameLoadingManager::instance()->ftueProgess = {
        {std::string(FtueType::ShowMap), FTUE_Step::endShowMapTutorial},
        {std::string(FtueType::FtueMission), FTUE_Step::endFTUE},
        {std::string(FtueType::AbilityTutorial), FTUE_Step::abilityTutorialFinished},
        {std::string(FtueType::HeroSummonTutorial), FTUE_Step::endSummonTutorial},
        {std::string(FtueType::EventsTutorial), FTUE_Step::endEventsTutorial},
        {std::string(FtueType::RulesTutorial), FTUE_Step::endRulesTutorial},
        {std::string(FtueType::FightBossTutorial), FTUE_Step::endFightBossTutorial},
        {std::string(FtueType::BigSummonTutorial), FTUE_Step::endBigSummonTutorial},
        {std::string(FtueType::CruxTutorial), FTUE_Step::endCruxTutorial},
    };
}
void SaveGoals(GameStateManager&) {}
void LoadGoals(GameStateManager&) {}
void SaveTutorial(GameStateManager&) {}
void LoadTutorial(GameStateManager&) {}

}  // namespace SaveSections

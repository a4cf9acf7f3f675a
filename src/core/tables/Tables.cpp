/*
 * Loads the tables by calling Get on them for its side effect alone. The type list in LoadAll is
 * the one place that decides which tables are covered, so a new table has to be added there.
 */
#include "core/tables/Tables.h"

namespace {

template <class... Each>
void LoadTables() {
    (Each::Get(), ...);
}

}  // namespace

void Tables::LoadAll() {
    LoadTables<BreadcrumbsData, ClientMarketData, CruxData, CruxStringsData, CruxUpgradesData, DifficultyCurvesData,
               FTUEStoryData, GameVariablesData, GoalsData, GoldCurvesData, GuideData, HeroCostsData, HeroGrowthData,
               HeroUpgradeData, HeroesData, HordeDefinitionsData, IAPData, LocationsData, MiningMissionsData,
               MissionCurvesData, MissionsData, OnelinersData, PigeonAdRewardsData, RulesData, RulesTreeData,
               SkillListData, SkillTreeData, SkipTimeData, SoundsData, StoryData, TasksData, ToBConnectionsData,
               ToBNodesData, TrinketAbilitiesData, TrinketsData, TutorialSchemaData, TutorialStateData,
               WaveDefinitionsData, WeaponsData, WeaponsUpgradeData, ZombieDefinitionsData>();
}

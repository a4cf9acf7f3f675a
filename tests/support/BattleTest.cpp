#include "support/BattleTest.h"

#include "heroes/stats/SkillsManager.h"
#include "missions/map/MapManager.h"
#include "tutorial/StoryMenu.h"

void BattleTest::StartBattle(const List<std::string>& party, const std::string& missionId) {
    // A second party would otherwise stand behind the first.
    if (!Party().empty()) MapManager::instance()->ShowMap();
    Enter(PrepareMission(party, missionId));
}

Mission& BattleTest::PrepareMission(const List<std::string>& party, const std::string& missionId) {
    if (!LevelManager::exists()) Launch();
    for (const std::string& id : party) {
        HeroData& hero = *HeroesManager::heroRoster().At(id);
        if (hero.IsHeroUnlocked()) continue;
        hero.SetStars(std::max(hero.unlockRequiredStars(), 1));
        hero.SetHeroLockState(HeroData::LockState::Unlocked);
        hero.GenerateDefaultWeapons();
    }
    Mission& mission = *MissionManager::instance()->missions.At(missionId);
    if (Mission* before = MissionManager::instance()->GetLockMission(mission)) before->save->finished = true;
    mission.save->locked = false;
    mission.heroesInMission() = party;
    return mission;
}

void BattleTest::Enter(const Mission& mission) {
    MapManager::instance()->HideMap();
    battle().StartMission(mission.missionId());
    StoryMenu::instance()->FinishStory();
}

void BattleTest::Enact(AbilityId mechanic, float value, float secondaryValue) {
    Rule& rule = enacted.emplace_back();
    rule.valueInitial = value;
    rule.secondaryValueInitial = secondaryValue;
    rule.currentLevel = 1;
    rule.isUnlocked = true;
    SkillsManager::instance()->GetSkill(mechanic)->AddRule(rule);
}

void BattleTest::JumpTo(int stage, int waveOfStage) {
    battle().StopAllRoutines();
    battle().ResetZombies();
    battle().SetCurrentLevel(stage);
    battle().SetCurrentWaveForLevel(waveOfStage);
    battle().SetCurrentWave((stage - 1) * battle().wavesInLevel + waveOfStage);
    battle().enteringLevel = true;
    battle().StartRoutine(battle().BeginNextWave());
}

void BattleTest::ClearWave() {
    for (Zombie* zombie : battle().activeZombies) zombie->gameObject().SetActive(false);
    const std::shared_ptr<Mission> cleared = MissionManager::instance()->currentMission;
    RunFrame();
    RunUntil([&] {
        return !battle().activeZombies.empty() || cleared->finished() || cleared->currentLevel() > cleared->nbLevels();
    });
}

void BattleTest::KillParty() {
    for (Hero* hero : List(Party())) {
        hero->currentHealth = 0;
        hero->ChangeState(hero->dieState);
    }
}

Zombie& BattleTest::AwaitTarget() {
    RunUntil([] { return battle().AcquireTarget(&hero()) != nullptr; });
    return *battle().AcquireTarget(&hero());
}

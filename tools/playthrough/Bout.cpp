#include "Bout.h"

#include "Autoplayer.h"
#include "Casualties.h"
#include "Hands.h"
#include "Road.h"
#include "Wayfinding.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "engine/time/Clock.h"
#include "heroes/party/Party.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/skills/SkillTree.h"
#include "missions/map/MapManager.h"
#include "missions/model/Mission.h"

namespace {

constexpr int kStages = 2;
constexpr double kLongestBout = 600;
constexpr double kSecondsToReact = 0.5;

// Keeps the waves the same for every squad.
class Referee : public Object {
public:
    void Watch() { NotificationCenter::AddObserver({this, &Referee::SeedNextWave}, "ZombieDied"); }

private:
    // The next wave comes of the generator as it stands at the last kill.
    void SeedNextWave(const Notification&) {
        const LevelManager& battle = *LevelManager::instance();
        if (battle.activeZombies.empty()) Random::Seed(seed + battle.GetCurrentWave());
    }

    const uint64_t seed = Random::Range(0, std::numeric_limits<int>::max());
};

// The first common one of that class, besides the hero on trial.
std::string Companion(HeroClass heroClass, const std::string& heroId) {
    for (const auto& [id, hero] : HeroesManager::heroRoster()) {
        if (id != heroId && hero->heroClass() == heroClass && hero->rarity() == "1Common") return id;
    }
    throw GameError("there are too few common heroes for a squad");
}

// The second and fourth slots are the front line. A tank on trial takes one of them.
List<std::string> SquadAround(const HeroData& hero) {
    List<std::string> squad{hero.id(), Companion(HeroClass::Tank, hero.id()), Companion(HeroClass::DPS, hero.id()),
                            Companion(HeroClass::Support, hero.id())};
    if (hero.heroClass() == HeroClass::Tank) std::swap(squad.front(), squad.back());
    return squad;
}

void Enlist(HeroData& hero) {
    hero.SetStars(1);
    hero.SetHeroLockState(HeroData::LockState::Unlocked);
    hero.GenerateDefaultWeapons();
}

// The points go round the tree evenly, since the game's own choice is random.
void Train(HeroData& hero, int level) {
    hero.SetHeroLevel(level);
    for (int round = 0; round < level; ++round) {
        for (SkillTreeNode& node : hero.skillTree().skills) {
            if (hero.skillTreePoints() > 0 && node.IsUnlocked(hero) && node.currentLevel < node.maxLevel)
                hero.AddTalentPoint(node, false);
        }
    }
}

void Open(Mission& mission, const Bout::Terms& terms) {
    LevelManager& battle = *LevelManager::instance();
    MapManager::instance()->HideMap();
    battle.StartMission(mission.missionId());
    Wayfinding::Settle();
    for (Hero* hero : Party()) Train(*hero->data, terms.level);
    NotificationCenter::PostNotification("InvalidateCache");
    for (Hero* hero : Party()) hero->InitializeHealth();

    battle.StopAllRoutines();
    battle.ResetZombies();
    battle.SetCurrentLevel(terms.stage);
    battle.SetCurrentWaveForLevel(1);
    battle.SetCurrentWave((terms.stage - 1) * battle.wavesInLevel + 1);
    battle.enteringLevel = true;
    battle.StartRoutine(battle.BeginNextWave());
}

}  // namespace

std::string Bout::Play(const Terms& terms) {
    const HeroData* hero = HeroesManager::FindHero(terms.heroId);
    if (!hero) throw GameError(fmt::format("there is no hero \"{}\"", terms.heroId));
    Mission& mission = Road::MissionOf(terms.missionId);
    if (terms.stage < 1 || terms.stage + kStages > mission.nbLevels())
        throw GameError("a bout must lie before the mission's last stage");

    Referee referee;
    referee.Watch();
    Casualties casualties;
    casualties.Watch();
    mission.heroesInMission() = SquadAround(*hero);
    for (const std::string& id : mission.heroesInMission()) Enlist(*HeroesManager::FindHero(id));
    Open(mission, terms);

    const int firstWave = mission.currentWave();
    const DateTime began = Clock::UtcNow();
    const auto seconds = [&] { return (Clock::UtcNow() - began).totalSeconds(); };
    while (mission.currentLevel() < terms.stage + kStages && seconds() < kLongestBout) {
        if (!Wayfinding::IsInBattle()) Wayfinding::Settle();
        if (mission.hasALoopingWave()) LevelManager::instance()->BeginFightBoss();
        Autoplayer::UseAbilities();
        Hands::RunFor(kSecondsToReact);
    }
    return fmt::format("{} waves in {:.0f} s with {} wipes", mission.currentWave() - firstWave, seconds(),
                       casualties.wipes);
}

#include "Sortie.h"

#include "Autoplayer.h"
#include "Casualties.h"
#include "Hands.h"
#include "Quartermaster.h"
#include "Road.h"
#include "Wayfinding.h"
#include "battle/driver/LevelManager.h"
#include "engine/time/Clock.h"
#include "heroes/roster/HeroData.h"
#include "missions/model/Mission.h"
#include "missions/screens/MissionActions.h"

namespace {

constexpr double kSecondsToAMove = 0.5;
const TimeSpan kBreatherAfterALoss = TimeSpan::FromSeconds(30);

List<HeroData*> Team(const Mission& mission, int number) {
    const int size = mission.numberOfHeroes();
    List<HeroData*> heroes = Quartermaster::BestSquad(number * size, mission.missionId());
    if (heroes.count() < number * size) throw GameError("the player has too few heroes for that team");
    return {heroes.end() - size, heroes.end()};
}

}  // namespace

std::string Sortie::Play(const Terms& terms) {
    Mission& mission = Road::MissionOf(terms.missionId);
    const List<HeroData*> team = Team(mission, terms.team);
    Quartermaster::Equip(team);
    SetOut(mission, team);
    Casualties casualties;
    casualties.Watch();

    const DateTime began = Clock::UtcNow();
    DateTime triedAt = began;
    int stage = 1;
    while (stage <= mission.nbLevels() && Clock::UtcNow() - began < terms.limit) {
        if (!Wayfinding::IsInBattle()) Wayfinding::Settle();
        if (Wayfinding::IsOnMap()) break;
        Autoplayer::MakeAMove();
        if (!mission.hasALoopingWave()) triedAt = Clock::UtcNow();
        if (Clock::UtcNow() - triedAt > kBreatherAfterALoss) LevelManager::instance()->BeginFightBoss();
        Hands::RunFor(kSecondsToAMove);
        stage = std::max(stage, mission.currentLevel());
    }
    return fmt::format("{} of {} stages in {:.0f} min, wipes {}, fallen {}",
                       std::min(stage, mission.nbLevels() + 1) - 1, mission.nbLevels(),
                       (Clock::UtcNow() - began).totalMinutes(), casualties.wipes, casualties.fallen);
}

void Sortie::SetOut(Mission& mission, const List<HeroData*>& team) {
    // A retreat leaves the last squad there, for the picker to propose.
    mission.heroesInMission().clear();
    for (const HeroData* hero : team) mission.heroesInMission().push_back(hero->id());
    MissionActions::EnterBattle(mission.missionId());
}

void Sortie::SkipTo(int stage, int wave) {
    LevelManager& battle = *LevelManager::instance();
    battle.StopAllRoutines();
    battle.ResetZombies();
    battle.SetCurrentLevel(stage);
    battle.SetCurrentWaveForLevel(wave);
    battle.SetCurrentWave((stage - 1) * battle.wavesInLevel + wave);
    battle.enteringLevel = true;
    battle.StartRoutine(battle.BeginNextWave());
}

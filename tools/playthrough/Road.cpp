#include "Road.h"

#include "Quartermaster.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"

namespace {

// What the generator, the wheel and the quests give autoplay while it fights for one city.
constexpr int kNuggetsInACity = 10, kSimCardsInACity = 1;

void MarkFinished(Mission& mission) {
    mission.save->started = false;
    mission.save->finished = true;
    mission.SetCurrentLevel(mission.nbLevels() + 1);
    mission.heroesInMission().clear();
    mission.CollectAllBreadcrumbsLeft(true);
    MissionManager::instance()->RecalculateUnlockedMissions();
    HeroesManager::instance()->RefreshHeroMissionStatus();
}

List<std::string> CitiesUpTo(int number, bool hard) {
    List<std::string> cities;
    for (const auto& [id, mission] : MissionManager::instance()->missions) {
        const bool isCity = mission->gameMode() == GameMode::Story && mission->missionNumber() > 0;
        if (isCity && mission->HardMode() == hard && mission->missionNumber() <= number) cities.push_back(id);
    }
    return cities;
}

}  // namespace

Mission& Road::MissionOf(const std::string& id) {
    Mission* mission = MissionManager::FindMission(id);
    if (!mission) throw GameError(fmt::format("there is no mission \"{}\"", id));
    return *mission;
}

List<std::string> Road::To(const std::string& goalId) {
    const Mission& goal = MissionOf(goalId);
    const int hardModeOpensAfter = goal.HardMode() ? MissionOf(MissionId::Shreveport).missionNumber() : 0;
    List<std::string> road = CitiesUpTo(std::max(goal.missionNumber(), hardModeOpensAfter), false);
    if (goal.HardMode()) road.Append(CitiesUpTo(goal.missionNumber(), true));
    if (!road.Contains(goalId)) road.push_back(goalId);
    return road;
}

void Road::SkipTo(const std::string& goalId) {
    if (MissionManager::CurrentMission()) throw GameError("a battle is on");
    const List<std::string> road = goalId == MissionId::FTUE ? List<std::string>() : To(goalId);
    MarkFinished(MissionOf(MissionId::FTUE));
    for (const std::string& id : road) {
        Mission& mission = MissionOf(id);
        if (mission.finished()) continue;
        MarkFinished(mission);
        InventoryManager::instance()->AddInventoryItem(ItemIds::kNugget, kNuggetsInACity);
        InventoryManager::instance()->AddInventoryItem(ItemIds::kSim, kSimCardsInACity);
        Quartermaster::Recruit(id);
        Quartermaster::Outfit(Quartermaster::BestSquad(mission.numberOfHeroes(), id));
    }
    fmt::print("finished {}; {}\n", goalId, Quartermaster::Stocktaking());
}

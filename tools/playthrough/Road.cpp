#include "Road.h"

#include "Quartermaster.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "heroes/wallet/ItemIds.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"

namespace {

// What the generator makes while autoplay fights for one city.
constexpr int kNuggetsInACity = 5;

void MarkFinished(Mission& mission) {
    mission.save->started = false;
    mission.save->finished = true;
    mission.SetCurrentLevel(mission.nbLevels() + 1);
    mission.heroesInMission().clear();
    mission.CollectAllBreadcrumbsLeft(true);
    MissionManager::instance()->RecalculateUnlockedMissions();
    HeroesManager::instance()->RefreshHeroMissionStatus();
}

}  // namespace

Mission& Road::MissionOf(const std::string& id) {
    Mission* mission = MissionManager::FindMission(id);
    if (!mission) throw GameError(fmt::format("there is no mission \"{}\"", id));
    return *mission;
}

List<std::string> Road::To(const std::string& goalId) {
    const Mission& goal = MissionOf(goalId);
    List<std::string> road;
    for (const auto& [id, mission] : MissionManager::instance()->missions) {
        const bool isCity =
            mission->gameMode() == GameMode::Story && !mission->HardMode() && mission->missionNumber() > 0;
        if (isCity && mission->missionNumber() <= goal.missionNumber()) road.push_back(id);
    }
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
        Quartermaster::Recruit(id);
        Quartermaster::Outfit(Quartermaster::BestSquad(mission.numberOfHeroes(), id));
    }
    fmt::print("finished {}; {}\n", goalId, Quartermaster::Stocktaking());
}

#include "missions/model/MissionManager.h"

#include "battle/driver/ActionPhaseCallbacks.h"
#include "core/events/GlobalCallbacks.h"
#include "guilds/raids/model/RaidContentManager.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/towers/TowersManager.h"
#include "missions/daily/DailyMissionManager.h"
#include "missions/mines/MiningManager.h"
#include "missions/model/MissionId.h"
#include "rewards/grant/RewardsManager.h"
#include "telemetry/analytics/AnalyticsManager.h"

REGISTER_COMPONENT(MissionManager)

namespace {

constexpr int kNeverVisible = -1;

TowerState StateOfTower(GameMode tower) {
    return TowersManager::exists() ? TowersManager::instance()->GetTowerManager(tower)->State() : TowerState::Disabled;
}

// The entry to a live event shows only while the event is there.
bool IsModeOnMap(GameMode mode) {
    switch (mode) {
        case GameMode::Crux: return CruxManager::exists();
        case GameMode::ToB_Entry: {
            const TowerState state = StateOfTower(GameMode::ToB);
            return state == TowerState::Active || state == TowerState::PendingFuture;
        }
        case GameMode::ToD_Entry: return StateOfTower(GameMode::ToD) == TowerState::Active;
        case GameMode::Raid_Entry: return RaidContentManager::exists();
        default: return true;
    }
}

}  // namespace

void MissionManager::OnCreate() {
    LoomSingleton::OnCreate();
    LoadMissions();
    if (const Ref<MiningManager> mines = gameObject().GetComponent<MiningManager>()) mines->CallAwake();
}

void MissionManager::OnEnable() {
    ActionPhaseCallbacks::OnHeroGritUp.Register(this, &MissionManager::OnHeroLevelUpCB);
    ActionPhaseCallbacks::OnHeroAbilityUsed.Register(this, &MissionManager::OnHeroUsedAbilityCB);
    ActionPhaseCallbacks::OnPartyKilled.Register(this, &MissionManager::OnAllHeroesDeadCB);
    GlobalCallbacks::OnLocalNotificationsWillSchedule.Register(this,
                                                               &MissionManager::OnLocalNotificationsWillScheduleCB);
}

void MissionManager::OnDisable() {
    ActionPhaseCallbacks::OnHeroGritUp.Unregister(this, &MissionManager::OnHeroLevelUpCB);
    ActionPhaseCallbacks::OnHeroAbilityUsed.Unregister(this, &MissionManager::OnHeroUsedAbilityCB);
    ActionPhaseCallbacks::OnPartyKilled.Unregister(this, &MissionManager::OnAllHeroesDeadCB);
    GlobalCallbacks::OnLocalNotificationsWillSchedule.Unregister(this,
                                                                 &MissionManager::OnLocalNotificationsWillScheduleCB);
}

void MissionManager::OnHeroLevelUpCB(Hero*) {
    if (currentMission) ++currentMission->save->levelUpsPerformed;
}

void MissionManager::OnHeroUsedAbilityCB(Hero*) {
    if (currentMission) ++currentMission->save->AbilityUseCount;
}

void MissionManager::OnAllHeroesDeadCB(const List<Ref<Hero>>&) {
    if (currentMission) ++currentMission->save->partyDeadCount;
}

void MissionManager::CreateMissionsFromSaves() {
    missions.clear();
    for (const auto& [id, model] : missionModels) missions.Add(id, Mission::CreateMission(model, missionSaves.At(id)));
    RecalculateUnlockedMissions();
    StartRoutine(CheckBreadcrumbsCollectedInStoryMissions());
    MiningManager::instance()->RecalculateUnlockedMissions();
    AnalyticsManager::instance()->UpdateMissionStatus();

    // The example mission is not on the map, so heroes left in it could never be fetched back.
    Mission* example = FindMission(MissionId::FreeExample);
    if (!example || !example->started()) return;
    example->save->finished = true;
    example->save->started = false;
    example->heroesInMission().clear();
}

Routine MissionManager::CheckBreadcrumbsCollectedInStoryMissions() {
    // Always a frame later: the wallet and the gear that the rewards go to are read from the save after the missions.
    do {
        co_await EndOfFrame();
    } while (!RewardsManager::exists());
    for (const auto& [id, mission] : missions) {
        if (mission->gameMode() == GameMode::Story && mission->finished()) mission->CollectAllBreadcrumbsLeft(true);
    }
}

void MissionManager::UpdateDailyMissionFromServer(const GetDailyMissionsResult* result) {
    if (result && !result->missions.empty()) DailyMissionManager::SetDailyMissions(result->missions);
}

void MissionManager::RecalculateUnlockedMissions() {
    for (const auto& [id, mission] : missions) {
        mission->save->locked = IsLockedBy(mission->missionLocked());
        if (mission->locked()) mission->save->started = false;
    }
    for (const auto& [id, mission] : missions) CheckVisibility(*mission);
}

void MissionManager::CheckVisibility(Mission& mission) const {
    if (mission.IsEvent()) return;
    if (mission.started()) return mission.SetVisible(true);
    if (!IsModeOnMap(mission.gameMode())) return mission.SetVisible(false);
    if (const auto inSight = IsInSight(mission.missionLocked(), mission.visibilityDepth()))
        mission.SetVisible(*inSight);
}

bool MissionManager::IsLockedBy(std::string_view prerequisiteId) const {
    return prerequisiteId != BaseMission::kNoPrerequisite && !IsMissionFinished(prerequisiteId);
}

std::optional<bool> MissionManager::IsInSight(std::string_view prerequisiteId, int visibilityDepth) const {
    if (visibilityDepth == kNeverVisible) return false;
    if (visibilityDepth <= 1 || prerequisiteId == BaseMission::kNoPrerequisite) return true;
    for (int step = 1; step < visibilityDepth; ++step) {
        const Mission* prerequisite = FindMission(prerequisiteId);
        if (!prerequisite) return std::nullopt;
        if (!prerequisite->locked()) return true;
        prerequisiteId = prerequisite->missionLocked();
    }
    return false;
}

Mission* MissionManager::FindMission(std::string_view missionId) {
    const auto* found = exists() ? instance()->missions.Find(missionId) : nullptr;
    return found ? found->get() : nullptr;
}

Mission* MissionManager::GetLockMission(std::string_view missionId) const {
    const Mission* mission = FindMission(missionId);
    return mission ? GetLockMission(*mission) : nullptr;
}

bool MissionManager::IsMissionLocked(std::string_view missionId) const {
    const Mission* mission = FindMission(missionId);
    return !mission || mission->locked();
}

bool MissionManager::IsMissionFinished(std::string_view missionId) const {
    const Mission* mission = FindMission(missionId);
    return mission && mission->finished();
}

bool MissionManager::IsFTUEMissionActive() const {
    return currentMission && currentMission->missionId() == MissionId::FTUE;
}

bool MissionManager::IsAnyMissionOngoing() const {
    return std::ranges::any_of(missions, [](const auto& entry) { return entry.second->started(); });
}

int MissionManager::CountFinishedMissions() const {
    return static_cast<int>(
        std::ranges::count_if(missions, [](const auto& entry) { return entry.second->finished(); }));
}

Mission* MissionManager::GetMostAdvancedStoryMission(bool onlyFinished) const {
    Mission* furthest = FindMission(MissionId::FTUE);
    for (const auto& [id, mission] : missions) {
        const bool isMainStory =
            mission->gameMode() == GameMode::Story && !mission->HardMode() && mission->subSet() != SubSet::Seasonal;
        const bool reached = mission->finished() || (mission->started() && !onlyFinished);
        if (isMainStory && reached && (!furthest || mission->missionNumber() > furthest->missionNumber()))
            furthest = mission.get();
    }
    return furthest;
}

Mission* MissionManager::GetNextStoryMission(const Mission& mission) const {
    for (const auto& [id, next] : missions) {
        if (next->gameMode() == GameMode::Story && next->missionLocked() == mission.missionId() &&
            next->missionNumber() > mission.missionNumber())
            return next.get();
    }
    return nullptr;
}

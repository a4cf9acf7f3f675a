#include "missions/daily/DailyMissionManager.h"

#include "core/time/TimerUtility.h"
#include "heroes/roster/HeroesManager.h"
#include "liveops/events/screens/EventCompleteWindow.h"
#include "missions/idle/OfflineProgress.h"
#include "missions/idle/PrestigeManager.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/MissionActions.h"
#include "online/session/OnlineManager.h"
#include "rewards/grant/RewardsManager.h"

REGISTER_COMPONENT(DailyMissionManager)
ON_ENGINE_RESET(DailyMissionManager::ResetSchedule)

namespace {

constexpr char kDebugMission[] = "DebugMission";

bool HoldsInstance(const DailyMissionManager::Instances& instances, std::string_view master, int instance) {
    const int* held = instances.Find(master);
    return held && *held == instance;
}

void RequestPlateRefresh() {
    if (MapManager::exists()) MapManager::instance()->requestCityPlatesUpdate = true;
}

// A locked master is shown as a thing to come; a locked variant is not.
bool SuitsPlayer(const Mission& mission) {
    return mission.locked() ? mission.eventDataSource().empty() : !DailyMissionManager::IsMissionTooEasy(mission);
}

void CutShort(Mission& mission) {
    // First, as they would give the map its controls back under the window that follows.
    MissionActions::CloseWayInto(mission);
    if (!mission.started()) return;
    CreditAbsence(mission);
    EventCompleteWindow::instance()->ShowContent(mission);
    if (MissionManager::CurrentMission() == &mission) PrestigeManager::instance()->ExecutePrestige();
}

}  // namespace

void DailyMissionManager::SetDailyMissions(List<DailyMissionModel> newMissions) {
    allDailyMissions = std::move(newMissions);
    serverMissions = shouldCheckMissions = true;
}

void DailyMissionManager::ResetSchedule() {
    allDailyMissions.clear();
    dailyMissionsCompleted.clear();
    dailyMissionsStarted.clear();
    serverMissions = false;
    shouldCheckMissions = true;
}

void DailyMissionManager::OnStart() {
    StartRoutine(FollowSchedule());
}

Routine DailyMissionManager::FollowSchedule() {
    co_await Until([] { return MissionManager::exists() && !MissionManager::instance()->missions.empty(); });
    for (const auto& [id, mission] : MissionManager::instance()->missions) {
        if (mission->IsEvent()) AddDailyMission(mission->masterId(), mission);
    }
    // The schedule can arrive on the loading screen, and choosing a variant needs the game scene's rewards.
    co_await Until([] { return serverMissions && RewardsManager::exists(); });
    while (true) {
        co_await RealSeconds(1);
        UpdateDailies();
    }
}

void DailyMissionManager::AddDailyMission(std::string_view masterMissionID, std::shared_ptr<Mission> m) {
    missionGroups[masterMissionID].push_back(std::move(m));
}

void DailyMissionManager::UpdateDailies() {
    if (!OnlineManager::exists() || !OnlineManager::instance()->IsCurrentTimeValid()) return;
    if (allDailyMissions.empty() || updateInProgress) return;
    // Closing an instance finishes its missions, which asks for an update again.
    updateInProgress = true;
    Errors::Guard("DailyMissionManager", [this] {
        ApplyInstances(OpenInstances());
        if (shouldCheckMissions) CheckMissions();
    });
    updateInProgress = false;
}

DailyMissionManager::Instances DailyMissionManager::OpenInstances() {
    const DateTime now = TimerUtility::CurrentTime();
    Instances open;
    for (const DailyMissionModel& daily : allDailyMissions) {
        if (daily.mission_id != kDebugMission && daily.start_at < now && now < daily.end_at)
            open.Add(daily.mission_id, daily.id);
    }
    return open;
}

void DailyMissionManager::ApplyInstances(Instances newActiveDailies) {
    for (const auto& [master, instance] : activeDailies) {
        if (!HoldsInstance(newActiveDailies, master, instance)) OnDailyMissionExpired(master, instance);
    }
    for (const auto& [master, instance] : newActiveDailies) {
        if (!HoldsInstance(activeDailies, master, instance)) RefreshDailyMissionAvailability(master, instance, true);
    }
    activeDailies = std::move(newActiveDailies);
}

void DailyMissionManager::RefreshDailyMissionAvailability(std::string_view masterMissionID, int instanceID,
                                                          bool visibility) {
    const auto* group = missionGroups.Find(masterMissionID);
    if (masterMissionID == kDebugMission || !group) return;
    for (const auto& mission : *group) mission->SetVisible(!mission->heroesInMission().empty());
    RequestPlateRefresh();
    if (!visibility || HoldsInstance(dailyMissionsCompleted, masterMissionID, instanceID)) return;
    // The variants share a plate, and a squad at work needs it, even in one that the player has outgrown since.
    if (std::ranges::any_of(*group, [](const auto& mission) { return mission->visible(); })) return;

    const int offered = group->FindIndex([](const auto& mission) { return SuitsPlayer(*mission); });
    if (offered >= 0) (*group)[offered]->SetVisible(true);
}

void DailyMissionManager::OnDailyMissionExpired(std::string_view masterMissionID, int instanceID) {
    for (const auto& mission : missionGroups.ValueOr(masterMissionID)) {
        CutShort(*mission);
        ResetDailyMissionClaimed(*mission);
        mission->FinishMission();
    }
    HeroesManager::instance()->RefreshHeroMissionStatus();
    RefreshDailyMissionAvailability(masterMissionID, instanceID, false);
}

void DailyMissionManager::OnOldDailyMissionExpired(Mission& m) {
    CutShort(m);
    m.FinishMission();
    ResetDailyMissionClaimed(m);
    HeroesManager::instance()->RefreshHeroMissionStatus();
}

void DailyMissionManager::ResetDailyMissionClaimed(Mission& m) {
    m.UnclaimBreadcrumbs();
}

void DailyMissionManager::CheckMissions() {
    for (const auto& [master, instance] : Instances(dailyMissionsStarted)) {
        if (HoldsInstance(activeDailies, master, instance)) continue;
        OnDailyMissionExpired(master, instance);
        dailyMissionsStarted.Remove(master);
        // That hid the group, which a newer instance may have just shown.
        if (const int* active = activeDailies.Find(master)) RefreshDailyMissionAvailability(master, *active, true);
    }
    for (const auto& [master, group] : missionGroups) {
        if (activeDailies.Contains(master)) continue;
        for (const auto& mission : group) {
            if (mission->started()) {
                OnOldDailyMissionExpired(*mission);
            } else {
                ResetDailyMissionClaimed(*mission);
            }
        }
    }
    shouldCheckMissions = false;
}

void DailyMissionManager::OnStartMission(const Mission& miss) {
    const std::string master = GetMasterMissionID(miss);
    if (!master.empty()) dailyMissionsStarted[master] = GetInstanceID(master);
}

void DailyMissionManager::CompletedMission(Mission& m) {
    if (!m.rewardsClaimed()) return;
    ResetDailyMissionClaimed(m);
    const std::string master = GetMasterMissionID(m);
    if (master.empty()) return;
    const int instance = GetInstanceID(master);
    if (!IsMissionTooEasy(m)) {
        dailyMissionsCompleted[master] = instance;
        dailyMissionsStarted.Remove(master);
    }
    RefreshDailyMissionAvailability(master, instance, false);
}

TimeSpan DailyMissionManager::GetTimeLeft(std::string_view masterMissionID) const {
    const int* instance = activeDailies.Find(masterMissionID);
    if (!instance || !missionGroups.Contains(masterMissionID)) return TimeSpan::Zero();
    const auto daily = std::ranges::find(allDailyMissions, *instance, &DailyMissionModel::id);
    if (daily == allDailyMissions.end()) return TimeSpan::Zero();
    // Without the server's time, a mission goes on past its end.
    return std::max(daily->end_at - TimerUtility::CurrentTime(), TimeSpan::Zero());
}

std::string DailyMissionManager::GetMasterMissionID(const Mission& m) const {
    for (const auto& [master, group] : missionGroups) {
        if (group.FindIndex([&](const auto& member) { return member.get() == &m; }) >= 0) return master;
    }
    return "";
}

std::string DailyMissionManager::GetMasterMissionID(std::string_view missID) const {
    const Mission* mission = MissionManager::FindMission(missID);
    return mission ? GetMasterMissionID(*mission) : "";
}

bool DailyMissionManager::IsMissionTooEasy(const Mission& mission) {
    return MissionManager::instance()->IsMissionFinished(mission.viewUntil());
}

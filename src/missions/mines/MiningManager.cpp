#include "missions/mines/MiningManager.h"

#include "battle/driver/LevelManager.h"
#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "core/tables/MissionTables.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "state/save/GameStateManager.h"
#include "telemetry/notifications/LocalNotificationsManager.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(MiningManager)

void MiningManager::CallAwake() {
    LoomSingleton::OnCreate();
    LoadMiningMissions();
}

void MiningManager::LoadMiningMissions() {
    miningMissions.clear();
    for (const MiningMissionEntry& row : MiningMissionsData::Get().list) {
        if (!row.Mission_ID.empty() && !miningMissions.Add(row.Mission_ID, MiningMission::FromCsv(row)))
            throw GameError(fmt::format("the mine {} is listed twice", row.Mission_ID));
    }
    priceDictionary.clear();
    for (const SkipTimeEntry& row : SkipTimeData::Get().list)
        priceDictionary.Add(priceDictionary.count(), {row.Time, row.Cost});
}

void MiningManager::OnEnable() {
    GlobalCallbacks::OnLocalNotificationsWillSchedule.Register(this,
                                                               &MiningManager::OnLocalNotificationsWillScheduleCB);
}

void MiningManager::OnDisable() {
    GlobalCallbacks::OnLocalNotificationsWillSchedule.Unregister(this,
                                                                 &MiningManager::OnLocalNotificationsWillScheduleCB);
}

void MiningManager::OnUpdate() {
    if (!LevelManager::exists()) return;
    timer -= Time::delta();
    if (timer > 0) return;
    timer = kRefillCheckSeconds;

    bool refilled = false;
    for (const auto& [id, mine] : miningMissions) {
        if (!mine->CanRefresh()) continue;
        mine->Refresh();
        refilled = true;
    }
    if (refilled) MapManager::instance()->RefreshCityPlates();
}

void MiningManager::StartMiningMission(std::string_view missionID) {
    MiningMission& mine = *miningMissions.At(missionID);
    for (const std::string& heroId : mine.heroesInMission) {
        if (HeroData* hero = HeroesManager::FindHero(heroId)) hero->SetAttachedToMission(mine.missionId);
    }
    mine.Start();
    mine.ReportBarrier(MiningMission::BarrierEvent::Started);
    GlobalCallbacks::OnMineStarted.NotifyAction(&mine);
    GameStateManager::Instance()->RequestSave();
}

void MiningManager::FinishMission(std::string_view missionId) {
    MiningMission& mine = *miningMissions.At(missionId);
    if (mine.isCollected) return;
    const List<std::shared_ptr<Reward>> rewards = mine.ClaimRewards();
    mine.ReleaseHeroes();
    mine.ResetTowerMission();
    GameStateManager::Instance()->RequestSave();
    MapManager::instance()->RefreshCityPlates();
    PopupReferences::instance()->ShowRewardsPopup(rewards);
}

void MiningManager::RecalculateUnlockedMissions() {
    for (const auto& [id, mine] : miningMissions) {
        mine->locked = MissionManager::instance()->IsLockedBy(mine->missionLocked);
        CheckVisibility(*mine);
    }
}

void MiningManager::CheckVisibility(MiningMission& m) {
    m.visible =
        m.started || MissionManager::instance()->IsInSight(m.missionLocked, m.visibilityDepth).value_or(m.visible);
}

// The reminders share a title, so only one can be sent: that of the mine which takes a squad again first.
void MiningManager::OnLocalNotificationsWillScheduleCB() {
    TimeSpan soonest = TimeSpan::Max();
    std::string readyFirst;
    for (const auto& [id, mine] : miningMissions) {
        // Barriers and supply runs do not refill.
        if (!mine->started || mine->gameMode() != GameMode::Story) continue;
        const TimeSpan wait = std::max(mine->GetTimeUntilRefresh(), mine->ComputeTimeLeft());
        if (wait < TimeSpan::FromSeconds(1) || wait >= soonest) continue;
        soonest = wait;
        readyFirst = id;
    }
    if (readyFirst.empty()) return;
    LocalNotificationsManager::ScheduleLocalNotificationWithDelay(
        Locale::GetString("String_expedition_pn_title"),
        Locale::GetString("String_expedition_pn_descr", Locale::GetString(readyFirst)),
        Math::TruncateToInt(soonest.totalSeconds()), NotificationGroup::Expeditions);
}

// How a tower goes from one run to the next.

#include "core/events/GlobalCallbacks.h"
#include "core/time/TimerUtility.h"
#include "liveops/events/NewEventsPopupManager.h"
#include "liveops/towers/TobSaveObject.h"
#include "liveops/towers/TowersManager.h"
#include "missions/idle/OfflineProgress.h"
#include "missions/map/MapManager.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "online/transport/AsyncRequest.h"
#include "state/save/GameStateManager.h"
#include "telemetry/analytics/AnalyticsManager.h"

namespace {

constexpr double kUnscheduledRetrySeconds = 60;
constexpr double kStillRunningRetrySeconds = 30;

bool HasServerTime() {
    return OnlineManager::instance()->IsCurrentTimeValid();
}

bool HasSchedule() {
    const List<ScheduleInstance>* schedule = OnlineManager::instance()->GetScheduling();
    return schedule && !schedule->empty() && HasServerTime();
}

// Whether its heroes had done their work by then, though the player was away.
bool WasClearedBy(DateTime end, const TowerEvent::Node& node) {
    if (const auto* barrier = node.As<TowerEvent::NodeDataBarrier>()) return barrier->mine()->WaitedBy(end);
    const auto* battle = node.As<TowerEvent::NodeDataMission>();
    return battle && battle->mission().currentLevel() > battle->mission().nbLevels();
}

}  // namespace

void TowerManagerGeneric::InitializeManager(std::shared_ptr<TobSaveObject> save, ScheduleType type) {
    saveObject() = std::move(save);
    scheduleType = type;
    DelayInit(0);
}

void TowerManagerGeneric::DelayInit(double delaySeconds) {
    StopAllRoutines();
    // The payout goes by the save, and would pay again what was claimed since the last write.
    if (activeGraph) activeGraph->StoreProgress(*saveObject());
    if (state == TowerState::Active) state = TowerState::NotComputed;
    activeGraphName.clear();
    activeInstanceId = 0;
    activeGraph = nullptr;
    remainingTime = TimeSpan::Zero();
    StartRoutine(DelayInitRoutine(delaySeconds));
}

Routine TowerManagerGeneric::DelayInitRoutine(double delaySeconds) {
    const DateTime due = TimerUtility::CurrentTime().AddSeconds(delaySeconds);
    while (TimerUtility::CurrentTime() < due) co_await EndOfFrame();
    nextTowerDate.reset();
    state = TowerState::NotComputed;
    co_await RetrieveActiveTower();
}

Routine TowerManagerGeneric::RetrieveActiveTower() {
    co_await Until(HasSchedule);
    List<ScheduleInstance> runs = *OnlineManager::instance()->GetScheduling();
    runs.RemoveIf([this](const ScheduleInstance& run) { return run.type != scheduleType; });
    if (runs.empty()) co_return WaitForNextRun();

    ScheduleModel current;
    const ScheduleOptions options = current.LoadScheduleData(runs).value_or(ScheduleOptions());
    const bool isOn = current.IsActive();
    if (isOn) {
        activeInstanceId = current.ActiveInstanceId();
        activeGraphName = current.ItemId();
    } else {
        NoteNextRun(runs);
    }

    if (!co_await DeliverPendingRewardsRoutine()) {
        DelayInit(kStillRunningRetrySeconds);
    } else if (isOn) {
        endDate = current.HasEndDate() ? current.EndDate() : DateTime::Max();
        Activate(options.tower.value_or(ToBOptions()));
    } else {
        WaitForNextRun();
    }
}

void TowerManagerGeneric::NoteNextRun(const List<ScheduleInstance>& runs) {
    const DateTime now = TimerUtility::CurrentTime();
    for (const ScheduleInstance& run : runs) {
        if (run.start_at <= now || (nextTowerDate && run.start_at >= *nextTowerDate)) continue;
        nextTowerDate = run.start_at;
        if (!run.options || !run.options->tower) continue;
        towerArt = run.options->tower->art_pack;
        towerTitle = run.options->tower->title;
    }
}

void TowerManagerGeneric::WaitForNextRun() {
    if (!nextTowerDate) {
        state = TowerState::NotScheduled;
        return DelayInit(kUnscheduledRetrySeconds);
    }
    state = TowerState::PendingFuture;
    MapManager::instance()->requestCityPlatesUpdate = true;
    DelayInit((*nextTowerDate - TimerUtility::CurrentTime()).totalSeconds());
}

void TowerManagerGeneric::Activate(const ToBOptions& options) {
    towerArt = options.art_pack;
    towerTitle = options.title;
    activeGraph = BuildGraph(activeInstanceId, activeGraphName);
    CheckSaveValidity();
    activeGraph->LoadProgressForGraph(*saveObject());
    state = TowerState::Active;

    AnalyticsManager::instance()->OnTowerManagerInitialized();
    TowersManager::instance()->LoadTowersGraphics();
    if (NewEventsPopupManager::exists()) NewEventsPopupManager::instance()->EventStarted(NewEventStartedType::TOB);
    StartRoutine(CheckExpiration());
}

Routine TowerManagerGeneric::CheckExpiration() {
    while ((remainingTime = endDate - TimerUtility::CurrentTime()) > TimeSpan::Zero()) {
        co_await Until(HasServerTime);
        co_await Seconds(1);
    }
    remainingTime = TimeSpan::Zero();
    co_await Seconds(1);
    GlobalCallbacks::OnTowerIsAboutToExpire.NotifyAction();
    const Mission* battle = MissionManager::CurrentMission();
    if (battle && battle->IsInTower() && TowersManager::instance()->GetTowerManager(battle->gameMode()) == this)
        MapManager::instance()->ShowMap();
    DelayInit(0);
}

Task<bool> TowerManagerGeneric::DeliverPendingRewardsRoutine() {
    const std::shared_ptr<TobSaveObject> save = saveObject();
    if (!save || !save->graphSave || save->instanceId == activeInstanceId) co_return true;

    co_await Until(HasServerTime);
    ApiRequestWithRetryMechanismForResult<ScheduleInstance> query;
    co_await query.Refresh([id = save->instanceId] { return OnlineManager::instance()->GetScheduleInstanceAsync(id); });
    co_await Until(HasServerTime);

    const std::shared_ptr<ScheduleInstance> run = query.LastRetrieved();
    if (!run) co_return true;
    if (run->id != 0 && run->end_at >= TimerUtility::CurrentTime()) co_return false;
    PayOutSavedRun(run->end_at);
    co_return true;
}

void TowerManagerGeneric::PayOutSavedRun(DateTime end) {
    const std::shared_ptr<TobSaveObject> save = std::exchange(saveObject(), nullptr);
    const std::shared_ptr<Graph> graph = BuildGraph(save->instanceId, save->graphName);
    graph->LoadProgressForGraph(*save);
    for (Node* node : graph->Nodes()) {
        if (!node->IsOpen()) continue;
        if (const auto* battle = node->As<NodeDataMission>()) CreditAbsence(battle->mission());
        if (WasClearedBy(end, *node)) node->UnlockAdjacentNodes();
    }
    for (Node* node : graph->Nodes()) {
        bool paid = false;
        for (const auto deliver : {DeliverUnclaimedReward, DeliverAndResetMission, DeliverAndResetBarrier})
            paid |= !deliver(*node).empty();
        if (paid) node->FinishNode(true);
    }
    GlobalCallbacks::OnTowerExpired.NotifyAction();
    GameStateManager::Instance()->RequestSave(false);
}

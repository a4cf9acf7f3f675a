// The raid node that the player is in: its progress, its completion, and the repairs when the server disagrees.
#include "core/events/GlobalCallbacks.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/raids/client/RaidManager.h"
#include "heroes/roster/HeroesManager.h"
#include "missions/idle/OfflineProgressionManager.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "state/save/GameStateManager.h"
#include "telemetry/analytics/AnalyticsManager.h"

namespace {

constexpr double kSecondsToAwaitRaids = 30;

template <class Node>
const Node* FindNode(const RaidInstance& raid, std::string Node::*id, std::string_view missionId) {
    for (const auto& slot : raid.raidModel->graphModel.GetNodes()) {
        const auto* node = dynamic_cast<const Node*>(slot.get());
        if (node && node->*id == missionId) return node;
    }
    return nullptr;
}

bool IsRunning(const Mission& mission) {
    return mission.started() && !mission.finished();
}

void ReportRepair(std::string_view message) {
    AnalyticsManager::instance()->SendDefensiveFlowEvent(message);
}

// It pays or gives up what the server has done without an answer, and drops a raid that the server no longer knows.
RaidError RefreshAfterFailure(RaidError outcome) {
    if (outcome != RaidError::NoError) RaidManager::instance()->RequestRefresh();
    return outcome;
}

}  // namespace

const MissionNodeModel* GuildsRaidsManager::FindMissionNode(std::string_view missionId, const RaidInstance& raid) {
    return FindNode(raid, &MissionNodeModel::missionId, missionId);
}

const BarrierNodeModel* GuildsRaidsManager::FindBarrierNode(std::string_view missionId, const RaidInstance& raid) {
    return FindNode(raid, &BarrierNodeModel::barrierId, missionId);
}

const NodeModelBase* GuildsRaidsManager::FindRaidNode(std::string_view missionId, const RaidInstance& raid) {
    if (const NodeModelBase* node = FindMissionNode(missionId, raid)) return node;
    return FindBarrierNode(missionId, raid);
}

std::shared_ptr<RaidInstance> GuildsRaidsManager::RaidHolding(std::string_view missionId) {
    for (const auto& raid : RaidManager::StartedRaids()) {
        if (FindRaidNode(missionId, *raid)) return raid;
    }
    return nullptr;
}

Task<RaidError> GuildsRaidsManager::CallRaidOf(std::string missionId, RaidCall call) {
    ShowBlockingPopup(BlockinPopupReason::PleaseWait);
    // A battle can be resumed before the raids are known.
    const auto areRaidsKnown = [] { return RaidManager::instance()->HasValidData(); };
    co_await Until(areRaidsKnown, kSecondsToAwaitRaids);
    if (!areRaidsKnown()) co_return RaidError::MaximumRetryAttemptsReached;
    const std::shared_ptr<RaidInstance> raid = RaidHolding(missionId);
    co_return raid ? RefreshAfterFailure(co_await call(*raid)) : RaidError::RaidNotAvailable;
}

Task<bool> GuildsRaidsManager::StartRaidNode(std::string missionId, NodeOfflineProgress progress) {
    const std::shared_ptr<RaidInstance> raid = RaidHolding(missionId);
    if (!raid) co_return FinishWaiting(RaidError::RaidNotAvailable);
    ShowBlockingPopup(BlockinPopupReason::PleaseWait);
    co_return FinishWaiting(
        RefreshAfterFailure(co_await raid->StartNode(FindRaidNode(missionId, *raid)->index, progress)));
}

Task<bool> GuildsRaidsManager::CompleteRaidNode(std::string missionId, int progress, RaidScoreKind kind) {
    const RaidCall complete = [=](RaidInstance& raid) { return raid.CompleteNode(progress, kind); };
    const RaidError outcome = co_await CallRaidOf(missionId, complete);
    if (const auto raid = RaidHolding(missionId); raid && outcome == RaidError::NoError)
        GlobalCallbacks::OnRaidNodeComplete.NotifyAction(raid->HighestCompletedFloor());
    co_return FinishWaiting(outcome);
}

Task<bool> GuildsRaidsManager::BailRaidNode(std::string missionId) {
    const RaidError outcome = co_await CallRaidOf(std::move(missionId), &RaidInstance::BailNode);
    // A raid that has ended has no node left to release.
    co_return FinishWaiting(outcome == RaidError::RaidNotAvailable ? RaidError::NoError : outcome);
}

Mission::OfflineProgressionInfo GuildsRaidsManager::GetCurrentProgress(const Mission& mission) {
    return {.levelReached = mission.currentLevel(),
            .offlinePace = OfflineProgressionManager::GetOfflinePaceForTimestamp(TimerUtility::CurrentTime(), mission)};
}

NodeOfflineProgress GuildsRaidsManager::NodeProgressOf(Mission& mission) {
    const auto furthest = mission.GetOfflineProgression(Mission::GetOfflineProgressionOptions::MaximumAchievable);
    return {.timestamp = TimerUtility::CurrentTs(),
            .mission_offline_info = MissionOfflineProgress{MissionProgressInfo::From(GetCurrentProgress(mission)),
                                                           MissionProgressInfo::From(furthest)}};
}

NodeOfflineProgress GuildsRaidsManager::NodeProgressOf(const MiningMission& supplyRun, DateTime start) {
    return {.timestamp = TimerUtility::CurrentTs(),
            .mine_offline_info = MineOfflineProgress{TimerUtility::ConvertToTimestamp(start),
                                                     TimerUtility::ConvertToTimestamp(start + supplyRun.Duration())}};
}

Task<bool> GuildsRaidsManager::SendNodeProgress(std::shared_ptr<Mission> mission, bool withBlocker) {
    if (!mission || mission->gameMode() != GameMode::Raid) co_return false;
    MissionManager::instance()->SaveMissionClosedTime();
    HeroesManager::instance()->SaveHeroData();
    co_return co_await SendProgress(mission->missionId(), NodeProgressOf(*mission), withBlocker);
}

Task<bool> GuildsRaidsManager::SendNodeProgress(std::shared_ptr<MiningMission> mine, bool withBlocker) {
    if (mine->gameMode() != GameMode::Raid) co_return false;
    co_return co_await SendProgress(mine->missionId, NodeProgressOf(*mine, mine->startTime), withBlocker);
}

Task<bool> GuildsRaidsManager::SendProgress(std::string missionId, NodeOfflineProgress progress, bool withBlocker) {
    const RaidCall send = [=](RaidInstance& raid) { return raid.ProgressNode(progress); };
    RaidError outcome = RaidError::RaidNotAvailable;
    if (withBlocker) {
        outcome = co_await CallRaidOf(missionId, send);
        FinishWaiting(outcome);
    } else if (const auto raid = RaidHolding(missionId)) {
        outcome = co_await send(*raid);
    }
    if (outcome == RaidError::NoError) GameStateManager::Instance()->RequestSave(false);
    co_return outcome == RaidError::NoError;
}

void GuildsRaidsManager::SendAllNodeProgress() {
    for (const auto& [id, mission] : MissionManager::instance()->missions) {
        if (mission->gameMode() == GameMode::Raid && mission->started()) StartTask(SendNodeProgress(mission, false));
    }
}

const PlayerGraphState* GuildsRaidsManager::StateInShownRoom() const {
    const bool isRunning = raidRoom && RaidManager::StartedRaids().Contains(raidInstance);
    return isRunning ? raidRoom->GetGraphState(OnlineManager::PlayerId()) : nullptr;
}

const NodeModelBase* GuildsRaidsManager::CheckForConsistentDatOnServer() const {
    const PlayerGraphState* state = StateInShownRoom();
    if (!state || !state->active_in_node) return nullptr;
    const RaidGraphModel& graph = raidInstance->raidModel->graphModel;
    if (const MiningMission* run = graph.SupplyRunAt(state->location); run && !run->started) {
        ReportRepair("Server Supply Run -> Bail Out Supply Run");
    } else if (const Mission* mission = graph.MissionAt(state->location);
               mission && mission->started() == mission->finished()) {
        ReportRepair("Server Mission -> Bail Out Mission");
    } else {
        return nullptr;
    }
    return graph.GetNode(state->location);
}

// The repair is the hub's, so that it outlasts the screen that asked for it.
Routine GuildsRaidsManager::IsDataConsistentOnServer() {
    co_await StartTask(RepairServerNode());
}

Routine GuildsRaidsManager::RepairServerNode() {
    const NodeModelBase* node = serverConsistencyCheckRunning ? nullptr : CheckForConsistentDatOnServer();
    if (!node) co_return;
    const std::shared_ptr<RaidInstance> raid = raidInstance;
    serverConsistencyCheckRunning = true;
    ShowBlockingPopup(BlockinPopupReason::PleaseWait);
    const RaidError outcome = co_await raid->BailNode();
    serverConsistencyCheckRunning = false;
    if (outcome == RaidError::NoError) node->ResetNode();
    if (outcome != RaidError::MaximumRetryAttemptsReached) {
        FinishWaiting(outcome);
        co_return;
    }
    ShowBlockingPopup(BlockinPopupReason::Retry, {this, [this] {
                                                      if (blockingPopup) blockingPopup->DisableObject();
                                                      StartRoutine(RepairServerNode());
                                                  }});
}

void GuildsRaidsManager::CheckForConsistentDataOnLocal() {
    const PlayerGraphState* state = StateInShownRoom();
    if (!state || state->active_in_node) return;
    raidInstance->PayCompletedNodes();
    const RaidGraphModel& graph = raidInstance->raidModel->graphModel;
    for (int index = 0; index <= graph.maxIndex(); ++index) {
        if (const MiningMission* run = graph.SupplyRunAt(index);
            run && run->started && (!run->IsFinished() || run->IsWaitingForCollect())) {
            ReportRepair("Local Supply Run -> Reset Supply Run");
        } else if (const Mission* mission = graph.MissionAt(index); mission && IsRunning(*mission)) {
            ReportRepair("Local Mission -> Reset Mission");
        } else {
            continue;
        }
        return graph.GetNode(index)->ResetNode();
    }
}

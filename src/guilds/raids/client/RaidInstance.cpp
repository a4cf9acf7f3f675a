#include "guilds/raids/client/RaidInstance.h"

#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "state/save/SaveAtOnce.h"

RaidInstance::RaidInstance(std::string playerId, RaidServerEndpoints& raidEndpoints, const GuildRaid& raid,
                           std::shared_ptr<RaidModel> raidModel, std::shared_ptr<RaidSave> raidSave)
    : raidModel(std::move(raidModel)),
      raidSave(std::move(raidSave)),
      playerId(std::move(playerId)),
      raidEndpoints(raidEndpoints),
      record(raid) {
    for (const GuildRaidBattlegroup& team : raid.battlegroups)
        raidRooms.push_back(std::make_shared<RaidRoom>(raid.id, team.id));
}

void RaidInstance::UpdateServerModel(const GuildRaid& serverModel) {
    record = serverModel;
}

int64_t RaidInstance::GetRemainingTimeInSeconds() const {
    const auto elapsed = static_cast<int64_t>((TimerUtility::CurrentTime() - startedDt()).totalSeconds());
    return raidModel->durationSeconds - elapsed;
}

std::shared_ptr<RaidRoom> RaidInstance::joinedRoom() const {
    const int index = raidRooms.FindIndex([this](const auto& room) { return room->HasPlayer(playerId); });
    return index < 0 ? nullptr : raidRooms[index];
}

const PlayerGraphState* RaidInstance::OwnGraphState() const {
    const std::shared_ptr<RaidRoom> room = joinedRoom();
    return room ? room->GetGraphState(playerId) : nullptr;
}

int RaidInstance::HighestCompletedFloor() const {
    const PlayerGraphState* state = OwnGraphState();
    return state && !state->completed_path.empty() ? raidModel->FloorOf(std::ranges::max(state->completed_path)) : 0;
}

Task<bool> RaidInstance::LoadRaidRooms(std::shared_ptr<Guild> guild, GvOnline::FirebaseApi* hosted) {
    const auto keptAlive = shared_from_this();
    List<Future<bool>> joins;
    for (const auto& room : raidRooms)
        joins.push_back(Tasks::Start(room->JoinRaidDatabaseAsync(hosted, guild), OnlineManager::instance()));
    try {
        for (const Future<bool>& join : joins) co_await join;
    } catch (const GameError&) {
        co_return false;
    }
    lastRetrievedLeaderboard = nullptr;
    co_await RefreshLeaderboardAsync();
    co_return true;
}

Task<> RaidInstance::Cleanup(GvOnline::FirebaseApi* hosted) {
    const auto keptAlive = shared_from_this();
    for (const auto& room : raidRooms) co_await room->LeaveRaidDatabase(hosted);
}

Task<RaidError> RaidInstance::StartNode(int nodeIndex, NodeOfflineProgress progress) {
    const NodeModelBase* node = raidModel->GetNode(nodeIndex);
    if (!IsSeated() || !node) co_return RaidError::UnkownError;
    const auto keptAlive = shared_from_this();
    const auto turn = co_await raidInstanceSemaphore.Acquire();
    const auto reply = co_await raidEndpoints.StartNodeAsync(raidSave->joinToken, nodeIndex, progress);
    if (reply.record) {
        raidSave->SetActiveInNode(*node);
        MoveTo(*reply.record);
    }
    co_return reply.code;
}

Task<RaidError> RaidInstance::ProgressNode(NodeOfflineProgress progress) {
    if (!IsSeated()) co_return RaidError::UnkownError;
    const auto keptAlive = shared_from_this();
    const auto turn = co_await raidInstanceSemaphore.Acquire();
    co_return co_await raidEndpoints.SendOfflineProgressAsync(raidSave->joinToken, progress);
}

Task<RaidError> RaidInstance::BailNode() {
    const auto keptAlive = shared_from_this();
    const auto turn = co_await raidInstanceSemaphore.Acquire();
    co_return co_await BailWhileLocked();
}

Task<RaidError> RaidInstance::BailWhileLocked() {
    if (!IsSeated()) co_return RaidError::UnkownError;
    const auto reply = co_await raidEndpoints.BailNodeAsync(raidSave->joinToken);
    if (reply.record) {
        raidSave->ResetNodeData();
        MoveTo(*reply.record);
    }
    co_return reply.code;
}

Task<RaidError> RaidInstance::CompleteNode(int progress, NodeType nodeType) {
    if (!IsSeated()) co_return RaidError::UnkownError;
    const auto keptAlive = shared_from_this();
    const auto turn = co_await raidInstanceSemaphore.Acquire();
    // No answer may come, and no launch before the raid is over. Its end pays what the save has as won.
    if (!SaveBeforehand()) co_return RaidError::NotSaved;
    const auto reply = co_await raidEndpoints.CompleteNodeWithResultAsync(raidSave->joinToken, progress);
    if (const auto& details = reply.record; details && details->graph_state) {
        AddNodeScoreToCurrentLeaderboard(ComputeNodeScoreAtCurrentTime(
            progress, details->started_at, details->completed_at, nodeType, details->minutes_per_stage));
        raidSave->ResetNodeData();
        MoveTo(*details->graph_state);
    }
    co_return reply.code;
}

void RaidInstance::MoveTo(const PlayerGraphState& state) {
    GameStateManager::Instance()->RequestSave();
    // A late answer may be to a seat that was given up since.
    if (const auto room = joinedRoom()) room->ChangePlayerGraphState(playerId, state);
}

void RaidInstance::ResetAllRaidNodes() {
    raidModel->graphModel.ResetNodes();
    raidSave->ResetNodeData();
}

void RaidInstance::ResetCurrentRaidNode() {
    if (const NodeModelBase* node = raidModel->GetNode(raidSave->GetActiveNodeIndex().value_or(-1))) node->ResetNode();
    raidSave->ResetNodeData();
}

void RaidInstance::PayCompletedNodes() {
    const PlayerGraphState* state = OwnGraphState();
    if (!state) return;
    const Mission* battle = MissionManager::CurrentMission();
    for (const int index : state->completed_path) {
        if (raidSave->GetActiveNodeIndex() == index) raidSave->ResetNodeData();
        // A battle that is still on asks the server again by itself.
        if (!battle || raidModel->graphModel.MissionAt(index) != battle) raidModel->graphModel.PayNode(index);
    }
}

Task<> RaidInstance::CheckForMissionMissmatch() {
    const auto keptAlive = shared_from_this();
    // While a node call is under way, the room may be ahead of the save.
    const auto turn = co_await raidInstanceSemaphore.Acquire();
    PayCompletedNodes();
    const PlayerGraphState* state = OwnGraphState();
    if (!state || state->active_in_node == raidSave->IsActiveInNode()) co_return;
    if (state->active_in_node) {
        co_await BailWhileLocked();
    } else {
        ResetCurrentRaidNode();
    }
}

Task<RaidError> RaidInstance::RefreshLeaderboardAsync() {
    const auto keptAlive = shared_from_this();
    const auto turn = co_await raidInstanceSemaphore.Acquire();
    const auto reply = co_await raidEndpoints.GetLeaderboardAsync(raidId());
    if (reply.record) SetRaidLeaderboardState(reply.record);
    co_return reply.code;
}

// It is added when it is missing.
RaidLeaderboardEntry& RaidInstance::OwnRow(RaidLeaderboard& leaderboard) const {
    const auto row = std::ranges::find(leaderboard.entries, playerId, &RaidLeaderboardEntry::player_id);
    return row != leaderboard.entries.end() ? *row : leaderboard.entries.emplace_back(playerId);
}

void RaidInstance::AddNodeScoreToCurrentLeaderboard(int nodeScore) {
    if (!lastRetrievedLeaderboard) return;
    OwnRow(*lastRetrievedLeaderboard).score += nodeScore;
    UpdateLastLeaderboardRanks();
}

void RaidInstance::SetRaidLeaderboardState(std::shared_ptr<RaidLeaderboard> newLeaderboardState) {
    UpdateLeaderboardPlayerEntryBasedOnScorePrediction(*newLeaderboardState);
    lastRetrievedLeaderboard = std::move(newLeaderboardState);
    UpdateLastLeaderboardRanks();
}

// The player's own score survives a server that lags behind.
void RaidInstance::UpdateLeaderboardPlayerEntryBasedOnScorePrediction(RaidLeaderboard& newLeaderboardState) const {
    if (!lastRetrievedLeaderboard) return;
    const Board& last = lastRetrievedLeaderboard->entries;
    const auto predicted = std::ranges::find(last, playerId, &RaidLeaderboardEntry::player_id);
    if (predicted == last.end()) return;
    int64_t& score = OwnRow(newLeaderboardState).score;
    score = std::max(score, predicted->score);
}

void RaidInstance::UpdateLastLeaderboardRanks() {
    Board& entries = lastRetrievedLeaderboard->entries;
    entries.Sort([](const RaidLeaderboardEntry& a, const RaidLeaderboardEntry& b) { return a.score > b.score; });
    for (int i = 0; i < entries.count(); ++i) entries[i].rank = i + 1;
}

#pragma once

#include "guilds/raids/client/RaidRoom.h"
#include "guilds/raids/client/RaidSave.h"
#include "guilds/raids/client/RaidServerEndpoints.h"
#include "guilds/raids/model/RaidModel.h"
#include "guilds/raids/model/RaidScore.h"

// A raid that the player's guild has started, and the only way to its nodes on the server. It keeps the player's
// position, the save and the leaderboard in step with each answer. It can be dropped under any wait, so hold it by
// shared pointer.
class RaidInstance : public std::enable_shared_from_this<RaidInstance> {
public:
    using NodeType = RaidScoreKind;
    using Board = List<RaidLeaderboardEntry>;

    RaidInstance(std::string playerId, RaidServerEndpoints& raidEndpoints, const GuildRaid& raid,
                 std::shared_ptr<RaidModel> raidModel, std::shared_ptr<RaidSave> raidSave);

    // The rooms stay as they are.
    void UpdateServerModel(const GuildRaid& serverModel);
    const std::string& raidId() const { return record.id; }
    const std::string& gridId() const { return record.raid_grid_id; }
    DateTime startedDt() const { return record.started_at; }
    DateTime endsAt() const { return record.ends_at == DateTime::Min() ? DateTime::Max() : record.ends_at; }
    int rewardCash() const { return record.reward_cash; }
    const List<RewardCashInterval>& cashIntervals() const { return record.reward_cash_intervals; }
    const std::string& rewardTemplateId() const { return record.reward_template_id; }
    int64_t GetRemainingTimeInSeconds() const;

    const List<std::shared_ptr<RaidRoom>>& RaidRoomsList() const { return raidRooms; }
    // Null until a room lists the player.
    std::shared_ptr<RaidRoom> joinedRoom() const;
    // The player's position in that room, or null.
    const PlayerGraphState* OwnGraphState() const;
    // The highest row, counted from 1, in which the player has completed a node; 0 for none.
    int HighestCompletedFloor() const;
    Task<bool> LoadRaidRooms(std::shared_ptr<Guild> guild, GvOnline::FirebaseApi* hosted);
    Task<> Cleanup(GvOnline::FirebaseApi* hosted);

    bool HasJoinedData() const { return raidSave->HasJoinedData(); }
    // Whether the player is in a team, and holds the token for its calls.
    bool IsSeated() const { return HasJoinedData() && joinedRoom(); }
    void LoadJoinData(const JoinedBattlegroup& joinedResponse) {
        raidSave->LoadJoinedData(joinedResponse.battlegroup_token);
    }
    void RefreshSaveDictionary() {
        raidSave->endsAt = endsAt().ToBinary();
        raidSave->RefreshSaveDictionary();
    }
    bool EventPopupShowed() const { return raidSave->eventPopupShowed; }
    void SetEventPopupShowed(bool showed) { raidSave->eventPopupShowed = showed; }

    // Outside a battlegroup these answer UnkownError and send nothing.
    Task<RaidError> StartNode(int nodeIndex, NodeOfflineProgress progress);
    Task<RaidError> ProgressNode(NodeOfflineProgress progress);
    Task<RaidError> BailNode();
    Task<RaidError> CompleteNode(int progress, NodeType nodeType);

    void ResetAllRaidNodes();
    void ResetCurrentRaidNode();
    // Whatever the server has completed and the device still plays: an answer was lost, or the game ended before it
    // could save.
    void PayCompletedNodes();
    // Does that, and gives up a node that only the device, or only the server, has the player in.
    Task<> CheckForMissionMissmatch();

    // Null before the first retrieval. They point into the latest leaderboard, which the next one replaces.
    const Board* LatestRetrievedLeaderboard() const {
        return lastRetrievedLeaderboard ? &lastRetrievedLeaderboard->entries : nullptr;
    }
    const Board* LatestSevenDaysLeaderboard() const {
        return lastRetrievedLeaderboard ? &lastRetrievedLeaderboard->recent : nullptr;
    }
    Task<RaidError> RefreshLeaderboardAsync();
    static constexpr auto ComputeNodeScoreAtCurrentTime = &ComputeRaidNodeScore;

    const std::shared_ptr<RaidModel> raidModel;
    // It also has the heroes' cooldowns.
    const std::shared_ptr<RaidSave> raidSave;

private:
    void MoveTo(const PlayerGraphState& state);
    Task<RaidError> BailWhileLocked();

    RaidLeaderboardEntry& OwnRow(RaidLeaderboard& leaderboard) const;
    void AddNodeScoreToCurrentLeaderboard(int nodeScore);
    void SetRaidLeaderboardState(std::shared_ptr<RaidLeaderboard> newLeaderboardState);
    void UpdateLeaderboardPlayerEntryBasedOnScorePrediction(RaidLeaderboard& newLeaderboardState) const;
    void UpdateLastLeaderboardRanks();

    const std::string playerId;
    RaidServerEndpoints& raidEndpoints;
    GuildRaid record;
    List<std::shared_ptr<RaidRoom>> raidRooms;
    std::shared_ptr<RaidLeaderboard> lastRetrievedLeaderboard;
    // Taken after the controller's locks, and before the endpoints'.
    AsyncLock raidInstanceSemaphore;
};

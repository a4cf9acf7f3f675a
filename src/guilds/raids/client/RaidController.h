#pragma once

#include "guilds/raids/client/RaidInstance.h"
#include "online/realtime/ChatMessage.h"

// The game's picture of the guild's raids: those that run, and those that could be started. It follows the server at
// every refresh, and refreshes by itself when the guild changes or its chat tells of a raid. RaidManager owns it.
class RaidController : public Object {
public:
    // By the definition's id, and by the started raid's.
    using Models = OrderedMap<std::string, std::shared_ptr<RaidModel>>;
    using Instances = OrderedMap<std::string, std::shared_ptr<RaidInstance>>;
    using RetrieveActiveContentRaidModels = std::function<const Models&()>;

    struct Dependencies {
        std::string playerId;
        RaidServerEndpoints& raidEndpoints;
        SaveOwner& saveRef;
        RetrieveActiveContentRaidModels getActiveRaidModelsDelegate, getAllRaidModelsDelegate;
        GuildManager& guildManager;
        GvOnline::FirebaseApi* firebaseInstance;
    };

    explicit RaidController(Dependencies dependencies);

    const Models& AvailableRaids() const { return availableRaids; }
    const Instances& StartedRaids() const { return startedRaids; }
    // Null when no raid of it runs.
    std::shared_ptr<RaidInstance> GetStartedRaidInstance(const RaidModel& raidModel) const;

    // False, with nothing changed, when the server did not give both of its lists.
    Task<bool> RefreshActiveRaids();
    // Whether the last refresh failed, or left a room unread.
    bool IsBehind() const { return isBehind; }
    // For a player without a guild.
    Task<> DropAllRaids();

    Task<RaidError> StartRaid(std::shared_ptr<RaidModel> raidModel);
    Task<RaidError> AbandonRaid(std::shared_ptr<RaidInstance> raidInstance);
    // Succeeds once the room lists the player.
    Task<RaidError> JoinRaid(std::shared_ptr<RaidRoom> raidRoom, bool forceJoin);

    Task<RaidError> RefreshHistoricalLeaderboardAsync();
    // Null until a retrieval has succeeded.
    const RaidInstance::Board* HistoricalAllTimeLeaderboard() const {
        return latestHistoricalLeaderboard ? &latestHistoricalLeaderboard->all_time : nullptr;
    }
    const RaidInstance::Board* HistoricalSevenDaysLeaderboard() const {
        return latestHistoricalLeaderboard ? &latestHistoricalLeaderboard->recent : nullptr;
    }

    void SerializeAllSaves();
    Task<> CleanupFirebaseForUnitTests();

    EmptyVoidDelegate OnRaidsDataChangedDelegate;
    // After the raid has left the started ones, with its final standings.
    GenericVoidDelegate<std::shared_ptr<RaidInstance>> OnRaidInstanceWillBeRemoved;
    GenericVoidDelegate<RaidSave&> OnGhostSaveWillBeRemovedFromDiskReferences;

private:
    Task<RaidError> ChangeRaids(Task<RaidReply<GetActiveGuildRaidsResponse>> call);
    Task<> RefreshRaidInstances(List<GuildRaid> serverStartedRaids);
    void TakeOver(const GuildRaid& raid);
    Task<> CleanupOutOfSyncStartedRaids(List<GuildRaid> serverStartedRaids);
    // A ghost is a save that belongs to no started raid.
    Task<> CleanupGhostRaids();
    void RemoveHeroesAndResetAllNodesFromGhostSave(const ContentSaveMap& map);
    void RefreshAvailableRaids();
    Task<> RefreshJoinedData(List<JoinedBattlegroup> joinedResponseList);
    Task<> LoadFirebaseDatabase();

    Task<> ListenToChat();
    void RefreshSoon();
    void OnGuildRefreshedCB();
    void OnGuildCommandMessageReceivedCallback(const GvOnline::ChatMessage& chatMessage);

    Dependencies dependencies;
    Models availableRaids;
    Instances startedRaids;
    // The server may go on listing these.
    OrderedSet<std::string> endedRaidIds;
    std::shared_ptr<HistoricalLeaderboardResult> latestHistoricalLeaderboard;
    // Taken in this order. The second guards the started raids and their saves.
    AsyncLock fullRefreshSemaphore, refreshRaidsSeamphore;
    // A refresh is waiting its turn.
    bool refreshQueued = false;
    bool isBehind = false;
};

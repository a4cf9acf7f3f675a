#pragma once

#include "engine/routines/AsyncLock.h"
#include "guilds/raids/model/RaidRecords.h"

class GuildManager;
class InternalApi;

// The end of a raid call. As a rule the record is null unless the code is NoError.
template <class TResult>
struct RaidReply {
    RaidError code = RaidError::UnkownError;
    std::shared_ptr<TResult> record;
};

// The client of the server's raid paths. OnlineManager owns the only one. A call never throws, and those of one group
// (status, nodes, and either board) go one at a time.
class RaidServerEndpoints {
public:
    using ErrorCode = RaidError;

    struct Dependencies {
        std::shared_ptr<GuildManager> guildManager;
        std::string playerId;
    };

    explicit RaidServerEndpoints(std::shared_ptr<InternalApi> session);
    ~RaidServerEndpoints();

    void SetDependencies(Dependencies given) { dependencies = std::move(given); }

    Task<RaidReply<GetActiveGuildRaidsResponse>> GetActiveRaidsAsync();
    Task<RaidReply<GetActiveGuildRaidsResponse>> StartRaidAsync(std::string grid_id);
    Task<RaidReply<GetActiveGuildRaidsResponse>> AbandonRaidAsync(std::string raid_id);
    Task<RaidReply<GetActiveGuildRaidsResponse>> ResetRaidAsync(std::string raid_id);
    Task<RaidReply<GetJoinedRaidsResonse>> GetUserJoinedRaidsAsync();

    // From here on, a call that finds the server's own lock busy is repeated for as long as it takes.
    Task<RaidReply<GetJoinedRaidsResonse>> JoinRaidAsync(std::string battlegroup_id, bool force_join);
    Task<RaidReply<PlayerGraphState>> StartNodeAsync(std::string token, int node_index,
                                                     NodeOfflineProgress offlineProgress);
    Task<ErrorCode> SendOfflineProgressAsync(std::string token, NodeOfflineProgress offlineProgress);
    Task<RaidReply<PlayerGraphState>> CompleteNodeAsync(std::string token, int progress);
    Task<RaidReply<PlayerGraphStateWithDetails>> CompleteNodeWithResultAsync(std::string token, int progress);
    Task<RaidReply<PlayerGraphState>> BailNodeAsync(std::string token);
    Task<RaidReply<RaidLeaderboard>> GetLeaderboardAsync(std::string raid_id);
    Task<RaidReply<HistoricalLeaderboardResult>> GetHistoricalLeaderboardAsync();

    static ErrorCode GetErrorCode(const std::optional<GvOnlineError>& onlineError);

private:
    struct Clients;
    template <class TRequest, class TResult>
    struct Client;

    template <class TRequest, class TResult>
    Task<RaidReply<TResult>> Call(AsyncLock& group, Client<TRequest, TResult>& client, TRequest request = {});
    template <class TRequest, class TResult>
    Task<RaidReply<TResult>> CallUntilUnlocked(AsyncLock& group, Client<TRequest, TResult>& client,
                                               TRequest request = {});

    const std::unique_ptr<Clients> clients;
    Dependencies dependencies;
    AsyncLock raidStatusSemaphore, raidNodeSemaphore, raidLeaderboardSemaphore, historicalLeaderboardSemaphore;
};

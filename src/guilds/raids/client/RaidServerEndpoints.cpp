#include "guilds/raids/client/RaidServerEndpoints.h"

#include "guilds/client/GuildManager.h"
#include "online/transport/AsyncRequest.h"

namespace {

constexpr int lockRetryPeriodMs = 2500;

template <class TResult>
Task<RaidReply<TResult>> RunAsyncRequest(Task<AsyncResponse<TResult>> task) {
    using Reply = RaidReply<TResult>;
    try {
        const AsyncResponse<TResult> response = co_await task;
        if (!response.error && !response.accepted) co_return Reply{RaidError::NoResult};
        co_return Reply{RaidServerEndpoints::GetErrorCode(response.error), response.payload};
    } catch (const GameError&) {
        co_return Reply{RaidError::TaskExitedIncorrectly};
    }
}

}  // namespace

template <class TRequest, class TResult>
struct RaidServerEndpoints::Client : AsyncRequestWithRetry<TRequest, TResult> {
    Client(std::shared_ptr<InternalApi> session, const char* path, ApiMethodType method = ApiMethodType::POST)
        : AsyncRequestWithRetry<TRequest, TResult>(path, method) {
        this->SetUserSession(std::move(session));
    }
};

struct RaidServerEndpoints::Clients {
    template <class TRequest>
    using StatusCall = Client<TRequest, GetActiveGuildRaidsResponse>;
    template <class TRequest>
    using JoinedCall = Client<TRequest, GetJoinedRaidsResonse>;
    template <class TRequest>
    using NodeCall = Client<TRequest, PlayerGraphState>;

    std::shared_ptr<InternalApi> session;

    StatusCall<GetActiveGuildRaidsRequest> getActiveRaidsAsyncRequest{session, RaidPaths::kActive, ApiMethodType::GET};
    StatusCall<StartRaidRequest> startRaidAsyncRequest{session, RaidPaths::kStart};
    StatusCall<AbandonRaidRequest> abandonRaidAsyncRequest{session, RaidPaths::kEnd};
    StatusCall<AbandonRaidRequest> resetRaidAsyncRequest{session, RaidPaths::kReset};
    JoinedCall<GetJoinedRaidsRequest> getJoinedRaidsAsyncRequest{session, RaidPaths::kCurrent, ApiMethodType::GET};
    JoinedCall<JoinBattleGroupRequest> joinBattlegroupAsyncRequest{session, RaidPaths::kJoin};
    NodeCall<StartNodeRequest> startNodeAsyncRequest{session, RaidPaths::kStartNode};
    NodeCall<ProgressNodeRequest> progressNodeAsyncRequest{session, RaidPaths::kProgress};
    Client<OfflineProgressNodeRequest, EmptyResponse> sendOfflineProgressInfoRequest{session,
                                                                                     RaidPaths::kOfflineProgress};
    NodeCall<CompleteNodeRequest> completeNodeAsyncRequest{session, RaidPaths::kComplete};
    Client<CompleteNodeRequest, PlayerGraphStateWithDetails> completeNodeWithResultAsyncRequest{
        session, RaidPaths::kCompleteWithDetails};
    NodeCall<BailNodeRequest> bailNodeAsyncRequest{session, RaidPaths::kBail};
    Client<GetRaidLeaderboardRequest, RaidLeaderboard> getRaidLeaderboardRequest{session, RaidPaths::kLeaderboard};
    Client<HistoricalLeaderboardRequest, HistoricalLeaderboardResult> getHistoricalLeaderboardRequest{
        session, RaidPaths::kHistorical};
};

RaidServerEndpoints::RaidServerEndpoints(std::shared_ptr<InternalApi> session)
    : clients(std::make_unique<Clients>(std::move(session))) {}

RaidServerEndpoints::~RaidServerEndpoints() = default;

RaidError RaidServerEndpoints::GetErrorCode(const std::optional<GvOnlineError>& onlineError) {
    constexpr int kRefused = 400;
    if (!onlineError) return RaidError::NoError;
    // A time-out and a busy server have the same numbers as for guilds.
    if (onlineError->code != kRefused) return static_cast<RaidError>(ErrorHelper::GetError(onlineError));
    const auto refusal = static_cast<RaidError>(onlineError->errorCode);
    return refusal == RaidError::NoError || EnumName(refusal).empty() ? RaidError::UnkownError : refusal;
}

template <class TRequest, class TResult>
Task<RaidReply<TResult>> RaidServerEndpoints::Call(AsyncLock& group, Client<TRequest, TResult>& client,
                                                   TRequest request) {
    const GuildManager* guilds = dependencies.guildManager.get();
    if (!guilds || guilds->MembershipState() == GuildMembershipStateEnum::NotRetrieved)
        co_return RaidReply<TResult>{RaidError::GuildManagerNotInitialized};
    const auto turn = co_await group.Acquire();
    co_return co_await RunAsyncRequest(client.StartRequest(std::move(request)));
}

template <class TRequest, class TResult>
Task<RaidReply<TResult>> RaidServerEndpoints::CallUntilUnlocked(AsyncLock& group, Client<TRequest, TResult>& client,
                                                                TRequest request) {
    while (true) {
        const RaidReply<TResult> reply = co_await Call(group, client, request);
        if (reply.code != RaidError::DatabaseLockFailToAquire) co_return reply;
        co_await RealSeconds(lockRetryPeriodMs / 1000.0);
    }
}

Task<RaidReply<GetActiveGuildRaidsResponse>> RaidServerEndpoints::GetActiveRaidsAsync() {
    return Call(raidStatusSemaphore, clients->getActiveRaidsAsyncRequest);
}

Task<RaidReply<GetActiveGuildRaidsResponse>> RaidServerEndpoints::StartRaidAsync(std::string grid_id) {
    return Call(raidStatusSemaphore, clients->startRaidAsyncRequest, {std::move(grid_id)});
}

Task<RaidReply<GetActiveGuildRaidsResponse>> RaidServerEndpoints::AbandonRaidAsync(std::string raid_id) {
    return Call(raidStatusSemaphore, clients->abandonRaidAsyncRequest, {std::move(raid_id)});
}

Task<RaidReply<GetActiveGuildRaidsResponse>> RaidServerEndpoints::ResetRaidAsync(std::string raid_id) {
    return Call(raidStatusSemaphore, clients->resetRaidAsyncRequest, {std::move(raid_id)});
}

Task<RaidReply<GetJoinedRaidsResonse>> RaidServerEndpoints::GetUserJoinedRaidsAsync() {
    return Call(raidStatusSemaphore, clients->getJoinedRaidsAsyncRequest);
}

Task<RaidReply<GetJoinedRaidsResonse>> RaidServerEndpoints::JoinRaidAsync(std::string battlegroup_id, bool force_join) {
    return CallUntilUnlocked(raidStatusSemaphore, clients->joinBattlegroupAsyncRequest,
                             {std::move(battlegroup_id), force_join});
}

Task<RaidReply<PlayerGraphState>> RaidServerEndpoints::StartNodeAsync(std::string token, int node_index,
                                                                      NodeOfflineProgress offlineProgress) {
    return CallUntilUnlocked(raidNodeSemaphore, clients->startNodeAsyncRequest,
                             {std::move(token), node_index, offlineProgress});
}

Task<RaidError> RaidServerEndpoints::SendOfflineProgressAsync(std::string token, NodeOfflineProgress offlineProgress) {
    const OfflineProgressNodeRequest request{std::move(token), offlineProgress};
    co_return (co_await CallUntilUnlocked(raidNodeSemaphore, clients->sendOfflineProgressInfoRequest, request)).code;
}

Task<RaidReply<PlayerGraphState>> RaidServerEndpoints::CompleteNodeAsync(std::string token, int progress) {
    return CallUntilUnlocked(raidNodeSemaphore, clients->completeNodeAsyncRequest, {std::move(token), progress});
}

Task<RaidReply<PlayerGraphStateWithDetails>> RaidServerEndpoints::CompleteNodeWithResultAsync(std::string token,
                                                                                              int progress) {
    return CallUntilUnlocked(raidNodeSemaphore, clients->completeNodeWithResultAsyncRequest,
                             {std::move(token), progress});
}

Task<RaidReply<PlayerGraphState>> RaidServerEndpoints::BailNodeAsync(std::string token) {
    return CallUntilUnlocked(raidNodeSemaphore, clients->bailNodeAsyncRequest, {std::move(token)});
}

Task<RaidReply<RaidLeaderboard>> RaidServerEndpoints::GetLeaderboardAsync(std::string raid_id) {
    return CallUntilUnlocked(raidLeaderboardSemaphore, clients->getRaidLeaderboardRequest, {std::move(raid_id)});
}

Task<RaidReply<HistoricalLeaderboardResult>> RaidServerEndpoints::GetHistoricalLeaderboardAsync() {
    return CallUntilUnlocked(historicalLeaderboardSemaphore, clients->getHistoricalLeaderboardRequest);
}

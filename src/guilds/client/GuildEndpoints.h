#pragma once

#include "guilds/model/DonationRecords.h"
#include "guilds/model/GuildError.h"
#include "guilds/model/GuildPaths.h"
#include "guilds/model/LeaderboardRecords.h"
#include "online/transport/AsyncRequest.h"

// The end of a guild call: a record and NoError, or else an error.
template <class TResult>
struct GuildReply {
    std::shared_ptr<TResult> record;
    GuildError error = GuildError::NoError;
    // Whether it is unknown if the server carried the call out.
    bool inDoubt = false;
};

// One guild path, with its retries.
template <class TRequest, class TResult>
class GuildEndpoint {
public:
    GuildEndpoint(std::shared_ptr<InternalApi> session, const char* path, ApiMethodType method = ApiMethodType::POST)
        : client(path, method) {
        client.SetUserSession(std::move(session));
    }

    Task<GuildReply<TResult>> Call(TRequest request = {}) {
        using Reply = GuildReply<TResult>;
        try {
            const AsyncResponse<TResult> response = co_await client.StartRequest(std::move(request));
            if (response.payload && IsWhole(*response.payload)) co_return Reply{response.payload};
            const bool refused = GetApiResultStatus(response.error) == ApiResultStatus::ApiError;
            co_return Reply{nullptr, ErrorHelper::GetError(response.error), !refused};
        } catch (const GameError&) {
            co_return Reply{nullptr, GuildError::TaskExitedIncorrectly, true};
        }
    }

private:
    static bool IsWhole(const GvOnlineResultCommon&) { return true; }
    static bool IsWhole(const Guild& guild) { return !guild.info.id.empty(); }
    static bool IsWhole(const GuildMembershipState& state) { return !state.active || IsWhole(*state.active); }

    AsyncRequestWithRetry<TRequest, TResult> client;
};

// Every guild path of one session.
struct GuildEndpoints {
    template <class TRequest>
    using StateCall = GuildEndpoint<TRequest, GuildMembershipState>;
    template <class TRequest>
    using GuildCall = GuildEndpoint<TRequest, Guild>;
    template <class TRequest>
    using DonationCall = GuildEndpoint<TRequest, Donations::DonationStateResponse>;

    static constexpr ApiMethodType GET = ApiMethodType::GET;

    std::shared_ptr<InternalApi> session;

    DonationCall<Donations::GetDonationStateRequest> getCurrentDonationStateAsyncRequest{session,
                                                                                         GuildPaths::kDonations, GET};
    DonationCall<Donations::ClaimRewardRequest> claimDonationRewardAsyncRequest{session, GuildPaths::kClaim};
    DonationCall<Donations::DonateRequest> donateItemAsyncRequest{session, GuildPaths::kDonate};

    StateCall<GetCurrentGuildStateRequest> getLatestGuildAsyncRequest{session, GuildPaths::kCurrent, GET};
    StateCall<GuildParameters> createGuildAsyncRequest{session, GuildPaths::kCreate};
    StateCall<GuildParameters> editGuildAsyncRequest{session, GuildPaths::kUpdate};
    StateCall<JoinGuildRequest> joinGuildAsyncRequest{session, GuildPaths::kJoin};
    StateCall<LeaveGuildRequest> leaveGuildAsyncRequest{session, GuildPaths::kLeave};

    GuildCall<GetGuildRequest> getGuildAsyncRequest{session, GuildPaths::kFull};
    GuildCall<RejectMemberRequest> rejectMemberAsyncRequest{session, GuildPaths::kReject};
    GuildCall<AcceptMemberRequest> acceptMemberAsyncRequest{session, GuildPaths::kAccept};
    GuildCall<PromoteMemberRequest> promoteMemberAsyncRequest{session, GuildPaths::kPromote};
    GuildCall<DemoteMemberRequest> demoteMemberAsyncRequest{session, GuildPaths::kDemote};
    GuildCall<KickMemberRequest> kickMemberAsyncRequest{session, GuildPaths::kKick};

    GuildEndpoint<SearchGuildRequest, SerachGuildResponse> searchGuildAsyncRequest{session, GuildPaths::kSearch};
    GuildEndpoint<RecommandedGuildRequest, SerachGuildResponse> recommendedGuildAsyncRequest{session,
                                                                                             GuildPaths::kRecommended};

    GuildEndpoint<GetGlobalGuildLeaderboardsRequest, GuildLeaderboardResponse> getGlobalLeaderboardAsyncRequest{
        session, GuildPaths::kGlobalBoard, GET};
    GuildEndpoint<GetLocalGuildLeaderboardsRequest, GuildLeaderboardResponse> getLocalLeaderboardAsyncRequest{
        session, GuildPaths::kLocalBoard};
    GuildEndpoint<GetPagedLeaderboardRequest, GuildLeaderboardPage> getPagedGlobalLeaderboardAsyncRequest{
        session, GuildPaths::kGlobalPage};
    GuildEndpoint<GetLocalLeaderboardPageRequest, GuildLeaderboardPage> getPagedLocalLeaderboardAsyncRequest{
        session, GuildPaths::kLocalPage};
    GuildEndpoint<GetContestLeaderboard, ContestLeaderboardPage> getContestLeaderboardAsync{session,
                                                                                            GuildPaths::kContestPage};
    GuildEndpoint<GetPagedLeaderboardRequest, ContestLeaderboardPage> getCurrentContestLeaderboardAsync{
        session, GuildPaths::kCurrentContestPage};
};

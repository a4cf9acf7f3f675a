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

    DonationCall<Donations::GetDonationStateRequest> getCurrentDonationState{session, GuildPaths::kDonations, GET};
    DonationCall<Donations::ClaimRewardRequest> claimDonationReward{session, GuildPaths::kClaim};
    DonationCall<Donations::DonateRequest> donateItem{session, GuildPaths::kDonate};

    StateCall<GetCurrentGuildStateRequest> getLatestGuild{session, GuildPaths::kCurrent, GET};
    StateCall<GuildParameters> createGuild{session, GuildPaths::kCreate};
    StateCall<GuildParameters> editGuild{session, GuildPaths::kUpdate};
    StateCall<JoinGuildRequest> joinGuild{session, GuildPaths::kJoin};
    StateCall<LeaveGuildRequest> leaveGuild{session, GuildPaths::kLeave};

    GuildCall<GetGuildRequest> getGuild{session, GuildPaths::kFull};
    GuildCall<RejectMemberRequest> rejectMember{session, GuildPaths::kReject};
    GuildCall<AcceptMemberRequest> acceptMember{session, GuildPaths::kAccept};
    GuildCall<PromoteMemberRequest> promoteMember{session, GuildPaths::kPromote};
    GuildCall<DemoteMemberRequest> demoteMember{session, GuildPaths::kDemote};
    GuildCall<KickMemberRequest> kickMember{session, GuildPaths::kKick};

    GuildEndpoint<SearchGuildRequest, SerachGuildResponse> searchGuild{session, GuildPaths::kSearch};
    GuildEndpoint<RecommandedGuildRequest, SerachGuildResponse> recommendedGuild{session, GuildPaths::kRecommended};

    GuildEndpoint<GetGlobalGuildLeaderboardsRequest, GuildLeaderboardResponse> getGlobalLeaderboard{
        session, GuildPaths::kGlobalBoard, GET};
    GuildEndpoint<GetLocalGuildLeaderboardsRequest, GuildLeaderboardResponse> getLocalLeaderboard{
        session, GuildPaths::kLocalBoard};
    GuildEndpoint<GetPagedLeaderboardRequest, GuildLeaderboardPage> getPagedGlobalLeaderboard{session,
                                                                                              GuildPaths::kGlobalPage};
    GuildEndpoint<GetLocalLeaderboardPageRequest, GuildLeaderboardPage> getPagedLocalLeaderboard{
        session, GuildPaths::kLocalPage};
    GuildEndpoint<GetContestLeaderboard, ContestLeaderboardPage> getContestLeaderboard{session,
                                                                                       GuildPaths::kContestPage};
    GuildEndpoint<GetPagedLeaderboardRequest, ContestLeaderboardPage> getCurrentContestLeaderboard{
        session, GuildPaths::kCurrentContestPage};
};

#pragma once

#include "online/session/PlayerRecords.h"
#include "online/session/TournamentRecords.h"
#include "online/transport/InternalApi.h"

// One function for each path of the server, on the session of the online manager. None of them retries.
namespace GvOnlineClientApi {

template <class TResult>
using Call = Task<AsyncResponse<TResult>>;

void SetUserSession(std::shared_ptr<InternalApi> i_internalApi);
// Throws when no session is installed.
InternalApi& internalApi();
DateTime GetTokenExpireTime();

Call<LoginResult> Login(const LoginRequest& request);
Call<RefreshTokenResult> RefreshToken();
Call<GetTimeResult> GetTime();
Call<GvOnlineResultCommon> UploadProfile(const UploadProfileRequest& request);
Call<GvOnlineResultCommon> UpdateFirebaseId(const UpdateFirebaseIdRequest& request);

Call<GvOnline::Tournament> GetCurrentTourmanet();
Call<GvOnline::Tournament> GetPendingTournament();
Call<GvOnline::JoinTournamentResult> JoinTourmanet(const GvOnline::JoinTournamentRequest& request);
Call<GvOnline::GetLastJoinedTournamentResult> GetLastJoinedTournament();
Call<GvOnline::GetTournamentStandingsResult> GetTournamentStandings(
    const GvOnline::GetTournamentStandingsRequest& request);
Call<GvOnline::PostTournamentScoreResult> PostTournamentScore(const GvOnline::PostTournamentScoreRequest& request);

}  // namespace GvOnlineClientApi

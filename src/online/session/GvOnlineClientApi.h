#pragma once

#include "online/content/DailyMissionModel.h"
#include "online/content/ScheduleModel.h"
#include "online/news/NewsRecords.h"
#include "online/session/PlayerRecords.h"
#include "online/session/TournamentRecords.h"
#include "online/transport/InternalApi.h"

struct GetLatestContentHashesResult : GvOnlineResultCommon {
    FIELDS(hashes)

    // By content key.
    OrderedMap<std::string, std::string> hashes;
};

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

Call<GetDailyMissionsResult> RequestDailyMissions();
Call<GetScheduleResult> GetFullSchedule();
Call<ScheduleInstance> GetScheduleInstance(const GetScheduleInstanceRequest& request);
Call<GetLatestContentHashesResult> GetLatestContentHashes();
template <class T>
Call<T> GetHashedContent(std::string_view contentKey, std::string_view contentHash) {
    return internalApi().MakeApiCall<T>(Format("/v2/content/{0}/{1}.json", contentKey, Http::Escape(contentHash)),
                                        ApiMethodType::GET);
}

Call<GvOnline::GetNewsItemsResult> GetNews();
Call<GvOnline::NewsBatchResult> ClaimNewsItem(const GvOnline::NewsBatchRequest& request);
Call<GvOnline::NewsBatchResult> ReadNewsItem(const GvOnline::NewsBatchRequest& request);
Call<GvOnline::NewsBatchResult> DeleteNewsBatched(const GvOnline::NewsBatchRequest& request);

Call<GvOnline::Tournament> GetCurrentTourmanet();
Call<GvOnline::Tournament> GetPendingTournament();
Call<GvOnline::JoinTournamentResult> JoinTourmanet(const GvOnline::JoinTournamentRequest& request);
Call<GvOnline::GetLastJoinedTournamentResult> GetLastJoinedTournament();
Call<GvOnline::GetTournamentStandingsResult> GetTournamentStandings(
    const GvOnline::GetTournamentStandingsRequest& request);
Call<GvOnline::PostTournamentScoreResult> PostTournamentScore(const GvOnline::PostTournamentScoreRequest& request);

}  // namespace GvOnlineClientApi

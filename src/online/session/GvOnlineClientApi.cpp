#include "online/session/GvOnlineClientApi.h"

namespace GvOnlineClientApi {
namespace {
// The online manager owns it.
std::weak_ptr<InternalApi> installedSession;
}  // namespace

void SetUserSession(std::shared_ptr<InternalApi> i_internalApi) {
    installedSession = i_internalApi;
}

InternalApi& internalApi() {
    if (installedSession.expired()) throw GameError("No internal api set");
    return *installedSession.lock();
}

DateTime GetTokenExpireTime() {
    return internalApi().ExpireDateForAccessToken();
}

Call<LoginResult> Login(const LoginRequest& request) {
    return internalApi().LoginApiCall(request);
}

Call<RefreshTokenResult> RefreshToken() {
    return internalApi().RefreshTokenApiCall();
}

Call<GetTimeResult> GetTime() {
    return internalApi().MakeApiCall<GetTimeResult>("/v2/utility/time", ApiMethodType::GET);
}

Call<GvOnlineResultCommon> UploadProfile(const UploadProfileRequest& request) {
    return internalApi().MakeApiCall<GvOnlineResultCommon>("/v2/players/profile", ApiMethodType::POST, request);
}

Call<GvOnlineResultCommon> UpdateFirebaseId(const UpdateFirebaseIdRequest& request) {
    return internalApi().MakeApiCall<GvOnlineResultCommon>("/v2/players/update/firebase", ApiMethodType::POST, request);
}

Call<GetDailyMissionsResult> RequestDailyMissions() {
    return internalApi().MakeApiCall<GetDailyMissionsResult>("/v2/missions/", ApiMethodType::GET);
}

Call<GetScheduleResult> GetFullSchedule() {
    return internalApi().MakeApiCall<GetScheduleResult>("/v2/schedule/", ApiMethodType::GET);
}

Call<ScheduleInstance> GetScheduleInstance(const GetScheduleInstanceRequest& request) {
    return internalApi().MakeApiCall<ScheduleInstance>("/v2/schedule/instance", ApiMethodType::POST, request);
}

Call<GetLatestContentHashesResult> GetLatestContentHashes() {
    return internalApi().MakeApiCall<GetLatestContentHashesResult>("/v2/content/latest/hashes", ApiMethodType::POST);
}

Call<GvOnline::GetNewsItemsResult> GetNews() {
    return internalApi().AskUntilCurrent("/v2/news/", [] {
        return internalApi().MakeApiCall<GvOnline::GetNewsItemsResult>("/v2/news/inbox", ApiMethodType::GET);
    });
}

Call<GvOnline::NewsBatchResult> ClaimNewsItem(const GvOnline::NewsBatchRequest& request) {
    return internalApi().MakeApiCall<GvOnline::NewsBatchResult>("/v2/news/claim/batch", ApiMethodType::POST, request);
}

Call<GvOnline::NewsBatchResult> ReadNewsItem(const GvOnline::NewsBatchRequest& request) {
    return internalApi().MakeApiCall<GvOnline::NewsBatchResult>("/v2/news/read/batch", ApiMethodType::POST, request);
}

Call<GvOnline::NewsBatchResult> DeleteNewsBatched(const GvOnline::NewsBatchRequest& request) {
    return internalApi().MakeApiCall<GvOnline::NewsBatchResult>("/v2/news/delete/batch", ApiMethodType::POST, request);
}

Call<GvOnline::Tournament> GetCurrentTourmanet() {
    return internalApi().MakeApiCall<GvOnline::Tournament>("/v2/tournaments/current", ApiMethodType::GET);
}

Call<GvOnline::Tournament> GetPendingTournament() {
    return internalApi().MakeApiCall<GvOnline::Tournament>("/v2/tournaments/pending", ApiMethodType::GET);
}

Call<GvOnline::JoinTournamentResult> JoinTourmanet(const GvOnline::JoinTournamentRequest& request) {
    return internalApi().MakeApiCall<GvOnline::JoinTournamentResult>("/v2/tournaments/join", ApiMethodType::POST,
                                                                     request);
}

Call<GvOnline::GetLastJoinedTournamentResult> GetLastJoinedTournament() {
    return internalApi().MakeApiCall<GvOnline::GetLastJoinedTournamentResult>("/v2/tournaments/recent",
                                                                              ApiMethodType::GET);
}

Call<GvOnline::GetTournamentStandingsResult> GetTournamentStandings(
    const GvOnline::GetTournamentStandingsRequest& request) {
    return internalApi().AskUntilCurrent("/v2/tournaments/score", [request] {
        return internalApi().MakeApiCall<GvOnline::GetTournamentStandingsResult>("/v2/tournaments/results",
                                                                                 ApiMethodType::POST, request);
    });
}

Call<GvOnline::PostTournamentScoreResult> PostTournamentScore(const GvOnline::PostTournamentScoreRequest& request) {
    return internalApi().MakeApiCall<GvOnline::PostTournamentScoreResult>("/v2/tournaments/score", ApiMethodType::POST,
                                                                          request);
}

}  // namespace GvOnlineClientApi

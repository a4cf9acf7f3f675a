#include "online/session/OnlineManager.h"

#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/raids/client/RaidServerEndpoints.h"
#include "missions/model/MissionManager.h"
#include "online/cloud/CloudManagerRunner.h"
#include "online/news/NewsManager.h"
#include "online/session/GvOnlineClientApi.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "state/tuning/GameVars.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(OnlineManager)

namespace {

// Null unless it is open.
Ref<BlockingPopupWithButton> takeoverPopup;

constexpr float kRetrySeconds = 30;
constexpr double kGuildStateLifetimeSeconds = 300;

}  // namespace

std::string OnlineManager::PlayerId() {
    return exists() && instance()->loginOp ? instance()->loginOp->PlayerId() : "";
}

std::string OnlineManager::PlayerSecret() {
    return exists() && instance()->loginOp ? instance()->loginOp->Secret() : "";
}

int OnlineManager::PlayerStatus() {
    return exists() && instance()->loginOp ? instance()->loginOp->status() : -1;
}

std::string OnlineManager::GetLocaleCountry() {
    const std::string& locale = Locale::GetCurrentLocale();
    return locale.empty() ? Locale::kEnglish : locale;
}

void OnlineManager::OnCreate() {
    LoomSingleton::OnCreate();
    // As by a server whose database was replaced while the game ran.
    const auto logInAgain = [this](const Notification&) {
        RemoveState(LoggedIn);
        StartLogin(retryLoginTimerSeconds);
    };
    NotificationCenter::AddObserver({this, logInAgain}, "SessionRefused");
    dailyMissionRefreshManager.Initialize(dailyMissionOp, this, MissionManager::exists);
    newsRefreshManager.Initialize(getNewsOp, this, NewsManager::exists);
    scheduleRefreshManager.Initialize(getScheduleOp, this, [] { return true; });
    uploadProfileRefreshManager.Initialize(uploadProfileOp, this, UploadProfileOperation::CanRun);
}

void OnlineManager::Initialize(std::string i_playerId, std::string i_playerSecret) {
    GlobalCallbacks::OnAnotherDeviceLoggedIn.RegisterOnce(this, &OnlineManager::OnLoggedInFromDifferentDeviceCB);
    GlobalCallbacks::OnLeanplumInitialized.RegisterOnce(this, &OnlineManager::OnLeanplumInitializedCB);
    GvOnlineClientApi::SetUserSession(serverUserSession);
    loginRoutine.Stop();
    loginOp.emplace(std::move(i_playerId), std::move(i_playerSecret));
    StartLogin(0);
}

void OnlineManager::StartLogin(float delay) {
    if (!loginRoutine) loginRoutine = StartRoutine(Login(delay));
}

Routine OnlineManager::Login(float i_delay) {
    co_await Until([] { return HasInternet() && !QuillstoneSDK::Instance().Qsdid().empty(); });
    // The reply's flags go on top of the saved ones, which are read a frame after the identity.
    co_await NextFrame();
    co_await Until([] { return GameVars::killGuilds.isDefined(); });
    while (!co_await loginOp->ScheduleCall(i_delay)) i_delay = retryLoginTimerSeconds;
    serverFirebaseId = loginOp->firebase_id();
    SetState(LoggedIn);
    InitializeOnlineOperations();
}

void OnlineManager::InitializeOnlineOperations() {
    uploadProfileRefreshManager.Refresh();
    StartRetrievingServerTime();
}

void OnlineManager::StartRetrievingServerTime() {
    serverTimeRoutine.Stop();
    serverTimeRoutine = StartRoutine(RetrieveServerTime());
}

Routine OnlineManager::RetrieveServerTime() {
    for (float delay = 0; !co_await refreshTimeOp.ScheduleCall(delay); delay = kRetrySeconds)
        RemoveState(ValidServerTime);
    OnServerTimeRetrievedCB();
}

void OnlineManager::OnServerTimeRetrievedCB() {
    SetState(ValidServerTime);
    dailyMissionRefreshManager.Refresh();
    scheduleRefreshManager.Refresh();
    newsRefreshManager.Refresh();
    InitializeGuildManager();
    InitializeRaidEndpoints();
    content.Start(*this);
    GlobalCallbacks::OnServerTimeRetrieved.NotifyAction();
}

bool OnlineManager::AreGuildsFlaggedAsDisabled() const {
    return GameVars::killGuilds;
}

void OnlineManager::InitializeGuildManager() {
    if (guildManager) return;
    guildManager = std::make_shared<GuildManager>(serverUserSession);
    guildManager->SetFirebaseInstance(CloudManagerRunner::instance()->FirebaseInstance());
    if (!AreGuildsFlaggedAsDisabled()) StartRoutine(RetrieveGuildStateOnce());
}

void OnlineManager::InitializeRaidEndpoints() {
    if (raidEndpoints) return;
    raidEndpoints = std::make_shared<RaidServerEndpoints>(serverUserSession);
    raidEndpoints->SetDependencies({guildManager, PlayerId()});
}

Routine OnlineManager::RetrieveGuildStateOnce() {
    co_await Until([this] { return IsCurrentTimeValid(); });
    co_await EndOfFrame();
    co_await Until(
        [] { return GuildsRaidsManager::exists() && !GuildsRaidsManager::instance()->BlockGuildsAndRaids(); });
    while (co_await guildManager->RetrieveGuildState() != BasicError::NoError) co_await Seconds(kRetrySeconds);
}

void OnlineManager::ApplicationPaused(bool pauseStatus) {
    if (pauseStatus) {
        // A reply that is under way would be stale by the time it is read.
        serverTimeRoutine.Stop();
        return RemoveState(ValidServerTime);
    }
    appResumeRoutine.Stop();
    appResumeRoutine = StartRoutine(OnApplicationResumed());
}

Routine OnlineManager::OnApplicationResumed() {
    co_await Until([this] { return HasInternet() && IsLoggedIn(); });
    const bool expiresSoon = GvOnlineClientApi::GetTokenExpireTime() < TimerUtility::CurrentTime().AddHours(1);
    if (expiresSoon && !(co_await GvOnlineClientApi::RefreshToken()).payload) {
        // A new login would take the account from the device that plays on.
        if (takeoverPopup) co_return;
        RemoveState(LoggedIn);
        StartLogin(retryLoginTimerSeconds);
    } else {
        StartRetrievingServerTime();
    }
    const DateTime fetched = guildManager ? guildManager->lastRefreshGuildDateTime : DateTime::Min();
    if (fetched > DateTime::Min() &&
        (TimerUtility::CurrentTime() - fetched).totalSeconds() > kGuildStateLifetimeSeconds)
        co_await RetrieveGuildStateOnce();
}

Task<std::optional<GvOnlineError>> OnlineManager::ForceUpdateFirebaseId(std::string firebaseId) {
    const auto response = co_await GvOnlineClientApi::UpdateFirebaseId({.firebase_id = firebaseId});
    if (!response.accepted)
        co_return response.error.value_or(
            GvOnlineError{200, "refused", GvOnlineError::kMadeByClient, "the id was not accepted"});
    serverFirebaseId = std::move(firebaseId);
    co_await RealSeconds(1);
    co_return std::nullopt;
}

void OnlineManager::OnLoggedInFromDifferentDeviceCB() {
    // Every call from now on brings the same news.
    if (takeoverPopup) return;
    takeoverPopup = PopupReferences::instance()->ShowBlockingPopupWithButton(
        Locale::GetString("String_force_logout_title"), Locale::GetString("String_force_logout_descr"),
        Locale::GetString("String_restart"), [] { GlobalCallbacks::OnGameRequiresRestart.NotifyAction(); });
}

Task<AsyncResponse<ScheduleInstance>> OnlineManager::GetScheduleInstanceAsync(int64_t instanceId) {
    return GvOnlineClientApi::GetScheduleInstance({.instanceId = instanceId});
}

Task<AsyncResponse<GvOnline::Tournament>> OnlineManager::GetActiveTournament() {
    return GvOnlineClientApi::GetCurrentTourmanet();
}

Task<AsyncResponse<GvOnline::Tournament>> OnlineManager::GetPendingTournmanet() {
    return GvOnlineClientApi::GetPendingTournament();
}

Task<AsyncResponse<GvOnline::GetLastJoinedTournamentResult>> OnlineManager::GetLastJoinedTournament() {
    return GvOnlineClientApi::GetLastJoinedTournament();
}

Task<AsyncResponse<GvOnline::JoinTournamentResult>> OnlineManager::JoinTournament(int i_tournamentId, int i_tier) {
    GvOnline::JoinTournamentRequest request{.tournament_id = i_tournamentId, .tier = i_tier};
    request.Measure();
    return GvOnlineClientApi::JoinTourmanet(request);
}

Task<AsyncResponse<GvOnline::PostTournamentScoreResult>> OnlineManager::PostTournamentScore(std::string i_bucket,
                                                                                            int64_t i_score) {
    return GvOnlineClientApi::PostTournamentScore({.bucket_token = std::move(i_bucket), .score = i_score});
}

Task<AsyncResponse<GvOnline::GetTournamentStandingsResult>> OnlineManager::GetTournamentStandings(
    std::string i_bucket) {
    return GvOnlineClientApi::GetTournamentStandings({.bucket_token = std::move(i_bucket)});
}

#include "liveops/tournament/CruxManager.h"

#include "core/events/GlobalCallbacks.h"
#include "core/time/TimerUtility.h"
#include "engine/codec/Jwt.h"
#include "heroes/gear/WeaponsManager.h"
#include "liveops/events/NewEventsPopupManager.h"
#include "liveops/tournament/CruxSaveObject.h"
#include "online/session/OnlineManager.h"
#include "state/save/GameStateManager.h"
#include "state/save/SaveAtOnce.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/crash/CrashlyticsManager.h"

REGISTER_COMPONENT(CruxManager)

namespace {

// From the end of a week until its prizes are looked for.
constexpr float kPrizeNewsDelay = 121;

bool IsAppTooOld(const std::optional<GvOnlineError>& error) {
    constexpr int kBadRequest = 400;
    constexpr int kAppTooOld = 4001;
    return error && error->code == kBadRequest && error->errorCode == kAppTooOld;
}

bool ServerTimeIsKnown() {
    return OnlineManager::instance()->IsCurrentTimeValid();
}

}  // namespace

void CruxManager::OnStart() {
    StartOver(0);
}

void CruxManager::OnPause(bool paused) {
    if (!paused) noActiveTournamentRefresh.ForceRefresh();
}

void CruxManager::ResetManager() {
    clientRequiresUpdate = UpdateRequiredState::eUnknown;
    StopAllRoutines();
    ResetLeaderboardInfo();
    ResetTournamentInfo();
    SetJoinInfo(nullptr, "");
}

void CruxManager::StartOver(float delaySec) {
    ResetManager();
    StartRoutine(Initialize(delaySec));
}

Routine CruxManager::Initialize(float delaySec) {
    if (delaySec >= 1) co_await Seconds(delaySec);
    // A new tournament save rewrites the wallet, the heroes and their gear, which must have been loaded by then.
    co_await Until([] { return GameLoadingManager::instance()->finished() && WeaponsManager::exists(); });
    GiveBackUnstartedRun();
    co_await Until(ServerTimeIsKnown);
    co_await FindTournament();
    if (RequiresUpdate()) {
        ResetManager();
        clientRequiresUpdate = UpdateRequiredState::eRequiresUpdate;
        co_return;
    }

    co_await Until(ServerTimeIsKnown);
    isInitialized = true;
    if (!HasValidTournamentAndValidTime()) {
        co_await AwaitNextTournament();
        StartOver(0);
        co_return;
    }
    reinitializeOnExpireRoutine = StartRoutine(ReinitializeOnExpire());
    StartRoutine(RefreshActiveTournament());
    co_await PostScore();
}

Routine CruxManager::FindTournament() {
    co_await lastJoinedOp.Refresh([] { return OnlineManager::instance()->GetLastJoinedTournament(); });
    const auto joined = lastJoinedOp.LastRetrieved();
    if (joined && joined->tournament && joined->tournament->end_time > TimerUtility::CurrentTime()) {
        SetTournamentInfo(*joined->tournament);
        EnterLeague(joined->tier, *joined);
    } else if (IsAppTooOld(lastJoinedOp.RetrieveError())) {
        clientRequiresUpdate = UpdateRequiredState::eRequiresUpdate;
    } else {
        co_await GetActiveTournament();
    }
}

Routine CruxManager::GetActiveTournament() {
    co_await getTournamentOp.Refresh([] { return OnlineManager::instance()->GetActiveTournament(); });
    if (const auto tournament = getTournamentOp.LastRetrieved()) {
        // An answer that comes as the week turns must not pass for the week that the player is in.
        if (!activeTournament || activeTournament->id == tournament->id || !leagueInfo) SetTournamentInfo(*tournament);
    } else if (IsAppTooOld(getTournamentOp.RetrieveError())) {
        clientRequiresUpdate = UpdateRequiredState::eRequiresUpdate;
    }
}

Routine CruxManager::AwaitNextTournament() {
    co_await getPendingTournamentOp.Refresh([] { return OnlineManager::instance()->GetPendingTournmanet(); });
    pendingTournament = getPendingTournamentOp.LastRetrieved();
    if (!pendingTournament) {
        co_await noActiveTournamentRefresh.WaitForRefresh();
        co_return;
    }
    // By the clock, which goes on while the game is in the background.
    co_await Until([start = pendingTournament->start_time] { return TimerUtility::CurrentTime() >= start; });
}

Routine CruxManager::ReinitializeOnExpire() {
    co_await Until([this] { return ServerTimeIsKnown() && TimerUtility::CurrentTime() > activeTournament->end_time; });
    GlobalCallbacks::OnTournamentExpired.NotifyAction(activeTournament.get());
    StartOver(reinitOnExpireDelaySeconds);
    StartRoutine(RefreshNews());
}

Routine CruxManager::RefreshNews() {
    co_await Seconds(kPrizeNewsDelay);
    OnlineManager::instance()->ForceRefreshNews();
}

Routine CruxManager::RefreshActiveTournament() {
    while (!RequiresUpdate()) {
        co_await RealSeconds(refeshTimerOnActiveTournamentSeconds);
        co_await GetActiveTournament();
    }
    reinitializeOnExpireRoutine.Stop();
}

void CruxManager::SetTournamentInfo(const GvOnline::Tournament& tournament) {
    activeTournament = std::make_shared<GvOnline::Tournament>(tournament);
    activeTournament->rewards.Sort([](const auto& a, const auto& b) { return a.tier < b.tier; });
    clientRequiresUpdate = UpdateRequiredState::eVersionValid;
    if (NewEventsPopupManager::exists()) NewEventsPopupManager::instance()->EventStarted(NewEventStartedType::CRUX);
}

void CruxManager::ResetTournamentInfo() {
    activeTournament = pendingTournament = nullptr;
}

Routine CruxManager::JoinTournament(int tier) {
    // The regular look at the week would count as an obstacle.
    co_await Until([this] { return !getTournamentOp.RefreshRunning(); });
    if (CanJoinTournament() != CanJoinStatus::eCanJoin) co_return;
    // A try that the player gave up may have reached the server, which keeps to its league.
    if (std::exchange(joinIsUnanswered, true)) co_await FindTournament();
    if (!IsJoined()) co_await AskToJoin(tier);
    joinIsUnanswered = false;
}

Routine CruxManager::AskToJoin(int tier) {
    co_await joinTournamentOp.Refresh(
        [id = GetActiveTournamentId(), tier] { return OnlineManager::instance()->JoinTournament(id, tier); });
    const auto bucket = joinTournamentOp.LastRetrieved();
    if (!bucket) co_return;
    if (SaveOfThisWeek()) CrashlyticsManager::LogCustom("Use reached join when he was already joined");
    EnterLeague(tier, *bucket);
}

std::shared_ptr<Crux::CruxSaveObject> CruxManager::SaveOfThisWeek() const {
    const auto& loaded = GameLoadingManager::instance()->cruxSave;
    return loaded && loaded->TournamentId() == GetActiveTournamentId() ? loaded : nullptr;
}

void CruxManager::EnterLeague(int tier, const GvOnline::JoinTournamentResult& bucket) {
    auto save = SaveOfThisWeek();
    if (!save)
        save = std::make_shared<Crux::CruxSaveObject>(Crux::CruxSaveObject::CruxSaveInit{activeTournament->id, tier});
    SetJoinInfo(std::move(save), bucket.bucket_token);
    SetLeaderboardInfo(bucket.leaderboard);
}

void CruxManager::SetJoinInfo(std::shared_ptr<Crux::CruxSaveObject> save, std::string bucketToken) {
    leagueInfo = std::move(save);
    joinedBucketToken = std::move(bucketToken);
    RefreshBucketId();
}

void CruxManager::RefreshBucketId() {
    if (joinedBucketToken.empty() || !HasValidTournamentAndValidTime()) return joinedBucketId.reset();
    try {
        const Value claim = Jwt::UnverifiedPayload(joinedBucketToken)["bucket_id"];
        if (!claim.IsNull()) FromValue(claim, joinedBucketId);
    } catch (const CodecError& error) {
        CrashlyticsManager::LogCustom(error.what());
    }
}

Routine CruxManager::PostScore() {
    // A run may end while the game is in the background, because the connection is gone, or before the server has
    // answered the last run's call, which may hold a lower score.
    co_await Until([this] { return ServerTimeIsKnown() && !postScoreOp.RefreshRunning(); });
    if (CanPostScore() != CanPostStatus::eCanPost) co_return;
    // What the run dropped has to be as lasting as its score.
    SaveAtOnce();
    co_await postScoreOp.Refresh([token = joinedBucketToken, save = leagueInfo] {
        return OnlineManager::instance()->PostTournamentScore(token, save->SessionScore());
    });
    if (const auto result = postScoreOp.LastRetrieved()) SetLeaderboardInfo(result->leaderboard);
}

Routine CruxManager::RefreshLeaderboard() {
    if (RefreshLeaderboardHasCooldown() || tournamentStandingOp.RefreshRunning()) co_return;
    co_await Until(ServerTimeIsKnown);
    if (!IsJoined()) co_return;
    co_await tournamentStandingOp.Refresh(
        [token = joinedBucketToken] { return OnlineManager::instance()->GetTournamentStandings(token); });
    if (const auto result = tournamentStandingOp.LastRetrieved()) SetLeaderboardInfo(result->leaderboard);
}

void CruxManager::SetLeaderboardInfo(Leaderboard rows) {
    rows.Sort([](const auto& a, const auto& b) { return a.rank < b.rank; });
    leaderboardInfo = std::move(rows);
    if (const auto* own = GetOwnRow(); own && leagueInfo) leagueInfo->SetMaxScore(own->score);
    GlobalCallbacks::OnCruxLeaderboardRefreshed.NotifyAction(*leaderboardInfo);
    lastLbRefresh = TimerUtility::CurrentTime();
}

void CruxManager::SetSessionScore(int64_t score) {
    if (IsJoined()) leagueInfo->SetSessionScore(score);
}

void CruxManager::SetRunDrops(int knuckles, int goldBullets) {
    if (!IsJoined()) return;
    leagueInfo->mostKnuckle = std::max(knuckles, defaultKnuclesGoldBulettsValue);
    leagueInfo->mostGoldBullet = std::max(goldBullets, defaultKnuclesGoldBulettsValue);
}

void CruxManager::SaveHeroSlot(std::string heroId, HeroSlotEnum slot) {
    if (leagueInfo) leagueInfo->HeroSlot(slot) = std::move(heroId);
}

void CruxManager::UseFreeTicket() {
    if (IsJoined()) leagueInfo->UseFreeRun();
}

void CruxManager::IncreaseNbRuns() {
    if (IsJoined()) ++leagueInfo->nbRuns;
}

void CruxManager::AwaitStartOfRun(RushType price) {
    if (leagueInfo) leagueInfo->unstartedRun = price;
}

void CruxManager::NoteStartOfRun() {
    if (leagueInfo) leagueInfo->unstartedRun.reset();
    GameStateManager::Instance()->RequestSave();
}

void CruxManager::GiveBackUnstartedRun() {
    if (LatestSave()) LatestSave()->GiveBackUnstartedRun();
}

bool CruxManager::UpgradeCruxStat(Crux::UpgradeType type) {
    return leagueInfo && leagueInfo->UpgradeCruxStat(type);
}

#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/singletons/LoomSingleton.h"
#include "online/content/ContentRetrieval.h"
#include "online/content/ScheduleOperations.h"
#include "online/news/GetNewsOp.h"
#include "online/operations/OnlineOperationRefreshMechanism.h"
#include "online/session/SessionOperations.h"
#include "online/session/TournamentRecords.h"
#include "online/session/UploadProfileOperation.h"
#include "online/transport/InternalApi.h"

class GuildManager;
class RaidServerEndpoints;

// The client of the game server. It logs the player in, keeps the server's time, runs the refresh loops, and knows how
// far the game is online. It recovers by itself from any outage.
class OnlineManager : public LoomSingleton<OnlineManager> {
public:
    enum OnlineState { None = 1, LoggedIn = 2, ValidServerTime = 4, ValidLeanplumConfig = 8 };

    // These are empty, or -1, until the manager is initialised.
    static std::string PlayerId();
    static std::string PlayerSecret();
    static int PlayerStatus();
    // Null until the server's time was first valid.
    static GuildManager* GuildApi() { return instance()->guildManager.get(); }
    static RaidServerEndpoints* RaidApi() { return instance()->raidEndpoints.get(); }
    // The server may be on this very machine, so only a request can tell that there is no way to it.
    static bool HasInternet() { return true; }
    // The game's language with its country, like en_US. Guilds and rivals are picked by it.
    static std::string GetLocaleCountry();

    void Initialize(std::string i_playerId, std::string i_playerSecret);
    void ApplicationPaused(bool pauseStatus);

    bool IsLoggedIn() const { return HasState(LoggedIn); }
    bool IsCurrentTimeValid() const { return HasState(ValidServerTime); }
    bool IsLeanplumInitalized() const { return HasState(ValidLeanplumConfig); }
    bool HasState(OnlineState i_state) const { return (currentState & i_state) != 0; }
    void SetState(OnlineState i_state) { currentState |= i_state; }
    void RemoveState(OnlineState i_state) { currentState &= ~i_state; }

    // Those of the last login; null before the manager is initialised.
    const LoginOp::FlagMap* GetServerFlags() const { return loginOp ? &loginOp->Flags() : nullptr; }
    bool AreGuildsFlaggedAsDisabled() const;

    // These are null until the server has answered, and again after a fetch has failed.
    std::shared_ptr<ContentPayload> GetContentCache(ContentKeysEnum contentKey) const {
        return content.Latest(contentKey);
    }
    const List<ScheduleInstance>* GetScheduling() const { return getScheduleOp.ScheduledItems(); }
    const GvOnline::NewsItems* GetNewsItems() const { return getNewsOp.NewsItems(); }
    // Claims, reads and deletes news.
    GetNewsOp& news() { return getNewsOp; }
    Task<AsyncResponse<ScheduleInstance>> GetScheduleInstanceAsync(int64_t instanceId);

    void ForceRefreshNews() { newsRefreshManager.Refresh(); }
    void ForceRefreshDailyMissions() { dailyMissionRefreshManager.Refresh(); }
    void ForceUploadProfile() { uploadProfileRefreshManager.Refresh(); }
    // Tells the server the hosted service's id for this player. Answers nothing when it went well.
    Task<std::optional<GvOnlineError>> ForceUpdateFirebaseId(std::string firebaseId);

    Task<AsyncResponse<GvOnline::Tournament>> GetActiveTournament();
    Task<AsyncResponse<GvOnline::Tournament>> GetPendingTournmanet();
    Task<AsyncResponse<GvOnline::GetLastJoinedTournamentResult>> GetLastJoinedTournament();
    Task<AsyncResponse<GvOnline::JoinTournamentResult>> JoinTournament(int i_tournamentId, int i_tier);
    Task<AsyncResponse<GvOnline::PostTournamentScoreResult>> PostTournamentScore(std::string i_bucket, int64_t i_score);
    Task<AsyncResponse<GvOnline::GetTournamentStandingsResult>> GetTournamentStandings(std::string i_bucket);

    const std::shared_ptr<InternalApi> serverUserSession = std::make_shared<InternalApi>();
    std::string serverFirebaseId;

private:
    static constexpr float retryLoginTimerSeconds = 15;

    void OnCreate() override;

    void StartLogin(float delay);
    Routine Login(float i_delay);
    void InitializeOnlineOperations();
    void StartRetrievingServerTime();
    Routine RetrieveServerTime();
    void OnServerTimeRetrievedCB();
    void InitializeGuildManager();
    void InitializeRaidEndpoints();
    Routine RetrieveGuildStateOnce();
    Routine OnApplicationResumed();
    void OnLoggedInFromDifferentDeviceCB();
    void OnLeanplumInitializedCB(bool i_online) { SetState(ValidLeanplumConfig); }

    std::shared_ptr<GuildManager> guildManager;
    std::shared_ptr<RaidServerEndpoints> raidEndpoints;
    std::optional<LoginOp> loginOp;
    RefreshTimeOperation refreshTimeOp;
    RefreshDailyMissionsOp dailyMissionOp;
    OnlineOperationRefreshMechanism dailyMissionRefreshManager;
    GetNewsOp getNewsOp;
    OnlineOperationRefreshMechanism newsRefreshManager;
    GetSchedulesOp getScheduleOp;
    OnlineOperationRefreshMechanism scheduleRefreshManager;
    ContentRetrieval content;
    UploadProfileOperation uploadProfileOp;
    OnlineOperationRefreshMechanism uploadProfileRefreshManager;
    RoutineHandle loginRoutine;
    RoutineHandle serverTimeRoutine;
    RoutineHandle appResumeRoutine;
    int currentState = 0;
};

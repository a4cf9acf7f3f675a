#pragma once

#include "core/singletons/LoomSingleton.h"
#include "liveops/tournament/CruxInfo.h"
#include "online/operations/RefreshMechanism.h"
#include "online/session/TournamentRecords.h"
#include "online/transport/AsyncRequest.h"

class Mission;
class Reward;

namespace Crux {

struct CruxSaveObject;

// The ranks that share their prizes, both included.
struct RewardRange {
    int min = 0;
    int max = 0;

    bool Contains(int rank) const { return min <= rank && rank <= max; }
};

}  // namespace Crux

// The client of the weekly tournament. It finds out which one is running and whether the player is in it, watches for
// its end, joins it and posts scores, and answers what the screens and the battle ask. See docs/tournament.md.
class CruxManager : public LoomSingleton<CruxManager> {
public:
    enum class UpdateRequiredState { eUnknown, eVersionValid, eRequiresUpdate };
    NESTED_ENUM(CanJoinStatus, eCanJoin, eNotInitialized, eAlreadyJoined, eTimeNotValid, eJoinOpRunning,
                eTournamentRefreshOpRunning, eInvalidTournament, eTournamentWillExpire);
    NESTED_ENUM(CanPostStatus, eCanPost, eTimeNotValid, eNoTournamentJoined, ePostOpRunning, eInvalidSave,
                eNoHighScore);
    enum HeroSlotEnum { Slot0, Slot1, Slot2, Slot3 };

    using Leaderboard = List<GvOnline::LeaderboardScore>;
    using Prizes = List<GvOnline::TournamentReward>;

    // The tournament's place on the map.
    static constexpr char FakeCruxMissionId[] = "Miss_ZiRU_01";
    // The least that a rush round pays of each currency.
    static constexpr int defaultKnuclesGoldBulettsValue = 3;
    // By the number of the bracket, from 1.
    static inline const OrderedMap<int, Crux::RewardRange> cruxRewardRanks{
        {1, {1, 1}}, {2, {2, 5}}, {3, {6, 10}}, {4, {11, 50}}, {5, {51, 150}}, {6, {151, 200}}};

    // The week (CruxManagerQueries.cpp, as are all questions). A pointer is null, and a list empty, for what is not
    // there.
    bool IsInitialized() const;
    bool RequiresUpdate() const { return clientRequiresUpdate == UpdateRequiredState::eRequiresUpdate; }
    bool IsCruxUnlocked() const;
    bool HasValidTournamentData() const;
    bool HasValidTournamentAndValidTime() const;
    const GvOnline::Tournament* ScheduledTournament() const { return pendingTournament.get(); }
    std::optional<DateTime> TournamentEndTime() const;
    const GvOnline::TournamentRule* GetTournamentRule() const;
    int GetTournamentId() const { return HasValidTournamentAndValidTime() ? GetActiveTournamentId() : 0; }
    int GetActiveTournamentId() const { return activeTournament->id; }
    // Whether the player knows of this week's, or there is none.
    bool EventPopupShowed() const;
    void SetEventPopupShowed(bool showed);

    // Its prizes.
    List<GvOnline::TournamentRewardsContainer> GetActiveTournamentRewards() const;
    Prizes GetTierRewards(int tier) const;
    static Prizes GetPositionRewardsForTournament(const GvOnline::Tournament& tournament, int tier, int position);
    Prizes GetPositionRewardsForActiveTournament(int tier, int position) const;
    Prizes GetPositionRewardsForJoinedTier(int position) const;
    Prizes GetRankRewardsForUser() const;
    static std::shared_ptr<Reward> GetFormatedReward(const GvOnline::TournamentReward& prize);

    // The player's part in it. A league, a rank and the session score are -1 where there is none.
    bool IsJoined() const;
    int GetJoinedTier() const;
    static Crux::CruxInfo* FindLeague(int tier);
    Mission* GetCurrentCruxMission() const;
    int GetNbRunsInCurrentTournament() const;
    int64_t SessionScore() const;
    const Leaderboard* GetLastRetrievedLeaderboard() const { return leaderboardInfo ? &*leaderboardInfo : nullptr; }
    const GvOnline::LeaderboardScore* GetOwnRow() const;
    int GetCurrentRankInJoinedTournament() const;
    int64_t GetCurrentScoreInJoinedTournament() const;
    bool RefreshLeaderboardHasCooldown() const;
    CanJoinStatus CanJoinTournament() const;
    CanPostStatus CanPostScore() const;
    bool HasFreeRun() const;
    std::optional<std::string> RemainingUntilNextFree() const;
    // What a rush round pays. These throw unless the player has joined.
    int MostKnuckle() const;
    int MostGoldBullet() const;
    std::string GetSavedSlotHero(HeroSlotEnum slot) const;
    std::optional<std::string> SerializeSave() const;

    // The upgrades. All but GetBaseStat throw unless the player has joined.
    void CheckValidStats() const;
    int GetUpgradeLevel(Crux::UpgradeType type) const;
    float GetBaseStat(Crux::UpgradeType type) const;
    float GetStatIncrement(Crux::UpgradeType type) const;
    float GetStatValue(Crux::UpgradeType type) const;
    // Of the next level.
    const List<CurrencyValue>* GetUpgradeCost(Crux::UpgradeType type) const;
    bool IsUpgradePossible() const;

    // Start these on this manager, so that the end of the week stops them. Each ends at once when it is not due.
    Routine JoinTournament(int tier);
    Routine PostScore();
    Routine RefreshLeaderboard();

    // These do nothing unless the player has joined.
    void SetSessionScore(int64_t score);
    void SetRunDrops(int knuckles, int goldBullets);
    void SaveHeroSlot(std::string heroId, HeroSlotEnum slot);
    void UseFreeTicket();
    void IncreaseNbRuns();
    // From the one to the other, GiveBackUnstartedRun gives back what the run cost, also after a restart.
    void AwaitStartOfRun(RushType price);
    void NoteStartOfRun();
    bool UpgradeCruxStat(Crux::UpgradeType type);

    // Also for a player who has not joined.
    void GiveBackUnstartedRun();

    std::optional<std::string> joinedBucketId;

private:
    template <class Result>
    using Operation = ApiRequestWithRetryMechanismForResult<Result>;

    // All in seconds.
    static constexpr int leaderboardRefreshTimeSeconds = 120;
    static constexpr float refeshTimerOnActiveTournamentSeconds = 600;
    static constexpr float refreshNoTournamentGracePeriodSeconds = 30;
    static constexpr float refreshTimerOnNoTournamentSeconds = 300;
    static constexpr float reinitOnExpireDelaySeconds = 61;

    void OnStart() override;
    void OnPause(bool paused) override;

    void ResetManager();
    void StartOver(float delaySec);
    Routine Initialize(float delaySec);
    Routine FindTournament();
    Routine GetActiveTournament();
    Routine AskToJoin(int tier);
    Routine AwaitNextTournament();
    Routine ReinitializeOnExpire();
    Routine RefreshActiveTournament();
    static Routine RefreshNews();

    void SetTournamentInfo(const GvOnline::Tournament& tournament);
    void ResetTournamentInfo();
    // This week's, or else the one that the game was started with. It may be null.
    const std::shared_ptr<Crux::CruxSaveObject>& LatestSave() const;
    // The save that the game was started with, if it is of the running tournament.
    std::shared_ptr<Crux::CruxSaveObject> SaveOfThisWeek() const;
    void EnterLeague(int tier, const GvOnline::JoinTournamentResult& bucket);
    void SetJoinInfo(std::shared_ptr<Crux::CruxSaveObject> save, std::string bucketToken);
    void RefreshBucketId();
    void SetLeaderboardInfo(Leaderboard rows);
    void ResetLeaderboardInfo() { leaderboardInfo.reset(); }

    Operation<GvOnline::Tournament> getTournamentOp, getPendingTournamentOp;
    Operation<GvOnline::JoinTournamentResult> joinTournamentOp;
    Operation<GvOnline::GetLastJoinedTournamentResult> lastJoinedOp;
    Operation<GvOnline::GetTournamentStandingsResult> tournamentStandingOp;
    Operation<GvOnline::PostTournamentScoreResult> postScoreOp;
    RefreshMechanism noActiveTournamentRefresh{this, refreshTimerOnNoTournamentSeconds,
                                               refreshNoTournamentGracePeriodSeconds};
    RoutineHandle reinitializeOnExpireRoutine;

    bool isInitialized = false;
    UpdateRequiredState clientRequiresUpdate = UpdateRequiredState::eUnknown;
    std::shared_ptr<GvOnline::Tournament> activeTournament, pendingTournament;
    std::shared_ptr<Crux::CruxSaveObject> leagueInfo;
    std::string joinedBucketToken;
    bool joinIsUnanswered = false;
    // In the order of rank.
    std::optional<Leaderboard> leaderboardInfo;
    DateTime lastLbRefresh;
};

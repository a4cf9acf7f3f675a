// What the screens, the battle and the analytics ask the tournament's client.

#include "core/time/TimerUtility.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/tournament/CruxSaveObject.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "rewards/model/Reward.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "state/tuning/GameVars.h"

namespace {

// Joining closes this close to the end. CanJoinTournament compares with a strict less-than, so
// exactly 30 seconds left still lets a player in, while 29 do not.
constexpr double kLastSecondsToJoin = 30;

// Uses the first entry whose tier matches. A tier without an entry gives an empty list, not an
// error. The list is returned by value, so GetPositionRewardsForTournament can strip it down
// without touching the tournament.
CruxManager::Prizes PrizesOfLeague(const GvOnline::Tournament& tournament, int tier) {
    const auto league = std::ranges::find(tournament.rewards, tier, &GvOnline::TournamentRewardsContainer::tier);
    return league == tournament.rewards.end() ? CruxManager::Prizes() : league->rewards;
}

}  // namespace

// Can turn false again when the online time stops being valid. CanJoinTournament reads the bare
// flag instead, so that it can report the two causes apart.
bool CruxManager::IsInitialized() const {
    return isInitialized && OnlineManager::instance()->IsCurrentTimeValid();
}

bool CruxManager::IsCruxUnlocked() const {
    return !MissionManager::instance()->IsMissionLocked(FakeCruxMissionId);
}

// The end is exclusive: at end_time itself the tournament is over. A true result also means that
// activeTournament is set, which the methods here rely on before they dereference it.
bool CruxManager::HasValidTournamentData() const {
    return activeTournament && TimerUtility::CurrentTime() < activeTournament->end_time;
}

bool CruxManager::HasValidTournamentAndValidTime() const {
    return HasValidTournamentData() && OnlineManager::instance()->IsCurrentTimeValid();
}

std::optional<DateTime> CruxManager::TournamentEndTime() const {
    return HasValidTournamentAndValidTime() ? std::optional(activeTournament->end_time) : std::nullopt;
}

// With no running tournament the popup counts as shown, so nothing is announced. The save keeps
// the id of one tournament, so the next id makes this false again without a reset.
bool CruxManager::EventPopupShowed() const {
    return !HasValidTournamentData() || GameStateManager::Instance()->lastCRUXInstanceId == activeTournament->id;
}

void CruxManager::SetEventPopupShowed(bool showed) {
    // Also guards the dereference below. With no running tournament EventPopupShowed() is true, so
    // a call with true ends here, and a call with false goes on but only writes 0.
    if (EventPopupShowed() == showed) return;
    GameStateManager::Instance()->lastCRUXInstanceId = showed ? activeTournament->id : 0;
    GameStateManager::Instance()->RequestSave(false);
}

// Only the first rule counts. The pointer leads into activeTournament, so don't keep it beyond a
// change of tournament. Null once the tournament has ended or when it has no rules.
const GvOnline::TournamentRule* CruxManager::GetTournamentRule() const {
    return HasValidTournamentData() && !activeTournament->rules.empty() ? &activeTournament->rules[0].rule : nullptr;
}

List<GvOnline::TournamentRewardsContainer> CruxManager::GetActiveTournamentRewards() const {
    if (!HasValidTournamentAndValidTime()) return {};
    return activeTournament->rewards;
}

CruxManager::Prizes CruxManager::GetTierRewards(int tier) const {
    return HasValidTournamentAndValidTime() ? PrizesOfLeague(*activeTournament, tier) : Prizes();
}

CruxManager::Prizes CruxManager::GetPositionRewardsForTournament(const GvOnline::Tournament& tournament, int tier,
                                                                 int position) {
    Prizes prizes = PrizesOfLeague(tournament, tier);
    // Both ends of a rank range belong to it: a prize for ranks 2 to 10 stays for positions 2 and
    // 10 and goes for 1 and 11.
    prizes.RemoveIf([position](const auto& prize) { return position < prize.rank_start || prize.rank_end < position; });
    return prizes;
}

CruxManager::Prizes CruxManager::GetPositionRewardsForActiveTournament(int tier, int position) const {
    if (!HasValidTournamentAndValidTime()) return {};
    return GetPositionRewardsForTournament(*activeTournament, tier, position);
}

CruxManager::Prizes CruxManager::GetPositionRewardsForJoinedTier(int position) const {
    return IsJoined() ? GetPositionRewardsForActiveTournament(GetJoinedTier(), position) : Prizes();
}

// Goes from the player's leaderboard row to its rank, then to the joined league's prizes. Empty
// while no leaderboard is loaded, when the player is not on it, or when no tournament is joined.
CruxManager::Prizes CruxManager::GetRankRewardsForUser() const {
    return GetOwnRow() ? GetPositionRewardsForJoinedTier(GetOwnRow()->rank) : Prizes();
}

// Null when the type's text names no RewardType, so callers must test the result.
std::shared_ptr<Reward> CruxManager::GetFormatedReward(const GvOnline::TournamentReward& prize) {
    const std::optional<RewardType> type = TryParseEnum<RewardType>(prize.type);
    return type ? std::make_shared<Reward>(*type, prize.tag, static_cast<float>(prize.value)) : nullptr;
}

// The gate for leagueInfo: after a true result it can be dereferenced. It turns false when the
// tournament ends, even if the save and the token are still there.
bool CruxManager::IsJoined() const {
    return HasValidTournamentData() && leagueInfo && !joinedBucketToken.empty();
}

int CruxManager::GetJoinedTier() const {
    return IsJoined() ? leagueInfo->ActiveTier() : -1;
}

// The pointer leads into the shared list, not to a copy, so a write through it is seen by everyone
// who reads that league.
Crux::CruxInfo* CruxManager::FindLeague(int tier) {
    List<Crux::CruxInfo>& leagues = GameLoadingManager::instance()->cruxInfoList;
    const auto league = std::ranges::find(leagues, tier, &Crux::CruxInfo::tier);
    return league == leagues.end() ? nullptr : &*league;
}

// Needs no test for joining: without one the tier is -1, which finds no league as long as none is
// listed under that number.
Mission* CruxManager::GetCurrentCruxMission() const {
    const Crux::CruxInfo* league = FindLeague(GetJoinedTier());
    return league ? MissionManager::FindMission(league->missionId) : nullptr;
}

int CruxManager::GetNbRunsInCurrentTournament() const {
    return IsJoined() ? leagueInfo->nbRuns : 0;
}

// -1 means not joined, while 0 means joined with no score waiting for confirmation.
int64_t CruxManager::SessionScore() const {
    return IsJoined() ? leagueInfo->SessionScore() : -1;
}

// Searches the loaded leaderboard anew on each call. The pointer leads into that leaderboard, so
// use it at once and don't keep it across a refresh.
const GvOnline::LeaderboardScore* CruxManager::GetOwnRow() const {
    if (!leaderboardInfo) return nullptr;
    const auto own =
        std::ranges::find(*leaderboardInfo, OnlineManager::PlayerId(), &GvOnline::LeaderboardScore::player_id);
    return own == leaderboardInfo->end() ? nullptr : &*own;
}

int CruxManager::GetCurrentRankInJoinedTournament() const {
    return IsJoined() && GetOwnRow() ? GetOwnRow()->rank : -1;
}

// 0 stands both for a missing row and for a real score of 0. GetCurrentRankInJoinedTournament
// tells them apart, since it gives -1 when there is no row.
int64_t CruxManager::GetCurrentScoreInJoinedTournament() const {
    return IsJoined() && GetOwnRow() ? GetOwnRow()->score : 0;
}

bool CruxManager::RefreshLeaderboardHasCooldown() const {
    return (TimerUtility::CurrentTime() - lastLbRefresh).totalSeconds() < leaderboardRefreshTimeSeconds;
}

// The order decides which reason is reported when several hold: a player who has joined gets
// eAlreadyJoined even if the time is not valid. The tournament must be tested before its end_time
// is read.
CruxManager::CanJoinStatus CruxManager::CanJoinTournament() const {
    using enum CanJoinStatus;
    if (!isInitialized) return eNotInitialized;
    if (IsJoined()) return eAlreadyJoined;
    if (!OnlineManager::instance()->IsCurrentTimeValid()) return eTimeNotValid;
    if (joinTournamentOp.RefreshRunning()) return eJoinOpRunning;
    if (getTournamentOp.RefreshRunning()) return eTournamentRefreshOpRunning;
    if (!HasValidTournamentAndValidTime()) return eInvalidTournament;
    const TimeSpan left = activeTournament->end_time - TimerUtility::CurrentTime();
    return left.totalSeconds() < kLastSecondsToJoin ? eTournamentWillExpire : eCanJoin;
}

// IsJoined() has to come before the last line, which dereferences leagueInfo. A score equal to the
// confirmed one gives eNoHighScore, because HasBetterScore wants a strictly higher one.
CruxManager::CanPostStatus CruxManager::CanPostScore() const {
    using enum CanPostStatus;
    if (!OnlineManager::instance()->IsCurrentTimeValid()) return eTimeNotValid;
    if (!IsJoined()) return eNoTournamentJoined;
    if (postScoreOp.RefreshRunning()) return ePostOpRunning;
    return leagueInfo->HasBetterScore() ? eCanPost : eNoHighScore;
}

// A player who has not joined counts as having a free run, because the round that joins costs
// nothing.
bool CruxManager::HasFreeRun() const {
    return !IsJoined() || leagueInfo->HasFreeRun();
}

std::optional<std::string> CruxManager::RemainingUntilNextFree() const {
    // Getting past this line proves that the player has joined, so leagueInfo is set below. In the
    // very second when NextFree() reaches 0 the run is not free yet, and a time of zero is
    // formatted.
    if (HasFreeRun()) return std::nullopt;
    return TimerUtility::FormatSeconds(leagueInfo->NextFree(), false);
}

// Throws when no tournament is joined, so ask IsJoined() first. The default is a floor, so a lower
// stored drop is raised to it.
int CruxManager::MostKnuckle() const {
    CheckValidStats();
    return std::max(leagueInfo->mostKnuckle, defaultKnuclesGoldBulettsValue);
}

int CruxManager::MostGoldBullet() const {
    CheckValidStats();
    return std::max(leagueInfo->mostGoldBullet, defaultKnuclesGoldBulettsValue);
}

std::string CruxManager::GetSavedSlotHero(HeroSlotEnum slot) const {
    return leagueInfo ? leagueInfo->HeroSlot(slot) : "";
}

// Until leagueInfo is set, the save held by GameLoadingManager stands in, so SerializeSave goes on
// writing it out. May be null when neither exists.
const std::shared_ptr<Crux::CruxSaveObject>& CruxManager::LatestSave() const {
    return leagueInfo ? leagueInfo : GameLoadingManager::instance()->cruxSave;
}

std::optional<std::string> CruxManager::SerializeSave() const {
    return LatestSave() ? std::optional(LatestSave()->ToJson()) : std::nullopt;
}

// IsJoined() alone would refuse a missing tournament too; the first test only gives that case its
// own message. A tournament that is set but has ended gets the second one.
void CruxManager::CheckValidStats() const {
    if (!activeTournament) throw GameError("No valid tournament");
    if (!IsJoined()) throw GameError("Tournament not joined");
}

int CruxManager::GetUpgradeLevel(Crux::UpgradeType type) const {
    CheckValidStats();
    return leagueInfo->GetCruxStat(type);
}

// Works before joining, unlike GetStatIncrement and GetStatValue, which throw. Without a rule the
// three score multipliers are 0.
float CruxManager::GetBaseStat(Crux::UpgradeType type) const {
    using enum Crux::UpgradeType;
    const GvOnline::TournamentRule* rule = GetTournamentRule();
    switch (type) {
        case eGameDuration: return GameVars::CruxGameDuration_Initial();
        case eGameSpeed: return GameVars::CruxGameSpeed_Initial();
        case eHeroStartLevel: return GameVars::CruxHeroLevel_Initial();
        case eHeroScore: return rule ? static_cast<float>(rule->hero_mult) : 0;
        case eWeaponScore: return rule ? static_cast<float>(rule->weapon_mult) : 0;
        case eKillTypeScore: return rule ? static_cast<float>(rule->kill_mult) : 0;
    }
    return 0;
}

float CruxManager::GetStatIncrement(Crux::UpgradeType type) const {
    using enum Crux::UpgradeType;
    CheckValidStats();
    switch (type) {
        case eGameDuration: return GameVars::CruxGameDuration_Increment();
        case eGameSpeed: return GameVars::CruxGameSpeed_Increment();
        case eHeroStartLevel: return GameVars::CruxHeroLevel_Increment();
        case eHeroScore: return GameVars::CruxHeroScore_MultiplierIncrement();
        case eWeaponScore: return GameVars::CruxWeaponScore_MultiplierIncrement();
        case eKillTypeScore: return GameVars::CruxKillTypeScore_MultiplierIncrement();
    }
    return 0;
}

// Grows evenly with the level: a base of 60 with an increment of 5 gives 75 at level 3.
float CruxManager::GetStatValue(Crux::UpgradeType type) const {
    return GetBaseStat(type) + GetStatIncrement(type) * static_cast<float>(GetUpgradeLevel(type));
}

const List<CurrencyValue>* CruxManager::GetUpgradeCost(Crux::UpgradeType type) const {
    // Prices are listed by the level they lead to: at level 2 the entry with tier 3 is wanted.
    // Without such an entry the result is null, and BuyUpgrade refuses.
    const int target = GetUpgradeLevel(type) + 1;
    for (const Crux::CruxUpgradeCost& price : GameLoadingManager::instance()->cruxUpgradeCosts) {
        if (price.tier == target && price.upgradeType == type) return &price.cost;
    }
    return nullptr;
}

// Tests each upgrade on its own against the whole wallet, so true promises one purchase, not
// several. Throws when no tournament is joined.
bool CruxManager::IsUpgradePossible() const {
    return std::ranges::any_of(EnumValues<Crux::UpgradeType>(), [this](Crux::UpgradeType type) {
        const List<CurrencyValue>* cost = GetUpgradeCost(type);
        return cost && InventoryManager::instance()->CanPayCurrencies(*cost);
    });
}

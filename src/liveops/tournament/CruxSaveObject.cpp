/*
 * Keeps a player's progress in one tournament and carries it to and from JSON. A run's score
 * enters through SetSessionScore and stays pending until SetMaxScore brings in the leaderboard's;
 * HasBetterScore compares the two. SetMaxScore and UseFreeRun don't request a save themselves,
 * unlike the other changes made here.
 */
#include "liveops/tournament/CruxSaveObject.h"

#include "core/time/TimerUtility.h"
#include "engine/codec/Records.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/tournament/CruxManager.h"
#include "state/save/GameStateManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace Crux {

// Build one this way only to start a tournament, since it wipes the previous one's progress.
// FromJson uses the default constructor's path and resets nothing.
CruxSaveObject::CruxSaveObject(CruxSaveInit init)
    : mostKnuckle(CruxManager::defaultKnuclesGoldBulettsValue),
      mostGoldBullet(CruxManager::defaultKnuclesGoldBulettsValue),
      tournamentId(init.tournamentId),
      tier(init.joinedTier),
      freeRunTs(TimerUtility::CurrentTs()) {
    InventoryManager::generalInventory().SetItem(kKnuckle, 0);
    InventoryManager::generalInventory().SetItem(kGoldBullet, 0);
    for (const auto& [id, hero] : HeroesManager::heroRoster()) hero->CreateEmptySave(HeroGameModeEnum::eCrux);
    WeaponsManager::instance()->ResetGameMode(HeroGameModeEnum::eCrux);
    TrinketsManager::ResetGameMode(HeroGameModeEnum::eCrux);
    GameStateManager::Instance()->RequestSave(true);
}

std::shared_ptr<CruxSaveObject> CruxSaveObject::FromJson(std::string_view text) {
    const auto save = std::make_shared<CruxSaveObject>(::FromJson<CruxSaveObject>(text));
    // Moves each score into its protected field and leaves 0 in the plain one.
    save->sessionScoreProtected = std::exchange(save->sessionScore, 0);
    save->maxScoreProtected = std::exchange(save->maxScore, 0);
    return save;
}

std::string CruxSaveObject::ToJson() const {
    // The plain scores are filled in on a copy, so those of the live object stay 0.
    CruxSaveObject plain = *this;
    plain.sessionScore = sessionScoreProtected;
    plain.maxScore = maxScoreProtected;
    return ::ToJson(plain);
}

void CruxSaveObject::SetSessionScore(int64_t score) {
    // A score must beat both: with 500 confirmed and 700 pending, 600 and 700 are dropped and 701
    // is kept.
    if (score <= maxScoreProtected || score <= sessionScoreProtected) return;
    sessionScoreProtected = score;
    GameStateManager::Instance()->RequestSave();
}

void CruxSaveObject::SetMaxScore(int64_t leaderboardScore) {
    if (leaderboardScore < maxScoreProtected) CrashlyticsManager::LogCustom("Missmatch in crux max score");
    // The leaderboard wins even when it is lower. With 700 confirmed, a pending 700 is then
    // cleared, while a pending 900 stays to be posted.
    maxScoreProtected = leaderboardScore;
    if (!HasBetterScore()) sessionScoreProtected = 0;
}

int CruxSaveObject::FindUpgrade(UpgradeType type) const {
    return upgrades.FindIndex([type](const CruxUpgrade& each) { return each.upgradeType == static_cast<int>(type); });
}

int CruxSaveObject::GetCruxStat(UpgradeType type) const {
    const int index = FindUpgrade(type);
    return index < 0 ? 0 : upgrades[index].upgradeLevel;
}

bool CruxSaveObject::UpgradeCruxStat(UpgradeType type) {
    if (GetCruxStat(type) >= GameVars::CruxMaxUpgrade) return false;
    // The first purchase adds an entry at level 0, which the next line raises to 1.
    if (FindUpgrade(type) < 0) upgrades.push_back({static_cast<int>(type)});
    ++upgrades[FindUpgrade(type)].upgradeLevel;
    GameStateManager::Instance()->RequestSave();
    return true;
}

int64_t CruxSaveObject::NextFree() const {
    return freeRunTs - TimerUtility::CurrentTs();
}

void CruxSaveObject::UseFreeRun() {
    // The next run is due after midnight, not a full day later: one used at 23:00 is back in about
    // an hour.
    freeRunTs = TimerUtility::CurrentTime().date().AddDays(1).ToUnixSeconds();
}

void CruxSaveObject::GiveBackUnstartedRun() {
    // Clears the payment as it reads it, so a second call gives nothing back.
    const std::optional<RushType> price = std::exchange(unstartedRun, {});
    if (!price) return;
    // A time of 0 is long past, so the free run is due at once.
    if (*price == RushType::Free) freeRunTs = 0;
    if (*price == RushType::Tickets) InventoryManager::instance()->AddInventoryItem(ItemIds::kCruxTicket, 1);
    if (*price == RushType::Sugarloafs)
        InventoryManager::instance()->AddInventoryItem(ItemIds::kSugarloaf, GameVars::CruxTicketPrice());
    --nbRuns;
    GameStateManager::Instance()->RequestSave();
}

std::string& CruxSaveObject::HeroSlot(int slot) {
    // at() throws for a slot outside 0 to 3. The reference lets callers write the slot.
    return *std::array{&heroSlot0, &heroSlot1, &heroSlot2, &heroSlot3}.at(slot);
}

}  // namespace Crux

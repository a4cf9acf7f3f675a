/*
 * Sells rounds and upgrades in the joined tournament, drawing on the shared wallet and on the save
 * behind CruxManager. GetRushRoundPrice proposes a price, which PayForRound or Rush then takes.
 * Rush goes through PayForRound, so a skipped fight is paid for and counted like any other round
 * before its drops are granted.
 */
#include "liveops/tournament/CruxPurchases.h"

#include "core/events/GlobalCallbacks.h"
#include "heroes/wallet/InventoryManager.h"
#include "liveops/tournament/CruxManager.h"
#include "state/save/GameStateManager.h"
#include "state/tuning/GameVars.h"
#include "telemetry/analytics/AnalyticsManager.h"

namespace Crux {

// Sugarloaves are the answer even when the player has too few, so the result is a price to show
// and not proof that it can be paid.
RushType GetRushRoundPrice() {
    if (CanPayForRound(RushType::Free)) return RushType::Free;
    return CanPayForRound(RushType::Tickets) ? RushType::Tickets : RushType::Sugarloafs;
}

bool CanPayForRound(RushType price) {
    const InventoryManager& wallet = *InventoryManager::instance();
    if (price == RushType::Tickets) return wallet.CanPayCurrency(ItemIds::kCruxTicket, 1);
    if (price == RushType::Sugarloafs) return wallet.CanPayCurrency(ItemIds::kSugarloaf, GameVars::CruxTicketPrice());
    // The free round depends on the tournament's save, not on the wallet.
    return CruxManager::instance()->HasFreeRun();
}

bool PayForRound(RushType price) {
    CruxManager& crux = *CruxManager::instance();
    // The round that joins is free, though the new save's own free round is not due for another second.
    if (!crux.IsJoined() || (price != RushType::Free && !CanPayForRound(price))) return false;
    if (price == RushType::Free) {
        crux.UseFreeTicket();
    } else if (price == RushType::Tickets) {
        InventoryManager::instance()->PayCurrency(ItemIds::kCruxTicket, 1);
        AnalyticsManager::instance()->SendCRUXSpendTicketEvent(false, 0);
    } else {
        InventoryManager::instance()->PayCurrency(ItemIds::kSugarloaf, GameVars::CruxTicketPrice());
        AnalyticsManager::instance()->SendCRUXSpendTicketEvent(true, GameVars::CruxTicketPrice());
    }
    crux.IncreaseNbRuns();
    GameStateManager::Instance()->RequestSave();
    return true;
}

RewardList RushRewards() {
    const CruxManager& crux = *CruxManager::instance();
    return {std::make_shared<Reward>(RewardType::CruX, kKnuckle, static_cast<float>(crux.MostKnuckle())),
            std::make_shared<Reward>(RewardType::CruX, kGoldBullet, static_cast<float>(crux.MostGoldBullet()))};
}

RewardList Rush(RushType price) {
    // Must come first: for a player who has not joined it returns here, before MostKnuckle() would
    // throw.
    if (!PayForRound(price)) return {};
    InventoryManager::instance()->AddInventoryItem(kKnuckle, CruxManager::instance()->MostKnuckle());
    InventoryManager::instance()->AddInventoryItem(kGoldBullet, CruxManager::instance()->MostGoldBullet());
    GlobalCallbacks::OnCruxStarted.NotifyAction(nullptr);
    return RushRewards();
}

bool BuyUpgrade(UpgradeType type) {
    CruxManager& crux = *CruxManager::instance();
    const List<CurrencyValue>* cost = crux.IsJoined() ? crux.GetUpgradeCost(type) : nullptr;
    // The upgrade stands last because it changes the save. If it refuses at the highest level,
    // nothing has been paid yet.
    if (!cost || !InventoryManager::instance()->CanPayCurrencies(*cost) || !crux.UpgradeCruxStat(type)) return false;
    // Uses the cost fetched before the level rose. Going from level 2 to 3, a new GetUpgradeCost
    // here would give the price of level 4.
    InventoryManager::instance()->PayCurrencies(*cost);
    GlobalCallbacks::OnCruxStatUpgraded.NotifyAction(type);
    AnalyticsManager::instance()->SendCRUXUpgradeBonusEvent(*cost);
    return true;
}

}  // namespace Crux

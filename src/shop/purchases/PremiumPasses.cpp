#include "shop/purchases/PremiumPasses.h"

#include "core/events/GlobalCallbacks.h"
#include "liveops/events/EventSave.h"
#include "liveops/events/EventsManager.h"
#include "rewards/grant/RewardsManager.h"
#include "shop/purchases/IAPManager.h"
#include "shop/purchases/PaidRewards.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(PremiumPasses)

RewardList PremiumPasses::RewardsOf(std::string_view sku) {
    return GameLoadingManager::instance()->battlePassRewards.ValueOr(sku);
}

void PremiumPasses::OnDelivered(std::string_view sku) {
    if (!WasOrdered(sku)) return;
    const std::string eventId = ledger.ordered.At(sku);
    ledger.ordered.Remove(sku);
    ledger.owed.push_back({std::string(sku), eventId});
    StartRoutine(ProcessPurchase(eventId));
}

Routine PremiumPasses::ProcessPurchase(std::string eventId) {
    if (!EventsManager::GetEventSave(eventId)) {
        const Ref<BlockingPopupBehavior> spinner = PopupReferences::instance()->ShowSpinner();
        const double deadline = Time::unscaledNow() + kSpinnerSeconds;
        co_await Until([&] { return EventsManager::GetEventSave(eventId) || Time::unscaledNow() >= deadline; });
        if (spinner) spinner->DisableObject();
    }
    GrantWhatIsDue();
}

void PremiumPasses::OnUpdate() {
    // With the store's list, everything that a grant needs has loaded.
    if (!ledger.owed.empty() && IAPManager::instance()->HasProducts()) GrantWhatIsDue();
}

void PremiumPasses::GrantWhatIsDue() {
    const int due = ledger.owed.FindIndex(
        [](const OwedPass& pass) { return EventsManager::GetEventSave(pass.eventId) != nullptr; });
    if (due < 0) return;
    const OwedPass pass = ledger.owed[due];
    ledger.owed.RemoveAt(due);

    const RewardList paid = PayCopiesOf(RewardsOf(pass.sku));
    EventsManager::GetEventSave(pass.eventId)->UnlockRestriction(Gravewild::Events::RewardRestriction::Battlepass);
    GameStateManager::Instance()->RequestSave(true);
    GlobalCallbacks::OnPremiumPassPurchased.NotifyAction();
    if (!paid.empty()) PopupReferences::instance()->ShowRewardsPopup(paid);
}

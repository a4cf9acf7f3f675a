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

namespace {

using Gravewild::Events::EventSave;
using Gravewild::Events::RewardRestriction;

// Null while the event is not on. The save of a run that is over would soon be gone, and a pass with it.
std::shared_ptr<EventSave> SaveOfCurrentRun(std::string_view eventId) {
    const auto save = EventsManager::GetEventSave(eventId);
    if (!save) return nullptr;
    const ScheduleModel& schedule = save->definition()->scheduleModel;
    const bool isOfThisRun = save->InstanceId() == 0 || save->InstanceId() == schedule.ActiveInstanceId();
    return schedule.IsActive() && isOfThisRun ? save : nullptr;
}

std::shared_ptr<EventSave> FindEventOf(const PremiumPasses::OwedPass& pass) {
    if (!pass.eventId.empty()) return SaveOfCurrentRun(pass.eventId);
    for (const auto& [id, event] : EventsManager::GetActiveEvents()) {
        const auto save = SaveOfCurrentRun(id);
        if (save && event->BattlePassSku() == pass.sku && !save->UserOwnsRestriction(RewardRestriction::Battlepass))
            return save;
    }
    return nullptr;
}

}  // namespace

RewardList PremiumPasses::RewardsOf(std::string_view sku) {
    return GameLoadingManager::instance()->battlePassRewards.ValueOr(sku);
}

void PremiumPasses::OnCreate() {
    LoomSingleton::OnCreate();
    GlobalCallbacks::OnIapItemFailed.Register({this, [this](IAPProduct* product) { Withdraw(product->simpleID); }});
}

void PremiumPasses::OnDelivered(std::string_view sku) {
    // The order may have been in a save that the cloud's has replaced.
    const OwedPass pass{std::string(sku), ledger.ordered.ValueOr(sku)};
    ledger.ordered.Remove(sku);
    ledger.owed.push_back(pass);
    StartRoutine(ProcessPurchase(pass));
}

Routine PremiumPasses::ProcessPurchase(OwedPass pass) {
    if (!FindEventOf(pass)) {
        const Ref<BlockingPopupBehavior> spinner = PopupReferences::instance()->ShowSpinner();
        co_await Until([&] { return FindEventOf(pass) != nullptr; }, kSpinnerSeconds);
        if (spinner) spinner->DisableObject();
    }
    GrantWhatIsDue();
}

void PremiumPasses::OnUpdate() {
    // With the store's list, everything that a grant needs has loaded.
    if (!ledger.owed.empty() && IAPManager::instance()->HasProducts()) GrantWhatIsDue();
}

void PremiumPasses::GrantWhatIsDue() {
    const int due = ledger.owed.FindIndex([](const OwedPass& pass) { return FindEventOf(pass) != nullptr; });
    if (due < 0) return;
    const OwedPass pass = ledger.owed[due];
    const std::shared_ptr<EventSave> event = FindEventOf(pass);
    ledger.owed.RemoveAt(due);

    const RewardList paid = PayCopiesOf(RewardsOf(pass.sku));
    event->UnlockRestriction(RewardRestriction::Battlepass);
    GameStateManager::Instance()->RequestSave(true);
    GlobalCallbacks::OnPremiumPassPurchased.NotifyAction();
    if (!paid.empty()) PopupReferences::instance()->ShowRewardsPopup(paid);
}

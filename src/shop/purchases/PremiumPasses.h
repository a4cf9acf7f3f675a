#pragma once

#include "core/singletons/LoomSingleton.h"
#include "rewards/model/Reward.h"

// Sees a paid event pass through to its event. The store names only a SKU, which events share, and may deliver after
// the popup has closed or the game has restarted; so what was ordered and what is still owed are saved.
class PremiumPasses : public LoomSingleton<PremiumPasses> {
public:
    // Real seconds that a spinner waits for the event. The pass stays owed after them.
    static constexpr float kSpinnerSeconds = 10;

    struct OwedPass {
        FIELDS(sku, eventId)

        // No event's id: for the first event that sells the pass and has none.
        std::string sku, eventId;
    };
    struct Ledger {
        FIELDS(ordered, owed)

        // Event ids by SKU.
        OrderedMap<std::string, std::string> ordered;
        List<OwedPass> owed;
    };

    // Empty for an unknown SKU.
    static RewardList RewardsOf(std::string_view sku);

    // Before the store is asked.
    void Order(std::string_view sku, std::string_view eventId) { ledger.ordered[sku] = eventId; }
    // Once nothing will come of it, or a later pass that comes without its order would go to that event.
    void Withdraw(std::string_view sku) { ledger.ordered.Remove(sku); }
    void OnDelivered(std::string_view sku);

    Ledger ledger;

private:
    void OnCreate() override;
    void OnUpdate() override;
    Routine ProcessPurchase(OwedPass pass);
    void GrantWhatIsDue();
};

/*
 * Reads and writes item balances in the table that the wrapper points to, and reports each write
 * with its old and new amount.
 */
#include "heroes/wallet/Inventory.h"

#include "core/events/GlobalCallbacks.h"
#include "heroes/wallet/CurrencyValue.h"
#include "state/save/GameStateManager.h"

int64_t InventoryWrapper::Item(std::string_view id) const {
    const ProtectedLong* amount = _inventory->Find(id);
    return amount ? amount->Get() : 0;
}

void InventoryWrapper::SetItem(std::string_view id, int64_t amount) {
    // Has to be built before the write, while Item still returns the old balance.
    const CurrencyChange change{std::string(id), Item(id), amount};
    (*_inventory)[id] = amount;
    GameStateManager::Instance()->RequestSave();
    GlobalCallbacks::OnCurrencyChanged.NotifyAction(change);
}

/*
 * Matches stored purchase counts to the slots a market has now, by slot number and not by
 * position.
 */
#include "shop/markets/MarketSave.h"

namespace Markets {

void MarketSave::FitSlots(const List<int>& slotNumbers) {
    // Only the number of entries is compared. With equal numbers, a slot still finds its old count
    // by number, and a new slot starts at zero.
    if (s.count() != slotNumbers.count()) s.clear();
    SlotSaves fitted;
    for (const int number : slotNumbers) {
        const std::shared_ptr<ItemSlotSave> saved = GetSlotSave(number);
        fitted.push_back(saved ? saved : std::make_shared<ItemSlotSave>(ItemSlotSave{.no = number}));
    }
    s = std::move(fitted);
}

std::shared_ptr<ItemSlotSave> MarketSave::GetSlotSave(int slotNumber) const {
    const int index = s.FindIndex([&](const auto& saved) { return saved && saved->no == slotNumber; });
    return index < 0 ? nullptr : s[index];
}

}  // namespace Markets

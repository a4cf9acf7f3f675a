/*
 * Pairs slots with cards by position and hides a card that has no slot or whose slot has nothing
 * drawn.
 */
#include "shop/markets/screens/DrawnCards.h"

#include "shop/screens/MarketShopItem.h"

void ShowDrawnItems(const MarketSlots& slots, const List<Ref<MarketShopItem>>& cards, int adSlotIndex,
                    const Delegate<void(const MarketItem&)>& buy) {
    const List<std::shared_ptr<MarketItemHolder>> holders = slots.Values();
    for (int i = 0; i < cards.count(); ++i) {
        const std::shared_ptr<MarketItem> item = i < holders.count() ? holders[i]->GetSaved() : nullptr;
        cards[i]->gameObject().SetActive(item != nullptr);
        // The handler holds the item by shared pointer, so it stays valid if the slot draws
        // another.
        if (item)
            cards[i]->SetDrawnItem(
                *item, i == adSlotIndex ? Callback() : [buy, item] { buy(*item); });
    }
}

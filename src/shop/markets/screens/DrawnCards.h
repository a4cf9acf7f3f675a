#pragma once

#include "engine/scene/Component.h"
#include "shop/markets/MarketItemHolder.h"

class MarketShopItem;

// Puts each slot's drawn item on a card, in order, and hides the cards that are left. The card at `adSlotIndex` sells
// nothing.
void ShowDrawnItems(const MarketSlots& slots, const List<Ref<MarketShopItem>>& cards, int adSlotIndex,
                    const Delegate<void(const MarketItem&)>& buy);

/*
 * Sells what a market slot offers and draws its next item. The holder, not the item, keeps the
 * drawn choice and the number bought, so Sell counts on the holder and RefreshMarketItem starts
 * that count again at zero.
 */
#include "shop/markets/MarketItemHolder.h"

#include "engine/base/Strings.h"
#include "heroes/wallet/InventoryManager.h"
#include "rewards/grant/RewardsManager.h"
#include "shop/markets/MarketModel.h"
#include "shop/markets/MarketSales.h"
#include "telemetry/analytics/AnalyticsManager.h"

// With a limit of 3, a VIP increase of 1 and 2 bought, 2 are left.
int MarketItem::GetInStock() const {
    return limit + vipLimitIncrease - marketItemHolder->purchased;
}

bool MarketItem::IsFree() const {
    return currency == Markets::kFreePrice;
}

bool MarketItem::CanBeBought() const {
    return GetInStock() >= 1 && (IsFree() || InventoryManager::instance()->CanPayCurrency(currency, price));
}

void MarketItem::Sell() const {
    // Handing over comes first: if it yields nothing, no purchase is counted and nothing is paid.
    // Stock and funds are not checked here, so CanBeBought has to hold before the call.
    const std::shared_ptr<Reward> sold = MarketSales::HandOver(*reward);
    if (!sold) return;
    ++marketItemHolder->purchased;
    AnalyticsManager::OptionalCost cost;
    if (!IsFree()) {
        cost = {currency, price};
        InventoryManager::instance()->PayCurrency(currency, price);
    }
    // "Market_12" gives 12, and an ID that leaves no number gives 0.
    const int position = Strings::TryParse<int>(Strings::Replace(marketItemHolder->itemID, "Market_", "")).value_or(0);
    AnalyticsManager::instance()->SendMarketPurchaseEvent("market", cost, position, sold.get());
    AnalyticsManager::instance()->UpdateCurrencyAmount(currency);
}

std::shared_ptr<MarketItem> MarketItemHolder::RefreshMarketItem() {
    const RewardList drawn = RewardsManager::NewChest(itemID)->rewards;
    const std::shared_ptr<MarketItem> item = drawn.empty() ? nullptr : GetMarketItem(drawn.front().get());
    // Leaves the slot's previous state untouched when nothing fitting was drawn.
    if (!item) return nullptr;
    RewardsManager::DrawReward(*item->reward);
    saved = items.IndexOf(item);
    purchased = 0;
    drawnTag = item->reward->GetPrimaryTag();
    return item;
}

std::shared_ptr<MarketItem> MarketItemHolder::GetMarketItem(const Reward* reward) const {
    // Compares addresses, not contents, so the chest has to hold the very reward objects of the
    // items.
    const int index = items.FindIndex([&](const auto& item) { return item->reward.get() == reward; });
    return index < 0 ? nullptr : items[index];
}

void DrawEmptySlots(const MarketSlots& slots) {
    for (const auto& [id, slot] : slots) {
        // A slot with a saved item keeps it, along with its count of purchases.
        if (!slot->GetSaved()) slot->RefreshMarketItem();
    }
}

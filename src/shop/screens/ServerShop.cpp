#include "shop/screens/ServerShop.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/wallet/InventoryManager.h"
#include "shop/markets/MarketModel.h"
#include "shop/markets/MarketSales.h"
#include "shop/screens/MarketShopItem.h"
#include "shop/screens/MarketShopMenu.h"
#include "shop/screens/OldClientShops.h"
#include "telemetry/ads/AdsManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/currency/CurrencyHolder.h"
#include "ui/popups/PopupReferences.h"

REGISTER_COMPONENT(ServerShop)

namespace {

constexpr char kSlotPlacement[] = "Market_Standard";

void ShowCounter(const std::string& currency, GameObject& holder, Image& icon, Label& amount) {
    holder.SetActive(!currency.empty());
    if (!currency.empty()) ShowBalance(currency, icon, amount);
}

}  // namespace

void ServerShop::ShowContent(std::shared_ptr<Markets::MarketModel> market) {
    ShowContent();
    UpdateContent(std::move(market));
}

void ServerShop::ShowContent() {
    oldClientShopsRef->CloseAllTabs();
    gameObject().SetActive(true);
}

void ServerShop::UpdateContent(std::shared_ptr<Markets::MarketModel> market) {
    marketModel = std::move(market);
    List<Slot> slots = marketModel->slotModels;
    slots.Sort([](const Slot& a, const Slot& b) { return a->slot < b->slot; });
    for (int i = 0; i < marketShopItemList.count(); ++i) {
        marketShopItemList[i]->gameObject().SetActive(i < slots.count());
        if (i < slots.count()) marketShopItemList[i]->SetServerItemInfo(slots[i]);
    }
    scrollRect->SetVerticalPosition(1);
    UpdateSubtitle();
    UpdateCurrencies();
}

void ServerShop::UpdateSubtitle() {
    const TimeSpan left = marketModel->TimeLeftToExpire();
    if (left <= TimeSpan()) return ShowSessionExpiredPopup();
    if (left == TimeSpan::Max()) return timerTextRef->SetText("");
    timerTextRef->SetText(Locale::GetString("String_Ends_in") + ": " + TimerUtility::FormatTimeInterval(left));
}

void ServerShop::UpdateCurrencies() {
    ShowCounter(marketModel->currency1, *curr1HolderRef, *curr1ImageRef, *curr1AmountRef);
    ShowCounter(marketModel->currency2, *curr2HolderRef, *curr2ImageRef, *curr2AmountRef);
}

Routine ServerShop::CheckShopTime() {
    while (true) {
        co_await Seconds(1);
        if (!marketModel || !MarketShopMenu::IsValid()) continue;
        UpdateCurrencies();
        UpdateSubtitle();
    }
}

void ServerShop::ShowSessionExpiredPopup() {
    StopAllRoutines();
    MarketShopMenu::instance()->ShowSessionExpiredPopup();
}

void ServerShop::BuyServerItem(const Slot& slot) {
    if (!MarketShopMenu::IsValid()) {
        PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
        return;
    }
    if (slot->IsSoldOut()) return;
    if (slot->IsFree()) {
        PurchaseAndCollect(*slot);
        MarketShopMenu::instance()->CheckForFreeItems();
    } else if (slot->IsAd()) {
        SellForVideo(slot);
    } else {
        SellForCurrency(*slot);
    }
    if (marketModel) UpdateCurrencies();
}

void ServerShop::SellForVideo(const Slot& slot) {
    AdsManager& ads = *AdsManager::instance();
    if (!ads.IsAdAvailable()) {
        PopupReferences::instance()->ShowAdNotAvailablePopup(kSlotPlacement);
        return;
    }
    ads.ShowAd(slot->slotReward.get(), kSlotPlacement, [slot] { PurchaseAndCollect(*slot); });
}

void ServerShop::SellForCurrency(Markets::SlotModel& slot) {
    InventoryManager& wallet = *InventoryManager::instance();
    const auto& [currency, price] = slot.cost;
    if (!wallet.CanPayCurrency(currency, price)) return MarketSales::ShowInsufficientCurrencyPopup();
    const std::shared_ptr<Reward> sold = PurchaseAndCollect(slot);
    if (!sold) return;
    wallet.PayCurrency(currency, price);
    AnalyticsManager::instance()->SendMarketPurchaseEvent("market", slot.cost, slot.slot, sold.get());
    AnalyticsManager::instance()->UpdateCurrencyAmount(currency);
}

std::shared_ptr<Reward> ServerShop::PurchaseAndCollect(Markets::SlotModel& slot) {
    const std::shared_ptr<Reward> sold = MarketSales::HandOver(*slot.slotReward);
    if (!sold) return nullptr;
    slot.OnSlotPurchased();
    GlobalCallbacks::OnMarketItemPurchased.NotifyAction(sold.get());
    return sold;
}

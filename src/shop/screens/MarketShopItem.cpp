#include "shop/screens/MarketShopItem.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "rewards/grant/RewardsManager.h"
#include "shop/markets/MarketItemHolder.h"
#include "shop/markets/MarketModel.h"
#include "shop/markets/MarketSales.h"
#include "shop/screens/MarketShopMenu.h"
#include "shop/screens/ServerShop.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/RewardIcon.h"

REGISTER_COMPONENT(MarketShopItem)

namespace {

std::string InCapitals(std::string_view key) {
    return Utf8::ToUpper(Locale::GetString(key));
}

// Gear that is still to be drawn has only its rarity for a name.
std::string WareName(const Reward& reward) {
    if (reward.IsRewardRandom() && reward.rewardType == RewardType::Weapon)
        return Locale::GetString("String_market_random_weapon");
    if (reward.IsRewardRandom() && reward.rewardType == RewardType::Trinket)
        return Locale::GetString("String_market_random_trinket");
    return RewardsManager::GetRewardName(reward);
}

}  // namespace

void MarketShopItem::SetServerItemInfo(std::shared_ptr<Markets::SlotModel> slot) {
    slotModel = std::move(slot);
    adRefresher.Stop();
    UpdateServerItemInfo();
    ShowReward(slotModel->slotReward);
    priceButtonRef->RemoveAllListeners();
    priceButtonRef->AddListener(this, &MarketShopItem::Buy);
}

void MarketShopItem::SetDrawnItem(const MarketItem& item, Callback buy) {
    ShowReward(item.reward);
    inStockTextRef->SetText(
        fmt::format("<color=#1C5999>{}: </color>{}", InCapitals("String_in_stock"), item.GetInStock()));
    item.IsFree() ? ShowPrice(InCapitals("String_free")) : ShowPrice(std::to_string(item.price), item.currency);
    const bool soldOut = item.GetInStock() < 1;
    finishedCheckMarkRef->SetActive(buy && soldOut);
    priceButtonRef->RemoveAllListeners();
    if (buy && !soldOut) priceButtonRef->AddListener(std::move(buy));
}

void MarketShopItem::OnUpdate() {
    if (slotModel && slotModel->IsAd() && !adRefresher.running()) adRefresher = StartRoutine(RefreshAdItem());
}

// A video pays long after the tap, and a used-up slot counts down.
Routine MarketShopItem::RefreshAdItem() {
    while (true) {
        UpdateAdItem();
        co_await Seconds(1);
    }
}

void MarketShopItem::Buy() {
    MarketShopMenu::instance()->serverShop->BuyServerItem(slotModel);
    UpdateServerItemInfo();
}

void MarketShopItem::UpdateServerItemInfo() {
    finishedCheckMarkRef->SetActive(slotModel->IsSoldOut());
    if (slotModel->IsAd()) return UpdateAdItem();
    slotModel->IsFree() ? UpdateFreeItem() : UpdateRegularItem();
}

void MarketShopItem::UpdateAdItem() {
    slotModel->IsSoldOut() ? UpdateAdTimer() : UpdateWatchAd();
}

void MarketShopItem::UpdateFreeItem() {
    ShowButton(buttonImage_glossy_Ref);
    ShowPrice(Locale::GetString("String_free"));
    ShowStock();
}

void MarketShopItem::UpdateRegularItem() {
    ShowButton(buttonImage_regular_Ref);
    ShowPrice(std::to_string(slotModel->cost.value), slotModel->cost.currencyId);
    ShowStock();
}

void MarketShopItem::UpdateWatchAd() {
    ShowButton(buttonImage_ad_Ref);
    priceButtonImageRef->SetMaterial(std::make_shared<Material>(priceButtonMaterial));
    ShowPrice("<color=#0e4084>" + InCapitals("String_watch"), "icon_ads");
    ShowStock();
}

void MarketShopItem::UpdateAdTimer() {
    ShowButton(buttonImage_inactive_Ref);
    priceButtonRef->SetInteractable(false);
    ShowPrice(fmt::format("<color=#FFFFFF>{}</color>", TimerUtility::FormatTimeInterval(MarketSales::TimeLeftInDay())));
    inStockTextRef->SetText(Locale::GetString("String_next_in") + ": ");
    finishedCheckMarkRef->SetActive(false);
}

void MarketShopItem::ShowReward(const std::shared_ptr<Reward>& reward) {
    rewardIconRef->SetupRewardGraphics(reward);
    nameTextRef->SetText(WareName(*reward));
}

void MarketShopItem::ShowButton(const Sprite* background) {
    priceButtonRef->SetInteractable(true);
    priceButtonImageRef->SetSprite(background);
    priceButtonImageRef->SetMaterial(nullptr);
}

void MarketShopItem::ShowPrice(std::string_view text, std::string_view pictureName) {
    labelTextRef->SetText(text);
    const Sprite* picture = SpriteManager::instance()->GetGeneralItemSprite(pictureName);
    labelImageRef->gameObject().SetActive(picture != nullptr);
    labelImageRef->SetSprite(picture);
}

void MarketShopItem::ShowStock() {
    inStockTextRef->SetText(fmt::format("{}: {}", InCapitals("String_in_stock"), slotModel->RemainingPurchases()));
}

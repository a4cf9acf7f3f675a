#pragma once

#include <memory>

#include "engine/scene/Component.h"
#include "shop/IShopBase.h"

class Image;
class Label;
class MarketShopItem;
class OldClientShops;
class Reward;
class ScrollView;
namespace Markets {
class MarketModel;
class SlotModel;
}  // namespace Markets

// The shop's page for one server market: a card for each slot, the time left and the market's currencies.
class ServerShop : public Component, public IShopBase {
public:
    using Slot = std::shared_ptr<Markets::SlotModel>;

    void ShowContent(std::shared_ptr<Markets::MarketModel> market);
    void ShowContent() override;
    void HideContent() override { gameObject().SetActive(false); }

    void BuyServerItem(const Slot& slot);

    FIELDS(timerTextRef, scrollRect, marketShopItemList, curr1HolderRef, curr1AmountRef, curr1ImageRef, curr2HolderRef,
           curr2AmountRef, curr2ImageRef)

    // The shop screen sets it.
    Ref<OldClientShops> oldClientShopsRef;

private:
    void OnEnable() override { StartRoutine(CheckShopTime()); }

    // What was granted, or null when nothing could be.
    static std::shared_ptr<Reward> PurchaseAndCollect(Markets::SlotModel& slot);
    static void SellForVideo(const Slot& slot);
    static void SellForCurrency(Markets::SlotModel& slot);

    void UpdateContent(std::shared_ptr<Markets::MarketModel> market);
    void UpdateSubtitle();
    void UpdateCurrencies();
    Routine CheckShopTime();
    void ShowSessionExpiredPopup();

    Ref<Label> timerTextRef;
    Ref<ScrollView> scrollRect;
    List<Ref<MarketShopItem>> marketShopItemList;
    Ref<GameObject> curr1HolderRef, curr2HolderRef;
    Ref<Label> curr1AmountRef, curr2AmountRef;
    Ref<Image> curr1ImageRef, curr2ImageRef;
    std::shared_ptr<Markets::MarketModel> marketModel;
};

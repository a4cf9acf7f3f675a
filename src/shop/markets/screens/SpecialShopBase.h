#pragma once

#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"
#include "shop/IShopBase.h"
#include "shop/markets/MarketItemHolder.h"

class CurrencyHolder;
class Label;
class MarketShopItem;
class ScrollView;

// A seasonal market. It stays empty until it is shown with a table of slots.
class SpecialShopBase : public Component, public IShopBase {
public:
    void ShowContent() override {}
    void ShowContent(std::string currencyName1, std::string currencyName2, MarketSlots slotTable);
    void HideContent() override { gameObject().SetActive(false); }
    void BuyItem(const MarketItem& item);

    FIELDS(currency1, currency2, scrollRect, marketShopItemList)

    std::string eventName;
    // What its subtitle counts down to. Whoever supplies the table sets it first.
    DateTime endDate;
    // The card that shows a video's reward when the server asks for that; -1 for none.
    int adSlotIndex = -1;

private:
    void ShowTable();

    Ref<CurrencyHolder> currency1, currency2;
    Ref<ScrollView> scrollRect;
    List<Ref<MarketShopItem>> marketShopItemList;
    MarketSlots rewards;
};

class HalloweenShop : public SpecialShopBase {};
class ChristmasShop : public SpecialShopBase {};
class ValentinesShop : public SpecialShopBase {};

// Shows how long the seasonal market on its object still runs.
class SpecialMarketSubtitleBehavior : public Component {
public:
    FIELDS(subtitleTextRef)

private:
    void OnEnable() override { StartRoutine(RefreshText()); }
    void OnDisable() override { StopTextRefresh(); }

    Routine RefreshText();
    void StopTextRefresh();

    Ref<Label> subtitleTextRef;
};

#pragma once

#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"
#include "shop/IShopBase.h"
#include "shop/markets/MarketItemHolder.h"

class CurrencyHolder;
class Label;
class MarketShopItem;

// A market whose offer is drawn on the device, one item to a slot. This one is drawn anew every day, or at once for
// premium currency.
class MarketShopOld : public Component, public IShopBase {
public:
    void ShowContent() override;
    void HideContent() override { gameObject().SetActive(false); }

    void BuyItem(const MarketItem& item);
    // Draws anew if the period is over.
    virtual void RefreshMarket();
    virtual void RefreshMarketOnDemand();
    virtual int GetRefreshTimeDays() const { return 1; }
    int FreeItemsToClaim() const;

    FIELDS(sugarloafs, toknes, newOfferIn, marketShopItemList)

    // The card that shows a video's reward when the server asks for that; -1 for none.
    int adSlotIndex = -1;

protected:
    virtual MarketSlots& marketDic() const;
    // The key of its refresh date.
    virtual std::string_view marketTime() const { return "refreshMarketAt"; }
    virtual std::string_view secondCurrency() const;

    // Returns whether it was due.
    bool ResetMarketIfDue();

private:
    void OnEnable() override;

    DateTime& RefreshDate() const;
    void ResetMarket();
    void ResetMarketItemsInternal();
    void ResetBroken() { DrawEmptySlots(marketDic()); }
    void UpdateCounters();
    Routine RefreshTimer();

    Ref<CurrencyHolder> sugarloafs;
    Ref<CurrencyHolder> toknes;
    Ref<Label> newOfferIn;
    List<Ref<MarketShopItem>> marketShopItemList;
    int refreshCost = 300;
};

// Sells for dog tags, and is drawn anew once a week.
class PityShop : public MarketShopOld {
public:
    void RefreshMarket() override { ResetMarketIfDue(); }
    void RefreshMarketOnDemand() override {}
    int GetRefreshTimeDays() const override { return 7; }

private:
    MarketSlots& marketDic() const override;
    std::string_view marketTime() const override { return "refreshPityMarketAt"; }
    std::string_view secondCurrency() const override;
};

// Sells for the tower's tokens, and is drawn anew once a fortnight.
class TobShop : public MarketShopOld {
public:
    void RefreshMarket() override { ResetMarketIfDue(); }
    void RefreshMarketOnDemand() override {}
    int GetRefreshTimeDays() const override { return 14; }

private:
    MarketSlots& marketDic() const override;
    std::string_view marketTime() const override { return "refreshPeaceMarketAt"; }
    std::string_view secondCurrency() const override { return "Item_030_PeaceToken"; }
};

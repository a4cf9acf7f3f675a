#pragma once

#include "core/singletons/LoomSingleton.h"

class Button;
class IGenericInterface;
class Image;
class MarketShopOld;
class SomethingToClaimBehavior;
class SpecialShopBase;
class Sprite;

// A tabbed panel over the markets that are drawn on the device, the seasonal ones, the packs, the deals and the cinema.
// No scene holds it: the shop that players see is MarketShopMenu.
class ShopMenuController : public LoomSingleton<ShopMenuController> {
public:
    static bool IsShopMenuAllowed();

    void ToggleContent();
    void HideContent();
    void HideContentTemporary();
    void OnBackPressed() { HideContent(); }

    // An unknown key hides every shop.
    void ShowTab(std::string_view tabKey);
    void ShowShopTabFromInterstititals(std::string_view tabKey);
    void ShowDeals() { ShowTab("DealsShop"); }
    void ShowMarket();
    void ShowSugarloafs() { ShowShopTabFromInterstititals("SugarloafShop"); }
    void ShowPityMarket() { ShowShopTabFromInterstititals("PityShop"); }
    void ShowCinema() { ShowShopTabFromInterstititals("Cinema"); }
    void ShowChristmasMarket() { ShowShopTabFromInterstititals("Christmas"); }
    void ShowValentinesMarket() { ShowShopTabFromInterstititals("Valentines"); }
    void ShowEasterMarket() { ShowShopTabFromInterstititals("Easter"); }
    void ShowParadeMarket() { ShowShopTabFromInterstititals("Parade"); }
    void ShowCakeMarket() { ShowShopTabFromInterstititals("Cake"); }
    void ShowBirdMarket();
    // The menu, which may be null, is shown again when the panel closes.
    void ShowTobMarket(IGenericInterface* previousMenu);
    void ShowHalloweenMarket(IGenericInterface* previousMenu);
    void OnTobPressed() { ShowTobMarket(nullptr); }
    void OnHalloweenPressed() { ShowHalloweenMarket(nullptr); }

    void RefreshSomethingToClaim();

    FIELDS(content, markets, marketShop, birdShop, tobTabRef, halloweenTabRef, freeMarketRef, shopButtonFreeRef,
           selectedSprite, deselectedSprite)

private:
    struct Tab {
        FIELDS(shop, button)

        // Carries an IShopBase.
        Ref<GameObject> shop;
        Ref<Image> button;
    };

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    Routine RefreshFreeClaim();

    Ref<GameObject> content;
    // By tab key.
    OrderedMap<std::string, Tab> markets;
    Ref<MarketShopOld> marketShop;
    Ref<SpecialShopBase> birdShop;
    Ref<Button> tobTabRef, halloweenTabRef;
    Ref<SomethingToClaimBehavior> freeMarketRef, shopButtonFreeRef;
    const Sprite* selectedSprite = nullptr;
    const Sprite* deselectedSprite = nullptr;
    bool shopMenuAvailable = false;
    IGenericInterface* _previousMenu = nullptr;
};

class SomethingToClaim_ShopMenu : public Component {};

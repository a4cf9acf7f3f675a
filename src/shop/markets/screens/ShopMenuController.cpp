/*
 * Opens and closes the tabbed shop panel, switches between its shops and keeps the badges for free
 * items up to date. After being enabled it waits for the shop to be ready, and until then
 * ToggleContent only reports that the action is unavailable. Opening takes over the back button
 * and the map controls, and HideContent gives both back. A menu that led to a tab is remembered
 * until the panel closes and is then shown again.
 */
#include "shop/markets/screens/ShopMenuController.h"

#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "home/BottomContentMenu.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/MapManager.h"
#include "missions/map/MapMenu.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "rewards/grant/RewardsManager.h"
#include "shop/markets/screens/MarketShopOld.h"
#include "shop/markets/screens/SpecialShopBase.h"
#include "shop/purchases/IAPManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "ui/menus/GenericInterfaceController.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/decor/Badges.h"

REGISTER_COMPONENT(ShopMenuController)
REGISTER_ACTIONS(ShopMenuController, ToggleContent, ShowDeals, ShowMarket, ShowSugarloafs, ShowPityMarket, ShowCinema,
                 ShowChristmasMarket, ShowValentinesMarket, ShowEasterMarket, ShowParadeMarket, ShowCakeMarket,
                 ShowBirdMarket)
REGISTER_COMPONENT(SomethingToClaim_ShopMenu)

bool ShopMenuController::IsShopMenuAllowed() {
    return IAPManager::IsShopReady();
}

void ShopMenuController::OnCreate() {
    LoomSingleton::OnCreate();
    content->SetActive(false);
    for (const auto& [key, tab] : markets) {
        // A seasonal shop takes its tab's key as its event name. The bird shop is left out and
        // keeps the name it has.
        const Ref<SpecialShopBase> seasonal = tab.shop->GetComponent<SpecialShopBase>();
        if (seasonal && seasonal != birdShop) seasonal->eventName = key;
    }
}

void ShopMenuController::OnEnable() {
    StartRoutine(RefreshFreeClaim());
    tobTabRef->AddListener(this, &ShopMenuController::OnTobPressed);
    halloweenTabRef->AddListener(this, &ShopMenuController::OnHalloweenPressed);
}

void ShopMenuController::OnDisable() {
    if (tobTabRef) tobTabRef->RemoveAllListeners();
    if (halloweenTabRef) halloweenTabRef->RemoveAllListeners();
}

Routine ShopMenuController::RefreshFreeClaim() {
    co_await EndOfFrame();
    co_await Until([] { return RewardsManager::exists() && IsShopMenuAllowed(); });
    RefreshSomethingToClaim();
    shopMenuAvailable = true;
}

void ShopMenuController::ToggleContent() {
    // Readiness is asked again at each press, because it can be lost after RefreshFreeClaim has
    // set the flag, for example when the current time is no longer valid.
    if (!shopMenuAvailable || !IsShopMenuAllowed()) {
        PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
        return;
    }
    // Decided at every press, so a tower unlocked since the last one brings up its tab.
    tobTabRef->gameObject().SetActive(TowersManager::instance()->GetTowerManager(GameMode::ToB)->IsUnlocked());
    if (content->activeSelf()) {
        HideContent();
    } else {
        EventListeners::instance()->RegisterBackButtonListener({this, &ShopMenuController::OnBackPressed});
        MapManager::instance()->DisableControls(false);
        content->SetActive(true);
        ShowDeals();
        AnalyticsManager::instance()->SendAdjustEvent("iap_store_view");
    }
    RefreshSomethingToClaim();
}

void ShopMenuController::HideContent() {
    HideContentTemporary();
    MapManager::instance()->EnableControls();
    BottomContentMenu::instance()->CloseMenu(MainMenuButton::Shop);
    // The field is emptied before the menu is shown, so closing the panel again later does not
    // bring the same menu back.
    if (IGenericInterface* previous = std::exchange(_previousMenu, nullptr)) previous->ShowContent();
}

// Leaves the map controls disabled and the remembered menu in place; HideContent deals with both.
void ShopMenuController::HideContentTemporary() {
    MapMenu::instance()->Refresh();
    content->SetActive(false);
    EventListeners::instance()->RemoveBackButtonListener({this, &ShopMenuController::OnBackPressed});
}

void ShopMenuController::ShowTab(std::string_view tabKey) {
    for (const auto& [key, tab] : markets) {
        IShopBase& shop = *tab.shop->FindComponent<IShopBase>();
        // For a SpecialShopBase the ShowContent without arguments does nothing. Such a shop
        // appears once it is given a table of slots, and here only its button changes.
        key == tabKey ? shop.ShowContent() : shop.HideContent();
        tab.button->SetSprite(key == tabKey ? selectedSprite : deselectedSprite);
    }
}

void ShopMenuController::ShowShopTabFromInterstititals(std::string_view tabKey) {
    RefreshSomethingToClaim();
    ShowTab(tabKey);
}

void ShopMenuController::ShowMarket() {
    // Set before the tab is shown, because ShowContent reads it while laying out the cards. Index
    // 1 is the second card.
    marketShop->adSlotIndex = 1;
    ShowTab("MarketShop");
}

void ShopMenuController::ShowBirdMarket() {
    birdShop->adSlotIndex = 0;
    ShowShopTabFromInterstititals("Bird");
}

void ShopMenuController::ShowTobMarket(IGenericInterface* previousMenu) {
    _previousMenu = previousMenu;
    ShowShopTabFromInterstititals("ToB");
}

void ShopMenuController::ShowHalloweenMarket(IGenericInterface* previousMenu) {
    _previousMenu = previousMenu;
    ShowShopTabFromInterstititals("Halloween");
}

void ShopMenuController::RefreshSomethingToClaim() {
    // A due redraw has to come before the count, or the badge would show the free items of the old
    // draw.
    marketShop->RefreshMarket();
    freeMarketRef->ShowSomethingToClaim(marketShop->FreeItemsToClaim());
    // Until this mission is finished the badge on the shop button is held at zero; afterwards this
    // method leaves it alone.
    if (!MissionManager::instance()->IsMissionFinished(MissionId::Burlington))
        shopButtonFreeRef->ShowSomethingToClaim(0);
}

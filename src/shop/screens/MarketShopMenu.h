#pragma once

#include "core/singletons/LoomSingleton.h"
#include "shop/screens/ClientShopTab.h"
#include "ui/popups/QueueInterface.h"

class BasePopup;
class MarketShopButton;
class OldClientShops;
class ServerShop;
class SomethingToClaimBehavior;
class Sprite;
enum class ContentKeysEnum;
namespace Markets {
class MarketModel;
}

// The shop: a column of tabs for the deals, the cinema, the packs and the server's markets, and the chosen one's page.
// It also keeps which tabs the player has seen, and the market day, at whose end all that is free begins again.
class MarketShopMenu : public LoomSingleton<MarketShopMenu>, public QueueInterface {
public:
    using Market = std::shared_ptr<Markets::MarketModel>;

    // Whether there are the server's time, chests and schedule and the store's products, without which nothing sells.
    static bool IsValid();
    static bool IsClientMarket(std::string_view id);

    // The way in for a prompt or a counter: opens the shop from the tab bar, unless it is open, and turns to the tab.
    void OpenOn(ClientShopTab tab);
    void ToggleContent() { IsContentActive() ? HideContent(true) : ShowContent(); }
    // Opens on the deals, or says that the shop is offline.
    void ShowContent();
    void HideContent(bool enableMapControls);
    void OnBackPressed() { HideContent(true); }
    bool IsContentActive() const { return safeAreaRef->activeSelf(); }

    // These do nothing while the shop is closed.
    void ShowClientShopTab(ClientShopTab tab);
    void ShowSpecificServerShopByType(std::string_view type);
    void ShowSpecificServerShopById(std::string_view id);
    static bool SpecificServerShopHasContent(std::string_view type);

    // Takes the next tab button, if one is left.
    void AddTab(std::string_view shopId, std::string_view name, const Sprite* logo, Callback open);
    void ResetButtonSelection(std::string_view shopId);
    // Gilds the tabs of the markets that still have something to give away.
    void CheckForFreeItems();
    void NotificationDiscovered(std::string_view id);
    void ShowNotificationBubbles();

    // Ends the market day if it is over, and notes which markets have come and gone.
    void UpdateShop();
    // In seconds; 1 once the day is over.
    float GetClientMarketRemainingTime() const;
    // Its button closes the shop.
    void ShowSessionExpiredPopup();

    FIELDS(safeAreaRef, marketShopButtonList, serverShop, oldClientShopsRef)

    Ref<ServerShop> serverShop;

private:
    void OnCreate() override;
    void OnEnable() override { HideContent(false); }
    void OnStart() override;

    // Those that get a tab, in the order of the tabs.
    List<Market> ListedMarkets() const;
    void UpdateServerShopData();
    void ClearServerShopData();
    Ref<MarketShopButton> GetFirstAvailableButton() const;
    void OnServerShopButtonPressed(const Market& market);
    void ShowMarket(const Market& market);

    void RequestShopUpdate(ContentKeysEnum contentKey);
    void RefreshClientMarket();
    static void ResetFreeCurrencyItems();
    static void ResetClientMarkets();
    void RefreshServerMarket();
    void LeaveExpiredSession();

    Ref<GameObject> safeAreaRef;
    List<Ref<MarketShopButton>> marketShopButtonList;
    Ref<OldClientShops> oldClientShopsRef;
    // By shop id.
    OrderedMap<std::string, Ref<SomethingToClaimBehavior>> notificationDictionary;
    bool sessionExpirePopupIsActive = false;
    Ref<BasePopup> sessionExpiredPopup;
};

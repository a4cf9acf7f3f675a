#pragma once

#include "engine/scene/Component.h"
#include "shop/screens/ClientShopTab.h"

class CinemaShop;
class IShopBase;
class NewDealsShop;
class ServerShop;
class SugarloafShop;

// The three pages of the shop that are not server markets.
class OldClientShops : public Component {
public:
    void ShowTab(ClientShopTab tab);
    void CloseAllTabs();
    // Gives each of them a tab button.
    void UpdateClientShopData();

    FIELDS(sugarloafShopRef, newDealsShopRef, cinemaShopRef)

    Ref<CinemaShop> cinemaShopRef;
    // The shop screen sets it.
    Ref<ServerShop> serverShopRef;

private:
    IShopBase& PageOf(ClientShopTab tab) const;
    void SetFirstAvailableButton(ClientShopTab tab, std::string_view textId, std::string_view spriteId);

    Ref<SugarloafShop> sugarloafShopRef;
    Ref<NewDealsShop> newDealsShopRef;
};

#pragma once

#include "ui/menus/AbsentScreen.h"

enum class ClientShopTab { SugarloafShop, DealsShop };

// Pending(shop)
class MarketShopMenu : public AbsentScreen<MarketShopMenu> {
public:
    void UpdateShop() {}
    void NotificationDiscovered(std::string_view id) {}
    float GetClientMarketRemainingTime() const { return 1; }
    void ShowClientShopTab(ClientShopTab tab) {}
};

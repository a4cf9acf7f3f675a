#pragma once

#include "ui/menus/AbsentScreen.h"

enum class ClientShopTab { SugarloafShop, DealsShop };

// Pending(shop)
class MarketShopMenu : public AbsentScreen<MarketShopMenu> {
public:
    void UpdateShop() {}
    float GetClientMarketRemainingTime() const { return 1; }
    void ShowClientShopTab(ClientShopTab tab) {}
};

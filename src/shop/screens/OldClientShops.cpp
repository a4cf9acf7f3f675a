#include "shop/screens/OldClientShops.h"

#include "core/locale/Locale.h"
#include "heroes/wallet/ItemIds.h"
#include "shop/deals/screens/NewDealsShop.h"
#include "shop/screens/CinemaShop.h"
#include "shop/screens/MarketShopMenu.h"
#include "shop/screens/ServerShop.h"
#include "shop/screens/SugarloafShop.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(OldClientShops)

void OldClientShops::ShowTab(ClientShopTab tab) {
    MarketShopMenu& menu = *MarketShopMenu::instance();
    menu.ResetButtonSelection(EnumName(tab));
    CloseAllTabs();
    PageOf(tab).ShowContent();
    menu.NotificationDiscovered(EnumName(tab));
    serverShopRef->HideContent();
}

void OldClientShops::CloseAllTabs() {
    for (const ClientShopTab tab : EnumValues<ClientShopTab>()) PageOf(tab).HideContent();
}

void OldClientShops::UpdateClientShopData() {
    SetFirstAvailableButton(ClientShopTab::DealsShop, "String_deals", "deals_shop_ic");
    SetFirstAvailableButton(ClientShopTab::CinemaShop, "String_cinema", "theater_shop_ic");
    SetFirstAvailableButton(ClientShopTab::SugarloafShop, ItemIds::kSugarloaf, "sugarloaf_market_shop_ic");
}

IShopBase& OldClientShops::PageOf(ClientShopTab tab) const {
    if (tab == ClientShopTab::SugarloafShop) return *sugarloafShopRef;
    if (tab == ClientShopTab::CinemaShop) return *cinemaShopRef;
    return *newDealsShopRef;
}

void OldClientShops::SetFirstAvailableButton(ClientShopTab tab, std::string_view textId, std::string_view spriteId) {
    MarketShopMenu::instance()->AddTab(EnumName(tab), Locale::GetString(textId),
                                       SpriteManager::instance()->GetGeneralItemSprite(spriteId),
                                       {this, [this, tab] { ShowTab(tab); }});
}

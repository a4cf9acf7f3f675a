/*
 * Clears the screen down to the map and then opens the deals or the summons there, or opens
 * neither when the battle is not left.
 */
#include "heroes/screens/page/PageLinks.h"

#include "guilds/GuildsRaidsManager.h"
#include "heroes/screens/page/HeroMenu.h"
#include "heroes/screens/picker/HeroPicker.h"
#include "home/BottomContentMenu.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/MapManager.h"
#include "rewards/summons/SummonMenu.h"
#include "shop/screens/MarketShopMenu.h"

namespace {

bool ReachBareMap() {
    // These also close the gear pages.
    HeroMenu::gameplayInstance()->HideContent();
    HeroMenu::mapInstance()->HideContent();
    // The hero pages are already hidden by now, even if this fails; the picker, towers, guild
    // screens and bottom menus are closed after it succeeds.
    if (!MapManager::instance()->LeaveBattle()) return false;
    if (HeroPicker* picker = HeroPicker::OnScreen()) picker->HideContent();
    TowersManager::instance()->HideAllTowers();
    GuildsRaidsManager::instance()->HideAllContentInterfaces();
    BottomContentMenu::instance()->CloseAll();
    return true;
}

}  // namespace

void PageLinks::OpenDeals() {
    if (ReachBareMap()) MarketShopMenu::instance()->OpenOn(ClientShopTab::DealsShop);
}

void PageLinks::OpenSummons() {
    if (ReachBareMap()) SummonMenu::instance()->ShowContent();
}

#include "battle/hud/GoldMenu.h"

#include "core/events/NotificationCenter.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "engine/text/Label.h"
#include "heroes/wallet/InventoryManager.h"
#include "rewards/grant/RewardsManager.h"

REGISTER_COMPONENT(GoldMenu)

void GoldMenu::OnStart() {
    CalculateCoinWorldPos();
    NotificationCenter::AddObserver({this, &GoldMenu::LevelStarted}, "LevelStarted");
    ShowGold();
}

void GoldMenu::OnUpdate() {
    if (InventoryManager::instance()->GetCurrentGold() != cachedGold) ShowGold();
}

void GoldMenu::CalculateCoinWorldPos() {
    RewardsManager::instance()->AimCoinsAt(transform());
}

void GoldMenu::ShowGold() {
    cachedGold = InventoryManager::instance()->GetCurrentGold();
    MetagameTMPExtensions::SetGVNumber(*GoldText, cachedGold);
}

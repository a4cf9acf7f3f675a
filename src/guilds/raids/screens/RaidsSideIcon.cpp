/*
 * Opens the raids menu from a side icon, and on creation gives the icon's effect, if it has one,
 * its configured visibility and colour.
 */
#include "guilds/raids/screens/RaidsSideIcon.h"

#include "guilds/GuildsRaidsManager.h"
#include "missions/map/plates/MapIconEffect.h"

REGISTER_COMPONENT(RaidsSideIcon)
REGISTER_ACTIONS(RaidsSideIcon, OpenRaids)

void RaidsSideIcon::OnCreate() {
    LoomSingleton::OnCreate();
    if (!effectObject) return;
    effectObject->gameObject().SetActive(playEffect);
    effectObject->SetColor(color);
}

void RaidsSideIcon::OpenRaids() {
    GuildsRaidsManager::instance()->OpenRaidsMenu();
}

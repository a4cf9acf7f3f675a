#pragma once

#include "core/singletons/LoomSingleton.h"

class EquipOnHero;
class EquipTrinketMenu;
class LodoutMenu;
class TrinketDetailsMenu;
class WeaponDetailsMenu;

// The gear menus exist twice, over the battle and over the map. This picks the right one.
class MenuController : public LoomSingleton<MenuController> {
public:
    Ref<WeaponDetailsMenu> GetWeaponDetailsMenu(bool inGame) const {
        return inGame ? inGameWeaponDetailsMenu : mapWeaponDetailsMenu;
    }
    Ref<TrinketDetailsMenu> GetTrinketDetailsMenu(bool inGame) const {
        return inGame ? inGameTrinketDetailsMenu : mapTrinketDetailsMenu;
    }
    Ref<LodoutMenu> GetEquipWeaponMenu(bool inGame) const {
        return inGame ? inGameEquipWeaponMenu : mapEquipWeaponMenu;
    }
    Ref<EquipTrinketMenu> GetEquipTrinketMenu(bool inGame) const {
        return inGame ? inGameEquipTrinketMenu : mapEquipTrinketMenu;
    }
    Ref<EquipOnHero> GetEquipOnHeroMenu(bool inGame) const {
        return inGame ? inGameEquipOnHeroMenu : mapEquipOnHeroMenu;
    }

    FIELDS(inGameWeaponDetailsMenu, inGameTrinketDetailsMenu, inGameEquipWeaponMenu, inGameEquipTrinketMenu,
           inGameEquipOnHeroMenu, mapWeaponDetailsMenu, mapTrinketDetailsMenu, mapEquipWeaponMenu, mapEquipTrinketMenu,
           mapEquipOnHeroMenu)

private:
    Ref<WeaponDetailsMenu> inGameWeaponDetailsMenu, mapWeaponDetailsMenu;
    Ref<TrinketDetailsMenu> inGameTrinketDetailsMenu, mapTrinketDetailsMenu;
    Ref<LodoutMenu> inGameEquipWeaponMenu, mapEquipWeaponMenu;
    Ref<EquipTrinketMenu> inGameEquipTrinketMenu, mapEquipTrinketMenu;
    Ref<EquipOnHero> inGameEquipOnHeroMenu, mapEquipOnHeroMenu;
};

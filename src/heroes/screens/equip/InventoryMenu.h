#pragma once

#include "core/singletons/LoomSingleton.h"

class WeaponData;

// A plain list of every owned weapon, and one of every wallet entry by its id. Spare weapons can be scrapped.
class InventoryMenu : public LoomSingleton<InventoryMenu> {
public:
    void ShowContent();
    void HideContent();
    void ScrapWeapon(WeaponData& wpData, GameObject& row);

    FIELDS(content, weaponRow, itemRow, weaponContent, itemContent, scrapPopup)

private:
    void OnCreate() override;
    void OnBackPressed();
    void ShowWeapons();
    void ShowWallet();

    Ref<GameObject> content;
    Ref<GameObject> weaponRow, itemRow;
    // Each is the child of a scroll view.
    Ref<GameObject> weaponContent, itemContent;
    Ref<GameObject> scrapPopup;
};

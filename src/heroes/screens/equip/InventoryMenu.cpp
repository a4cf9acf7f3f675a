#include "heroes/screens/equip/InventoryMenu.h"

#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/ScrollView.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/screens/collections/GearScreens.h"
#include "heroes/screens/equip/CellFiller.h"
#include "heroes/wallet/InventoryManager.h"
#include "missions/map/MapManager.h"
#include "ui/popups/EventListeners.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(InventoryMenu)
REGISTER_ACTIONS(InventoryMenu, ShowContent, HideContent)

void InventoryMenu::OnCreate() {
    LoomSingleton::OnCreate();
    if (instance().get() != this) Destroy(gameObject());
}

void InventoryMenu::ShowContent() {
    EventListeners::instance()->RegisterBackButtonListener({this, &InventoryMenu::OnBackPressed});
    MapManager::instance()->DisableControls(false);
    content->SetActive(true);
    scrapPopup->SetActive(false);
    ShowWeapons();
    ShowWallet();
}

void InventoryMenu::HideContent() {
    content->SetActive(false);
    MapManager::instance()->EnableControls();
    EventListeners::instance()->RemoveBackButtonListener({this, &InventoryMenu::OnBackPressed});
}

void InventoryMenu::OnBackPressed() {
    if (scrapPopup->activeSelf()) return scrapPopup->SetActive(false);
    HideContent();
}

void InventoryMenu::ShowWeapons() {
    CellFiller rows(*weaponContent, *weaponRow);
    for (const std::shared_ptr<WeaponData>& weapon : InventoryManager::weaponsData().Values()) {
        const Ref<GameObject> row = &rows.Next();
        row->Find("WeaponImage")
            ->GetComponent<Image>()
            ->SetSprite(SpriteManager::instance()->GetWeaponSprite(weapon->weaponId));
        row->Find("IsUsed")->SetActive(weapon->isUsed());
        const Ref<Button> scrap = row->Find("Scrap")->GetComponent<Button>();
        scrap->gameObject().SetActive(!weapon->isUsed());
        scrap->RemoveAllListeners();
        scrap->AddListener(this, [this, weapon, row] { ScrapWeapon(*weapon, *row); });
    }
    weaponContent->GetComponentInParent<ScrollView>()->SetVerticalPosition(1);
}

void InventoryMenu::ShowWallet() {
    CellFiller rows(*itemContent, *itemRow);
    const InventoryWrapper wallet = InventoryManager::generalInventory();
    for (const std::string& id : wallet.Keys()) {
        const GameObject& row = rows.Next();
        row.Find("Title")->GetComponent<Label>()->SetText(id);
        row.Find("Quantity")->GetComponent<Label>()->SetText(std::to_string(wallet.Item(id)));
    }
    itemContent->GetComponentInParent<ScrollView>()->SetVerticalPosition(1);
}

void InventoryMenu::ScrapWeapon(WeaponData& wpData, GameObject& row) {
    if (GearScreens::RefuseIfLocked(&wpData, "String_Scrap_Item_Locked")) return;
    std::string lines;
    for (const auto& [id, amount] : WeaponsManager::instance()->GetScrapValue(wpData))
        lines += fmt::format("{}x {}\n", amount, id);
    scrapPopup->FindDescendant("Reward")->GetComponent<Label>()->SetText(lines);
    WeaponsManager::instance()->ScrapWeapon(wpData);
    row.SetActive(false);
    scrapPopup->SetActive(true);
}

#include "heroes/screens/equip/LodoutMenu.h"

#include "battle/combat/weapons/Weapon.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/screens/cards/SimpleWeaponItem.h"
#include "heroes/screens/collections/DetailedGearItem.h"
#include "heroes/screens/collections/GearScreens.h"
#include "heroes/screens/collections/ItemFilter.h"
#include "heroes/screens/collections/WeaponDetailsMenu.h"
#include "heroes/screens/equip/CellFiller.h"
#include "tutorial/FTUEManager.h"
#include "ui/menus/MenuController.h"

REGISTER_COMPONENT(LodoutMenu)
REGISTER_ACTIONS(LodoutMenu, ChangeWeapon, UnequipWeapon, HideContent)

namespace {

bool FirstMissionIsAt(FTUE_Step step) {
    return FTUEManager::instance()->ftueProgess().ValueOr(FtueType::FtueMission) == step;
}

}  // namespace

void LodoutMenu::ShowContent(WeaponData& weapon, HeroData& hero, bool inBattle) {
    OpenFor(hero, inBattle);
    wpData = weapon.shared_from_this();
    newWeaponData = nullptr;
    weaponClass = weapon.weaponClass;
    MenuController::instance()->GetWeaponDetailsMenu(inGame)->SetCurrentHeroTab(inGame);

    currentWeapon->SetData(weapon.id == WeaponData::kPlaceholderId ? nullptr : &weapon);
    exchangeWeapon->SetEmpty();
    itemFilter->Setup();

    if (!weapon.weapon && weaponClass == "Special" && FirstMissionIsAt(FTUE_Step::equipWeapon))
        FTUEManager::instance()->ShowSpecialPopup();
    unequipWeaponButton->SetInteractable(FirstMissionIsAt(FTUE_Step::endFTUE));
}

void LodoutMenu::ShowEmptySlot(const std::string& slotClass, HeroData& hero, bool inBattle) {
    const auto placeholder = std::make_shared<WeaponData>();
    placeholder->id = WeaponData::kPlaceholderId;
    placeholder->weaponClass = slotClass;
    ShowContent(*placeholder, hero, inBattle);
}

void LodoutMenu::ShowWeapons(const List<std::shared_ptr<WeaponData>>& weaponDataList) {
    CellFiller cells(*weaponListContent, *cell);
    for (const std::shared_ptr<WeaponData>& weapon : weaponDataList) {
        if (weapon->heroId() == heroData->id() || weapon->weaponClass != weaponClass) continue;
        FillCard(*cells.Next().GetComponent<SimpleWeaponItem>(), *weapon);
    }
    FinishGrid(cells.count());
    cells.Pad<SimpleWeaponItem>(gridLayout->columns());
}

void LodoutMenu::FillCard(SimpleWeaponItem& card, WeaponData& weapon) const {
    const bool blocked = !CanCarry(*heroData, weapon);
    const List<std::string> types = weapon.weapon->GetEligibleHeroTypes();
    const std::string reason = blocked && !types.empty() ? types[0] : "";
    card.SetData(weapon, inGame, heroData->favWeapons().Contains(weapon.weaponType), blocked, reason,
                 weapon.GetBestWithHeroId() == heroData->id());
}

void LodoutMenu::SelectData(WeaponData& newData) {
    newWeaponData = newData.shared_from_this();
    exchangeWeapon->SetData(&newData);
    exchangeWeapon->ComparewWith(wpData.get());
    currentWeapon->ComparewWith(&newData);
    changeWeaponButton->SetInteractable(true);
    FTUEManager::instance()->WeaponSelected();
}

void LodoutMenu::ChangeWeapon() {
    if (!newWeaponData || GearScreens::RefuseIfLocked(newWeaponData.get(), "String_Equip_Item_Locked")) return;
    const bool wasEmpty = wpData->id == WeaponData::kPlaceholderId;
    RecordChange(weaponClass, wasEmpty ? GVNumber() : wpData->GetDamage_OnlyWeapon(),
                 newWeaponData->GetDamage_OnlyWeapon());
    WeaponsManager::instance()->EquipWeapon(*heroData, newWeaponData.get());
    CloseMenu();
    FTUEManager::instance()->WeaponChanged();
}

void LodoutMenu::UnequipWeapon() {
    const WeaponType slot = WeaponSlotOf(weaponClass);
    const WeaponData* held = heroData->GetEquippedWeapon(slot);
    if (GearScreens::RefuseIfLocked(held, "String_Unequip_Item_Locked")) return;
    if (held) {
        RecordChange(weaponClass, GearScreens::HeroDamageIn(slot, *heroData), {});
        WeaponsManager::instance()->UnequipWeapon(*heroData, slot);
    }
    CloseMenu();
    FTUEManager::instance()->WeaponChanged();
}

void LodoutMenu::CloseMenu() {
    ReturnToHero(*MenuController::instance()->GetWeaponDetailsMenu(inGame), true);
}

void LodoutMenu::OnBackPressed() {
    if (!FirstMissionIsAt(FTUE_Step::equipWeapon)) HideContent();
}

/*
 * Opens and closes a gear screen, keeping its back button listener in step with its visibility,
 * and tells whether a hero may carry a weapon.
 */
#include "heroes/screens/equip/EquipScreen.h"

#include "battle/combat/weapons/Weapon.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/roster/HeroData.h"
#include "ui/popups/EventListeners.h"

void EquipScreen::Open(bool inBattle) {
    // Takes off the listener of an earlier opening, so that opening the screen again does not
    // leave two.
    HideContent();
    inGame = inBattle;
    EventListeners::instance()->RegisterBackButtonListener({this, &EquipScreen::OnBackPressed});
    content->SetActive(true);
}

void EquipScreen::HideContent() {
    content->SetActive(false);
    EventListeners::instance()->RemoveBackButtonListener({this, &EquipScreen::OnBackPressed});
}

bool EquipScreen::CanCarry(const HeroData& hero, const WeaponData& weapon) {
    const OrderedSet<std::string>& tags = weapon.weapon->tags;
    return tags.Contains("Any") || tags.Contains(EnumName(hero.heroClass())) || tags.Contains(hero.id());
}

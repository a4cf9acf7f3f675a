/*
 * Shows a single trinket and carries out its upgrade, evolution, scrapping and changes of wearer.
 * The methods share the trinket pointer, which ShowContent and TurnTo set and Scrap gives up.
 * Upgrading, evolving and scrapping follow one pattern: change the trinket through its own methods
 * or TrinketsManager, bring the menu up to date or close it, then post a named notification for
 * the rest of the game.
 */
#include "heroes/screens/collections/TrinketDetailsMenu.h"

#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/locale/Locale.h"
#include "engine/text/Utf8.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/screens/collections/EvolveScreen.h"
#include "heroes/screens/collections/TrinketsMenu.h"
#include "heroes/screens/equip/EquipOnHero.h"
#include "heroes/screens/equip/EquipTrinketMenu.h"
#include "heroes/screens/page/HeroMenu.h"
#include "ui/menus/MenuController.h"

REGISTER_COMPONENT(TrinketDetailsMenu)
REGISTER_ACTIONS(TrinketDetailsMenu, UpgradeTrinket, EvolveTrinket, ShowEquipMenu, LockTrinket, ChangeTrinket)

void TrinketDetailsMenu::OnEnable() {
    GlobalCallbacks::OnTrinketEquipped.RegisterOnce(this, &TrinketDetailsMenu::TrinketEquipped);
}

void TrinketDetailsMenu::OnDisable() {
    GlobalCallbacks::OnTrinketEquipped.Unregister(this, &TrinketDetailsMenu::TrinketEquipped);
}

void TrinketDetailsMenu::TrinketEquipped(TrinketInstance*) {
    // The callback can also arrive while the menu is closed, when there is nothing to redraw.
    if (IsContentActive()) Refresh();
}

void TrinketDetailsMenu::ShowContent(TrinketInstance& data, bool inBattle, bool fromHeroMenu,
                                     bool showNavigationArrows) {
    // Shares ownership, so the trinket lives on while the menu shows it. It must already be held
    // by a shared_ptr, or shared_from_this throws. Set before Open, so the menu opens on the new
    // trinket.
    trinket = data.shared_from_this();
    Open(inBattle, fromHeroMenu, showNavigationArrows);
}

void TrinketDetailsMenu::OnClosed() {
    // The collection is brought up to date only if it is open, as the trinket may have changed
    // while its details were shown.
    if (TrinketsMenu::instance()->IsContentActive()) TrinketsMenu::instance()->UpdateItems();
    GlobalCallbacks::OnTrinketDetailsMenuClose.NotifyAction();
}

// Null before the first ShowContent and after Scrap.
GearItem* TrinketDetailsMenu::item() const {
    return trinket.get();
}

ItemCounts TrinketDetailsMenu::GetRefund() const {
    return TrinketsManager::GetScrapValue(*trinket);
}

bool TrinketDetailsMenu::IsBetterAvailable() const {
    return TrinketsManager::IsBetterTrinketAvailable(*trinket);
}

GVNumber TrinketDetailsMenu::HealthGain() const {
    const GVNumber base(trinket->baseValue());
    return base * trinket->GetNextUpgradeMultiplier() - base * trinket->GetUpgradeMultiplier();
}

void TrinketDetailsMenu::DrawDetails() {
    const TrinketType type = trinket->GetTrinketType();
    // Types 2 and 3 have texts of their own; any other type reads as protection.
    const char* typeKey = type == TrinketType::TrinketType_2   ? "String_combat"
                          : type == TrinketType::TrinketType_3 ? "String_special"
                                                               : "String_protection";
    Write(*rarityDetail, "Txt", Utf8::ToUpper(Locale::GetString(trinket->trinketRarity())));
    Write(*typeDetail, "Txt", Utf8::ToUpper(Locale::GetString(typeKey)));
    DrawStrength(trinket->GetTrinketHealth(),
                 fmt::format("<color=#35FD9E>+{}x</color>", HealthGain().ToStringDecimal()));
}

// The trinkets that can be stepped through. Opened from the collection, they are the ones its
// filter lists at the moment; in a game or from the hero's page, they are those the owner wears,
// in slot order with empty slots skipped. Without an owner the list is empty.
List<GearItem*> TrinketDetailsMenu::Siblings() const {
    List<GearItem*> trinkets;
    if (!inGame && !showFromHeroMenu) {
        for (const auto& listed : TrinketsMenu::instance()->currentTrinketData()) trinkets.push_back(listed.get());
    } else if (const HeroData* owner = FindOwner()) {
        for (const TrinketType slot : kTrinketSlots) {
            if (TrinketInstance* held = owner->GetEquippedTrinketOnSlot(slot)) trinkets.push_back(held);
        }
    }
    return trinkets;
}

void TrinketDetailsMenu::TurnTo(GearItem& piece) {
    // The cast relies on the piece being a trinket, which holds for everything Siblings returns.
    trinket = static_cast<TrinketInstance&>(piece).shared_from_this();
}

void TrinketDetailsMenu::UpgradeTrinket() {
    // Tested first, so that a refused upgrade is neither recorded nor announced.
    if (!TrinketsManager::CanUpgradeTrinket(trinket.get())) return;
    // Recorded before Upgrade, because HealthGain measures from the current level; afterwards it
    // would give the step after this one.
    RecordChange(trinket->trinketType(), HealthGain(), true);
    trinket->Upgrade();
    ShowNewLevel();
    NotificationCenter::PostNotification("TrinketUpgrade");
}

void TrinketDetailsMenu::EvolveTrinket() {
    if (!TrinketsManager::CanEvolveeTrinket(trinket.get())) return;
    // Opened before Evolve, so that look() describes the trinket as it stands before the change.
    evolveScreen->ShowContent(look());
    trinket->Evolve();
    RecordChange(trinket->trinketType(), HealthGain(), true);
    Refresh();
    NotificationCenter::PostNotification("TrinketEvolve");
}

void TrinketDetailsMenu::Scrap() {
    // Empties the member first, so item() no longer returns the trinket while it is being
    // scrapped. The local pointer keeps it alive until the method ends.
    const std::shared_ptr<TrinketInstance> scrapped = std::exchange(trinket, nullptr);
    TrinketsManager::ScrapTrinket(*scrapped);
    HideContent();
    NotificationCenter::PostNotification("TrinketScrapped");
}

void TrinketDetailsMenu::ShowEquipMenu() {
    // Comes before both branches, so a locked trinket is refused even when nobody wears it.
    if (RefuseIfLocked("String_Unequip_Item_Locked")) return;
    if (trinket->isUsed()) {
        // Read before the trinket comes off. The amount is its whole health, not the gain of one
        // level, and the flag is false where upgrades pass true.
        RecordChange(trinket->trinketType(), trinket->GetTrinketHealth(), false);
        TrinketsManager::UnequipTrinket(*trinket);
        HideContent();
        return Refresh();
    }
    MenuController::instance()->GetEquipOnHeroMenu(inGame)->ShowContent(*trinket, inGame);
}

// Needs heroData to be set, since the hero is passed on by reference.
void TrinketDetailsMenu::ChangeTrinket() {
    if (RefuseIfLocked("String_Swap_Item_Locked")) return;
    MenuController::instance()->GetEquipTrinketMenu(inGame)->ShowContent(trinket.get(), trinket->GetTrinketType(),
                                                                         *heroData, inGame);
}

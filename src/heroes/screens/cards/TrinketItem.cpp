/*
 * Draws a trinket on its large card and keeps the holder display current while the card is
 * enabled. SetData fills the card; after that, the equip and unequip events share one handler,
 * which refreshes the holder alone. The details tap and the effect tooltips read the trinket back
 * through data().
 */
#include "heroes/screens/cards/TrinketItem.h"

#include "core/events/GlobalCallbacks.h"
#include "engine/ui/Image.h"
#include "heroes/gear/TrinketInstance.h"
#include "heroes/screens/cards/WeaponPicture.h"
#include "heroes/screens/collections/TrinketDetailsMenu.h"
#include "ui/menus/MenuController.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/tooltips/TooltipManager.h"

REGISTER_COMPONENT(TrinketItem)

void TrinketItem::OnEnable() {
    GlobalCallbacks::OnTrinketEquipped.Register(this, &TrinketItem::TrinketEquipped);
    GlobalCallbacks::OnTrinketUnequip.Register(this, &TrinketItem::TrinketEquipped);
}

void TrinketItem::OnDisable() {
    GlobalCallbacks::OnTrinketEquipped.Unregister(this, &TrinketItem::TrinketEquipped);
    GlobalCallbacks::OnTrinketUnequip.Unregister(this, &TrinketItem::TrinketEquipped);
}

// The cast has no run-time check; it holds because SetData fills this card with trinkets.
TrinketInstance* TrinketItem::data() const {
    return static_cast<TrinketInstance*>(item.get());
}

void TrinketItem::SetData(TrinketInstance* trinket, bool disableButton, bool trinketIsLocked,
                          bool trinketIsBestWithHero, bool showNavigationArrows, bool inGame, bool showFromHeroMenu) {
    if (!trinket) return SetEmpty();
    Fill(*trinket);
    picture->SetSprite(SpriteManager::instance()->GetTrinketSprite(trinket->trinketId));
    SetLockedGearLook(*picture, trinketIsLocked);
    ShowCaption(trinket->trinketId, trinketIsLocked, trinketIsBestWithHero);
    if (!trinketIsLocked) {
        // The float makes this a true fraction: level 3 of 10 fills 0.3, where dividing integers
        // would give 0.
        const float levels = trinket->currentRow().noLevels;
        ShowProgress(trinket->level / levels, trinket->CanUpgrade(), trinket->CanEvolve());
    }
    if (disableButton) return;
    SetTapAction({this, [=, this] {
                      // The flags are copied into the action, but the trinket is looked up only
                      // when the tap comes.
                      MenuController::instance()->GetTrinketDetailsMenu(inGame)->ShowContent(
                          *data(), inGame, showFromHeroMenu, showNavigationArrows);
                  }});
}

void TrinketItem::OnEffectTap(int effectIndex) {
    if (!data() || effectIndex >= data()->abilities().count()) return;
    // Effect 1 anchors its tooltip to the second icon, and any other index to the first.
    const Image& icon = *effectImages[effectIndex == 1 ? 1 : 0];
    TooltipManager::gameplayInstance()->ShowTooltip(data()->GetAbilityDescription(effectIndex, item->CanEvolve()),
                                                    data()->GetAbilityTitle(effectIndex), icon.transform().position());
}

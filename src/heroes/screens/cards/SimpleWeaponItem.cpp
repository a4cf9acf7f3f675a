/*
 * Fills a weapon's card for the loadout list and decides whether it can be picked. SetData runs
 * the common Fill, places the marks, and then either shows why the weapon is blocked or sets the
 * tap action.
 */
#include "heroes/screens/cards/SimpleWeaponItem.h"

#include "core/locale/Locale.h"
#include "engine/scene/RectTransform.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/screens/cards/WeaponPicture.h"
#include "heroes/screens/collections/GearScreens.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(SimpleWeaponItem)

std::string SimpleWeaponItem::GetLockStringByBlockReason(std::string_view blockReason) {
    return blockReason == "Tank" ? Locale::GetString("String_Tanks_Only") : "N/A";
}

void SimpleWeaponItem::SetData(WeaponData& data, bool inGame, bool favWeapon, bool blocked,
                               std::string_view blockReason, bool weaponIsBestWithHero) {
    Fill(data);
    picture->Show(data);
    // A favourite of this type shows only the favourite mark, without the class picture.
    const bool forTanks = !favWeapon && data.weaponType == "Heavy Melee";
    GearScreens::ShowSpriteOrHide(*HeroClassImgRef,
                                  forTanks ? SpriteManager::instance()->GetGeneralItemSprite("class_Tank") : nullptr);
    FavWeaponGameObjRef->gameObject().SetActive(favWeapon);

    // Kept on the first fill only. Later the mark may already have been moved, and its own place
    // would be lost.
    if (!hasBestWithIconPosition) hasBestWithIconPosition = hasBestWithObject->anchoredPosition();
    hasBestWithObject->gameObject().SetActive(weaponIsBestWithHero);
    hasBestWithObject->SetAnchoredPosition(favWeapon ? *hasBestWithIconPosition
                                                     : FavWeaponGameObjRef->anchoredPosition());

    // Set on every fill, as the card may have shown a blocked weapon before.
    detailsButton->SetInteractable(!blocked);
    blockImageRef->SetActive(blocked);
    // Leaves before PickOnTap, so a blocked card stays without the action that Fill removed.
    if (blocked) return blockReasonTextRef->SetText(GetLockStringByBlockReason(blockReason));
    PickOnTap(data, inGame);
}

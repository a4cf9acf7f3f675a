/*
 * Fills the parts that weapon and trinket cards have in common. Both Fill methods go through
 * FillCommon, which stores the item, resets what an earlier item left behind and removes the tap
 * action, and then they show their own effect icons. A derived card must therefore call Fill first
 * and set its tap action or call HideProgress afterwards. The card shares ownership of its item
 * until the next fill or SetEmpty.
 */
#include "heroes/screens/cards/GearCard.h"

#include "battle/combat/weapons/Weapon.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "heroes/gear/TrinketInstance.h"
#include "heroes/gear/WeaponData.h"
#include "heroes/screens/collections/GearScreens.h"
#include "heroes/screens/equip/EquipTrinketMenu.h"
#include "heroes/screens/equip/LodoutMenu.h"
#include "ui/menus/MenuController.h"
#include "ui/sprites/SpriteManager.h"

// Lets go of the item and hides the content, and also drops the tap action, which may hold the
// item too.
void GearCard::SetEmpty() {
    item = nullptr;
    content->SetActive(false);
    ClearTapAction();
}

void GearCard::Fill(WeaponData& weapon) {
    FillCommon(weapon.shared_from_this(), weapon.weaponRarity);
    const List<WeaponEffect>& effects = weapon.weapon->GetWeaponEffects();
    // The shorter list sets the limit, so effects without an icon place are left out.
    for (int slot = 0; slot < std::min(effectImages.count(), effects.count()); ++slot) {
        // FillCommon has already hidden this icon. Later effects do not move up: if only the
        // second effect is set, the second icon shows and the first place stays empty.
        if (effects[slot].type == WeaponEffectType::None) continue;
        GearScreens::ShowSpriteOrHide(*effectImages[slot],
                                      SpriteManager::instance()->GetWeaponEffectSprite(effects[slot].type));
    }
}

void GearCard::Fill(TrinketInstance& trinket) {
    FillCommon(trinket.shared_from_this(), trinket.trinketRarity());
    const List<TrinketAbility>& abilities = trinket.abilities();
    for (int slot = 0; slot < std::min(effectImages.count(), abilities.count()); ++slot) {
        const Sprite* icon = SpriteManager::instance()->GetTrinketEffectSprite(abilities[slot].iconName);
        GearScreens::ShowSpriteOrHide(*effectImages[slot], icon);
    }
}

void GearCard::FillCommon(std::shared_ptr<GearItem> shown, std::string_view rarity) {
    item = std::move(shown);
    content->SetActive(true);
    ClearTapAction();
    // The styles are told apart by the name of their button sprite, which has to equal the rarity
    // exactly. Without a match the background is left as it is.
    const int style =
        colorData.FindIndex([&](const GeneralItemData& each) { return each.buttonSprite->name() == rarity; });
    if (style >= 0) background->SetSprite(colorData[style].backgroundSprite);
    power->SetText(std::to_string(item->power.Get()));
    // HideProgress switches this parent off, so a reused card has to switch it on again.
    power->gameObject().parent()->SetActive(true);
    // The Fill methods only visit slots that have an effect, so all icons start hidden.
    for (const Ref<Image>& icon : effectImages) icon->gameObject().SetActive(false);
    ShowStars(item->stars, GearItem::GetStarCap(rarity));
    ShowHolder();
}

// The two rows are independent: 3 stars with a cap of 5 switch on the first 3 filled and the first
// 5 empty ones. Zeros switch off both rows.
void GearCard::ShowStars(int filled, int cap) {
    for (int slot = 0; slot < stars.count(); ++slot) stars[slot]->SetActive(slot < filled);
    for (int slot = 0; slot < emptyStars.count(); ++slot) emptyStars[slot]->SetActive(slot < cap);
}

void GearCard::ShowHolder() {
    // This can be called apart from a fill, so the card may be empty, and the template may lack
    // the picture.
    if (!item || !heroImage) return;
    const SpriteManager& sprites = *SpriteManager::instance();
    GearScreens::ShowSpriteOrHide(*heroImage, item->isUsed() ? sprites.GetHeroItemSprite(item->heroId()) : nullptr);
}

// Takes back part of what FillCommon showed, so it has to run after it. The item itself stays set.
void GearCard::HideProgress() {
    power->gameObject().parent()->SetActive(false);
    heroImage->gameObject().SetActive(false);
    for (const Ref<Image>& icon : effectImages) icon->gameObject().SetActive(false);
    ShowStars(0, 0);
}

void GearCard::SetTapAction(Callback action) {
    // Listeners add up, so without this a reused card would also run the action of its earlier
    // item.
    detailsButton->RemoveAllListeners();
    detailsButton->AddListener(std::move(action));
    detailsButton->SetEnabled(true);
}

// A card that is only there to be looked at neither sinks nor clicks.
void GearCard::ClearTapAction() {
    detailsButton->RemoveAllListeners();
    detailsButton->SetEnabled(false);
}

void GearCard::PickOnTap(WeaponData& weapon, bool inGame) {
    // The action holds its own share of the weapon, which keeps it alive until the listener is
    // removed. The menu is looked up at the moment of the tap, not when the card is filled.
    SetTapAction({this, [picked = weapon.shared_from_this(), inGame] {
                      MenuController::instance()->GetEquipWeaponMenu(inGame)->SelectData(*picked);
                  }});
}

void GearCard::PickOnTap(TrinketInstance& trinket, bool inGame) {
    SetTapAction({this, [picked = trinket.shared_from_this(), inGame] {
                      MenuController::instance()->GetEquipTrinketMenu(inGame)->SelectData(*picked);
                  }});
}

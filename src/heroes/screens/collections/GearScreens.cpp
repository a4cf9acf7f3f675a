/*
 * Small stateless helpers for gear screens: a lock check that also tells the player, a choice of
 * hero damage by weapon slot, and image fillers that hide an image left without a sprite.
 */
#include "heroes/screens/collections/GearScreens.h"

#include "core/locale/Locale.h"
#include "engine/ui/Image.h"
#include "heroes/gear/GearItem.h"
#include "heroes/roster/HeroData.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sprites/SpriteManager.h"

bool GearScreens::RefuseIfLocked(const GearItem* item, std::string_view textKey) {
    if (!item || !item->isLocked) return false;
    PopupReferences::instance()->ShowInfoPopup(Locale::GetString("String_Item_Locked"), Locale::GetString(textKey));
    return true;
}

// A slot that is neither melee nor ranged gets the special damage.
GVNumber GearScreens::HeroDamageIn(WeaponType slot, const HeroData& hero) {
    if (slot == WeaponType::eMelee) return hero.GetMeleeDamage();
    return slot == WeaponType::eRanged ? hero.GetRangedDamage() : hero.GetSpecialDamage();
}

void GearScreens::ShowSpriteOrHide(Image& image, const Sprite* sprite) {
    image.SetSprite(sprite);
    image.gameObject().SetActive(sprite != nullptr);
}

// Walks the icons, not the classes. With three icons and one class, slot 0 gets that class and
// slots 1 and 2 are hidden; classes beyond the last icon are not shown.
void GearScreens::ShowHeroClasses(const List<Ref<Image>>& icons, const List<std::string>& classes) {
    const SpriteManager& sprites = *SpriteManager::instance();
    for (int slot = 0; slot < icons.count(); ++slot) {
        const Sprite* icon = slot < classes.count() ? sprites.GetGeneralItemSprite("class_" + classes[slot]) : nullptr;
        ShowSpriteOrHide(*icons[slot], icon);
    }
}

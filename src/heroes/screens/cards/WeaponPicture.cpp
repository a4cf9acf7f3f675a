/*
 * Shows one of three layouts for a weapon, chosen by its type string, and dims the picture of
 * locked gear.
 */
#include "heroes/screens/cards/WeaponPicture.h"

#include "engine/ui/Image.h"
#include "heroes/gear/WeaponData.h"
#include "ui/sprites/SpriteManager.h"

REGISTER_COMPONENT(WeaponPicture)

void SetLockedGearLook(Image& picture, bool locked) {
    constexpr Color kLockedColor = Color::FromRgb(0x646464);
    // Both settings are written on every call, so an image reused for an unlocked piece returns to
    // white and full colour.
    picture.SetColor(locked ? kLockedColor : Colors::kWhite);
    picture.SetGreyscale(locked);
}

void WeaponPicture::Show(const WeaponData& weapon, bool locked) {
    const bool dual = weapon.weaponType == "Dual Handgun";
    const bool bow = weapon.weaponType == "Bow";
    weaponImage->gameObject().SetActive(!dual && !bow);
    bowImage->gameObject().SetActive(bow);
    // The pair is switched through its parent object, not image by image.
    dualImage1->gameObject().parent()->SetActive(dual);
    const Sprite* sprite = SpriteManager::instance()->GetWeaponSprite(weapon.weaponId);
    for (const Ref<Image>& image : {weaponImage, bowImage, dualImage1, dualImage2}) {
        image->SetSprite(sprite);
        SetLockedGearLook(*image, locked);
    }
}

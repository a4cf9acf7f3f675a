#pragma once

#include "engine/scene/Component.h"

class Image;
class WeaponData;

// A weapon as a card draws it: alone, as a bow, or as a pair of handguns.
class WeaponPicture : public Component {
public:
    void Show(const WeaponData& weapon, bool locked = false);

    FIELDS(weaponImage, bowImage, dualImage1, dualImage2)

private:
    Ref<Image> weaponImage;
    Ref<Image> bowImage;
    Ref<Image> dualImage1;
    Ref<Image> dualImage2;
};

// Gear that the player does not own is drawn dark and grey.
void SetLockedGearLook(Image& picture, bool locked);

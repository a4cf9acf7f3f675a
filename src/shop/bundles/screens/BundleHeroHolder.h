#pragma once

#include "engine/scene/Component.h"

class CanvasSkeleton;
class HeroSpineData;
class Weapon;

// A hero's puppet on an offer, cheering or holding a weapon that comes with it.
class BundleHeroHolder : public Component {
public:
    // Returns false, and changes nothing, for a hero who is unknown or has no preview.
    bool UpdateHeroData(std::string_view heroId);
    // An unknown weapon leaves his hands empty.
    void UpdateWeaponData(std::string_view weaponId);

    FIELDS(spineData, spine, weaponHolder)

private:
    void SetupGripSlots(Weapon& weapon);
    void SetIdleAnimation(const Weapon& weapon);

    Ref<HeroSpineData> spineData;
    Ref<CanvasSkeleton> spine;
    // Inactive: the weapon only lends its pictures.
    Ref<GameObject> weaponHolder;
    Ref<Weapon> currentWeapon;
    std::string currentHeroId;
};

#pragma once

#include "engine/scene/Component.h"
#include "engine/skeleton/AnimatedSkeleton.h"

class CanvasSkeleton;
class HeroData;
class HeroOffsets;
class HeroSpineData;
class Image;
class RangedWeapon;

// A hero's puppet on a screen, holding his ranged weapon. It is grey while he is not owned.
class HeroPreview : public Component {
public:
    void SetCustomHero(const HeroData& hero);
    // Does nothing until the last shot is over.
    void ShootHero();
    // He puts the weapon away, celebrates and takes it out again.
    void PlayEvolve();

    FIELDS(skel, heroData, weaponHolder, muzzleFlashList)

private:
    void EquipWeapon();
    void UpdateWeaponOffset(const HeroOffsets& hands);
    void SetIdleAnimation();
    void PlayHeroAnimation(std::string_view name, Callback then);
    std::string GripName() const;
    std::string GetHolsterAnimation() const;
    void Celebrate();
    Routine DrawWeapon();
    void PlayMuzzleFlash(TrackRef, const AnimationEvent& event);
    void PlayMuzzle(int idx);

    Ref<CanvasSkeleton> skel;
    Ref<HeroSpineData> heroData;
    // Inactive: the weapon only lends its pictures.
    Ref<GameObject> weaponHolder;
    // One for each gun of a pair.
    List<Ref<Image>> muzzleFlashList;
    Ref<RangedWeapon> currentWeapon;
    List<SlotRef> gripSlots, gripSlotsMelee;
    SlotRef arrowSlot;
    bool canPlayShootAnim = false;
};

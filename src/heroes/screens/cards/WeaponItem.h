#pragma once

#include "heroes/screens/cards/GearItemCard.h"

class WeaponPicture;

// A weapon's large card (Collections/WeaponCard). A tap opens its details.
class WeaponItem : public GearItemCard {
public:
    // Null gives an empty card.
    void SetData(WeaponData* weapon, bool desableButton, bool weaponIsLocked, bool weaponIsBestWithHero,
                 bool showNavigationArrows, bool inGame, bool showFromHeroMenu);
    // Null on an empty card.
    WeaponData* data() const;
    void OnEffectTap(int effectIndex) override;

    DERIVED_FIELDS(GearItemCard, picture, heroClassImages)

private:
    void OnEnable() override;
    void OnDisable() override;

    void WeaponDataEquipped(WeaponData*) { ShowHolder(); }

    Ref<WeaponPicture> picture;
    List<Ref<Image>> heroClassImages;
};

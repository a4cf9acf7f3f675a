#pragma once

#include "shop/bundles/screens/BundleButton.h"

class Reward;
class Sprite;

ENUM(BundleButtonType, SingleHero, SingleTrinket, SingleWeapon, WeaponTrinket, GeneralReward);

// A bundle's button on the map, with a picture of its main reward unless the server has an icon for it.
class NewBundleButton : public BundleButtonBase {
public:
    // The rewards of the first two slots; either may be null.
    static BundleButtonType DetermineBundleType(const Reward* first, const Reward* second);

    DERIVED_FIELDS(BundleButtonBase, bgImageRef, btnBackgroundList, heroPortraitImageRef, weaponRewardRef,
                   weaponImageRef, trinketImageRef, rewardImageRef)

private:
    void RefreshBundleGraphics() override;
    const Reward* GetRewardBySlot(int slot) const;

    Ref<Image> bgImageRef;
    // By type.
    List<const Sprite*> btnBackgroundList;
    Ref<GameObject> weaponRewardRef;
    Ref<Image> heroPortraitImageRef, weaponImageRef, trinketImageRef, rewardImageRef;
};

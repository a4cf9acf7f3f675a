#pragma once

#include "engine/scene/Component.h"

class GearItem;
class Image;
class Sprite;
class TrinketInstance;
class WeaponData;

// What the screens say about a weapon or a trinket, in terms that fit both.
struct GearLook {
    // A weapon's effect or a trinket's ability. Without an icon it is not shown.
    struct Perk {
        const Sprite* icon = nullptr;
        std::string title;
        std::string description;
        std::string tooltip;
        // The amount that grows, now and with one more star; empty when none does.
        std::string before, after;
    };

    explicit GearLook(const WeaponData& weapon);
    explicit GearLook(const TrinketInstance& trinket);

    const GearItem& item;
    std::string name;
    std::string rarity;
    // Empty for a trinket.
    std::string weaponType;
    const Sprite* picture = nullptr;
    int64_t nextPower = 0;
    List<Perk> perks;
    bool perksGrow = false;
};

// A piece of gear on the tile of its rarity, with its stars and the icons of its perks.
class GearPortrait : public Component {
public:
    void Draw(const GearLook& look);
    void OnEffectTap(int effectIndex);

    FIELDS(background, backgrounds, weaponImage, bowImage, dualWeapons, stars, emptyStars, weaponFXImages, tooltipShift)

private:
    Ref<Image> background;
    // Each name ends with a rarity.
    List<const Sprite*> backgrounds;
    Ref<GameObject> weaponImage, bowImage, dualWeapons;
    List<Ref<GameObject>> stars, emptyStars;
    List<Ref<Image>> weaponFXImages;
    // How far a tooltip moves from its icon towards the middle of the screen.
    float tooltipShift = 0;

    List<GearLook::Perk> perks;
};

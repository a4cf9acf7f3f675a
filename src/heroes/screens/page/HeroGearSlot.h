#pragma once

#include "engine/scene/Component.h"
#include "heroes/gear/GearTypes.h"

class GVNumber;
class GearItem;
class HeroData;
class Image;
class Label;
class Sprite;
class WeaponPicture;

// One of the six places for gear on the hero tab. It draws what a hero has there, and fills or empties it.
class HeroGearSlot : public Component {
public:
    // Null when the slot is empty, or names a piece that is not owned.
    GearItem* ItemOf(const HeroData& hero) const;
    // The hero's damage with the weapon, or the trinket's health.
    GVNumber ValueOf(const HeroData& hero) const;
    bool CanImprove(const HeroData& hero) const;
    // Or any spare at all for an empty slot.
    bool HasStrongerSpare(const HeroData& hero) const;
    bool holdsTrinkets() const { return trinketType != TrinketType::Invalid; }

    // These leave locked gear alone, and return whether the slot changed.
    bool EquipBest(HeroData& hero) const;
    bool Unequip(HeroData& hero) const;
    bool CanUnequip(const HeroData& hero) const;

    void Draw(const HeroData& hero);
    void DrawLock(const HeroData& hero);

    FIELDS(category, trinketType, card, weaponPicture, trinketImage, power, bestWith, arrow, star, stars, emptyStars,
           effects, lockImage, cards, lockedSprite, unlockedSprite)

    // A weapon class, or the name of a trinket type.
    std::string category;

private:
    bool HasUpgradeOrSpare(const HeroData& hero) const;
    void DrawCard(std::string_view rarity, const List<const Sprite*>& effectIcons);
    void DrawWeapon(const HeroData& hero);
    void DrawTrinket(const HeroData& hero);

    Ref<Image> card, trinketImage;
    Ref<WeaponPicture> weaponPicture;
    Ref<Label> power;
    Ref<GameObject> bestWith, arrow, star;
    List<Ref<GameObject>> stars, emptyStars;
    List<Ref<Image>> effects;
    Ref<Image> lockImage;
    // Each name ends with a rarity.
    List<const Sprite*> cards;
    const Sprite* lockedSprite = nullptr;
    const Sprite* unlockedSprite = nullptr;
    TrinketType trinketType = TrinketType::Invalid;
};

#pragma once

#include "heroes/screens/cards/GearCard.h"

// The compact card, which can say how much better or worse its item is than another. A tap picks the item.
class SmallGearItem : public GearCard {
public:
    void ShowIncreaseText(std::string_view txt);
    void ShowDecreaseText(std::string_view txt);

    DERIVED_FIELDS(GearCard, picture, itemName, increase, decrease)

protected:
    void ShowDesign(const std::string& designId, const Sprite* sprite);

private:
    Ref<Image> picture;
    Ref<Label> itemName;
    Ref<GameObject> increase;
    Ref<GameObject> decrease;
};

class SmallWeaponItem : public SmallGearItem {
public:
    void SetData(WeaponData& data, bool inGame);
};

class SmallTrinketItem : public SmallGearItem {
public:
    void SetData(TrinketInstance& data, bool inGame);
};

// Holds the pictures of shards for whatever template wants them.
class ItemIconManager : public Component {
public:
    FIELDS(shardIcons)

    List<const Sprite*> shardIcons;
};

#pragma once

#include "heroes/screens/collections/GearPortrait.h"

class Label;

// The compact card with stats that the equip screens show for the current piece and for the candidate. Its templates
// are GearDetails/DetailedWeapon and GearDetails/DetailedTrinket, 500 by 640.
class DetailedGearItem : public Component {
public:
    void SetEmpty() { ShowFilled(false); }
    void ResetCompare();

    FIELDS(content, emptyHolderWarning, card, power, type, effects, comparedRows, normalTextColor, upgradeTextColor)

protected:
    void Draw(const GearLook& look, const std::string& typeName);
    static void SetValue(const GameObject& row, const std::string& text);
    void Mark(const GameObject& row, bool better, bool worse) const;
    template <class Number>
    void Compare(const GameObject& row, const Number& own, const Number& other) const {
        Mark(row, own > other, own < other);
    }

private:
    void ShowFilled(bool filled);

    Ref<GameObject> content, emptyHolderWarning;
    Ref<GearPortrait> card;
    Ref<Label> power;
    Ref<GameObject> type, effects;
    List<Ref<GameObject>> comparedRows;
    Color normalTextColor, upgradeTextColor;
};

class DetailedWeaponItem : public DetailedGearItem {
public:
    // Null shows the empty card.
    void SetData(WeaponData* weapon);
    void ComparewWith(const WeaponData* compareData);

    DERIVED_FIELDS(DetailedGearItem, dps, damage, hitsPerSeconds, totalHits)

    std::shared_ptr<WeaponData> data;

private:
    Ref<GameObject> dps, damage, hitsPerSeconds, totalHits;
};

class DetailedTrinketItem : public DetailedGearItem {
public:
    // Null shows the empty card.
    void SetData(TrinketInstance* trinket);
    void ComparewWith(const TrinketInstance* compareData);

    DERIVED_FIELDS(DetailedGearItem, health)

    std::shared_ptr<TrinketInstance> data;

private:
    Ref<GameObject> health;
};

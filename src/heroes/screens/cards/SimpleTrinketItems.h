#pragma once

#include "heroes/screens/cards/GearCard.h"

// A trinket in the list of the screen that equips them (Collections/TrinketListCard). A tap picks it.
class SimpleTrinketItems : public GearCard {
public:
    void SetData(TrinketInstance& data, bool inGame, bool weaponIsBestWithHero);

    DERIVED_FIELDS(GearCard, picture, hasBestWithObject)

private:
    Ref<Image> picture;
    Ref<GameObject> hasBestWithObject;
};

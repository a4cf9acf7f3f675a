#pragma once

#include "heroes/screens/cards/GearItemCard.h"

// A trinket's large card (Collections/TrinketCard). A tap opens its details.
class TrinketItem : public GearItemCard {
public:
    // Null gives an empty card.
    void SetData(TrinketInstance* trinket, bool disableButton, bool trinketIsLocked, bool trinketIsBestWithHero,
                 bool showNavigationArrows, bool inGame, bool showFromHeroMenu);
    // Null on an empty card.
    TrinketInstance* data() const;
    void OnEffectTap(int effectIndex) override;

    DERIVED_FIELDS(GearItemCard, picture)

private:
    void OnEnable() override;
    void OnDisable() override;

    void TrinketEquipped(TrinketInstance*) { ShowHolder(); }

    Ref<Image> picture;
};

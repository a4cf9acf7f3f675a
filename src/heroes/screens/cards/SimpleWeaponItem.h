#pragma once

#include <optional>

#include "heroes/screens/cards/GearCard.h"

class RectTransform;
class WeaponPicture;

// A weapon in the loadout's list (Collections/WeaponListCard). A tap picks it, unless the hero cannot carry it.
class SimpleWeaponItem : public GearCard {
public:
    static std::string GetLockStringByBlockReason(std::string_view blockReason);

    void SetData(WeaponData& data, bool inGame, bool favWeapon, bool blocked, std::string_view blockReason,
                 bool weaponIsBestWithHero);

    DERIVED_FIELDS(GearCard, picture, blockImageRef, blockReasonTextRef, FavWeaponGameObjRef, HeroClassImgRef,
                   hasBestWithObject)

private:
    Ref<WeaponPicture> picture;
    Ref<GameObject> blockImageRef;
    Ref<Label> blockReasonTextRef;
    Ref<RectTransform> FavWeaponGameObjRef;
    Ref<Image> HeroClassImgRef;
    Ref<RectTransform> hasBestWithObject;
    // As the template has it. The mark moves up to the favourite's place while that is free.
    std::optional<Vec2> hasBestWithIconPosition;
};

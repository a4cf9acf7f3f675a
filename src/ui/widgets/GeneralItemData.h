#pragma once

#include "engine/base/Color.h"
#include "engine/base/Fields.h"
#include "engine/render/Sprite.h"

// The look of a card of one rarity. `buttonSprite` is named after that rarity.
struct GeneralItemData {
    FIELDS(clr, backgroundSprite, buttonSprite)

    Color clr;
    const Sprite* backgroundSprite = nullptr;
    const Sprite* buttonSprite = nullptr;
};

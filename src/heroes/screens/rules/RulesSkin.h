#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"

// An image of the rules screen that looks different where the guild's rules are concerned.
struct RulesSkin {
    void Apply(bool forGuild) const { image->SetSprite(forGuild ? guild : regular); }

    FIELDS(image, regular, guild)

    Ref<Image> image;
    const Sprite* regular = nullptr;
    const Sprite* guild = nullptr;
};

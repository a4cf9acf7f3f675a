#pragma once

#include "engine/base/Fields.h"
#include "engine/render/Sprite.h"

struct GlobalTexture {
    FIELDS(shaderPropertyName, textutre)

    std::string shaderPropertyName;
    const Sprite* textutre = nullptr;
};

// Pictures that every shader may sample by name. It is a field of the component that applies it.
struct GlobalTextureProvider {
    // Of two entries with one name, the later wins.
    void Init() const;

    FIELDS(textures)

    List<GlobalTexture> textures;
};

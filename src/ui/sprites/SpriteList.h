#pragma once

#include "engine/base/Fields.h"
#include "engine/render/Sprite.h"

// A family of pictures, found by name: those listed, and then all whose file under assets/art begins in one of the ways
// given. The first is the family's default.
class SpriteList {
public:
    const Sprite* Get(std::string_view key, bool returnDefault = true) const;

    FIELDS(sprites, from)

private:
    List<const Sprite*> sprites;
    List<std::string> from;
};

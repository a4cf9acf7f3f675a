#pragma once

#include "core/singletons/LoomSingleton.h"

class Sprite;

// Finds the large pictures of events and offers by id, each kind in its own folder under assets/art.
class SpriteResourceLoader : public LoomSingleton<SpriteResourceLoader> {
public:
    NESTED_ENUM(Type, Background, EventCard, TilePatterns, EventMapIcons);
    using OnSpriteLoaded = Delegate<void(const std::string& spriteId, const Sprite* sprite)>;

    static std::string_view GetRootPath(Type type);
    // Null unless it has been loaded.
    const Sprite* GetCachedSprite(std::string_view spriteId, Type type) const;
    // Null for an unknown id.
    const Sprite* LoadSpriteSync(std::string_view spriteId, Type type);
    // Calls back at the end of the frame, and never for an unknown id.
    void LoadSpriteAsync(std::string spriteId, Type type, OnSpriteLoaded onSpriteLoaded);

private:
    Routine LoadLater(std::string spriteId, Type type, OnSpriteLoaded onSpriteLoaded);

    // By folder and id.
    OrderedMap<std::string, const Sprite*> cachedSprites;
};

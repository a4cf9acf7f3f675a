#include "ui/sprites/SpriteResourceLoader.h"

#include "engine/render/Sprite.h"

REGISTER_COMPONENT(SpriteResourceLoader)

std::string_view SpriteResourceLoader::GetRootPath(Type type) {
    switch (type) {
        case Type::Background: return "Sprites/Backgrounds/";
        case Type::EventCard: return "Sprites/EventCards/";
        case Type::TilePatterns: return "Sprites/TilePatterns/";
        case Type::EventMapIcons: return "Sprites/EventMapIcons/";
    }
    return {};
}

const Sprite* SpriteResourceLoader::GetCachedSprite(std::string_view spriteId, Type type) const {
    return cachedSprites.ValueOr(fmt::format("{}{}", GetRootPath(type), spriteId));
}

const Sprite* SpriteResourceLoader::LoadSpriteSync(std::string_view spriteId, Type type) {
    const std::string path = fmt::format("{}{}", GetRootPath(type), spriteId);
    const Sprite* sprite = Sprite::Find(path);
    if (sprite) cachedSprites.Add(path, sprite);
    return sprite;
}

void SpriteResourceLoader::LoadSpriteAsync(std::string spriteId, Type type, OnSpriteLoaded onSpriteLoaded) {
    StartRoutine(LoadLater(std::move(spriteId), type, std::move(onSpriteLoaded)));
}

Routine SpriteResourceLoader::LoadLater(std::string spriteId, Type type, OnSpriteLoaded onSpriteLoaded) {
    co_await EndOfFrame();
    if (const Sprite* sprite = LoadSpriteSync(spriteId, type)) onSpriteLoaded(spriteId, sprite);
}

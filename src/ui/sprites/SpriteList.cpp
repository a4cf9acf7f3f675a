#include "ui/sprites/SpriteList.h"

const Sprite* SpriteList::Get(std::string_view key, bool returnDefault) const {
    constexpr std::string_view kArtFolder = "assets/art/";
    if (const Sprite* sprite = Sprite::Find(key)) {
        const std::string_view file = std::string_view(sprite->file()).substr(kArtFolder.size());
        const auto holdsIt = [&](const std::string& beginning) { return file.starts_with(beginning); };
        if (sprites.Contains(sprite) || std::ranges::any_of(from, holdsIt)) return sprite;
    }
    return returnDefault && !sprites.empty() ? sprites.front() : nullptr;
}

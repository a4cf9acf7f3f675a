#include "guilds/screens/GuildAvatarsManager.h"

REGISTER_COMPONENT(GuildAvatarsManager)

const Sprite* GuildAvatarsManager::GetRankSprite(int rank) const {
    for (const RankIcon& range : rankIcons) {
        if (range.lowLimit <= rank && rank <= range.highLimit) return range.icon;
    }
    return nullptr;
}

const Sprite* GuildAvatarsManager::Named(const List<const Sprite*>& sprites, std::string_view name) {
    const auto found = std::ranges::find(sprites, name, &Sprite::name);
    return found == sprites.end() ? sprites.front() : *found;
}

#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/render/Sprite.h"

// The emblems and frames that a guild may pick, whose ids are their pictures' names, and the icons of board ranks.
class GuildAvatarsManager : public LoomSingleton<GuildAvatarsManager> {
public:
    struct RankIcon {
        FIELDS(lowLimit, highLimit, icon)

        int lowLimit = 0, highLimit = 0;
        const Sprite* icon = nullptr;
    };

    // The first of the list for an unknown id.
    const Sprite* GetGuildAvatar(std::string_view name) const { return Named(guildAvatarsList, name); }
    const Sprite* GetGuildFrame(std::string_view name) const { return Named(guildFramesList, name); }
    std::string GetDefaultGuildAvatar() const { return guildAvatarsList.front()->name(); }
    std::string GetDefaultGuildFrame() const { return guildFramesList.front()->name(); }
    // Null outside every range.
    const Sprite* GetRankSprite(int rank) const;

    FIELDS(guildAvatarsList, guildFramesList, rankIcons)

    List<const Sprite*> guildAvatarsList, guildFramesList;

private:
    static const Sprite* Named(const List<const Sprite*>& sprites, std::string_view name);

    List<RankIcon> rankIcons;
};

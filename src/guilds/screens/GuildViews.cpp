#include "guilds/screens/GuildViews.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/screens/GuildAvatarsManager.h"
#include "heroes/roster/HeroesManager.h"
#include "online/session/OnlineManager.h"
#include "state/startup/GameLoadingManager.h"
#include "ui/sprites/SpriteManager.h"

void GuildViews::SetCaption(Label& label, std::string_view key) {
    label.SetText(Locale::GetString(key) + ":");
}

std::string GuildViews::RankName(MemberRankEnum rank) {
    return Locale::GetString("String_" + ToText(rank));
}

void GuildViews::ShowRank(Label& label, MemberRankEnum rank) {
    label.SetText(RankName(rank));
    label.SetColor(rank == MemberRankEnum::Member ? Colors::kWhite : kGold);
}

std::string GuildViews::MembersOutOfCapacity(int members) {
    return fmt::format("{}/{}", members, GuildsRaidsManager::instance()->guildMembers);
}

int64_t GuildViews::PowerOf(const MemberInfo& member) {
    return IsOwn(member) ? HeroesManager::instance()->GetCollectionPower() : member.player_info.power;
}

int64_t GuildViews::PowerOf(const Guild& guild) {
    int64_t power = 0;
    for (const MemberInfo& member : guild.members) power += PowerOf(member);
    return power;
}

List<MemberInfo> GuildViews::MembersInOrder(const Guild& guild) {
    List<MemberInfo> members = guild.members;
    for (MemberInfo& member : members) member.player_info.power = PowerOf(member);
    members.Sort([](const MemberInfo& a, const MemberInfo& b) {
        return std::tie(a.level, a.player_info.power) > std::tie(b.level, b.player_info.power);
    });
    return members;
}

bool GuildViews::IsOwn(const MemberInfo& member) {
    return member.player_id == OnlineManager::PlayerId();
}

std::string GuildViews::NameOf(const MemberInfo& member) {
    return IsOwn(member) ? GameLoadingManager::instance()->username : member.player_info.nickname;
}

void GuildViews::ShowAvatar(Image& image, const MemberInfo& member) {
    const std::string& avatar = IsOwn(member) ? GameLoadingManager::instance()->avatar : member.player_info.avatar;
    image.SetSprite(SpriteManager::instance()->GetAvatar(avatar));
}

void GuildViews::ShowEmblem(Image& frame, Image& avatar, const GuildParameters& guild) {
    frame.SetSprite(GuildAvatarsManager::instance()->GetGuildFrame(guild.frame));
    avatar.SetSprite(GuildAvatarsManager::instance()->GetGuildAvatar(guild.badge));
}

void GuildViews::ShowRankIcon(Image& image, int rank) {
    const Sprite* icon = GuildAvatarsManager::instance()->GetRankSprite(rank);
    image.SetSprite(icon);
    image.SetEnabled(icon != nullptr);
}

/*
 * Fills one row of the guild list with a guild's emblem, name, member count and power requirement,
 * and keeps its button caption in step with the player's applications. SetupItem stores the id and
 * the openness from which the caption is chosen, and a refresh of the guild data chooses it again.
 * Both taps hand the stored id to GuildsRaidsManager.
 */
#include "guilds/screens/home/GuildsJoinItem.h"

#include "core/locale/Locale.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/screens/GuildViews.h"
#include "online/session/OnlineManager.h"

REGISTER_COMPONENT(GuildsJoinItem)
REGISTER_ACTIONS(GuildsJoinItem, Join, ShowDetail)

void GuildsJoinItem::OnCreate() {
    GuildManager::Callbacks::OnGuildRefreshed.Register(this, &GuildsJoinItem::CaptionJoinButton);
}

void GuildsJoinItem::SetupItem(const GuildInfo& guildInfo) {
    guildId = guildInfo.id;
    isOpen = guildInfo.permission == GuildPermissionEnum::Open;
    GuildViews::ShowEmblem(*guildAvatarFrame, *guildAvatarImage, guildInfo);
    guildNameText->SetText(guildInfo.name);
    GuildViews::SetCaption(*membersText, "String_Members");
    membersValueText->SetText(GuildViews::MembersOutOfCapacity(guildInfo.members_count));
    GuildViews::SetCaption(*minPowerText, "String_MinPower");
    MetagameTMPExtensions::SetInt(*minPowerValueText, guildInfo.power_level_requirement);
    CaptionJoinButton();
}

// An application already sent wins over the guild's type: a guild that is not open reads
// String_Apply, then String_Applied once HasAppliedTo is true for it.
void GuildsJoinItem::CaptionJoinButton() {
    const bool hasApplied = OnlineManager::GuildApi()->HasAppliedTo(guildId);
    joinText->SetText(Locale::GetString(hasApplied ? "String_Applied" : isOpen ? "String_Join" : "String_Apply"));
}

void GuildsJoinItem::Join() {
    GuildsRaidsManager::instance()->JoinGuild(guildId);
}

void GuildsJoinItem::ShowDetail() {
    GuildsRaidsManager::instance()->ShowGuildDetail(guildId, 0);
}

/*
 * Presents one guild in full: emblem, description, figures, members and, for a player without a
 * guild, a button to join or apply. SetupPopup fills it all from a single Guild and keeps only the
 * id, which Join needs later. The member rows are the same as in the home tab, but without a tap
 * action.
 */
#include "guilds/screens/popups/GuildDetailPopup.h"

#include "core/locale/Locale.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/screens/GuildViews.h"
#include "guilds/screens/home/MemberRows.h"
#include "rewards/popups/RewardRows.h"

REGISTER_COMPONENT(GuildDetailPopup)
REGISTER_ACTIONS(GuildDetailPopup, Join)

namespace {

// Below the member list.
constexpr float kRoomForNothing = 40, kRoomForJoin = 210, kRoomForApply = 285;
constexpr Color kClosedColor = Color::FromRgb(0xff6b6f);

}  // namespace

void GuildDetailPopup::SetupPopup(bool isInGuild, int rank, const Guild& guild) {
    guildId = guild.info.id;
    guildNameText->SetText(guild.info.name);
    GuildViews::ShowEmblem(*guildFrame, *guildAvatar, guild.info);
    guildDescriptionText->SetText(guild.info.description);
    ShowFigures(guild, rank);
    ShowWayIn(isInGuild, guild.info.permission == GuildPermissionEnum::Closed);
    SetupMembersList(GuildViews::MembersInOrder(guild));
}

void GuildDetailPopup::ShowFigures(const Guild& guild, int rank) {
    GuildViews::SetCaption(*guildMembersText, "String_Members");
    guildMembersValueText->SetText(GuildViews::MembersOutOfCapacity(guild.members.count()));
    GuildViews::SetCaption(*powerText, "String_Power");
    MetagameTMPExtensions::SetInt(*guildTotalPowerValueText, GuildViews::PowerOf(guild));
    GuildViews::SetCaption(*guildMinPowerText, "String_MinimumPower");
    MetagameTMPExtensions::SetInt(*guildMinPowerValueText, guild.info.power_level_requirement);
    GuildViews::SetCaption(*guildTypeText, "String_Type");
    // The key is built from the permission's text, so a new permission also needs a locale string
    // under the matching key.
    guildTypeValueText->SetText(Locale::GetString("String_Guild" + ToText(guild.info.permission)));
    guildTypeValueText->SetColor(guild.info.permission == GuildPermissionEnum::Closed ? kClosedColor : Colors::kWhite);

    // Hides the caption's whole parent for rank 0; the fields are filled all the same.
    guildRankText->gameObject().parent()->SetActive(rank != 0);
    GuildViews::SetCaption(*guildRankText, "String_GuildRank");
    MetagameTMPExtensions::SetInt(*guildRankValueText, rank);
    GuildViews::ShowRankIcon(*rankImage, rank);
}

// At most one button shows. The list's lower edge makes room for it: 40 for a player in a guild,
// 210 above the join button, and 285 for a closed guild, where the info text shows as well.
void GuildDetailPopup::ShowWayIn(bool isInGuild, bool isClosed) {
    joinButton->SetActive(!isInGuild && !isClosed);
    applyButton->SetActive(!isInGuild && isClosed);
    guildInfoText->SetActive(!isInGuild && isClosed);
    const float room = isInGuild ? kRoomForNothing : isClosed ? kRoomForApply : kRoomForJoin;
    // The horizontal offset is passed back unchanged, so only the lower edge moves.
    itemsHolder->SetOffsetMin({itemsHolder->offsetMin().x, room});
}

void GuildDetailPopup::SetupMembersList(const List<MemberInfo>& members) {
    // The null callback makes GuildsMemberItem switch off its button, so these rows open no
    // actions.
    FillRewardRows<GuildsMemberItem>(*membersHolder, *memberItemObject, members.count(),
                                     [&](GuildsMemberItem& row, int i) { row.SetupItem(members[i], nullptr); });
}

// The same call serves open and closed guilds. The popup closes at once and does not wait for an
// answer.
void GuildDetailPopup::Join() {
    DisableObject();
    GuildsRaidsManager::instance()->JoinGuild(guildId);
}

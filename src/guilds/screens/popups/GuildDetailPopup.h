/*
 * Declares the popup that describes a guild to members and outsiders alike. SetupPopup splits the
 * work into figures, way in and member list, each of which can be changed without touching the
 * others.
 */
#pragma once

#include "guilds/model/GuildRecords.h"
#include "ui/popups/BasePopup.h"

class Image;
class Label;
class RectTransform;

// Any guild with its members, and a way in for a player who has none.
class GuildDetailPopup : public BasePopup {
public:
    // A rank of 0 is not shown.
    void SetupPopup(bool isInGuild, int rank, const Guild& guild);
    void Join();

    DERIVED_FIELDS(BasePopup, guildNameText, guildFrame, guildAvatar, guildMembersValueText, guildMembersText,
                   guildTotalPowerValueText, powerText, guildMinPowerValueText, guildMinPowerText, guildTypeValueText,
                   guildTypeText, rankImage, guildRankValueText, guildRankText, guildDescriptionText, guildInfoText,
                   applyButton, joinButton, membersHolder, itemsHolder, memberItemObject)

private:
    void CleanUp() override {}
    void ShowFigures(const Guild& guild, int rank);
    // Being in a guild outweighs `isClosed`: no button is shown then, whichever type the guild
    // has.
    void ShowWayIn(bool isInGuild, bool isClosed);
    void SetupMembersList(const List<MemberInfo>& members);

    Ref<Image> guildFrame, guildAvatar, rankImage;
    Ref<Label> guildNameText, guildMembersValueText, guildMembersText, guildTotalPowerValueText, powerText,
        guildMinPowerValueText, guildMinPowerText, guildTypeValueText, guildTypeText, guildRankValueText, guildRankText,
        guildDescriptionText;
    Ref<GameObject> guildInfoText, applyButton, joinButton, membersHolder, memberItemObject;
    Ref<RectTransform> itemsHolder;
    // Set by SetupPopup and read by Join, since the Guild itself is not kept.
    std::string guildId;
};

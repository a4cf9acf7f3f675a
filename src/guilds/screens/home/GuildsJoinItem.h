/*
 * A list row for one guild, which SetupItem must fill before a tap on it can name a guild.
 */
#pragma once

#include "engine/scene/Component.h"
#include "guilds/model/GuildRecords.h"

class Image;
class Label;

// A guild that was recommended or found.
class GuildsJoinItem : public Component {
public:
    void SetupItem(const GuildInfo& guildInfo);
    void Join();
    void ShowDetail();

    FIELDS(guildAvatarFrame, guildAvatarImage, guildNameText, membersValueText, membersText, minPowerValueText,
           minPowerText, joinText)

private:
    void OnCreate() override;
    void CaptionJoinButton();

    Ref<Image> guildAvatarFrame, guildAvatarImage;
    Ref<Label> guildNameText, membersValueText, membersText, minPowerValueText, minPowerText, joinText;
    std::string guildId;
    // Kept from SetupItem because the caption is chosen again later, when the GuildInfo is no
    // longer at hand.
    bool isOpen = true;
};

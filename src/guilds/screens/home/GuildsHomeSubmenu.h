#pragma once

#include "guilds/model/GuildRecords.h"
#include "guilds/screens/GuildsSubmenuGeneric.h"

class GuildsMemberActions;
class Image;
class Label;
class TextInput;

// Over the home tab's list: the guild's emblem and description, an invitation to join one, or the search field.
class HeaderHomeSubmenu : public Component {
public:
    // Null for a player without a guild.
    void SetupHeader(const Guild* guildInfo);
    void ActivateSearch();
    void SearchGuild();

    FIELDS(inGuildHolder, notInGuildHolder, inGuildDescription, guildFrameImage, guildAvatarImage, infoText,
           searchHolder, searchInputField)

private:
    void OnCreate() override;
    void ShowOnly(const GameObject* holder);

    Ref<GameObject> inGuildHolder, notInGuildHolder, searchHolder;
    Ref<Label> inGuildDescription, infoText;
    Ref<Image> guildFrameImage, guildAvatarImage;
    Ref<TextInput> searchInputField;
};

// The home tab: for a member the applications and the members, and for anyone else guilds to join.
class GuildsHomeSubmenu : public GuildsSubmenuGeneric {
public:
    void ShowContent() override;
    void HideContent() override;

    void CreateGuild();
    void SearchGuild();
    void CloseSearchGuild();

    DERIVED_FIELDS(GuildsSubmenuGeneric, header, applicationsHolder, itemsContentHolder, itemsNotInGuildContentHolder,
                   nothingFoundText, guildsMemberActions, guildMemberApplyItemObject, guildMemberItemObject,
                   guildJoinItemObject, createGuildItem)

private:
    void RefreshMemberList();
    void RefreshGuildsList();
    void SetGuildApplicationMember(const List<PendingMember>& requests);
    void ShowActionPopup(const MemberInfo& info, Vec3 position);
    void ClearGuildsHolder();

    Ref<HeaderHomeSubmenu> header;
    Ref<GameObject> applicationsHolder, itemsContentHolder, itemsNotInGuildContentHolder, nothingFoundText;
    Ref<GuildsMemberActions> guildsMemberActions;
    Ref<GameObject> guildMemberApplyItemObject, guildMemberItemObject, guildJoinItemObject;
    // The row with the create and search buttons.
    Ref<GameObject> createGuildItem;
    bool searchActive = false;
};

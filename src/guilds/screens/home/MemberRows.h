#pragma once

#include "engine/scene/RectTransform.h"
#include "guilds/model/GuildRecords.h"

class Image;
class Label;

// A member, with their rank, their power and when they were last seen.
class GuildsMemberItem : public Component {
public:
    using TapAction = Delegate<void(const MemberInfo&, Vec3)>;

    // "5 minutes ago"; empty for someone who counts as online.
    static std::string LastSeen(TimeSpan sinceActive);

    void SetupItem(const MemberInfo& memberInfo, TapAction callbackFunction);

    FIELDS(playerAvatarImage, playerNameText, playerRankText, lastSeenValueText, lastSeenText, onlineText,
           powerValueText, powerText)

private:
    Ref<Image> playerAvatarImage;
    Ref<Label> playerNameText, playerRankText, lastSeenValueText, lastSeenText, onlineText, powerValueText, powerText;
};

// An application, for an officer to answer.
class GuildMemberApplyItem : public Component {
public:
    void SetupItem(const PendingMember& member);
    void Accept();
    void Reject();

    FIELDS(playerAvatarImage, playerNameText, powerValueText, powerText)

private:
    Ref<Image> playerAvatarImage;
    Ref<Label> playerNameText, powerValueText, powerText;
    std::string memberId;
};

// What an officer can do to a member, in a bubble over that member's row. A tap anywhere else closes it.
class GuildsMemberActions : public Component {
public:
    void ShowActionsPopup(const MemberInfo& _info, Vec3 position);
    void HideActionsPopup() { gameObject().SetActive(false); }
    // After the member has left, or has another rank.
    void HideIfOutdated();
    void Demote();
    void Promote();
    void Kick();

    FIELDS(bubble, playerName, playerRank, demoteButton, promoteButton)

private:
    Ref<RectTransform> bubble;
    Ref<Label> playerName, playerRank;
    Ref<GameObject> demoteButton, promoteButton;
    MemberInfo info;
};

#pragma once

#include "engine/scene/Component.h"

class Button;
class Image;
class Label;
class RaidProgressBar;
class RaidRoom;
class Sprite;
struct MemberInfo;

// A seat in a team.
class PlayerTeamAvatar : public Component {
public:
    // Null leaves it empty.
    void SetPlayerAvatar(const MemberInfo* member);
    void SetPlayerFrame(bool active);

    FIELDS(playerAvatar, playerAvatarFrame, normalFrame, activeFrame)

private:
    Ref<Image> playerAvatar, playerAvatarFrame;
    const Sprite* normalFrame = nullptr;
    const Sprite* activeFrame = nullptr;
};

// A battlegroup on the raid's details: who is in it, and how far it is.
class TeamItem : public Component {
public:
    // A raid that is not running has no rooms.
    void SetupItem(int roomNumber, const RaidRoom* raidRoom, int playersPerBattlegroup, int totalNumberOfNodes,
                   const Callback& onOpen);

    FIELDS(bgImage, normalFrame, activeFrame, teamNameText, raidProgressBar, playersHolder, playerItem, viewButton,
           continueButton)

private:
    void SetTeamFrame(bool playerInRoom);
    void UpdatePlayers(const RaidRoom* raidRoom, int playersPerBattlegroup, bool playerInRoom);
    void UpdateProgressBar(const RaidRoom* room, int numerOfNodes);

    Ref<Image> bgImage;
    const Sprite* normalFrame = nullptr;
    const Sprite* activeFrame = nullptr;
    Ref<Label> teamNameText;
    Ref<RaidProgressBar> raidProgressBar;
    Ref<GameObject> playersHolder, playerItem;
    Ref<Button> viewButton, continueButton;
};

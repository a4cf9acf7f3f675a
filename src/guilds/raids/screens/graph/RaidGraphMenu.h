#pragma once

#include "guilds/raids/screens/RaidScreen.h"

class Label;
class RaidChatDrawer;
class RaidGraphView;
class RaidHeader;

// One team's graph, where the player joins and picks nodes. It also answers for the player's position on the graph
// that it last showed.
class RaidGraphMenu : public RaidScreen<RaidGraphMenu> {
public:
    void ShowContent() override;
    void HideContentOpenAnother() { SwitchTo(GuildsRaidsInterface::RaidDetails); }
    void PerformBackButtonActions() override { HideContentOpenAnother(); }
    // Steps aside for a hero picker, which lies behind it, and stays as it is meanwhile.
    void SetCovered(bool covered);
    void JoinTeam() { StartTask(GetJoinedRaidsRequest()); }

    // -1 for a mission that is not on the graph, which counts as restricted.
    int GetNodeIndex(std::string_view missionId) const;
    // In any team.
    bool IsJoinedInRaid() const;
    // Also true outside every team.
    bool IsInAnotherTeam() const;
    bool PlayerFinishPath() const;
    bool IsMissionRestricted(std::string_view missionId) const;

    DERIVED_FIELDS(RaidScreen, graphView, raidHeader, joinRaidButton, messageText, chat)

    // Switched off, it spares the next showing the repairs.
    bool checkForDataConsistency = true;

private:
    void OnHide() override;
    // Null unless the room on screen lists the player.
    const PlayerGraphState* StateInRoom() const;
    const PlayerGraphState* GetPlayerGraphStateForTower() const;
    void PrepareGraph();
    void ConstructTower();
    void ShowInfoTexts();
    void Watch(std::shared_ptr<RaidRoom> room);
    Task<> GetJoinedRaidsRequest();

    Ref<RaidGraphView> graphView;
    Ref<RaidHeader> raidHeader;
    Ref<GameObject> joinRaidButton;
    // Its parent is the message box.
    Ref<Label> messageText;
    Ref<RaidChatDrawer> chat;
    std::shared_ptr<RaidRoom> watchedRoom;
};

#pragma once

#include "engine/scene/Component.h"
#include "guilds/raids/model/RaidContentRecords.h"
#include "guilds/raids/model/RaidRecords.h"

class GraphLink;
class Image;
class Label;
class Mission;
class RaidMissionProgress;
class RaidModel;
class Sprite;
struct SquadEntry;

// What the entry of a node has to draw.
struct NosteStateInfo {
    std::optional<NodeState> nodeState;
    std::optional<OfflineProgressDatabaseNode> offlinePorgress;
    // Who is in it, or stands on it after completing it.
    std::string playerId;
};

// One node of a raid's graph, and the links that leave it. A node whose mission the game lacks is drawn empty.
class RaidEntry : public Component {
public:
    struct MissionSprite {
        FIELDS(type, sprite, lowLevel, highLevel)

        Raids::NodeType type = Raids::NodeType::None;
        const Sprite* sprite = nullptr;
        // The stages of the missions that it is for.
        int lowLevel = 0;
        int highLevel = 0;
    };

    enum class LinkLook { Locked, Unlocked, Finished, FinishedByOthers };

    static LinkLook LookOfLink(const NodeState& from, const NodeState& to, const PlayerGraphState& player);
    // The column's letter and the row's number: "B3".
    static std::string CalculateNodeNameIndex(int index, int nodesPerRow);

    // Forgets the links. `own` is null for a player outside the team.
    void Inititialize(std::shared_ptr<RaidModel> raid, int nodeIndex, NosteStateInfo state, const PlayerGraphState* own,
                      bool isAvailableAtStart, bool canPlay);
    void AddLink(const NodeState& target, GraphLink& link);
    void Refresh();
    void OnPressed();

    FIELDS(nodeImage, nameText, squadImage, squadImageBorder, checkmark, startButton, canPlayThisNodeImage,
           raidMissionProgress, missionsIcons)

private:
    bool Is(NodeState::StateEnum state) const { return live.nodeState && live.nodeState->state == state; }
    void RefreshStartHere();
    void RefreshLinks();
    // The first of the type whose range holds the stages, or else the type's first.
    void ShowIcon(Raids::NodeType type, int stages = 0);
    void SetForMission(const Mission& mission);
    void HandleOnPress();

    Ref<Image> nodeImage, squadImage;
    Ref<Label> nameText;
    Ref<GameObject> squadImageBorder, checkmark, startButton, canPlayThisNodeImage;
    Ref<RaidMissionProgress> raidMissionProgress;
    List<MissionSprite> missionsIcons;

    std::shared_ptr<RaidModel> model;
    int index = 0;
    NosteStateInfo live;
    std::optional<PlayerGraphState> playerGraphState;
    bool availableAtStart = false;
    bool canPlayThisMission = true;
    bool isSquadNode = false;
    List<std::pair<NodeState, Ref<GraphLink>>> links;
};

#pragma once

#include "engine/base/Color.h"
#include "guilds/raids/model/RaidRecords.h"

class Sprite;

// What the graph tells a node's popup.
struct NodeInfo {
    bool IsAnotherMembers() const;
    // "Engaged by Ann". Without the name of someone who has left the guild.
    std::string EngagedByText() const;

    // "B3".
    std::string nodeNameIndex;
    const Sprite* nodeSprite = nullptr;
    // Null unless the node asks for a squad.
    const Sprite* squadSprite = nullptr;
    Color squadColor = Colors::kWhite;
    std::optional<OfflineProgressDatabaseNode> offlineProgress;
    // Empty while nobody holds the node.
    std::string playerId;
};

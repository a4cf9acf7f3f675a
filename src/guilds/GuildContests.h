#pragma once

#include "engine/scene/Component.h"

// Pending(guilds)
struct GuildContestModel {
    bool IsDiscovered() const { return true; }
};

// Pending(guilds)
class GuildContestsManager {
public:
    static const GuildContestModel* FirstActiveContest() { return nullptr; }
};

// Pending(guilds)
class GuildsLeaderboardsSideIcon : public Component {
public:
    void ShowNewLabel(bool show) {}
};

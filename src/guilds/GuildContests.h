#pragma once

#include "engine/scene/Component.h"

// Pending(guilds)
class GuildsLeaderboardsSideIcon : public Component {
public:
    void ShowNewLabel(bool show) {}
};

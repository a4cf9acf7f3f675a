#pragma once

#include "home/SideIconDragBehavior.h"

class GuildsLeaderboardsSideIcon;

// The icons at the right of the map: the guild leaderboards, while a contest runs.
class RightSideIconController : public SideIconDragBehavior {
public:
    FIELDS(guildsLeaderboardIcon)

private:
    void OnEnable() override;

    Routine CanSeeGuildLeaderboard();
    void RefreshLeaderboardIcon();

    Ref<GuildsLeaderboardsSideIcon> guildsLeaderboardIcon;
};

#pragma once

#include "guilds/screens/GuildsMenuType.h"
#include "ui/widgets/decor/Badges.h"

// Shows the hub's badges: of one tab, of all the guild's tabs, of raids, or of both.
class SomethingToClaimGuilds : public SomethingToClaimBehavior {
public:
    void CheckForNotifications();

    DERIVED_FIELDS(SomethingToClaimBehavior, currentMenuType, guilds, raids, timeToRefreshButtons)

private:
    void OnUpdate() override;
    void OnDisable() override { elapsedTime = timeToRefreshButtons; }

    GuildsMenuType currentMenuType = GuildsMenuType::Home;
    bool guilds = false, raids = false;
    float timeToRefreshButtons = 1;
    float elapsedTime = 1;
};

#pragma once

#include "guilds/screens/GuildsSubmenuGeneric.h"

class GuildBoardPage;
class TabButton;
struct GuildLeaderboardPage;

// The tab that ranks guilds by power: all of them, or those of the player's language.
class GuildsSubmenu : public GuildsSubmenuGeneric {
public:
    void ShowContent() override;
    void HideContent() override;
    void ShowWorldwideLeaderboard() { SelectBoard(true); }
    void ShowLocalLeaderboard() { SelectBoard(false); }

    DERIVED_FIELDS(GuildsSubmenuGeneric, worldwideButton, localButton, board, itemsContentHolder, leaderboardItemObject)

private:
    void SelectBoard(bool worldwide);
    void DrawLatestPage();
    void RequestPage(const std::string& cursor);
    void SetupLeaderboard(const GuildLeaderboardPage& guilds);

    Ref<TabButton> worldwideButton, localButton;
    Ref<GuildBoardPage> board;
    Ref<GameObject> itemsContentHolder, leaderboardItemObject;
    bool currentLeaderboardGlobal = true;
};

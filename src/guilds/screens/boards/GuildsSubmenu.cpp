#include "guilds/screens/boards/GuildsSubmenu.h"

#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/screens/boards/GuildBoardPage.h"
#include "online/session/OnlineManager.h"
#include "rewards/popups/RewardRows.h"
#include "ui/widgets/buttons/TabButton.h"

REGISTER_COMPONENT(GuildsSubmenu)
REGISTER_ACTIONS(GuildsSubmenu, ShowWorldwideLeaderboard, ShowLocalLeaderboard)

void GuildsSubmenu::ShowContent() {
    GuildManager::Callbacks::OnGlobalLeaderboardChanged.RegisterOnce(this, &GuildsSubmenu::DrawLatestPage);
    GuildManager::Callbacks::OnLocalLeaderboardChanged.RegisterOnce(this, &GuildsSubmenu::DrawLatestPage);
    GuildsSubmenuGeneric::ShowContent();
    // Ranks have moved on since the last look.
    GuildManager& client = *OnlineManager::GuildApi();
    client.latestGlobalLeaderboardPage = client.latestLocalLeaderboardPage = nullptr;
    ShowWorldwideLeaderboard();
}

void GuildsSubmenu::HideContent() {
    GuildManager::Callbacks::OnGlobalLeaderboardChanged.Unregister(this, &GuildsSubmenu::DrawLatestPage);
    GuildManager::Callbacks::OnLocalLeaderboardChanged.Unregister(this, &GuildsSubmenu::DrawLatestPage);
    GuildsSubmenuGeneric::HideContent();
}

void GuildsSubmenu::SelectBoard(bool worldwide) {
    using enum TabButton::State;
    currentLeaderboardGlobal = worldwide;
    worldwideButton->SetState(worldwide ? Selected : Default);
    localButton->SetState(worldwide ? Default : Selected);
    DrawLatestPage();
}

void GuildsSubmenu::DrawLatestPage() {
    const GuildManager& client = *OnlineManager::GuildApi();
    const auto page = currentLeaderboardGlobal ? client.latestGlobalLeaderboardPage : client.latestLocalLeaderboardPage;
    if (page) return SetupLeaderboard(*page);
    itemsContentHolder->SetActive(false);
    board->Clear();
    RequestPage("");
}

void GuildsSubmenu::RequestPage(const std::string& cursor) {
    GuildsRaidsManager& hub = *GuildsRaidsManager::instance();
    currentLeaderboardGlobal ? hub.GetLeaderboardGlobal(cursor) : hub.GetLeaderboardLocal(cursor);
}

void GuildsSubmenu::SetupLeaderboard(const GuildLeaderboardPage& guilds) {
    board->Show(guilds, guilds.me && OnlineManager::GuildApi()->IsMember());
    if (guilds.me) board->yourGuildLeaderboardItem->SetupItem(*guilds.me, nullptr);
    const auto fill = [&](GuildsLeaderboardItem& row, int i) {
        row.gameObject().SetName(fmt::format("Guild_{}", i + 1));
        row.SetupItem(guilds.page[i], {GuildsRaidsManager::instance().get(), &GuildsRaidsManager::ShowGuildDetail});
        if (guilds.me && guilds.me->guild.id == guilds.page[i].guild.id) board->UpdateUserItem(row.transform());
    };
    FillRewardRows<GuildsLeaderboardItem>(*itemsContentHolder, *leaderboardItemObject, guilds.page.count(), fill);
    board->UpdateNextAndPrevButtons(guilds.meta.next_page, guilds.meta.prev_page, {this, &GuildsSubmenu::RequestPage});
}

#include "guilds/screens/boards/GuildsLeaderboard.h"

#include "engine/text/Label.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/contests/GuildContenstContentManager.h"
#include "guilds/screens/GuildCountdown.h"
#include "guilds/screens/boards/GuildBoardPage.h"
#include "guilds/screens/boards/PrizeRows.h"
#include "home/BottomContentMenu.h"
#include "online/session/OnlineManager.h"
#include "rewards/popups/RewardRows.h"

REGISTER_COMPONENT(GuildLeaderboardElement)
REGISTER_COMPONENT(GuildsLeaderboard)
REGISTER_ACTIONS(GuildsLeaderboard, HideContent, ShowGuild, ShowRaids)

void GuildLeaderboardElement::SetupElement(const List<GuildContestModel::ContestReward>& contestReward,
                                           const ContestLeaderboardPage& leaderboardInfo,
                                           const Delegate<void(Transform&)>& updateUserItem) {
    prizeItem->SetupItem(contestReward);
    List<GuildLeaderboardEntryV2> winners = leaderboardInfo.page;
    winners.RemoveIf([&tier = contestReward.front()](const GuildLeaderboardEntryV2& entry) {
        return entry.rank < tier.tier_start || entry.rank > tier.tier_end;
    });
    winners.Sort([](const auto& a, const auto& b) { return a.rank < b.rank; });
    FillRewardRows<GuildsLeaderboardItem>(
        *guildsHolder, *guildItem, winners.count(), [&](GuildsLeaderboardItem& row, int i) {
            row.gameObject().SetName(fmt::format("Guild_{}", winners[i].rank));
            row.SetupItem(winners[i]);
            if (leaderboardInfo.me && leaderboardInfo.me->guild.id == winners[i].guild.id)
                updateUserItem(row.transform());
        });
}

void GuildsLeaderboard::ShowContent() {
    GuildsRaidsManager::instance()->HideAllContentInterfaces();
    GenericInterfaceController::ShowContent();
    leaderboardHolder->SetActive(false);
    content->SetActive(true);
    board->Clear();

    if (!OnlineManager::instance()->IsCurrentTimeValid() || !OnlineManager::GuildApi()) return;
    leaderboardModel = GuildContenstContentManager::FirstActiveContest();
    if (!leaderboardModel) return;
    leaderboardModel->SetEventPopupShowed(true);
    titleText->SetText(leaderboardModel->title());
    descriptionText->SetText(leaderboardModel->description());
    countdown->UpdateTime(leaderboardModel->EndDate(), {this, &GuildsLeaderboard::EndContest});
    if (IsContentActive()) RequestPage("");
}

void GuildsLeaderboard::HideContent() {
    if (!IsContentActive()) return;
    GenericInterfaceController::HideContent();
    content->SetActive(false);
}

void GuildsLeaderboard::ShowGuild() {
    HideContent();
    BottomContentMenu::instance()->ShowGuild();
}

void GuildsLeaderboard::ShowRaids() {
    HideContent();
    GuildsRaidsManager::instance()->OpenRaidsMenu();
}

void GuildsLeaderboard::EndContest() {
    GuildsRaidsManager::instance()->HideAllContentInterfaces();
    GuildsRaidsManager::instance()->ShowContestEnd();
}

Task<> GuildsLeaderboard::GetLeaderboardTask(std::string cursor) {
    GuildManager& client = *OnlineManager::GuildApi();
    // The screen may be opened anew meanwhile, with no contest or the next one.
    const std::shared_ptr<GuildContestModel> contest = leaderboardModel;
    if (co_await GuildsRaidsManager::instance()->WaitFor(
            client.RetrieveContestLeaderboard(contest->activeInstanceId(), cursor)) &&
        contest == leaderboardModel)
        PopulateLeaderboard(contest->ContestRewardsByTier(), *client.latestContestPage);
}

void GuildsLeaderboard::PopulateLeaderboard(const GuildContestModel::RewardsByTier& rewardsByTier,
                                            const ContestLeaderboardPage& page) {
    board->Show(page, page.me.has_value());
    if (page.me) board->yourGuildLeaderboardItem->SetupItem(*page.me);
    const auto tiers = rewardsByTier.Values();
    const auto fill = [&](GuildLeaderboardElement& tier, int i) {
        tier.gameObject().SetName(fmt::format("Rank_{}", i + 1));
        tier.SetupElement(tiers[i], page, {board.get(), &GuildBoardPage::UpdateUserItem});
    };
    FillRewardRows<GuildLeaderboardElement>(*leaderboardHolder, *leaderboardItem, tiers.count(), fill);
    board->UpdateNextAndPrevButtons(NextCursor(rewardsByTier, page), page.meta.prev_page,
                                    {this, &GuildsLeaderboard::RequestPage});
}

std::string GuildsLeaderboard::NextCursor(const GuildContestModel::RewardsByTier& rewardsByTier,
                                          const ContestLeaderboardPage& page) {
    const bool isLast = !rewardsByTier.empty() && !page.page.empty() &&
                        page.page.back().rank >= rewardsByTier.Values().back().front().tier_end;
    return isLast ? "" : page.meta.next_page;
}

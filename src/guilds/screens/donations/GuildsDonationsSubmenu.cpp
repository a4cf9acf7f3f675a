#include "guilds/screens/donations/GuildsDonationsSubmenu.h"

#include "guilds/GuildsRaidsManager.h"
#include "guilds/client/GuildManager.h"
#include "guilds/screens/GuildCountdown.h"
#include "guilds/screens/boards/ContestEntrances.h"
#include "guilds/screens/boards/LeaderboardController.h"
#include "guilds/screens/donations/DonationRows.h"
#include "online/session/OnlineManager.h"
#include "rewards/popups/RewardRows.h"
#include "ui/widgets/layout/CenterObjectInScrollRect.h"

REGISTER_COMPONENT(HeaderDonationsSubmenu)
REGISTER_COMPONENT(GuildsDonationsSubmenu)

void HeaderDonationsSubmenu::Initialize(const List<DonationRewardModel>& rewards,
                                        const Donations::DonationStateResponse& donationInfo, bool donationEnd,
                                        Callback onDonEnd) {
    guildDonationsProgressBar->UpdateBar(donationInfo.earned_xp, rewards.empty() ? 0 : rewards.back().requiredXp);
    SetupRewards(rewards, donationInfo, donationEnd);
    countdown->UpdateTime(donationInfo.ends_at, std::move(onDonEnd));
}

void HeaderDonationsSubmenu::SetupRewards(const List<DonationRewardModel>& rewards,
                                          const Donations::DonationStateResponse& donationInfo, bool donationEnd) {
    const RectTransform* lastClaimable = nullptr;
    const auto fill = [&](GuildRewardDonationItem& item, int i) {
        const Donations::RewardState* state = Donations::WithIndex(donationInfo.rewards, rewards[i].index);
        item.gameObject().SetName(fmt::format("DonationReward_{}", i));
        item.SetupItem(rewards[i], state, donationEnd);
        if (state && state->reached && !state->claimed) lastClaimable = &item.rectTransform();
    };
    FillRewardRows<GuildRewardDonationItem>(*guildRewardsHolder, *guildRewardDonationItem, rewards.count(), fill);
    rewardsScrollRect->SetHorizontalPosition(0);
    if (lastClaimable) CenterObjectInScrollRect::ScrollToCenter(*rewardsScrollRect, *lastClaimable, kHorizontal);
}

void GuildsDonationsSubmenu::ShowContent() {
    GuildsRaidsManager& hub = *GuildsRaidsManager::instance();
    GuildsSubmenuGeneric::ShowContent();
    leaderboardController->InitializeController(hub.donationsUIData.latestRetrievedDonationState);
    hub.OnDonationsMenuRefresh.Add(this, &GuildsDonationsSubmenu::RefreshDonationsState);
    RefreshDonationsState(hub.donationsUIData);
    leaderboardEvent->SetupElement();
}

void GuildsDonationsSubmenu::HideContent() {
    GuildsRaidsManager::instance()->OnDonationsMenuRefresh.Remove(this, &GuildsDonationsSubmenu::RefreshDonationsState);
    GuildsSubmenuGeneric::HideContent();
}

void GuildsDonationsSubmenu::RefreshDonationsState(const DonationsUIData& data) {
    if (!data.latestRetrievedDonationState || !data.donationModel) return;
    donationsInfo = data.latestRetrievedDonationState;
    donationModel = data.donationModel;
    donationModel->SetEventPopupShowed(true);
    SetupSubmenu(false);
    leaderboardController->SetupLeaderboard(donationsInfo);
    header->Initialize(donationModel->Rewards(), *donationsInfo, false, {this, &GuildsDonationsSubmenu::DonationEnd});
}

void GuildsDonationsSubmenu::SetupSubmenu(bool donEnd) {
    const List<DonationTaskModel>& tasks = donationModel->Tasks();
    FillRewardRows<GuildDonationsItem>(
        *donationListHolder, *donationItem, tasks.count(), [&](GuildDonationsItem& row, int i) {
            row.gameObject().SetName(fmt::format("Donation_{}", i));
            row.SetupElement(tasks[i], Donations::WithIndex(donationsInfo->tasks, tasks[i].index),
                             OnlineManager::GuildApi()->GetDonationCost(tasks[i]), donEnd);
        });
}

void GuildsDonationsSubmenu::DonationEnd() {
    header->Initialize(donationModel->Rewards(), *donationsInfo, true, nullptr);
    SetupSubmenu(true);
    GuildsRaidsManager::instance()->ShowBlockingPopup(BlockinPopupReason::DonationEnd);
}

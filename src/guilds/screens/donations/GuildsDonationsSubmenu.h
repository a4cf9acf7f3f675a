#pragma once

#include "guilds/donations/DonationModel.h"
#include "guilds/screens/GuildsSubmenuGeneric.h"

class GuildCountdown;
class GuildDonationsProgressBar;
class LeaderboardController;
class LeaderboardEvent;

// The guild's experience in the run, the rewards that it earns, and the time left.
class HeaderDonationsSubmenu : public Component {
public:
    void Initialize(const List<DonationRewardModel>& rewards, const Donations::DonationStateResponse& donationInfo,
                    bool donationEnd, Callback onDonEnd);

    FIELDS(guildDonationsProgressBar, countdown, guildRewardDonationItem, guildRewardsHolder, rewardsScrollRect)

private:
    void SetupRewards(const List<DonationRewardModel>& rewards, const Donations::DonationStateResponse& donationInfo,
                      bool donationEnd);

    Ref<GuildDonationsProgressBar> guildDonationsProgressBar;
    Ref<GuildCountdown> countdown;
    Ref<GameObject> guildRewardDonationItem, guildRewardsHolder;
    Ref<ScrollView> rewardsScrollRect;
};

// The donations tab: the present run's rewards, its tasks and its boards.
class GuildsDonationsSubmenu : public GuildsSubmenuGeneric {
public:
    void ShowContent() override;
    void HideContent() override;

    DERIVED_FIELDS(GuildsSubmenuGeneric, header, donationListHolder, donationItem, leaderboardController,
                   leaderboardEvent)

private:
    void RefreshDonationsState(const DonationsUIData& data);
    void SetupSubmenu(bool donEnd);
    void DonationEnd();

    Ref<HeaderDonationsSubmenu> header;
    Ref<GameObject> donationListHolder, donationItem;
    Ref<LeaderboardController> leaderboardController;
    Ref<LeaderboardEvent> leaderboardEvent;
    std::shared_ptr<Donations::DonationStateResponse> donationsInfo;
    std::shared_ptr<DonationModel> donationModel;
};

#pragma once

#include "engine/scene/Component.h"
#include "guilds/donations/DonationModel.h"

class Button;
class Image;
class Label;
class RaidRewardItem;
class RewardIconClaimStatus;

// The guild's experience, out of what the run's last reward needs.
class GuildDonationsProgressBar : public Component {
public:
    void UpdateBar(int currentValue, int maxValue);

    FIELDS(barFill, guildContributionsValueText)

private:
    Ref<Image> barFill;
    Ref<Label> guildContributionsValueText;
};

// One reward of a run. Without a state it cannot be claimed.
class GuildRewardDonationItem : public Component {
public:
    void SetupItem(const DonationRewardModel& rewardModel, const Donations::RewardState* rewardState, bool donationEnd);

    FIELDS(requireXpValueText, claimButton, rewardIcon)

private:
    Ref<Label> requireXpValueText;
    Ref<Button> claimButton;
    Ref<RewardIconClaimStatus> rewardIcon;
};

// The experience that one donation earns.
class DonationsXpContainer : public Component {
public:
    void SetupItem(int xpValue, bool complete);

    FIELDS(starImage, completeObject, prizeValueText)

private:
    Ref<Image> starImage;
    Ref<GameObject> completeObject;
    Ref<Label> prizeValueText;
};

// One thing to donate. Without a state it cannot be.
class GuildDonationsItem : public Component {
public:
    void SetupElement(const DonationTaskModel& taskModel, const Donations::TaskState* taskState,
                      int64_t nextCostDonation, bool donationEnd);

    FIELDS(donationsXpContainer, raidRewardItem, donationNameText, currentValueToDonateText, rewardInInventoryText,
           maxDonationLimitText, donateButton)

private:
    Ref<DonationsXpContainer> donationsXpContainer;
    Ref<RaidRewardItem> raidRewardItem;
    // The second shows what the player has, and the third the cost.
    Ref<Label> donationNameText, currentValueToDonateText, rewardInInventoryText, maxDonationLimitText;
    Ref<Button> donateButton;
};

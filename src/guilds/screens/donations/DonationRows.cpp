#include "guilds/screens/donations/DonationRows.h"

#include "core/locale/Locale.h"
#include "core/locale/MetagameTMPExtensions.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/screens/boards/PrizeRows.h"
#include "heroes/wallet/InventoryManager.h"
#include "rewards/model/Reward.h"
#include "ui/widgets/RewardIcon.h"

REGISTER_COMPONENT(GuildDonationsProgressBar)
REGISTER_COMPONENT(GuildRewardDonationItem)
REGISTER_COMPONENT(DonationsXpContainer)
REGISTER_COMPONENT(GuildDonationsItem)

void GuildDonationsProgressBar::UpdateBar(int currentValue, int maxValue) {
    barFill->SetFillAmount(maxValue > 0 ? static_cast<float>(currentValue) / static_cast<float>(maxValue) : 1);
    guildContributionsValueText->SetText(
        fmt::format("{}: {}/{}", Locale::GetString("String_GuildXpContributions"), currentValue, maxValue));
}

void GuildRewardDonationItem::SetupItem(const DonationRewardModel& rewardModel,
                                        const Donations::RewardState* rewardState, bool donationEnd) {
    const auto reward = std::make_shared<Reward>(*rewardModel.reward);
    reward->rewardClaimed = rewardState && rewardState->claimed;
    requireXpValueText->SetText(fmt::format("{}XP", rewardModel.requiredXp));
    rewardIcon->SetupRewardGraphics(reward);
    rewardIcon->UpdateClaimStatus(*reward);

    claimButton->gameObject().SetActive(rewardState && rewardState->reached && !rewardState->claimed && !donationEnd);
    claimButton->RemoveAllListeners();
    claimButton->AddListener([rewardModel] { GuildsRaidsManager::instance()->ClaimReward(rewardModel); });
}

void DonationsXpContainer::SetupItem(int xpValue, bool complete) {
    prizeValueText->SetText(fmt::format("{} XP", xpValue));
    completeObject->SetActive(complete);
    starImage->SetAlpha(complete ? 0.5f : 1);
    prizeValueText->SetAlpha(complete ? 0.5f : 1);
}

void GuildDonationsItem::SetupElement(const DonationTaskModel& taskModel, const Donations::TaskState* taskState,
                                      int64_t nextCostDonation, bool donationEnd) {
    const int64_t owned = InventoryManager::generalInventory().Item(taskModel.currencyId);
    const bool atLimit = taskState && taskState->times_donated >= taskModel.maxDonations;
    const bool isOpen = taskState && !atLimit;
    donationsXpContainer->SetupItem(taskModel.rewardedXp, atLimit);
    raidRewardItem->SetupElement(taskModel.AsReward(owned));
    donationNameText->SetText(Locale::GetString(taskModel.currencyId));

    currentValueToDonateText->gameObject().SetActive(isOpen);
    currentValueToDonateText->SetText(fmt::format("{}/", owned));
    rewardInInventoryText->gameObject().SetActive(isOpen);
    MetagameTMPExtensions::SetInt(*rewardInInventoryText, nextCostDonation);
    maxDonationLimitText->gameObject().SetActive(atLimit);
    maxDonationLimitText->SetText(
        fmt::format("{}({})", Locale::GetString("String_MaxDonationLimit"), taskModel.maxDonations));

    donateButton->SetInteractable(isOpen && owned >= nextCostDonation && !donationEnd);
    donateButton->RemoveAllListeners();
    donateButton->AddListener([=] {
        // The next one costs more.
        EventSystem::EndTaps();
        GuildsRaidsManager::instance()->DonateItem(taskModel, nextCostDonation);
    });
}

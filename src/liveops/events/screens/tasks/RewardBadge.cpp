#include "liveops/events/screens/tasks/RewardBadge.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "ui/popups/PopupReferences.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/ButtonWrapper_UI2.h"
#include "ui/widgets/RewardIcon.h"
#include "ui/widgets/bars/ProgressBar.h"

REGISTER_COMPONENT(RewardBadge)
REGISTER_ACTIONS(RewardBadge, OnRewardToolTip)
REGISTER_COMPONENT(RewardBadgeList)

void RewardBadge::Initialize(SharedEventSave i_eventSave, std::shared_ptr<RewardModel> i_rewardDescriptor,
                             const RewardModel* i_prevReward) {
    eventSaveRef = std::move(i_eventSave);
    rewardDescriptorRef = std::move(i_rewardDescriptor);
    RequirementTextRef->SetText(XpText(rewardDescriptorRef->rewardThreshold));
    progressBarRef->SetValueMin(i_prevReward ? i_prevReward->rewardThreshold : 0);
    progressBarRef->SetValueMax(rewardDescriptorRef->rewardThreshold);
    progressBarRef->DisableText();
    RefreshXpValue();
    rewardIconRef->SetupRewardGraphics(rewardDescriptorRef->progressReward, true);
    rewardIconRef->DisableBackgroundIfEmpty();
}

void RewardBadge::RefreshXpValue() {
    progressBarRef->SetValueCurrent(eventSaveRef ? eventSaveRef->TotalProgress() : 0);
    UpdateRewardStatus();
}

void RewardBadge::UpdateRewardStatus() {
    if (!eventSaveRef || eventSaveRef->TotalProgress() < rewardDescriptorRef->rewardThreshold)
        return SetAspect(Aspect::eProgress);
    SetAspect(eventSaveRef->IsClaimed(*rewardDescriptorRef) ? Aspect::eClaimed : Aspect::eCanClaim);
}

void RewardBadge::SetAspect(Aspect i_aspect) {
    const bool canClaim = i_aspect == Aspect::eCanClaim;
    progressBarRef->gameObject().SetActive(i_aspect == Aspect::eProgress);
    RequirementTextRef->gameObject().SetActive(i_aspect == Aspect::eProgress);
    claimedBadge->SetActive(i_aspect == Aspect::eClaimed);
    buttonRef->gameObject().SetActive(i_aspect != Aspect::eProgress);
    buttonRef->SetButtonText(canClaim ? Locale::GetString("String_claim") : "");
    buttonRef->SetActionCallback(canClaim ? Callback(this, &RewardBadge::OnClaimButtonPressed) : Callback());
}

void RewardBadge::OnClaimButtonPressed() {
    buttonRef->SetActionCallback({});
    const std::shared_ptr<Reward> paid = eventSaveRef->ClaimReward(*rewardDescriptorRef);
    if (!paid) return;
    UpdateRewardStatus();
    PopupReferences::instance()->ShowRewardsPopup(paid);
}

void RewardBadge::OnRewardToolTip() {
    TooltipManager::gameplayInstance()->ShowTooltip(*rewardDescriptorRef->progressReward,
                                                    Locale::GetString("String_Reward") + ":", transform().position());
}

void RewardBadgeList::RefreshBadges(const SharedEventSave& i_eventSave, const EventTiers& i_rewards) {
    ClearBadges();
    for (int i = 0; i < i_rewards.count(); ++i) {
        const Ref<RewardBadge> badge = Instantiate(badgeTemplate, &gameObject());
        badge->gameObject().SetName(fmt::format("Tier{}", i + 1));
        badge->Initialize(i_eventSave, i_rewards[i], i > 0 ? i_rewards[i - 1].get() : nullptr);
    }
}

void RewardBadgeList::RefreshXpInBadges() {
    for (const Ref<RewardBadge>& badge : gameObject().GetComponentsInChildren<RewardBadge>()) badge->RefreshXpValue();
}

void RewardBadgeList::ClearBadges() {
    DiscardChildren(gameObject());
}

/*
 * Fills one cell of the ladder and handles its claim button. Initialize picks the event's tiers
 * that belong to this step and side, shows their icons, and derives a button status from the save.
 * The status alone decides the button's sprite, text and action. Claiming pays each tier, shows a
 * popup and derives the status again, and buying the pass does the same for a restricted cell.
 */
#include "liveops/events/screens/ladders/GatchaRewardContainer.h"

#include "core/locale/Locale.h"
#include "engine/ui/Image.h"
#include "heroes/roster/HeroData.h"
#include "heroes/roster/HeroesManager.h"
#include "missions/screens/RewardIconList.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper_UI2.h"
#include "ui/widgets/RewardIcon.h"

REGISTER_COMPONENT(GatchaRewardContainer)
REGISTER_COMPONENT(RewardAspect)

namespace {

// The fonts draw it as a padlock.
constexpr char kPadlock[] = "¶";

// Null unless the reward names a hero whom the player has yet to unlock.
HeroData* LockedHeroOf(const Reward& reward) {
    HeroData* hero = reward.rewardType == RewardType::Hero ? HeroesManager::FindHero(reward.GetPrimaryTag()) : nullptr;
    return hero && !hero->IsHeroUnlocked(true) ? hero : nullptr;
}

}  // namespace

void GatchaRewardContainer::Initialize(SharedEventSave i_eventSave, SharedEvent i_eventDescriptor,
                                       std::shared_ptr<TaskModel> i_task, int rewardTier,
                                       RewardRestriction i_restriction) {
    eventSaveRef = std::move(i_eventSave);
    eventDescriptor = std::move(i_eventDescriptor);
    taskDescriptorRef = std::move(i_task);
    restriction = i_restriction;
    rewardsRef = eventDescriptor->rewardsDefinitions;
    // The threshold must match exactly: with rewardTier 30, a tier at 25 is dropped, and so is one
    // at 30 for the other side.
    rewardsRef.RemoveIf(
        [&](const auto& tier) { return tier->rewardThreshold != rewardTier || tier->restriction != restriction; });
    for (int i = 0; i < rewardIconsRef.count(); ++i)
        ShowRewardIfAny(rewardIconsRef[i]->gameObject(),
                        rewardsRef.HasIndex(i) ? rewardsRef[i]->progressReward : nullptr);

    buttonRef->gameObject().SetActive(!rewardsRef.empty());
    backgroundRef->SetActive(!rewardsRef.empty());
    // Must return before the status is worked out, since all_of is true for an empty list and
    // would mark an empty cell as claimed.
    if (rewardsRef.empty()) return;
    RefreshClaimStatus();
    // Turns a reached cell from eRestricted to eCanClaim as soon as the pass is bought.
    GlobalCallbacks::OnPremiumPassPurchased.RegisterOnce(this, &GatchaRewardContainer::RefreshClaimStatus);
}

void GatchaRewardContainer::OnDisable() {
    GlobalCallbacks::OnPremiumPassPurchased.Unregister(this, &GatchaRewardContainer::RefreshClaimStatus);
}

bool GatchaRewardContainer::IsReached() const {
    // Measured against the target in the task's Value1. The rewardTier given to Initialize serves
    // only to pick the tiers.
    return eventSaveRef->TotalProgress() >= TaskRules::NumberIn(taskDescriptorRef->Value1);
}

void GatchaRewardContainer::RefreshClaimStatus() {
    using enum ButtonStatus;
    if (std::ranges::all_of(rewardsRef, [this](const auto& tier) { return eventSaveRef->IsClaimed(*tier); }))
        return SetButtonStatus(eAlreadyClaimed);
    // The order matters: a step not yet reached shows as locked even to an owner of the pass, and
    // the offer to buy appears only once it is reached.
    SetButtonStatus(!IsReached() ? eLocked : eventSaveRef->UserOwnsRestriction(restriction) ? eCanClaim : eRestricted);
}

void GatchaRewardContainer::SetButtonStatus(ButtonStatus status) {
    using enum ButtonStatus;
    // An empty action clears the one set before, so a cell that has been claimed keeps no claim
    // callback.
    const auto show = [this](const std::string& text, Callback action) {
        buttonRef->SetButtonText(text);
        buttonRef->SetActionCallback(std::move(action));
    };
    buttonStatus = status;
    claimedImgRef->SetActive(status == eAlreadyClaimed);
    buttonRef->SetSprite((status == eLocked ? lockedTheme : activeTheme).buttonSprite);
    const std::string claim = Locale::GetString("String_claim");
    switch (status) {
        case eLocked: return show(kPadlock, {});
        case eRestricted: return show(kPadlock + claim, {this, &GatchaRewardContainer::OnUnlockRestrictionPressed});
        case eCanClaim: return show(claim, {this, &GatchaRewardContainer::OnClaimButtonPressed});
        case eAlreadyClaimed: return show("", {});
    }
}

// A hero who joins gets the reveal, in place of the list of everything.
void GatchaRewardContainer::OnClaimButtonPressed() {
    RewardList collected;
    bool revealedHero = false;
    for (const auto& tier : rewardsRef) {
        // Looked up before the claim, because afterwards the hero may be unlocked and could not be
        // told from one the player already had.
        HeroData* lockedHero = LockedHeroOf(*tier->progressReward);
        const std::shared_ptr<Reward> paid = eventSaveRef->ClaimReward(*tier);
        // A tier that pays nothing is skipped, and the others are still claimed.
        if (!paid) continue;
        collected.push_back(paid);
        if (!lockedHero || !lockedHero->IsHeroUnlocked(true)) continue;
        PopupReferences::instance()->ShowRewardsPopup(paid);
        revealedHero = true;
    }
    if (!revealedHero && !collected.empty()) PopupReferences::instance()->ShowRewardsPopup(collected);
    RefreshClaimStatus();
}

void GatchaRewardContainer::OnUnlockRestrictionPressed() {
    PopupReferences::instance()->ShowBuyPremiumPassPopup(eventDescriptor);
}

void RewardAspect::SetTheme(Theme theme) {
    backgroundRef->SetSprite(theme == Theme::ePremium ? premiumBackground : standardBackground);
}

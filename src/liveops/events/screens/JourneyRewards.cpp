#include "liveops/events/screens/JourneyRewards.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "core/util/RarityTexts.h"
#include "engine/text/Label.h"
#include "liveops/events/screens/EventLayoutUiHeader.h"
#include "liveops/events/screens/EventsMenu.h"
#include "online/session/OnlineManager.h"
#include "rewards/grant/RewardsManager.h"
#include "state/save/GameStateManager.h"
#include "state/startup/GameLoadingManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"
#include "ui/popups/EventListeners.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper_UI2.h"
#include "ui/widgets/RewardIcon.h"

REGISTER_COMPONENT(LoginRewardReferences)
REGISTER_COMPONENT(JourneyRewards)

namespace {

// The name of a reward that is still to be drawn is only its rarity.
std::string CaptionOf(const Reward& reward) {
    const std::string name = RewardsManager::GetRewardName(reward);
    if (!reward.IsRewardRandom()) return name;
    if (reward.rewardType == RewardType::Weapon) {
        return Locale::GetString("String_journey_weapon", RarityTexts::Before("String_Weapon", reward.GetPrimaryTag()));
    }
    return reward.rewardType == RewardType::Trinket ? Locale::GetString("String_journey_trinket", name) : name;
}

}  // namespace

void LoginRewardReferences::Initialize(std::shared_ptr<Reward> reward, Callback claimAction) {
    countdown.Stop();
    buttonCallback = std::move(claimAction);
    rewardNameRef->SetText(CaptionOf(*reward));
    rewardIconRef->SetupRewardGraphics(std::move(reward));
    rewardIconRef->DisableBackgroundIfEmpty();
    currentState = State::eShowDay;
    RefreshState();
}

void LoginRewardReferences::SetState(State state) {
    if (std::exchange(currentState, state) != state) RefreshState();
}

void LoginRewardReferences::RefreshState() {
    const bool canClaim = currentState == State::eCanClaim;
    const bool hasButton = canClaim || currentState == State::eClaimed;
    collectButton->gameObject().SetActive(hasButton);
    collectButton->SetButtonText(canClaim ? Locale::GetString("String_claim") : "");
    collectButton->SetActionCallback(canClaim ? buttonCallback : Callback());
    claimedImageRef->SetActive(currentState == State::eClaimed);
    dayTextRef->gameObject().SetActive(!hasButton);
    dayTextRef->SetText(currentState == State::eShowDay ? Locale::GetString("String_Day_x", day) : "");
}

void LoginRewardReferences::UpdateRemainingTime(TimeSpan left) {
    countdown.Stop();
    countdown = StartRoutine(CountDownTo(TimerUtility::CurrentTime() + left));
}

// By the clock, since seconds that are counted off run fast with the game's speed and stand still in the background.
Routine LoginRewardReferences::CountDownTo(DateTime due) {
    while (TimerUtility::CurrentTime() < due) {
        dayTextRef->SetText(
            TimerUtility::FormatSeconds(TimerUtility::ConvertToTimestamp(due - TimerUtility::CurrentTime())));
        co_await Seconds(1);
    }
    SetState(State::eCanClaim);
}

GameObject& LoginRewardReferences::claimButton() const {
    return *collectButton->gameObject().Find("Press");
}

void JourneyRewards::ShowContent() {
    gameObject().SetActive(true);
    Refresh();
    EventListeners::instance()->RegisterBackButtonListener({this, &JourneyRewards::HideContent});
    FTUEManager::instance()->JourneyEventMenuShown();
}

void JourneyRewards::HideContent() {
    EventListeners::instance()->RemoveBackButtonListener({this, &JourneyRewards::HideContent});
    gameObject().SetActive(false);
    FTUEManager::instance()->JourneyEventMenuClosed();
    EventsMenu::instance()->RefreshEventMenu();
}

void JourneyRewards::Refresh() {
    using State = LoginRewardReferences::State;
    const GameLoadingManager& profile = *GameLoadingManager::instance();
    headerRef->SetHeader(Locale::GetString("String_Journey_Menu_Title"),
                         Locale::GetString("String_Journey_Menu_Subtitle"), {this, &JourneyRewards::HideContent});
    const TimeSpan left = TimeSpan::FromDays(1) - (TimerUtility::CurrentTime() - profile.lastJourneyRewardCollected);
    bool isNext = true;
    for (int day = 1; day <= rewards.count(); ++day) {
        LoginRewardReferences& row = *rewards[day - 1];
        const std::shared_ptr<Reward>& reward = profile.journeyStartRewards.At(day);
        row.Initialize(reward, {this, [this, day] { OnClaimPressed(day); }});
        if (reward->rewardClaimed) {
            row.SetState(State::eClaimed);
        } else if (std::exchange(isNext, false)) {
            row.SetState(left > TimeSpan::Zero() ? State::ePendingFuture : State::eCanClaim);
            if (left > TimeSpan::Zero()) row.UpdateRemainingTime(left);
        }
    }
}

GameObject* JourneyRewards::ClaimButton() const {
    for (const Ref<LoginRewardReferences>& row : rewards) {
        if (row->state() == LoginRewardReferences::State::eCanClaim) return &row->claimButton();
    }
    return nullptr;
}

void JourneyRewards::OnClaimPressed(int day) {
    // The tutorial waits for this claim, so there it needs no server.
    const bool isTaught = FTUEManager::instance()->StepOf(FtueType::EventsTutorial) < FTUE_Step::endEventsTutorial;
    if (isTaught || OnlineManager::instance()->IsCurrentTimeValid()) return ClaimReward(day);
    PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
}

void JourneyRewards::ClaimReward(int day) {
    GameLoadingManager& profile = *GameLoadingManager::instance();
    const std::shared_ptr<Reward> reward = profile.journeyStartRewards.At(day);
    if (reward->rewardClaimed || !RewardsManager::instance()->CollectReward(*reward)) return;
    const DateTime reset = TimerUtility::DailyRefresh();
    profile.lastJourneyRewardCollected = TimerUtility::CurrentTime() >= reset ? reset : reset - TimeSpan::FromDays(1);

    PopupReferences::instance()->ShowRewardsPopup(reward);
    Refresh();
    GameStateManager::Instance()->RequestSave();
    FTUEManager::instance()->DailyRewardClaimed();
    AnalyticsManager::instance()->SendAdjustEvent("reward_claimed");
}

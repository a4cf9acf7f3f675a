#include "missions/screens/GenericMineDetails.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "missions/map/MapManager.h"
#include "missions/screens/MineSkips.h"
#include "missions/screens/MissionActions.h"
#include "missions/screens/MissionConditions.h"
#include "ui/widgets/ButtonWrapper.h"
#include "ui/widgets/RewardIcon.h"

REGISTER_COMPONENT(GenericMineDetails)

void GenericMineDetails::ShowPopup(std::shared_ptr<MiningMission> mine) {
    mission = std::move(mine);
    firstReward->SetupRewardGraphics(mission->firstReward);
    secondReward->SetupRewardGraphics(mission->secondReward);
    oldMissionState = mission->GetMissionState();
    switch (oldMissionState) {
        case MiningMissionState::CanStart: return ShowNew();
        case MiningMissionState::Ongoing: return ShowOngoing();
        case MiningMissionState::WaitingToCollect: return ShowWaitingForCollect();
        case MiningMissionState::Recharging: return ShowRecharging();
        case MiningMissionState::Invalid: return;
    }
}

void GenericMineDetails::ShowPartsFor(MiningMissionState state) {
    const bool ongoing = state == MiningMissionState::Ongoing;
    const bool waiting = state == MiningMissionState::WaitingToCollect;
    rewardsSubtitle->gameObject().SetActive(!waiting);
    secondReward->gameObject().SetActive(!waiting || mission->secondRewardWin);
    actionButton->gameObject().SetActive(!ongoing);
    claimNowButton->gameObject().SetActive(ongoing);
    watchAdButton->gameObject().SetActive(ongoing);
    missionConditions->gameObject().SetActive(!ongoing);
    missionHeroesParent->SetActive(ongoing);
    ongoing ? ShowMissionHeroes() : ShowConditions();
}

void GenericMineDetails::ShowNew() {
    ShowPartsFor(MiningMissionState::CanStart);
    rewardsSubtitle->SetText(Locale::GetString("String_improve_chances"));
    timerText->SetText(TimerUtility::FormatTimeInterval(TimeSpan::FromHours(mission->timeToLoot)));
}

void GenericMineDetails::ShowOngoing() {
    ShowPartsFor(MiningMissionState::Ongoing);
    rewardsSubtitle->SetText(Locale::GetString("String_mine_chance", mission->GetActualSecondRewardChance()));
    claimNowButton->SetActionCallback({this, &GenericMineDetails::TrySkipTime});
    watchAdButton->SetActionCallback({this, &GenericMineDetails::TrySkipTimeAd});
    UpdateMissionTimer();
    UpdateAdTimer();
    UpdateSkipPrice();
}

void GenericMineDetails::ShowWaitingForCollect() {
    mission->ChooseSecondReward();
    ShowPartsFor(MiningMissionState::WaitingToCollect);
    actionButton->SetButtonText(Locale::GetString("String_collect"));
    actionButton->SetActionCallback({this, &GenericMineDetails::ClaimRewards});
    timerText->SetText(Locale::GetString("String_expeditions"));
}

void GenericMineDetails::ShowRecharging() {
    ShowPartsFor(MiningMissionState::Recharging);
    actionButton->SetButtonText(Utf8::ToUpper(Locale::GetString("String_completed")));
    actionButton->SetActionCallback({});
    timerText->SetText(Locale::GetString("String_mine_emptied"));
    UpdateRechargeTimer();
}

void GenericMineDetails::ShowConditions() {
    missionConditions->gameObject().SetActive(true);
    missionConditions->ShowConditions(mission->entryRequirments, mission->minStars, mission->minPower,
                                      mission->numberOfHeroes);
}

void GenericMineDetails::ShowMissionHeroes() {
    missionHeroesParent->SetActive(true);
    MissionActions::ShowPortraits(missionHeroes, mission->heroesInMission);
}

void GenericMineDetails::UpdateMissionTimer() {
    timerText->SetText(TimerUtility::FormatTimeInterval(mission->ComputeTimeLeft()));
}

void GenericMineDetails::UpdateSkipPrice() {
    priceText->SetText(std::to_string(MineSkips::Price(*mission, GetBlockadeMultiplicator())));
}

void GenericMineDetails::UpdateAdTimer() {
    const std::optional<TimeSpan> cooldown = MineSkips::UpdateVideoCooldown(*mission);
    watchAdButton->SetButtonText(cooldown ? MineSkips::ClockText(*cooldown)
                                          : Locale::GetString("String_minus_hour", MineSkips::kHoursPerVideo));
}

void GenericMineDetails::UpdateRechargeTimer() {
    rewardsSubtitle->SetText(fmt::format("{}: <b><color=yellow>{}</color></b>", Locale::GetString("String_mine_refill"),
                                         TimerUtility::FormatTimeInterval(mission->GetTimeUntilRefresh())));
}

void GenericMineDetails::OnUpdate() {
    if (!mission || isClosed()) return;
    if (mission->GetMissionState() != oldMissionState) return ShowPopup(mission);
    refreshTime -= Time::delta();
    if (refreshTime > 0) return;
    refreshTime = kRefreshSeconds;
    if (oldMissionState == MiningMissionState::Recharging) UpdateRechargeTimer();
    if (oldMissionState != MiningMissionState::Ongoing) return;
    UpdateMissionTimer();
    UpdateAdTimer();
    UpdateSkipPrice();
}

void GenericMineDetails::StartMission() {
    if (!MissionActions::RequireServerTime() || !mission->CanStart()) return;
    DisableObject();
    MissionActions::PickSquad(*mission);
}

void GenericMineDetails::TrySkipTime() {
    if (MineSkips::OfferFinishNow(*mission, GetBlockadeMultiplicator())) ShowPopup(mission);
}

void GenericMineDetails::TrySkipTimeAd() {
    MineSkips::OfferVideo(mission, {this, &GenericMineDetails::AdCallback});
}

void GenericMineDetails::AdCallback() {
    ShowPopup(mission);
}

void GenericMineDetails::CleanUp() {
    actionButton->SetActionCallback({});
}

void GenericMineDetails::PerformClose() {
    MapManager::instance()->EnableControls();
    BasePopup::PerformClose();
}

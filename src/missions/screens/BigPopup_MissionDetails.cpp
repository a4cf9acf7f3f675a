#include "missions/screens/BigPopup_MissionDetails.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "liveops/towers/TowersManager.h"
#include "missions/idle/OfflineProgressionManager.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/MissionActions.h"
#include "missions/screens/MissionConditions.h"
#include "missions/screens/MissionOfflineIndicator.h"
#include "rewards/grant/RewardsManager.h"
#include "state/tuning/GameVars.h"
#include "tutorial/FTUEManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/ButtonWrapper.h"
#include "ui/widgets/RewardIcon.h"
#include "ui/widgets/bars/ProgressBar.h"

REGISTER_COMPONENT(BigPopup_MissionDetails)

namespace {

constexpr int kGuidedStageReached = 1;
constexpr int kGuidedStageInReach = 10;

bool IsRunUnderWay(const Mission& mission) {
    return mission.started() && !mission.finished();
}

}  // namespace

Ref<BigPopup_MissionDetails> PopupReferences::ShowMissionDetailsPopup(std::string_view missionId) {
    const auto popup = Open<BigPopup_MissionDetails>(bigPopupMissionDetails);
    popup->ShowPopup(missionId);
    return popup;
}

Ref<BigPopup_MissionDetails> PopupReferences::ShowMissionDetailsPopupForGuidedFTUE(std::string_view missionId) {
    const auto popup = Open<BigPopup_MissionDetails>(bigPopupMissionDetails);
    popup->ShowFTUEPopup(missionId);
    return popup;
}

void BigPopup_MissionDetails::ShowPopup(std::string_view missionID) {
    Load(missionID, false);
    refreshAvailableTimeRoutine = StartRoutine(RefreshAvailableTimer());
    if (isClosed()) return;
    SetPopupAspect();
    ShowFinalRewards();
    ShowConditions(!IsRunUnderWay(*mission));
    ShowMissionHeroes(IsRunUnderWay(*mission));
    ShowOfflineProgression();
}

void BigPopup_MissionDetails::ShowFTUEPopup(std::string_view missionID) {
    Load(missionID, true);
    DisableCloseButtonAndBackAction();
    normalModePopupAspect.titleText->SetText(mission->LocalizedLocation());
    ShowLocationImage();
    ShowFinalRewards();
    ShowConditions(false);
    ShowMissionHeroes(true);
    levelReached = kGuidedStageReached;
    maxLevelReached = kGuidedStageInReach;
    ShowOfflineState(OfflineState::Advancing, GameVars::offlineProgressPace());
    actionButton->SetButtonText(Locale::GetString("String_enter_mission"));
    actionButton->SetActionCallback({this, &BigPopup_MissionDetails::OkButtonPressed});
}

void BigPopup_MissionDetails::Load(std::string_view missionID, bool guided) {
    ftuePopup = guided;
    mission = MissionManager::instance()->missions.At(missionID);
    refreshAvailableTimeRoutine.Stop();
    HideOfflineIndicators();
}

void BigPopup_MissionDetails::SetPopupAspect() {
    const bool hard = mission->HardMode();
    normalModePopupAspect.header->SetActive(!hard);
    hardModePopupAspect.header->SetActive(hard);
    const PopupAspect& aspect = hard ? hardModePopupAspect : normalModePopupAspect;
    aspect.titleText->SetText(mission->LocalizedLocation() + (hard ? " - " + Locale::GetString("String_Hard") : ""));
    raysImage->SetSprite(aspect.raysSprite);
    bgImage->SetSprite(aspect.bgSprite);
    closeButton->gameObject().GetComponentInChildren<Image>()->SetSprite(aspect.closeButtonSprite);
    ShowLocationImage();
}

void BigPopup_MissionDetails::ShowLocationImage() {
    const SpriteManager& sprites = *SpriteManager::instance();
    locationImage->SetSprite(mission->IsInTower() && !mission->HardMode() ? sprites.GetGeneralItemSprite("Mission")
                                                                          : sprites.GetCityIcon(mission->location()));
}

void BigPopup_MissionDetails::ShowFinalRewards() {
    rewardsTitle->SetText(mission->IsInTower()
                              ? Locale::GetString("String_clear_area_to_receive")
                              : Locale::GetString("String_complete_to_receive", mission->LocalizedLocation()));
    if (const std::shared_ptr<Reward> reward = mission->GetFinalReward()) {
        finalReward->gameObject().SetActive(true);
        finalReward->SetupRewardGraphics(reward);
        if (mission->finished()) finalReward->SetIconClaimed(true);
    }
    seeAllRewardsButton->SetActionCallback({this, &BigPopup_MissionDetails::ShowAllRewards});
}

void BigPopup_MissionDetails::ShowAllRewards() {
    List<std::shared_ptr<Reward>> rewards;
    if (const auto* byStage = RewardsManager::instance()->GetRewardsForMission(mission->missionId())) {
        for (const auto& [stage, reward] : *byStage) rewards.push_back(reward);
    }
    PopupReferences::instance()->ShowSimpleRewardsPopup(rewards);
}

void BigPopup_MissionDetails::ShowConditions(bool shown) {
    missionConditions->gameObject().SetActive(shown);
    if (!shown) return;
    missionConditions->ShowConditions(mission->entryRequirments(), mission->minStars(), mission->minPower(),
                                      mission->numberOfHeroes());
}

void BigPopup_MissionDetails::ShowMissionHeroes(bool shown) {
    missionHeroesParent->SetActive(shown);
    if (shown) MissionActions::ShowPortraits(missionHeroes, mission->heroesInMission());
}

void BigPopup_MissionDetails::ShowOfflineProgression() {
    if (!IsRunUnderWay(*mission)) {
        offlineDescriptionParent->SetActive(false);
        progressBarImage->SetSprite(normalProgressBar);
        return;
    }
    using enum Mission::GetOfflineProgressionOptions;
    const int pastTheEnd = mission->nbLevels() + 1;
    levelReached = std::min(mission->GetOfflineProgression(CurrentProgress).levelReached, pastTheEnd);
    maxLevelReached = std::min(mission->GetOfflineProgression(MaximumAchievable).levelReached, pastTheEnd);

    const float pace = OfflineProgressionManager::GetOfflinePaceForTimestamp(TimerUtility::CurrentTime(), *mission);
    if (levelReached == pastTheEnd) return ShowOfflineState(OfflineState::Cleared, pace);
    if (maxLevelReached <= levelReached) return ShowOfflineState(OfflineState::Blocked, pace);
    ShowOfflineState(pace == GameVars::offlineProgressPace() ? OfflineState::Advancing : OfflineState::SpedUp, pace);
}

void BigPopup_MissionDetails::ShowOfflineState(OfflineState state, float pace) {
    const bool halted = state == OfflineState::Blocked || state == OfflineState::Cleared;
    offlineDescriptionParent->SetActive(true);
    blockedText->gameObject().SetActive(halted);
    progressText->gameObject().SetActive(!halted);
    progressExplain->gameObject().SetActive(!halted);
    waveTimeTextNormal->gameObject().SetActive(state == OfflineState::Advancing);
    yellowTextParent->SetActive(state != OfflineState::Advancing);
    speedupMarker->SetActive(state == OfflineState::SpedUp);
    progressText->SetText(Locale::GetString("String_you_progress_offline", maxLevelReached - 1));

    const std::string paceText = Locale::GetString("String_wave_every_seconds", Format("{0:0.#}", pace));
    switch (state) {
        case OfflineState::Advancing:
            waveTimeTextNormal->SetText(paceText);
            offlineIndicatorProgress->SetAdvance();
            return progressBarImage->SetSprite(normalProgressBar);
        case OfflineState::SpedUp:
            waveTimeTextYellow->SetText(paceText);
            offlineIndicatorProgress->SetSpeedup();
            return progressBarImage->SetSprite(speedupProgressBar);
        case OfflineState::Cleared:
            blockedText->SetText(Locale::GetString("String_offline_cleared"));
            waveTimeTextYellow->SetText(Locale::GetString("String_offline_prize_waits"));
            return progressBarImage->SetSprite(normalProgressBar);
        case OfflineState::Blocked:
            blockedText->SetText(Locale::GetString("String_offline_blocked"));
            waveTimeTextYellow->SetText(Locale::GetString("String_need_help"));
            offlineIndicatorProgress->SetBlocked();
            return progressBarImage->SetSprite(blockedProgressBar);
    }
}

void BigPopup_MissionDetails::OnShowAnimationFinished() {
    if (!mission) return;
    UpdateMissionProgress();
    if (!ftuePopup) FTUEManager::instance()->MissionDetailsShownOrClosed(*this, *actionButton, *closeButton, true);
}

void BigPopup_MissionDetails::UpdateMissionProgress() {
    const int stages = mission->nbLevels();
    const bool underWay = ftuePopup || IsRunUnderWay(*mission);
    const int value = underWay ? levelReached : mission->finished() ? stages : 0;
    const int cleared = underWay ? levelReached - 1 : value;
    missionProgress->SetValueMin(0);
    missionProgress->SetValueMax(stages);
    missionProgress->SetValueCurrent(value);
    missionProgress->SetCustomText(Locale::GetString("String_stage_progress", fmt::format("{}/{}", cleared, stages)));
    if (underWay && cleared < stages) UpdateOfflineProgress();
}

void BigPopup_MissionDetails::UpdateOfflineProgress() {
    const Vec3 row = offlineIndicatorProgress->transform().position();
    const auto place = [&](MissionOfflineIndicator& marker, int stage) {
        marker.gameObject().SetActive(true);
        marker.transform().SetPosition({missionProgress->GetAbsoluteXPositionForValue(stage), row.y, row.z});
    };
    place(*offlineIndicatorProgress, missionProgress->currentValue());
    place(*offlineIndicatorBlocked, maxLevelReached);
    offlineIndicatorBlocked->SetBlocked();
}

void BigPopup_MissionDetails::HideOfflineIndicators() {
    offlineIndicatorProgress->gameObject().SetActive(false);
    offlineIndicatorBlocked->gameObject().SetActive(false);
}

Routine BigPopup_MissionDetails::RefreshAvailableTimer() {
    RefreshContent();
    if (!MissionActions::MayKeepRefreshing()) co_return;
    while (!isClosed()) {
        co_await Seconds(1);
        RefreshContent();
    }
}

void BigPopup_MissionDetails::RefreshContent() {
    RefreshActionButton();
    const RecurrentDataModel& dates = mission->recurrence();
    expiresInText->gameObject().SetActive(dates.HasEndDate());
    if (!dates.HasEndDate()) return;
    const TimeSpan left = dates.EndDate() - TimerUtility::CurrentTime();
    if (left < TimeSpan::Zero()) return DisableObject();
    const std::string time = TimerUtility::FormatSeconds(left.ticks() / TimeSpan::kTicksPerSecond, true);
    expiresInText->SetText(Locale::GetString("String_expires_in", "<color=yellow>" + time + "</color>"));
}

void BigPopup_MissionDetails::RefreshActionButton() {
    if (mission->RestrictionStatus() != Mission::MissionRestriction::eNoRestriction) {
        actionButton->SetActionCallback({});
        if (const auto reason = MissionActions::RestrictionText(*mission)) actionButton->SetButtonText(*reason);
    } else if (mission->finished()) {
        actionButton->SetActionCallback({});
        actionButton->SetButtonText(Utf8::ToUpper(Locale::GetString("String_completed")));
    } else {
        actionButton->SetActionCallback({this, &BigPopup_MissionDetails::OkButtonPressed});
        actionButton->SetButtonText(
            Locale::GetString(mission->started() ? "String_enter_mission" : "String_select_team"));
    }
}

void BigPopup_MissionDetails::OkButtonPressed() {
    DisableObject();
    if (ftuePopup) return StartNewMissionFTUE();
    IsRunUnderWay(*mission) ? ContinueMission() : StartNewMission();
}

void BigPopup_MissionDetails::StartNewMissionFTUE() {
    MissionActions::EnterBattle(mission->missionId());
}

void BigPopup_MissionDetails::StartNewMission() {
    if (MissionActions::RequireServerTimeFor(*mission)) MissionActions::PickSquad(*mission);
}

void BigPopup_MissionDetails::ContinueMission() {
    if (!MissionActions::RequireServerTimeFor(*mission)) return;
    TowersManager::instance()->HideAllTowers();
    MissionActions::EnterBattle(mission->missionId());
}

void BigPopup_MissionDetails::CleanUp() {
    actionButton->SetActionCallback({});
    seeAllRewardsButton->SetActionCallback({});
}

void BigPopup_MissionDetails::PerformClose() {
    MapManager::instance()->EnableControls();
    FTUEManager::instance()->MissionDetailsShownOrClosed(*this, *actionButton, *closeButton, false);
    if (instance_.get() == this) instance_ = nullptr;
    BasePopup::PerformClose();
    gameObject().SetActive(false);
}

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
#include "missions/model/MissionManager.h"
#include "missions/screens/MissionActions.h"
#include "online/session/OnlineManager.h"
#include "state/tuning/GameVars.h"
#include "tutorial/FTUEManager.h"
#include "ui/popups/PopupReferences.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/ButtonWrapper.h"

REGISTER_COMPONENT(BigPopup_MissionDetails)

namespace {

constexpr int kGuidedStageReached = 1;
constexpr int kGuidedStageInReach = 10;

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
    ShowConditions(!IsRunUnderWay());
    ShowMissionHeroes(IsRunUnderWay());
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
    // A daily mission's place is a title, which does not fit a sentence.
    ShowFinalReward(mission->IsInTower() || mission->IsEvent()
                        ? Locale::GetString("String_clear_area_to_receive")
                        : Locale::GetString("String_complete_to_receive", mission->LocalizedLocation()),
                    mission->finished());
}

// Without the server's time every squad would look stuck.
bool BigPopup_MissionDetails::HasForecast() const {
    return ftuePopup || (IsRunUnderWay() && OnlineManager::instance()->IsCurrentTimeValid());
}

void BigPopup_MissionDetails::ShowOfflineProgression() {
    if (!IsRunUnderWay()) return HideOfflineState();
    using enum Mission::GetOfflineProgressionOptions;
    const int pastTheEnd = mission->nbLevels() + 1;
    levelReached = std::min(mission->GetOfflineProgression(CurrentProgress).levelReached, pastTheEnd);
    maxLevelReached = std::min(mission->GetOfflineProgression(MaximumAchievable).levelReached, pastTheEnd);

    const float pace = OfflineProgressionManager::GetOfflinePaceForTimestamp(TimerUtility::CurrentTime(), *mission);
    if (levelReached == pastTheEnd) return ShowOfflineState(OfflineState::Cleared, pace);
    if (!HasForecast()) return HideOfflineState();
    if (maxLevelReached <= levelReached) return ShowOfflineState(OfflineState::Blocked, pace);
    ShowOfflineState(StateAtPace(pace), pace);
}

void BigPopup_MissionDetails::OnShowAnimationFinished() {
    if (!mission) return;
    UpdateMissionProgress();
    if (!ftuePopup) FTUEManager::instance()->MissionDetailsShownOrClosed(*this, *actionButton, *closeButton, true);
}

void BigPopup_MissionDetails::UpdateMissionProgress() {
    const int stages = mission->nbLevels();
    const bool underWay = ftuePopup || IsRunUnderWay();
    const int value = underWay ? levelReached : mission->finished() ? stages : 0;
    const int cleared = underWay ? levelReached - 1 : value;
    ShowStages(value, cleared);
    if (HasForecast() && cleared < stages) UpdateOfflineProgress(maxLevelReached);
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

bool BigPopup_MissionDetails::IsOfHardMission() const {
    return mission && mission->HardMode();
}

void BigPopup_MissionDetails::OkButtonPressed() {
    DisableObject();
    if (ftuePopup) return StartNewMissionFTUE();
    IsRunUnderWay() ? ContinueMission() : StartNewMission();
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

void BigPopup_MissionDetails::PerformClose() {
    FTUEManager::instance()->MissionDetailsShownOrClosed(*this, *actionButton, *closeButton, false);
    if (instance_.get() == this) instance_ = nullptr;
    GenericMissionDetails::PerformClose();
    gameObject().SetActive(false);
}

#include "missions/screens/panels/MapMissionInfo.h"

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/MissionActions.h"
#include "tutorial/FTUEManager.h"
#include "ui/popups/EventListeners.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/widgets/RewardIcon.h"

REGISTER_COMPONENT(MapMissionInfo)
REGISTER_ACTIONS(MapMissionInfo, OnBackPressed, OnConditionClicked)

void MapMissionInfo::OnCreate() {
    MapPanel::OnCreate();
    actionButtonText = actionButton->gameObject().GetComponentInChildren<Label>(true);
    actionButtonBaseColor = actionButtonText->color();
    actionButton->AddListener(this, &MapMissionInfo::StartNewMission);
    GlobalCallbacks::OnTowerIsAboutToExpire.Register(this, &MapMissionInfo::OnTowerFinished);
}

void MapMissionInfo::ShowContent(std::string missionID) {
    mission = MissionManager::instance()->missions.At(missionID);
    missionId = std::move(missionID);
    if (mission->started() && !mission->finished()) return ContinueMission();

    EventListeners::instance()->RegisterBackButtonListener({this, &MapMissionInfo::OnBackPressed});
    const bool isNode = mission->IsInTower() || mission->gameMode() == GameMode::Raid;
    const SpriteManager& sprites = *SpriteManager::instance();
    locationImage->SetSprite(isNode ? sprites.GetGeneralItemSprite("Mission")
                                    : sprites.GetCityIcon(mission->location()));
    // Most cities have no name apart from their place.
    missiontitle->SetText(" " + (Locale::StringExists(missionId) ? Locale::GetString(missionId) : ""));
    location->SetText(mission->LocalizedLocation());
    ShowProgress(mission->currentLevel());
    content->FindDescendant("NewMissionContent")->SetActive(true);
    content->FindDescendant("ContinueMissionContent")->SetActive(false);
    ShowReward();
    ShowConditions();
    content->SetActive(true);
    // Last, because an expired mission closes the panel.
    refreshAvailableTimeRoutine.Stop();
    refreshAvailableTimeRoutine = StartRoutine(RefreshAvailableTimer());
}

void MapMissionInfo::HideContent() {
    content->SetActive(false);
    MapManager::instance()->EnableControls();
    EventListeners::instance()->RemoveBackButtonListener({this, &MapMissionInfo::OnBackPressed});
    refreshAvailableTimeRoutine.Stop();
}

void MapMissionInfo::ShowProgress(int stage) {
    progress->SetFillAmount(static_cast<float>(stage) / static_cast<float>(std::max(1, mission->nbLevels())));
    checkpoints->SetText(fmt::format("{}/{}", stage, mission->nbLevels()));
}

void MapMissionInfo::ShowReward() {
    powerHolder->SetActive(false);
    const std::shared_ptr<Reward> reward = mission->GetFinalReward();
    rewardIcon->gameObject().SetActive(reward != nullptr);
    if (reward) rewardIcon->SetupRewardGraphics(reward);
}

Routine MapMissionInfo::RefreshAvailableTimer() {
    RefreshContent();
    while (IsContentActive() && MissionActions::MayKeepRefreshing()) {
        co_await Seconds(1);
        RefreshContent();
    }
}

void MapMissionInfo::RefreshContent() {
    RefreshActionButton();
    const RecurrentDataModel& dates = mission->recurrence();
    expiresInObj->SetActive(dates.HasEndDate());
    if (!dates.HasEndDate()) return;
    const TimeSpan left = dates.EndDate() - TimerUtility::CurrentTime();
    if (left < TimeSpan::Zero()) return HideContent();
    const std::string time = TimerUtility::FormatSeconds(left.ticks() / TimeSpan::kTicksPerSecond, true);
    expiresInText->SetText(Locale::GetString("String_expires_in", time));
}

void MapMissionInfo::RefreshActionButton() {
    using enum Mission::MissionRestriction;
    const Mission::MissionRestriction restriction = mission->RestrictionStatus();
    const bool completed = restriction == eNoRestriction && mission->finished();
    actionButton->SetInteractable(restriction == eNoRestriction && !completed);
    actionButtonText->SetColor(restriction == eNotStarted || restriction == eLocked ? Colors::kYellow
                                                                                    : actionButtonBaseColor);
    checkMark->SetActive(completed);
    if (completed) {
        actionButtonText->SetText(Utf8::ToUpper(Locale::GetString("String_completed")));
        ShowProgress(mission->nbLevels());
    } else if (restriction == eNoRestriction) {
        actionButtonText->SetText(Locale::GetString("String_select_team"));
    } else if (restriction == eRaidNodeLocked) {
        actionButtonText->SetText(Utf8::ToUpper(Locale::GetString("String_Finish_previous_node")));
    } else if (const auto reason = MissionActions::RestrictionText(*mission)) {
        actionButtonText->SetText(*reason);
    }
}

ConditionSlots MapMissionInfo::Slots() const {
    return {eligibilityRules,
            {mission->numberOfHeroes(), mission->minPower(), mission->minStars(), mission->entryRequirments()}};
}

void MapMissionInfo::OnConditionClicked(int conditionIndex) {
    const ConditionSlots slots = Slots();
    slots.ShowTooltip(conditionIndex, slots.Explain(conditionIndex));
}

void MapMissionInfo::StartNewMission() {
    if (!MissionActions::RequireServerTimeFor(*mission)) return;
    HideContent();
    MissionActions::PickSquad(*mission);
}

void MapMissionInfo::ContinueMission() {
    if (!MissionActions::RequireServerTimeFor(*mission)) return;
    TowersManager::instance()->HideAllTowers();
    HideContent();
    MissionActions::EnterBattle(missionId);
}

void MapMissionInfo::OnBackPressed() {
    const FTUE_Step step = FTUEManager::instance()->ftueProgess().ValueOr(FtueType::HeroSummonTutorial);
    if (step != FTUE_Step::startMission) HideContent();
}

void MapMissionInfo::OnTowerFinished() {
    if (IsContentActive() && mission->IsInTower()) HideContent();
}

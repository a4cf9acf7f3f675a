#include "missions/screens/GenericMissionDetails.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "missions/map/MapManager.h"
#include "missions/model/Mission.h"
#include "missions/screens/MissionActions.h"
#include "missions/screens/MissionConditions.h"
#include "missions/screens/MissionOfflineIndicator.h"
#include "rewards/grant/RewardsManager.h"
#include "state/tuning/GameVars.h"
#include "ui/popups/PopupReferences.h"
#include "ui/widgets/ButtonWrapper.h"
#include "ui/widgets/RewardIcon.h"
#include "ui/widgets/bars/ProgressBar.h"

REGISTER_COMPONENT(GenericMissionDetails)

bool GenericMissionDetails::IsRunUnderWay() const {
    return mission->started() && !mission->finished();
}

void GenericMissionDetails::ShowFinalReward(std::string_view title, bool claimed) {
    rewardsTitle->SetText(title);
    if (const std::shared_ptr<Reward> reward = mission->GetFinalReward()) {
        finalReward->gameObject().SetActive(true);
        finalReward->SetupRewardGraphics(reward);
        if (claimed) finalReward->SetIconClaimed(true);
    }
    seeAllRewardsButton->SetActionCallback({this, &GenericMissionDetails::ShowAllRewards});
}

void GenericMissionDetails::ShowAllRewards() {
    List<std::shared_ptr<Reward>> rewards;
    if (const auto* byStage = RewardsManager::instance()->GetRewardsForMission(mission->missionId())) {
        for (const auto& [stage, reward] : *byStage) rewards.push_back(reward);
    }
    PopupReferences::instance()->ShowSimpleRewardsPopup(rewards);
}

void GenericMissionDetails::ShowConditions(bool shown) {
    missionConditions->gameObject().SetActive(shown);
    if (!shown) return;
    missionConditions->ShowConditions(mission->entryRequirments(), mission->minStars(), mission->minPower(),
                                      mission->numberOfHeroes());
}

void GenericMissionDetails::ShowMissionHeroes(bool shown) {
    missionHeroesParent->SetActive(shown);
    if (shown) MissionActions::ShowPortraits(missionHeroes, mission->heroesInMission());
}

GenericMissionDetails::OfflineState GenericMissionDetails::StateAtPace(float pace) {
    return pace == GameVars::offlineProgressPace() ? OfflineState::Advancing : OfflineState::SpedUp;
}

void GenericMissionDetails::ShowOfflineState(OfflineState state, float pace) {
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

void GenericMissionDetails::HideOfflineState() {
    offlineDescriptionParent->SetActive(false);
    progressBarImage->SetSprite(normalProgressBar);
}

void GenericMissionDetails::ShowStages(int value, int cleared) {
    const int stages = mission->nbLevels();
    missionProgress->SetValueMin(0);
    missionProgress->SetValueMax(stages);
    missionProgress->SetValueCurrent(value);
    missionProgress->SetCustomText(Locale::GetString("String_stage_progress", fmt::format("{}/{}", cleared, stages)));
}

void GenericMissionDetails::UpdateOfflineProgress(int blockedAt) {
    const Vec3 row = offlineIndicatorProgress->transform().position();
    const auto place = [&](MissionOfflineIndicator& marker, int stage) {
        marker.gameObject().SetActive(true);
        marker.transform().SetPosition({missionProgress->GetAbsoluteXPositionForValue(stage), row.y, row.z});
    };
    place(*offlineIndicatorProgress, missionProgress->currentValue());
    place(*offlineIndicatorBlocked, blockedAt);
    offlineIndicatorBlocked->SetBlocked();
}

void GenericMissionDetails::HideOfflineIndicators() {
    offlineIndicatorProgress->gameObject().SetActive(false);
    offlineIndicatorBlocked->gameObject().SetActive(false);
}

void GenericMissionDetails::CleanUp() {
    actionButton->SetActionCallback({});
    seeAllRewardsButton->SetActionCallback({});
}

void GenericMissionDetails::PerformClose() {
    MapManager::instance()->EnableControls();
    BasePopup::PerformClose();
}

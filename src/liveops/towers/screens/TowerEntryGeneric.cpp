#include "liveops/towers/screens/TowerEntryGeneric.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "liveops/towers/TowersManager.h"
#include "missions/idle/OfflineProgressionWindow.h"
#include "missions/map/MapManager.h"
#include "missions/mines/MiningMission.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/BigPopup_MineDetails.h"
#include "missions/screens/BigPopup_MissionDetails.h"
#include "missions/screens/MissionActions.h"
#include "missions/screens/MissionOfflineIndicator.h"
#include "ui/popups/PopupReferences.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/GraphLink.h"
#include "ui/widgets/RewardIcon.h"

REGISTER_COMPONENT(TowerEntryGeneric)
REGISTER_COMPONENT(TowerOfBabylonEntry)
REGISTER_COMPONENT(TowerOfDoomEntry)
REGISTER_ACTIONS(TowerEntryGeneric, OnPressed, ShowOfflineProgressWindow)

void TowerEntryGeneric::Inititialize(std::shared_ptr<TowerEvent::Node> shownNode, TowerManagerGeneric& manager,
                                     TowerMenuGeneric& menu) {
    node = std::move(shownNode);
    towerManager = &manager;
    towerMenuGeneric = &menu;
    Refresh();
}

void TowerEntryGeneric::AddLink(const TowerEvent::Node& successor, GraphLink& link) {
    links.push_back({&successor, &link});
}

void TowerEntryGeneric::OnUpdate() {
    offlineProgressUpdateCheck -= Time::delta();
    if (offlineProgressUpdateCheck >= 0) return;
    offlineProgressUpdateCheck = offlineProgressUpdateCheckInterval;
    if (Mission* mission = RunningMission()) ShowIdleProgress(*mission);
}

void TowerEntryGeneric::Refresh() {
    const auto* prize = node->As<TowerEvent::NodeDataReward>();
    const auto* barrier = node->As<TowerEvent::NodeDataBarrier>();
    Mission* mission = RunningMission();

    RefreshLinks();
    rewardType->SetActive(prize != nullptr);
    barrirerType->SetActive(barrier != nullptr);
    missionType->SetActive(!prize && !barrier);
    startHere->SetActive(node->IsFirst() && !node->Finished && !mission);
    checkmark->SetActive(node->Finished);
    padlock->SetActive(node->Locked && !node->Finished);
    openGlow->SetActive(node->IsOpen());
    rewardClaimButton->SetActive(prize && node->IsOpen());
    offlineIndicator->gameObject().SetActive(mission != nullptr);
    heroHeadsHolder->SetActive(false);
    progressHolder->SetActive(false);
    refreshBarrierRoutine.Stop();

    if (prize) {
        reward->SetupRewardGraphics(prize->reward);
    } else if (mission) {
        ShowSquad(mission->heroesInMission());
        ShowIdleProgress(*mission);
    } else if (barrier && barrier->mine()->started && !node->Finished) {
        ShowSquad(barrier->mine()->heroesInMission);
        if (gameObject().activeInHierarchy()) refreshBarrierRoutine = StartRoutine(RefreshBarrierTime(barrier->mine()));
    }
}

void TowerEntryGeneric::RefreshLinks() {
    for (const auto& [successor, link] : links) {
        if (!node->Finished) {
            link->SetLocked();
        } else if (successor->Finished) {
            link->SetFinished();
        } else {
            link->SetUnlocked();
        }
    }
}

void TowerEntryGeneric::ShowSquad(const List<std::string>& heroIds) {
    heroHeadsHolder->SetActive(true);
    MissionActions::ShowPortraits(heroHeads, heroIds);
}

void TowerEntryGeneric::ShowProgress(float fill, std::string_view text) {
    progressHolder->SetActive(true);
    progressBar->SetFillAmount(fill);
    progressBarText->SetText(text);
}

Mission* TowerEntryGeneric::RunningMission() const {
    const auto* battle = node->As<TowerEvent::NodeDataMission>();
    return battle && !node->Finished && battle->mission().started() ? &battle->mission() : nullptr;
}

void TowerEntryGeneric::ShowIdleProgress(Mission& mission) {
    const auto progress = mission.GetOfflineProgression(Mission::GetOfflineProgressionOptions::CurrentProgress);
    offlineIndicator->Show(mission,
                           progress.levelCount >= MissionManager::instance()->GetMaxLevelCountOffline(mission));
    const int passed = std::min(progress.levelReached - 1, mission.nbLevels());
    ShowProgress(static_cast<float>(passed) / mission.nbLevels(), fmt::format("{}/{}", passed, mission.nbLevels()));
}

Routine TowerEntryGeneric::RefreshBarrierTime(std::shared_ptr<MiningMission> mine) {
    while (!mine->IsFinished()) {
        ShowProgress(mine->ComputeNormalizedProgres(),
                     TimerUtility::FormatSeconds(TimerUtility::ConvertToTimestamp(mine->ComputeTimeLeft()), false));
        co_await Seconds(1);
    }
    ShowProgress(1, Locale::GetString("String_completed"));
}

void TowerEntryGeneric::OnPressed() {
    const Ref<PopupReferences> popups = PopupReferences::instance();
    if (node->Finished) {
        popups->ShowInfoPopup(Locale::GetString("String_completed"), Locale::GetString("String_Cleared"));
    } else if (const auto* battle = node->As<TowerEvent::NodeDataMission>()) {
        towerMenuGeneric->nodePopup = popups->ShowMissionDetailsPopup(battle->missionId);
    } else if (const auto* barrier = node->As<TowerEvent::NodeDataBarrier>()) {
        towerMenuGeneric->nodePopup = popups->ShowMineDetailsPopup(barrier->mine());
    } else if (node->Locked) {
        TooltipManager::instance()->ShowTooltip(*node->As<TowerEvent::NodeDataReward>()->reward,
                                                Locale::GetString("String_Reward"),
                                                TooltipManager::Above(rectTransform()));
    } else {
        const auto paid = towerManager->ClaimReward(*node);
        // In this order the last reward lies over the congratulations, whose button leaves the tower.
        towerMenuGeneric->RefreshNodes();
        return popups->ShowRewardsPopup(paid);
    }
    towerMenuGeneric->RefreshNodes();
}

void TowerEntryGeneric::ShowOfflineProgressWindow() {
    if (Mission* mission = RunningMission())
        MapManager::instance()->offlineProgressionWindow->Show(*mission, offlineIndicator->transform().position());
}

// What a city's plate keeps up to date by itself: countdowns, offline progress and the climb of a tower.

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/towers/TowersManager.h"
#include "missions/idle/OfflineProgressionWindow.h"
#include "missions/map/MapManager.h"
#include "missions/map/plates/CityPlate.h"
#include "missions/model/MissionManager.h"
#include "missions/screens/MissionOfflineIndicator.h"
#include "online/session/OnlineManager.h"
#include "state/tuning/GameVars.h"

namespace {

constexpr int kClockWaits = 10;
// Makes a floor count from its second node on.
constexpr float kTowerFloorBias = 0.31f;

}  // namespace

void CityPlate::OnEnable() {
    GlobalCallbacks::OnOfflineProgressionSpeedupStatusChanged.Register(this, &CityPlate::UpdateOfflineIndicator);
}

void CityPlate::OnDisable() {
    GlobalCallbacks::OnTowerNodeFinished.Unregister(this, &CityPlate::RestartTowerProgress);
    GlobalCallbacks::OnOfflineProgressionSpeedupStatusChanged.Unregister(this, &CityPlate::UpdateOfflineIndicator);
}

void CityPlate::OnUpdate() {
    if (const std::optional<TimeSpan> left = TimeLeft()) {
        if (const auto text = TimerUtility::FormatTimeIntervalIfDifferent(*left, previousTimeLeft, true)) {
            previousTimeLeft = *left;
            timerText->SetText(*text);
        }
    }
    offlineProgressUpdateCheck -= Time::delta();
    if (offlineProgressUpdateCheck >= 0) return;
    offlineProgressUpdateCheck = offlineProgressUpdateCheckInterval;
    UpdateOfflineIndicator();
}

std::optional<GameMode> CityPlate::TowerMode() const {
    if (mission->gameMode() == GameMode::ToB_Entry) return GameMode::ToB;
    if (mission->gameMode() == GameMode::ToD_Entry) return GameMode::ToD;
    return std::nullopt;
}

std::optional<TimeSpan> CityPlate::TimeLeft() const {
    if (!mission) return std::nullopt;
    if (mission->IsEvent()) return mission->GetTimeLeftInEvent();
    if (mission->gameMode() == GameMode::Crux) {
        const std::optional<DateTime> end = CruxManager::instance()->TournamentEndTime();
        return end ? *end - TimerUtility::CurrentTime() : TimeSpan::Zero();
    }
    if (const auto tower = TowerMode()) return TowersManager::instance()->GetTowerManager(*tower)->RemainingTime();
    return std::nullopt;
}

void CityPlate::UpdateOfflineIndicator() {
    if (!mission || !gameObject().activeInHierarchy()) return;
    const bool isAway = mission->started() && !mission->finished() && mission->gameMode() != GameMode::Crux;
    // Without the server's time every squad would look stuck.
    Show(*offlineIndicator, isAway && OnlineManager::instance()->IsCurrentTimeValid());
    if (!isAway) return Show(*goldImage, false);

    const auto progress = mission->GetOfflineProgression(Mission::GetOfflineProgressionOptions::CurrentProgress);
    const int most = MissionManager::instance()->GetMaxLevelCountOffline(*mission);
    offlineIndicator->Show(*mission, progress.levelCount >= most);
    ShowProgress(progress.levelReached - 1, mission->nbLevels());
    if (!goldRoutine.running()) goldRoutine = StartRoutine(SetupGoldImage(mission, progress.levelCount, most));
}

Routine CityPlate::SetupGoldImage(std::shared_ptr<Mission> miss, int minLevelCount, int maxLevelCount) {
    Show(*goldImage, false);
    for (int waits = 0; !OnlineManager::instance()->IsCurrentTimeValid(); ++waits) {
        if (waits == kClockWaits) co_return;
        co_await Seconds(1);
    }
    const TimeSpan away = MissionManager::instance()->GetOfflineTimePassed(*miss, true);
    if (away < TimeSpan::FromSeconds(GameVars::offlineProgressPace())) co_return;
    Show(*goldImage, true);
    goldImage->SetSprite(goldSprites[maxLevelCount == 0 ? 0 : minLevelCount == maxLevelCount ? 2 : 1]);
}

void CityPlate::ShowOfflineProgressWindow() {
    MapManager::instance()->offlineProgressionWindow->Show(*mission, offlineIndicator->transform().position());
}

Routine CityPlate::ShowTournamentTimer() {
    co_await Until([] { return CruxManager::exists() && CruxManager::instance()->HasValidTournamentAndValidTime(); });
    timerParent->SetActive(true);
}

void CityPlate::RestartTowerProgress(TowerEvent::Node* finishedNode) {
    towerProgress.Stop();
    if (!TowerMode() || !gameObject().activeInHierarchy()) return;
    GlobalCallbacks::OnTowerNodeFinished.RegisterOnce(this, &CityPlate::RestartTowerProgress);
    towerProgress = StartRoutine(ShowTowerProgress());
}

Routine CityPlate::ShowTowerProgress() {
    const TowerManagerGeneric* tower = TowersManager::instance()->GetTowerManager(*TowerMode());
    co_await Until([tower] { return tower->State() == TowerState::Active; });
    ongoingMissionContent->SetActive(true);
    heroContent->SetActive(false);

    const int reached = tower->GetMostAdvancedFinishedNode();
    const int top = tower->ActiveGraph()->Count() - 1;
    if (reached < top) {
        ShowProgress(Math::RoundToInt(static_cast<float>(reached) / TowerEvent::kNodesPerFloor + kTowerFloorBias),
                     top / TowerEvent::kNodesPerFloor);
    } else {
        progressImg->SetFillAmount(1);
        progressText->SetText(Utf8::ToUpper(Locale::GetString("String_completed")));
    }
}

// Which plates the map shows, and what a tap on one does.

#include "core/events/GlobalCallbacks.h"
#include "core/locale/Locale.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/GuildsRaidsManager.h"
#include "liveops/offers/wheel/screens/WheelController.h"
#include "liveops/tournament/CruxManager.h"
#include "liveops/towers/TowersManager.h"
#include "missions/map/FogOfWar.h"
#include "missions/map/Locations.h"
#include "missions/map/MapManager.h"
#include "missions/map/plates/AdLocationPlate.h"
#include "missions/map/plates/CityPlate.h"
#include "missions/map/plates/MiningCityPlate.h"
#include "missions/map/plates/OfferPlates.h"
#include "missions/mines/MiningManager.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "telemetry/ads/AdsManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/FTUEManager.h"
#include "ui/popups/PopupReferences.h"

namespace {

constexpr std::string_view kDebugMission = "DebugMission";

bool TutorialForbidsTap(const Mission& mission) {
    using enum FTUE_Step;
    const FtueProgress& progress = FTUEManager::instance()->ftueProgess();
    const FTUE_Step mapStep = progress.ValueOr(FtueType::ShowMap);
    if (mapStep == showMap) return true;
    if (mapStep == startFTUEMission) return mission.missionId() != MissionId::FTUE;
    const FTUE_Step summonStep = progress.ValueOr(FtueType::HeroSummonTutorial);
    if (summonStep == openMissionScreen || summonStep == summonHero || summonStep == startMission)
        return mission.missionId() != MissionId::Burlington;
    return progress.ValueOr(FtueType::BigSummonTutorial) == bigSummonHero && !mission.locked();
}

// Tells the player when it is not.
bool RequireServerTime() {
    if (OnlineManager::instance()->IsCurrentTimeValid()) return true;
    PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
    return false;
}

void OpenTournament() {
    if (CruxManager::instance()->IsCruxUnlocked()) {
        GlobalCallbacks::OnShowCruxMenu.NotifyAction();
    } else {
        PopupReferences::instance()->ShowCruxLockedPopup();
    }
}

void OpenTower(GameMode mode) {
    TowerManagerGeneric& tower = *TowersManager::instance()->GetTowerManager(mode);
    const Ref<PopupReferences> popups = PopupReferences::instance();
    if (!tower.IsUnlocked()) return popups->ShowTowerLockedPopup(tower, mode);
    if (tower.State() == TowerState::PendingFuture) return popups->ShowTowerPendingPopup(tower, mode);
    if (tower.State() != TowerState::Active) return;

    TowerMenuGeneric& screen = *TowersManager::instance()->GetTowerMenuGeneric(mode);
    if (tower.RequiresHowToPlay()) {
        tower.MarkHowToPlayViewed();
        if (mode == GameMode::ToB) return popups->ShowTowerInstructionPopup(screen, mode);
    }
    screen.ShowContent();
}

// Returns false for a mine that is in none of the states.
bool ShowMineState(MiningCityPlate& plate, const std::shared_ptr<MiningMission>& mine) {
    if (mine->locked) {
        plate.SetLocked(mine);
    } else if (mine->CanStart()) {
        plate.SetStartMiningMission(mine);
    } else if (mine->IsOngoing()) {
        plate.SetOngoingMission(mine);
    } else if (mine->IsWaitingForCollect()) {
        plate.SetWaitinForCollect(mine);
    } else if (mine->IsRecharching()) {
        plate.SetRecharging(mine);
    } else {
        return false;
    }
    return true;
}

}  // namespace

void MapManager::RefreshCityPlates() {
    if (std::exchange(lastRefreshFrame, Time::frame()) == Time::frame()) return;
    unlockedMissions.clear();
    for (const auto& [name, plate] : locationScript->cityPlates) plate->gameObject().SetActive(false);
    RefreshCityPlatesForMissions();
    RefreshCityPlatesForMiningMissions();
    RefreshOfferPlates();
    EnableControls();
    fow->UpdateFowTexture(unlockedMissions);
    locationScript->UpdateLinesMesh();
}

bool MapManager::IsHardModeOpen() const {
    return MissionManager::instance()->IsMissionFinished(missionToFinishToUnlockHardMode);
}

bool MapManager::HasPlate(const Mission& mission) const {
    // Missions share plates, so one that is out of sight must leave its plate alone.
    if (!mission.visible() || mission.missionId() == kDebugMission) return false;
    const GameMode mode = mission.gameMode();
    if (mission.IsInTower() || mode == GameMode::Raid) return false;
    if (mode == GameMode::Raid_Entry && GuildsRaidsManager::instance()->BlockGuildsAndRaids()) return false;
    if (mode == GameMode::Story && mission.subSet() == SubSet::Seasonal &&
        !MissionManager::instance()->IsMissionFinished(MissionId::Richmond))
        return false;
    return !mission.HardMode() || (!mission.locked() && IsHardModeOpen());
}

void MapManager::RefreshCityPlatesForMissions() {
    for (const auto& [id, mission] : MissionManager::instance()->missions) {
        const Ref<CityPlate> plate = HasPlate(*mission) ? locationScript->GetCityPlate(mission->location()) : nullptr;
        if (!plate) continue;
        plate->gameObject().SetActive(true);
        unlockedMissions.push_back(mission->location());
        plate->SetMission(mission);

        if (id != MissionId::FTUE) {
            plate->SetTapAction({this, [this, mission = mission] { MissionCityPlateBehavior(*mission); }});
        } else if (mission->finished()) {
            plate->button->RemoveAllListeners();
        } else {
            plate->SetTapAction({this, &MapManager::FtueCityPlateBehavior});
        }
    }
}

void MapManager::RefreshCityPlatesForMiningMissions() {
    for (const auto& [id, mine] : MiningManager::instance()->miningMissions) {
        const Ref<MiningCityPlate> plate =
            mine->visible ? locationScript->GetMiningCityPlate(mine->location()) : nullptr;
        if (!plate) continue;
        unlockedMissions.push_back(mine->location());
        plate->gameObject().SetActive(ShowMineState(*plate, mine));
        plate->SetTapAction({this, [this, mine = mine] { MineCityPlateBehavior(mine); }});
    }
}

void MapManager::RefreshOfferPlates() {
    if (const auto zeppelin = locationScript->GetCurrentAdLocationPlate()) zeppelin->gameObject().SetActive(true);
    if (const auto offerwall = locationScript->GetCurrentOfferwallPlate())
        offerwall->gameObject().SetActive(AdsManager::instance()->IsOfferwallAvailable());
    if (const auto wheel = locationScript->GetCurrentWheelPlate())
        wheel->gameObject().SetActive(WheelController::exists() && WheelController::instance()->IsWheelMenuValid());
}

void MapManager::MissionCityPlateBehavior(Mission& mission) {
    if (TutorialForbidsTap(mission)) return;
    if (mission.gameMode() != GameMode::Story && !RequireServerTime()) return;
    switch (mission.gameMode()) {
        case GameMode::Crux: return OpenTournament();
        case GameMode::ToB_Entry: return OpenTower(GameMode::ToB);
        case GameMode::ToD_Entry: return OpenTower(GameMode::ToD);
        case GameMode::Raid_Entry: return GuildsRaidsManager::instance()->OpenRaidsMenu();
        default:
            // First, since the popup of a mission that has expired closes at once and gives the controls back.
            mapControls = false;
            PopupReferences::instance()->ShowMissionDetailsPopup(mission.missionId());
    }
}

void MapManager::FtueCityPlateBehavior() {
    if (IsIntroDue()) return;
    HideMap();
    FTUEManager::instance()->StartFtueMission();
    AnalyticsManager::instance()->SendTutorialStep(FtueType::FtueMission, "start_ftue_mission");
}

void MapManager::MineCityPlateBehavior(std::shared_ptr<MiningMission> mine) {
    if (!RequireServerTime()) return;
    mapControls = false;
    PopupReferences::instance()->ShowMineDetailsPopup(std::move(mine));
}

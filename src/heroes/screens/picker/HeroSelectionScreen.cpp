/*
 * Lets the player fill a mission's slots and takes the squad into battle. ShowContent looks up the
 * mission and passes its terms to the shared picker, which handles the choosing. StartMission
 * repeats the checks, and AsyncStartMission asks the server first for a raid, then gives the squad
 * to the mission, starts the level and clears the screens beneath. From then on missionStarts
 * keeps the slots from being emptied.
 */
#include "heroes/screens/picker/HeroSelectionScreen.h"

#include "battle/driver/LevelManager.h"
#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/ui/widgets/Button.h"
#include "guilds/GuildsRaidsManager.h"
#include "heroes/screens/picker/SelectedHeroIcons.h"
#include "liveops/towers/TowersManager.h"
#include "missions/daily/DailyMissionManager.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "online/session/OnlineManager.h"
#include "telemetry/analytics/AnalyticsManager.h"
#include "tutorial/hints/TutorialStateMachine.h"
#include "ui/popups/PopupReferences.h"
#include "ui/tooltips/TooltipManager.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(HeroSelectionScreen)
REGISTER_ACTIONS(HeroSelectionScreen, StartMission, ShowToolTip)

namespace {

constexpr double kLastSecondsOfDailyMission = 5;

// Only event missions have a countdown here. With 4.9 seconds left the start is refused, and with
// exactly 5 it still goes ahead.
bool IsAboutToExpire(const Mission& mission) {
    return mission.IsEvent() &&
           DailyMissionManager::instance()->GetTimeLeft(mission.masterId()).totalSeconds() < kLastSecondsOfDailyMission;
}

// Call it for tower missions only, since the manager is looked up by game mode and used at once.
void ReportTowerMissionStart(const Mission& mission) {
    const TowerManagerGeneric& tower = *TowersManager::instance()->GetTowerManager(mission.gameMode());
    AnalyticsManager::instance()->TrackTowerMissionStart(
        tower.FindNode<TowerEvent::NodeDataMission>(mission.missionId()), tower.GetActiveInstanceId(),
        tower.towerName());
}

}  // namespace

void HeroSelectionScreen::OnCreate() {
    // The first screen created stays the instance, and a later one removes itself.
    if (instance_) return Destroy(gameObject());
    instance_ = this;
    HeroPicker::OnCreate();
}

void HeroSelectionScreen::ShowContent(std::string_view id) {
    const Mission& mission = *MissionManager::instance()->missions.At(id);
    // The screen is reused, so the flag from an earlier start must not block the slots of this
    // mission.
    missionStarts = false;
    Open(mission.missionId(), mission.LocalizedLocation(),
         {mission.entryRequirments(), mission.minStars(), mission.minPower(), mission.numberOfHeroes(),
          mission.gameMode()});
}

void HeroSelectionScreen::Deselect(int slot) {
    if (!missionStarts) HeroPicker::Deselect(slot);
}

void HeroSelectionScreen::RefreshStartButton() {
    HeroPicker::RefreshStartButton();
    // Fires on every refresh that leaves the button usable, not just on the first.
    if (startButton->interactable() && missionId == MissionId::Boston)
        TutorialStateMachine::Instance().TriggerCondition(TutorialCondition::EGuidTut_BeginBostonCondition);
}

void HeroSelectionScreen::StartMission() {
    const std::shared_ptr<Mission> mission = MissionManager::instance()->missions.At(missionId);
    // Story missions may start without a valid clock, while all other modes need one.
    if (mission->gameMode() != GameMode::Story && !OnlineManager::instance()->IsCurrentTimeValid()) {
        PopupReferences::instance()->ShowActionNotAvailableOfflinePopup();
        return;
    }
    // The squad is checked again at the tap, because things may have changed since the button lit
    // up. A failed check also dims the button.
    if (!CanMissionStart()) return RefreshStartButton();
    if (!IsAboutToExpire(*mission)) StartRoutine(AsyncStartMission(mission));
}

// The mission is passed as a shared pointer so that it outlives the wait for the server. If the
// server refuses a raid node, the picker stays open with nothing changed.
Routine HeroSelectionScreen::AsyncStartMission(std::shared_ptr<Mission> mission) {
    if (mission->gameMode() == GameMode::Raid && !co_await GuildsRaidsManager::instance()->StartRaidNode(
                                                     missionId, GuildsRaidsManager::NodeProgressOf(*mission)))
        co_return;
    missionStarts = true;
    // Stored before the level starts, so that the mission already holds its heroes by then.
    mission->heroesInMission() = selectedHeroIcons->heroesInMission;
    LevelManager::instance()->StartMission(missionId);
    // Must precede the next two calls. It asks whether a tower is on screen, and without one it
    // turns the map's controls and bars back on before the map is hidden.
    HideContent();
    MapManager::instance()->HideMap();
    TowersManager::instance()->HideAllTowers();
    GuildsRaidsManager::instance()->HideContentInterface(GuildsRaidsInterface::RaidGraphMenu);
    if (mission->IsInTower()) ReportTowerMissionStart(*mission);
}

void HeroSelectionScreen::DisableCloseButtonAndBackAction() {
    // HideContent itself still works, so starting the mission can close the picker. Open wires the
    // close button again.
    closeButton->SetActionCallback({});
    RemoveBackAction();
}

void HeroSelectionScreen::ShowToolTip() {
    TooltipManager::instance()->ShowTooltip(Locale::GetString("String_LongPress_Description"),
                                            Locale::GetString("String_LongPress_Title"),
                                            hintPlace->transform().position());
}

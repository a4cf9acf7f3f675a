#pragma once

#include <optional>

#include "core/singletons/LoomSingleton.h"
#include "engine/tween/Tween.h"
#include "missions/map/FocusOnMissionParameter.h"
#include "missions/model/MissionId.h"

class Button;
class FogOfWar;
class Locations;
class MiningMission;
class Mission;
class OfflineProgressionWindow;
class TowerMenuGeneric;
enum class GameMode;

// Owns the world map, which shows whenever no battle runs. It switches between the two, decides which plates the map
// has and what a tap on one does, and is the switch by which every screen over the map turns its panning off and on.
class MapManager : public LoomSingleton<MapManager> {
public:
    // Every way out of a battle comes through here, and leaves nothing of it.
    void ShowMap(std::optional<FocusOnMissionParameter> focus = std::nullopt);
    void HideMap();
    bool IsContentActive() const { return content && content->activeSelf(); }
    // Leaves the battle, if there is one, for the bare map. False while its rules object or it is being cashed in.
    bool LeaveBattle();
    // The same, and reopens the screen that the battle was chosen on.
    void MapButtonClicked(bool canShowRaidGraph);
    // For a battle that is over, though still to be seen: closes whatever lies open over it, and its buttons take no
    // more taps.
    void CloseBattleScreens();
    // Its raid has ended, and is about to reset the mission.
    void SomethingHappensWithRaid();

    void EnableControls();
    // With the flag, EnableControls does nothing until DisableBlockEnableControls.
    void DisableControls(bool _blockEnableControls);
    void DisableBlockEnableControls() { blockEnableControls = false; }
    // Locks the map's buttons but the named ones; without a list, frees them all.
    void ActivateButtons(const std::optional<List<std::string>>& names);

    // Does its work once in a frame.
    void RefreshCityPlates();
    void RefreshShopButton();
    Routine RefreshSummonButton();
    void OnNewsButton();
    // Queues the invitation to sign in, if it is due. Nothing starts it.
    Routine ShowCloudLoginReminder();
    bool IsHardModeOpen() const;

    void PrepareMissionUnlockAnimation(std::shared_ptr<Mission> mission) { finishedMission = std::move(mission); }
    // Ticks the finished mission off, and travels to the one that it opens.
    void StartMissionUnlockAnimation();
    // Lets that one look locked until then, or open after all.
    void HoldBackNextCity(bool heldBack);

    void ResetMapTouch();
    // In fractions of the map.
    void MoveToPositionAnimated(Vec2 position);
    void FocusOnTobMission(GameMode towerType);
    void FocusOnCruxMission();

    void MissionCityPlateBehavior(Mission& mission);
    void FtueCityPlateBehavior();
    void MineCityPlateBehavior(std::shared_ptr<MiningMission> mine);

    FIELDS(content, bars, otherCanvas, locationScript, summonButton, shopButton, newsButton, fow,
           offlineProgressionWindow, ftueBlockerButtons, missionToFinishToUnlockHardMode, bundlesButtonParent,
           towerOfBabylonManager, towerOfDoomManager)

    // Active while the map, and not a battle, is on the screen.
    Ref<GameObject> content;
    // The battle's interface, active while the map is not.
    Ref<GameObject> otherCanvas;
    Ref<GameObject> bundlesButtonParent;
    Ref<Locations> locationScript;
    // The towers' screens.
    Ref<TowerMenuGeneric> towerOfBabylonManager, towerOfDoomManager;
    Ref<OfflineProgressionWindow> offlineProgressionWindow;
    std::string missionToFinishToUnlockHardMode = MissionId::Shreveport;
    std::shared_ptr<Mission> finishedMission;
    // Whether the map can be panned and zoomed.
    bool mapControls = true;
    bool blockEnableControls = false;
    bool requestCityPlatesUpdate = false;

private:
    void OnStart() override;
    void OnUpdate() override;

    void SetMapActive(bool active);
    Routine ShowMapRoutine(std::optional<FocusOnMissionParameter> focus);
    void RefreshBars();
    Routine CheckTutorialDelayed();
    void RequestRefresh() { requestCityPlatesUpdate = true; }

    static bool IsIntroDue();
    void PlayIntro();
    // At the furthest city that is open, or once that is won, at the hard fight that was left last.
    void LookAtFrontier();
    Routine MissionUnlockAnimation(std::shared_ptr<Mission> mission);
    Tween Travel(Vec2 from, Vec2 to);

    bool HasPlate(const Mission& mission) const;
    void RefreshCityPlatesForMissions();
    void RefreshCityPlatesForMiningMissions();
    void RefreshOfferPlates();

    // The map's share of the main canvas, shown with `content`.
    Ref<GameObject> bars;
    Ref<GameObject> summonButton;
    Ref<GameObject> shopButton;
    Ref<Button> newsButton;
    Ref<FogOfWar> fow;
    List<Ref<Button>> ftueBlockerButtons;

    RoutineHandle dailyMarketRefresher;
    bool lastCruxStatus = false;
    bool lastWheelStatus = false;
    int64_t lastRefreshFrame = -1;
    // The locations that the fog leaves clear.
    List<std::string> unlockedMissions;
};

#pragma once

#include <memory>
#include <optional>

#include "core/enums/GameMode.h"
#include "engine/time/DateTime.h"
#include "missions/map/plates/BaseCityPlate.h"

class Animator;
class Mission;
class MissionOfflineIndicator;
class PingAnimation;
namespace TowerEvent {
class Node;
}

// The marker of a mission on the map: its name and mode, whether it is locked, running or finished, how far its squad
// has come while the player was away, and the time that is left of it.
class CityPlate : public BaseCityPlate {
public:
    void Set(const std::string& cityName, const Sprite* sprite, bool isLocked) override;
    void SetZoomLevel(float zoomNormalized) override;
    // Takes on the look of its mode and state.
    void SetMission(std::shared_ptr<Mission> mission);

    // The caller runs these, so that they outlast a refresh of the plates.
    Routine PlayFinishAnimation() { return PlayAnimation("missionComplete"); }
    Routine PlayUnlockAnimation();
    // Lets an open city look locked, mostly until that animation.
    void HoldBack(bool heldBack);
    Routine PlayArrivalEffect();
    void TestFinishAnim() { StartRoutine(PlayFinishAnimation()); }
    void TestUnlockAnim() { StartRoutine(PlayUnlockAnimation()); }

    void ShowOfflineProgressWindow();

    DERIVED_FIELDS(BaseCityPlate, icon, ongoingMissionContent, labelImage, progressText, goldImage, goldSprites,
                   offlineIndicator, eventLabelSprite, normalLocationLabelSprite, xmasLabelSprite, raidLabelSprite,
                   hardModeLabelSprite, bgLocationImage, skullImage, orangeSkull, greenSkull, iconEffectList,
                   pingAnimation, animator, beacon, invitation, offlineProgressUpdateCheckInterval)

    Ref<Image> icon;
    Ref<GameObject> ongoingMissionContent;
    Ref<Image> labelImage;
    Ref<Label> progressText;
    Ref<Image> goldImage;
    Ref<Image> skullImage;
    std::shared_ptr<Mission> mission;

private:
    // A coloured effect behind the plates of one game mode.
    struct IconEffect {
        FIELDS(gameMode, playEffect, effectObject, effectColor)

        GameMode gameMode = GameMode::Story;
        bool playEffect = true;
        Ref<GameObject> effectObject;
        Color effectColor;
        Ref<GameObject> instanceEffectObject;
    };

    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

    void ShowMode();
    void ShowState();
    void ShowCaption(const Sprite* label, std::string_view name, bool hasTimer);
    void ShowSkull();
    void ShowIconEffect(GameMode mode);
    void ShowProgress(int done, int total);
    Routine PlayAnimation(std::string state);

    std::optional<GameMode> TowerMode() const;
    std::optional<TimeSpan> TimeLeft() const;
    void UpdateOfflineIndicator();
    Routine SetupGoldImage(std::shared_ptr<Mission> miss, int minLevelCount, int maxLevelCount);
    Routine ShowTournamentTimer();
    void RestartTowerProgress(TowerEvent::Node* finishedNode = nullptr);
    Routine ShowTowerProgress();

    // For no stage to gain, for some gained, and for all.
    List<const Sprite*> goldSprites;
    Ref<MissionOfflineIndicator> offlineIndicator;
    const Sprite* eventLabelSprite = nullptr;
    const Sprite* normalLocationLabelSprite = nullptr;
    const Sprite* xmasLabelSprite = nullptr;
    const Sprite* raidLabelSprite = nullptr;
    const Sprite* hardModeLabelSprite = nullptr;
    Ref<GameObject> bgLocationImage;
    // For a roster that cannot, and that can, enter a hard mission.
    const Sprite* orangeSkull = nullptr;
    const Sprite* greenSkull = nullptr;
    List<IconEffect> iconEffectList;
    Ref<PingAnimation> pingAnimation;
    Ref<Animator> animator;
    // These draw the eye to a city that waits to be started, and to the very first one.
    Ref<GameObject> beacon;
    Ref<GameObject> invitation;
    float offlineProgressUpdateCheckInterval = 30;

    std::string cityName;
    bool isHeldBack = false;
    TimeSpan previousTimeLeft;
    float offlineProgressUpdateCheck = 30;
    RoutineHandle tournamentTimer;
    RoutineHandle towerProgress;
    RoutineHandle goldRoutine;
};

// Holds the map's events button for the scene.
class CityPlateController : public Component {
public:
    FIELDS(eventsButton)

    Ref<GameObject> eventsButton;
};

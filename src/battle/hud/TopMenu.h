#pragma once

#include "battle/hud/StoryShy.h"
#include "ui/popups/QueueInterface.h"

class Animator;
class Button;
class GoldMenu;
class Image;
class JourneyMenu;
class Label;
class SomethingToClaimBehavior;
class Sprite;

// The bar over the battle: the city's name, the button of the stage rewards and the way back to the map. It takes the
// look of the mission's mode and difficulty, and holds queued popups back while it shows.
class TopMenu : public StoryShy, public QueueInterface {
public:
    TopMenu() : StoryShy(1000) {}

    void RefreshBreadcrumbs(const Notification& note);
    void SetCityBg(bool hardMode);
    void ShowLocationBarTooltip();
    void ReturnToMap();
    void OnBackPressed();
    static int GetTotalNumberOfClaims();

    FIELDS(simpleBreadcrumbs, multipleBreadcrumbs, raidMapSprite, standardMapSprite, cityBgNameNormalSprite,
           cityBgNameHardSprite, unclaimedBreadcrumbs, nextBreadcrumbs, missionMenuButton, missionMenuImage,
           missionMenuAnimator, mapMenuButton, mapMenuImage, goldIconTransform, goldMenu, cityNameBg, cityName,
           journeyMenu, MapHasSomethingToClaimRef, cruxInGameBestScore)

    Ref<Button> missionMenuButton, mapMenuButton;
    // Where flying gold aims.
    Ref<Transform> goldIconTransform;
    // A rule set may switch these two.
    Ref<GoldMenu> goldMenu;
    Ref<GameObject> cruxInGameBestScore;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

    void LevelStarted(const Notification& note);
    void MissionFinished(const Notification&) { SetButtonsInteractable(false); }
    void SimulationFinished(const Notification&) { SetButtonsInteractable(true); }

    void SetButtonsInteractable(bool interactable);
    void DressMapButton();
    Routine RefreshSomethingToClaim();

    const Sprite* simpleBreadcrumbs = nullptr;
    const Sprite* multipleBreadcrumbs = nullptr;
    const Sprite* raidMapSprite = nullptr;
    const Sprite* standardMapSprite = nullptr;
    const Sprite* cityBgNameNormalSprite = nullptr;
    const Sprite* cityBgNameHardSprite = nullptr;
    // The parent of each is hidden with it.
    Ref<Label> unclaimedBreadcrumbs, nextBreadcrumbs;
    Ref<Image> missionMenuImage, mapMenuImage, cityNameBg;
    Ref<Animator> missionMenuAnimator;
    Ref<Label> cityName;
    Ref<JourneyMenu> journeyMenu;
    Ref<SomethingToClaimBehavior> MapHasSomethingToClaimRef;
    RoutineHandle RefreshSomethingToClaimRoutine;
};

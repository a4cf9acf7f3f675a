#pragma once

#include "core/singletons/LoomSingleton.h"

class Button;
class Label;
class RectTransform;
struct Notification;

// The mission's title, and the way through the current stage with a bubble for each wave. Two panels take turns, so
// that each new stage slides in from the right. It also holds the buttons that end a looping wave.
class WaveDisplayMenu : public LoomSingleton<WaveDisplayMenu> {
public:
    // Clears the display for a mission, whose stage ResetDisplay then brings in.
    void StartDisplay();
    void ResetDisplay();

    FIELDS(cityName, stageRewardsButton, LevelDisplayParent1, LevelDisplayParent2, fightBossButton, fightHordeButton)

    Ref<GameObject> fightBossButton;
    Ref<GameObject> fightHordeButton;

private:
    void OnCreate() override;
    void OnUpdate() override;
    void LevelStarted(const Notification& note);
    void ChangePanels();
    void LightReachedWaves();

    Ref<Label> cityName;
    Ref<Button> stageRewardsButton;
    // Each holds a StartBubble, an EndBubble and the WavesBubble between them.
    Ref<RectTransform> LevelDisplayParent1, LevelDisplayParent2;
    Ref<RectTransform> currentLevelParent;
    // What is shown; the wave counts within the stage.
    int currentWave = -1;
    int currentLevel = -1;
    bool displayStarted = false;
};

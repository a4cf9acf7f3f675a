#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/scene/RectTransform.h"

class Image;
class Label;
class Mission;

// The tooltip of a mission's idle indicator: how far the squad can still get by itself, and at what pace.
class OfflineProgressionWindow : public LoomSingleton<OfflineProgressionWindow> {
public:
    // The position is in pixels. Applies the idle waves that the mission has earned so far.
    void Show(Mission& mission, Vec3 position);
    void Hide();

    FIELDS(tooltip, minLevel, maxLevel, currentLevel, detailsText, detailsTextSpeedup, maxLevelReachedText, progressBar,
           progressBarHolder, heroBlockedText, closeArea)

private:
    void OnCreate() override;
    void Place(Vec3 position);
    void ShowBar(int from, int to, int stage);
    void ShowPace(const Mission& mission);

    Ref<RectTransform> tooltip;
    Ref<Label> minLevel, maxLevel, currentLevel, detailsText, detailsTextSpeedup, maxLevelReachedText;
    Ref<Image> progressBar;
    Ref<GameObject> progressBarHolder, heroBlockedText;
    // Behind the tooltip, over the whole screen.
    Ref<GameObject> closeArea;
};

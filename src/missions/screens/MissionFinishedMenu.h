#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/base/Color.h"
#include "engine/tween/Tween.h"

class Image;
class Label;
class Mission;

// The screen at the end of a mission: how far and how long it went, and what it paid. Its button frees the squad and
// leads back to the map.
class MissionFinishedMenu : public LoomSingleton<MissionFinishedMenu> {
public:
    void ShowMissionFinished();
    void Claim();
    void HideContent();

    FIELDS(content, fadeInPanel, locationImage, xcheckpoints, time, uncollectedRewardsParent, uncollectedContent,
           finalReward, headerNormal, headerHard, headerRaid, raysImage, raysColorNormal, raysColorHard)

    Ref<GameObject> content;

private:
    void OnCreate() override;
    void SetPopupAspect(const Mission& mission);
    void LeaveForMap();

    Ref<Image> fadeInPanel, locationImage, raysImage;
    Ref<Label> xcheckpoints, time;
    Ref<GameObject> uncollectedRewardsParent, uncollectedContent, finalReward;
    Ref<GameObject> headerNormal, headerHard, headerRaid;
    Color raysColorNormal, raysColorHard;
    Tween fade;
};

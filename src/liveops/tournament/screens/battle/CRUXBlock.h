#pragma once

#include "engine/scene/Component.h"
#include "engine/skeleton/TrackEntry.h"

class CruxUpgradeInfo;
class WorldLabel;
class WorldSkeleton;

// The board that stands on the field before a run, with the week's three ways to score. It is blown up to start.
class CRUXBlock : public Component {
public:
    // The action runs once, at the bang.
    void StartGame(Callback onExplosion);

    FIELDS(rule1, rule2, rule3, title, description, start, skeleton, particles)

private:
    void OnEnable() override;
    void ShowTexts(bool shown);
    void ProcessEvent(TrackRef, const AnimationEvent& event);
    void OnAnimationEnd(TrackRef) { gameObject().SetActive(false); }

    Ref<CruxUpgradeInfo> rule1, rule2, rule3;
    Ref<WorldLabel> title, description, start;
    Ref<WorldSkeleton> skeleton;
    Ref<GameObject> particles;
    Callback onStartGame;
};

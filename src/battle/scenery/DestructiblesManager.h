#pragma once

#include "core/singletons/LoomSingleton.h"

class DestructibleObject;
struct Notification;

// Scatters props ahead of the party as it walks to a new stage, and breaks the one that is tapped.
class DestructiblesManager : public LoomSingleton<DestructiblesManager> {
public:
    void SpawnItems(int count);
    void Cleanup();
    void CheckClick(Vec2 clickPos);

    FIELDS(templates)

    List<Ref<GameObject>> templates;
    // Those that are still whole, in the order of spawning.
    List<Ref<DestructibleObject>> objects;

private:
    void OnCreate() override;
    void BackgroundStartedMoving(const Notification& note);
    void DropPassedObjects();
};

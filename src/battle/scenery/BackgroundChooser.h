#pragma once

#include "core/singletons/LoomSingleton.h"

struct Notification;
struct SceneLoad;

// Loads the scenery of a battle, scrolls it between stages, and carries along whatever lies on the ground.
class BackgroundChooser : public LoomSingleton<BackgroundChooser> {
public:
    // All scenery repeats after this many world units.
    static constexpr float kRepeatDistance = 200;

    // The parent of everything that moves with the ground.
    static inline Ref<Transform> world;

    // Lets the object ride with the ground until it is switched off, reused by its pool or destroyed.
    static void TempAttach(GameObject* t);

    void SetActiveBackground(GameObject* o);
    // Walks the party on to the next stage.
    Routine AdvanceBackground();
    RoutineHandle StartAdvanceBackground() { return StartRoutine(AdvanceBackground()); }
    // Unloads the scenery.
    void HideGameplay();

    FIELDS(backgroundStep, backgroundSpeed)

    Ref<GameObject> activeBackground;
    // Empty while there is no scenery.
    std::string crtLoadedScene;
    float backgroundOffset = 0;
    float targetOffset = 0;
    // World units to an advance, and to a second.
    float backgroundStep = 36;
    float backgroundSpeed = 20;
    bool backgroundIsMoving = false;

private:
    struct Rider {
        Ref<GameObject> object;
        Ref<GameObject> oldParent;
        uint32_t spawn = 0;
        bool getsOff = false;
    };

    void OnCreate() override;
    void OnLateUpdate() override;

    void LoadBackground(const Notification& note);
    Routine CoverWhileLoading(std::shared_ptr<SceneLoad> load);
    void UnloadBackground();
    void Scroll(float distance);

    List<Rider> riders;
    RoutineHandle cover;
};

#pragma once

#include <optional>

#include "core/numbers/GVNumber.h"
#include "core/singletons/LoomSingleton.h"

class Camera;
class Zombie;

// The player's finger as a weapon. A tap on the battlefield hurts the zombie under it and turns the party on it, and
// also breaks props, shoots the drone down and picks up loot. Screen positions are in pixels.
class TappingManager : public LoomSingleton<TappingManager> {
public:
    // Of the weakest gun's damage.
    static constexpr float kTapDamageShare = 0.25f;

    void TapAtPosition(Vec2 position);
    // Whether a zombie was hit.
    bool CheckZombieClick(Vec2 clickPos);
    void HitZombieWithDirectTap(Zombie* zombie);
    GVNumber GetCurrentTapDamage() const;
    void PlayTapParticle(Vec3 position);
    void HideTapIndicator();

    void SelectZombie(Zombie* zombie);
    // Ends the selection if it is that zombie's; null ends any.
    void DeselectZombie(Zombie* zombie);

    // Where the screen point lies on the upright plane z = 0.
    Vec3 FromScreenToWorldPos(Vec3 position) const;
    // The first zombie that is aimed at near that point of the screen or the world, or null.
    Zombie* FindZombieAtPosition(Vec3 position, bool screenPosition) const;
    // The battlefield point under directTargetPosition, while directTargetActive is on.
    static std::optional<Vec3> DirectTarget();

    FIELDS(mainCamera, tapParticles, xOffset, yOffset)

    SpawnRef<Zombie> followedZombie;
    // While this is on, the heroes fire at a point of the screen instead of a zombie. Nothing switches it on.
    bool directTargetActive = false;
    Vec2 directTargetPosition{0};
    float directTargetTimer = 0;

private:
    void OnCreate() override;
    void OnUpdate() override;

    // Sideways, upward and away from the camera.
    Vec3 InCameraSpace(Vec3 world) const;
    Zombie* ZombieUnder(Vec2 point) const;
    void CheckDroneClick(Vec2 point) const;
    void Follow(Zombie* zombie);

    Ref<Camera> mainCamera;
    Ref<GameObject> tapParticles;
    // Half the width and height of the box in which FindZombieAtPosition looks.
    float xOffset = 60;
    float yOffset = 150;
    float tapIndicatorTimer = 0;
};

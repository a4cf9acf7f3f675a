#pragma once

#include "engine/scene/Component.h"

class Animator;
class Mission;
class ParticleSystem;
class WorldSkeleton;
struct PigeonDailyShinesSave;

// The pigeon that carries a box over the battle now and then. A tap makes it drop the box, which pays as it lands and
// may come with the offer of a video.
class Drone : public Component {
public:
    // The newest one.
    static inline Ref<Drone> instance;

    static bool IsDroneUnlocked();
    // While it flies or falls.
    bool IsDroneActive() const;
    Vec3 GetDronePosition() const;
    // It was hit.
    void PlayTapAnimation();

    FIELDS(skeleton, skeletonParent, animator, pigeonParticle, boxParticle, shiniesLimitPopup)

    // Real seconds since the last one appeared.
    float droneTimer = 0;
    // The percent chance that the next box comes with an offer.
    float droneChance = 0;

private:
    void OnCreate() override;
    void OnUpdate() override;
    bool MayAppear() const;
    void Show();
    void Land();
    // Whether an offer was opened.
    bool CheckForAdOffer(const Mission& mission);
    void AnnounceCap();

    Ref<WorldSkeleton> skeleton;
    Ref<Transform> skeletonParent;
    // Its state "drone_fly" shows the skeleton, carries it across the screen and hides it.
    Ref<Animator> animator;
    Ref<ParticleSystem> pigeonParticle, boxParticle;
    Ref<GameObject> shiniesLimitPopup;

    Ref<GameObject> shiniesLimitPopupInstance;
    std::shared_ptr<PigeonDailyShinesSave> pigeonDailyShinesSave;
    bool falling = false;
};

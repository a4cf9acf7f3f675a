/*
 * Flies one drone through a single routine, from the throw to the blast. The throwing state calls
 * ThrowGrenade, which spawns the drone at the hand and starts Move; Move awaits Rise and then
 * Dive, explodes and destroys the drone. The target is chosen twice, once to climb toward and
 * again to dive at, because the wave moves on during the climb. The boss bonus is a short buff on
 * the hero, put on just before the damage is worked out.
 */
#include "battle/abilities/AbilityManager.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "core/events/NotificationCenter.h"
#include "engine/tween/Animator.h"
#include "heroes/stats/SkillsManager.h"
#include "ui/sound/SoundManager.h"

// Launches a drone, which climbs over the wave, dives onto one of the strongest zombies and blows up.
class DroneActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return 3; }

    DERIVED_FIELDS(ActivatedAbility, droneTemplate, droneAnimationCurve, explosionParticles, droneUpAnimTime,
                   droneDownTime, droneRange)

private:
    static constexpr int kThrowingGrip = 3;
    static constexpr Vec3 kHoverOffset{0, 25, 0};
    static constexpr float kArcHeight = 8;
    // Shares of the climb that are left when it begins to slow, and when the drone gets ready to dive.
    static constexpr float kSlowingShare = 0.8f;
    static constexpr float kArmingShare = 0.1f;
    static constexpr float kSlowestPace = 0.05f;
    static constexpr float kBossBuffSeconds = 0.2f;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override {
        // The callback holds a plain pointer to this ability, so the state must not outlive it.
        return std::make_unique<ThrowingAbilityState>(hero(), "ability_bangor", [this] { ThrowGrenade(); });
    }

    Vec3 ChooseTarget() const {
        // Any value but 0 turns the preference for bosses on; its size matters only in
        // RaiseBossDamage.
        const bool preferZombieBosses = NodeValue(AbilityId::AbilityPowerModifier) != 0;
        return LevelManager::instance()->AcquireTargetForAOE(true, preferZombieBosses);
    }

    void ThrowGrenade() {
        // The hand's position is read now, at the throw, and serves as the fixed start of the arc
        // even if the hero moves.
        const Vec3 start = hero().gripSlots[kThrowingGrip].bone().worldPosition();
        const Ref<GameObject> drone = Spawn(*droneTemplate, start);
        AbilityManager::instance()->Show(drone);
        StartRoutine(
            Move(&drone->transform(), {start, ChooseTarget() + kHoverOffset, droneAnimationCurve, kArcHeight}));
    }

    Routine Move(Ref<Transform> drone, Arc climb) {
        co_await Rise(drone, climb);
        co_await Dive(drone, ChooseTarget());
        Explode(drone->position());
        // The drone is spawned for this throw and is not in objectsToRelease, so the routine that
        // flies it also has to destroy it.
        Destroy(&drone->gameObject());
    }

    Routine Rise(Ref<Transform> drone, Arc climb) {
        bool armed = false;
        for (float progress = 0; progress <= 1;) {
            drone->SetPosition(climb.At(progress));
            // Full pace for the first fifth, then as much as is left of the climb plus a little:
            // halfway up it is 0.5 + 0.05 = 0.55. Without the added 0.05 the pace would sink
            // toward 0 and the drone would hardly reach the top.
            const float pace = 1 - progress < kSlowingShare ? 1 - progress + kSlowestPace : 1;
            progress += Time::delta() * pace / droneUpAnimTime;
            // The exchange runs only once the share is small enough, and plays the clip a single
            // time. At this slow pace the last tenth still takes about 1.1 times droneUpAnimTime.
            if (1 - progress < kArmingShare && !std::exchange(armed, true))
                drone->GetComponent<Animator>()->Play("DroneAnimation");
            co_await NextFrame();
        }
    }

    Routine Dive(Ref<Transform> drone, Vec3 target) {
        const Vec3 begin = drone->position();
        // The last step may fall up to a frame short of the target, so Move sets off the blast
        // where the drone really is.
        for (float elapsed = 0; elapsed <= droneDownTime; elapsed += Time::delta()) {
            drone->SetPosition(glm::mix(begin, target, elapsed / droneDownTime));
            co_await NextFrame();
        }
    }

    void Explode(Vec3 position) {
        // The buff has to be on the hero before BlastDamage and the area damage are worked out. It
        // runs out by itself after 0.2 seconds, so the hero's later shots gain little from it.
        RaiseBossDamage();
        DamageInformation hit = SkillUtils::AbilityHit(hero(), SkillUtils::BlastDamage(*this), position, {0, -1, 0},
                                                       RagdollDamageHint::Explosion);
        hit.sourceWeapon = hero().rangedWeapon.get();
        DamageManager::instance()->DealDamageAoE(hit, droneRange);
        PlayParticlesInstant(explosionParticles, position);
        SoundManager::instance()->PlaySound("ability_blast");
    }

    // The bonus is 1% raised by the talent, so a value of 2400 gives 25%. The node's secondary value shows the result.
    void RaiseBossDamage() {
        const float percent =
            SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(1, &hero(), AbilityId::AbilityPowerModifier)
                .ToFloat_Unsafe();
        if (percent <= 0) return;
        SkillUtils::AddBuff(hero(), hero(), AbilityId::WeaponExtraBossDamage, percent, BuffDurationType::timer,
                            kBossBuffSeconds);
        // Posted after the buff is added, so that values cached for this hero are worked out again
        // with it.
        NotificationCenter::PostNotification("InvalidateCache", &hero());
    }

    Ref<GameObject> droneTemplate;
    Curve droneAnimationCurve;
    Ref<GameObject> explosionParticles;
    // The climb slows toward its top, and so takes about 3 times this long.
    float droneUpAnimTime = 1;
    float droneDownTime = 1;
    float droneRange = 1;
};

REGISTER_COMPONENT(DroneActivatedAbility)

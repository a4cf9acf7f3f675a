#include "battle/abilities/AbilityManager.h"
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/pools/PoolManager.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// Lobs dynamite high over the field at one of the strongest zombies. Once enhanced, its blast may stun.
class CheyenneActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return kActiveSeconds; }

    void ThrowGrenade() {
        const Vec3 start = hero().skeleton->GetBone("hand23").worldPosition();
        const Ref<GameObject> grenade = Spawn(*grenadeTemplate, start);
        if (!isInstantAbility) AbilityManager::instance()->Show(grenade);
        const Vec3 target = LevelManager::instance()->AcquireTargetForAOE(true, false) + kAboveTarget;
        StartRoutine(Move(&grenade->transform(), {start, target, grenadeAnimationCurve, kArcHeight}));
    }

    DERIVED_FIELDS(ActivatedAbility, grenadeTemplate, grenadeAnimationCurve, explosionParticles, grenadeAnimTime,
                   grenadeRange)

private:
    static constexpr float kActiveSeconds = 3;
    static constexpr Vec3 kAboveTarget{0, 10, 0};
    static constexpr float kArcHeight = 20;
    static constexpr float kDegreesPerSecond = -1000;
    static constexpr float kAnyAngle = 360;
    static constexpr int kBlastPoolSize = 3;

    void OnStart() override {
        ActivatedAbility::OnStart();
        PoolManager::instance()->CreatePool(explosionParticles, kBlastPoolSize);
    }

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Routine Move(Ref<Transform> grenade, Arc arc) {
        hero().currentTarget = nullptr;
        co_await FlyOnArc(grenade, arc, grenadeAnimTime, [this, grenade](Vec3) {
            grenade->Rotate({0, 0, kDegreesPerSecond * Time::delta()});
            hero().LookAtTarget(grenade->position(), kAnyAngle);
        });
        Explode(grenade->position());
        Destroy(&grenade->gameObject());
    }

    void Explode(Vec3 position) {
        const DamageInformation hit =
            SkillUtils::AbilityHit(hero(), SkillUtils::BlastDamage(*this), {position.x, 0, position.z}, {0, 1, 0},
                                   RagdollDamageHint::Explosion);
        List<Ref<Zombie>> hitZombies;
        DamageManager::instance()->DealDamageAoE(hit, grenadeRange, &hitZombies);
        if (SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier))) {
            const float seconds = NodeSecondaryValue(AbilityId::AbilityPowerModifier);
            for (Zombie* zombie : hitZombies) zombie->ApplyDebuffStates(ZombieDebuff::Stunned, seconds, &hero(), 0);
        }
        PlayParticlesInstant(explosionParticles, position);
        SoundManager::instance()->PlaySound("ability_blast");
    }

    Ref<GameObject> grenadeTemplate;
    Curve grenadeAnimationCurve;
    Ref<GameObject> explosionParticles;
    float grenadeAnimTime = 1;
    float grenadeRange = 1;
};

class CheyenneAbilityState : public AbilityState<CheyenneActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        AimForThrow(*_hero);
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        if (event.name == "THROW") ability().ThrowGrenade();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> CheyenneActivatedAbility::CreateState() {
    return std::make_unique<CheyenneAbilityState>(hero());
}

REGISTER_COMPONENT(CheyenneActivatedAbility)

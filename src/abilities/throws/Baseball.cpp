#include "battle/abilities/AbilityManager.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/driver/LevelManager.h"
#include "core/pools/PoolManager.h"
#include "engine/skeleton/Pose.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/SkillsManager.h"
#include "ui/sound/SoundManager.h"

class BaseballAbilityState : public ThrowingAbilityState {
public:
    BaseballAbilityState(Hero& hero, std::function<void()> throwOne)
        : ThrowingAbilityState(hero, "", std::move(throwOne)) {}

private:
    std::string AnimationOf(int throws) const override {
        return throws == 1 ? "ability_louisville" : "ability_louisville2";
    }
};

// Lobs a ball that bursts over one of the strongest zombies, as hard as the melee weapon hits. Talents give the chance
// of a second ball, and of a knockback.
class BaseballAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return 3; }

    bool CheckIfDoubleFireAbility() const override {
        return SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier));
    }

    GVNumber GetBaseAbilityDamage(const Zombie* target) const override {
        return SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(hero().meleeWeapon->GetDamage(target), &hero(),
                                                                   AbilityId::AbilityDamage, target);
    }

    DERIVED_FIELDS(ActivatedAbility, grenadeTemplate, grenadeAnimationCurve, explosionParticles, grenadeAnimTime,
                   grenadeRange)

private:
    static constexpr Vec3 kOverhead{0, 10, 0};
    static constexpr float kArcHeight = 8, kKnockbackDistance = 10;

    void OnStart() override {
        ActivatedAbility::OnStart();
        PoolManager::instance()->CreatePool(explosionParticles, 3);
    }

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override {
        return std::make_unique<BaseballAbilityState>(hero(), [this] { ThrowGrenade(); });
    }

    void ThrowGrenade() {
        const Vec3 from = hero().skeleton->FindBone("ability_baseball").worldPosition();
        const Ref<GameObject> grenade = Spawn(*grenadeTemplate, from);
        if (!isInstantAbility) AbilityManager::instance()->Show(grenade);
        const Vec3 target = LevelManager::instance()->AcquireTargetForAOE(true, false) + kOverhead;
        StartRoutine(Move(&grenade->transform(), {from, target, grenadeAnimationCurve, kArcHeight}));
    }

    Routine Move(Ref<Transform> ball, Arc arc) {
        co_await FlyOnArc(ball, arc, grenadeAnimTime, [ball](Vec3 movement) {
            ball->SetEulerAngles({0, 0, DegreesOf(Vec2(movement))});
        });
        Burst(ball->position());
        Destroy(&ball->gameObject());
    }

    void Burst(Vec3 position) {
        DamageManager& damage = *DamageManager::instance();
        damage.DealDamageAoE(SkillUtils::AbilityHit(hero(), SkillUtils::BlastDamage(*this), {position.x, 0, position.z},
                                                    {0, 1, 0}, RagdollDamageHint::Explosion),
                             grenadeRange);
        if (SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier2)))
            damage.KnockbackZombiesFromPosition(&hero(), position, grenadeRange, kKnockbackDistance);
        PlayParticlesInstant(explosionParticles, position);
        SoundManager::instance()->PlaySound("ability_blast");
    }

    Ref<GameObject> grenadeTemplate;
    Curve grenadeAnimationCurve;
    Ref<GameObject> explosionParticles;
    float grenadeAnimTime = 1;
    float grenadeRange = 1;
};

class LouisvilleActivatedAbility : public BaseballAbility {};
class OrlandoActivatedAbility : public BaseballAbility {};

REGISTER_COMPONENT(LouisvilleActivatedAbility)
REGISTER_COMPONENT(OrlandoActivatedAbility)

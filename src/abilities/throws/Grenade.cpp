#include "battle/abilities/AbilityManager.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/driver/LevelManager.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// Lobs a grenade at one of the strongest zombies. Once enhanced, its blast also slows.
class GrenadeActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return 3; }

    DERIVED_FIELDS(ActivatedAbility, grenadeTemplate, grenadeAnimationCurve, explosionParticles, grenadeAnimTime,
                   grenadeRange)

private:
    static constexpr int kThrowingGrip = 5;
    static constexpr float kArcHeight = 8;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override {
        return std::make_unique<ThrowingAbilityState>(hero(), "ability_spokane", [this] { ThrowGrenade(); });
    }

    void ThrowGrenade() {
        const Vec3 start = hero().gripSlots[kThrowingGrip].bone().worldPosition();
        const Ref<GameObject> grenade = Spawn(*grenadeTemplate, start);
        if (!isInstantAbility) AbilityManager::instance()->Show(grenade);
        const Vec3 target = LevelManager::instance()->AcquireTargetForAOE(true, false);
        StartRoutine(Move(&grenade->transform(), {start, target, grenadeAnimationCurve, kArcHeight}));
    }

    Routine Move(Ref<Transform> grenade, Arc arc) {
        co_await FlyOnArc(grenade, arc, grenadeAnimTime);
        Explode(grenade->position());
        Destroy(&grenade->gameObject());
    }

    void Explode(Vec3 position) {
        DamageInformation hit = SkillUtils::AbilityHit(hero(), SkillUtils::BlastDamage(*this), position, {0, 1, 0},
                                                       RagdollDamageHint::Explosion);
        const float slowSeconds = Total(AbilityId::AbilityPowerModifier);
        if (slowSeconds > 0) hit.AddEffect({WeaponEffectType::Slow, 100, slowSeconds});
        DamageManager::instance()->DealDamageAoE(hit, grenadeRange);
        PlayParticlesInstant(explosionParticles, position);
        SoundManager::instance()->PlaySound("ability_blast");
    }

    Ref<GameObject> grenadeTemplate;
    Curve grenadeAnimationCurve;
    Ref<GameObject> explosionParticles;
    float grenadeAnimTime = 1;
    float grenadeRange = 1;
};

REGISTER_COMPONENT(GrenadeActivatedAbility)

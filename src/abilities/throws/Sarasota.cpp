#include "battle/abilities/BeginAndFireState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/pools/PoolManager.h"
#include "core/util/RandomLists.h"
#include "heroes/stats/AbilityId.h"
#include "ui/sound/SoundManager.h"

// Lobs a ball at a random zombie at each fire event. Those still in the air vanish when she stops.
class SarasotaActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void RollConfusion() { applyConfuseToEnemies = SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier)); }

    void StartAbility() {
        const List<Ref<Zombie>>& wave = LevelManager::instance()->activeZombies;
        Zombie* target = wave.empty() ? nullptr : RandomItem(wave).get();
        const Vec3 start = HandPoint(hero());
        const Arc arc{start, target ? target->transform().position() : kOffScreen, animationCurve, kArcHeight};
        StartRoutine(MoveBall(&objectsToRelease.Take(ballTemplate)->transform(), arc, target));
    }

    void StopAbility() {
        StopAllRoutines();
        objectsToRelease.Release();
    }

    DERIVED_FIELDS(ActivatedAbility, ballTemplate, explosionParticles, animationCurve, timeToReachTarget)

private:
    static constexpr Vec3 kOffScreen{50, 5, 0};
    static constexpr float kArcHeight = 8;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAbility(); }

    Routine MoveBall(Ref<Transform> ball, Arc arc, SpawnRef<Zombie> target) {
        co_await FlyOnArc(ball, arc, timeToReachTarget);
        if (target && !target->IsDead()) {
            const GVNumber damage = GetBaseAbilityDamage(nullptr) * (NodeValue(AbilityId::HeroAbility) / 100);
            target->Hit(SkillUtils::AbilityHit(hero(), damage, arc.target, {0, 1, 0}, RagdollDamageHint::Explosion));
            if (applyConfuseToEnemies && target && !target->HasEffect(ZombieDebuff::Confused))
                target->ApplyDebuffStates(ZombieDebuff::Confused, GetActiveDurationTime(), &hero(), 0);
            PlayParticlesInstant(explosionParticles, ball->position());
            SoundManager::instance()->PlaySound("ability_ball_boing");
        }
        PoolManager::Release(&ball->gameObject());
    }

    Ref<GameObject> ballTemplate;
    Ref<GameObject> explosionParticles;
    Curve animationCurve;
    float timeToReachTarget = 1;
    bool applyConfuseToEnemies = false;
};

class SarasotaAbilityState
    : public BeginAndFireState<SarasotaActivatedAbility, &SarasotaActivatedAbility::RollConfusion,
                               &SarasotaActivatedAbility::StartAbility> {
public:
    using BeginAndFireState::BeginAndFireState;

    void End(HeroState* nextState) override {
        BeginAndFireState::End(nextState);
        ability().StopAbility();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> SarasotaActivatedAbility::CreateState() {
    return std::make_unique<SarasotaAbilityState>(hero());
}

REGISTER_COMPONENT(SarasotaActivatedAbility)

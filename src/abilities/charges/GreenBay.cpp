/*
 * Gives the squad's weapons a timed effect and starts a routine that checks in every frame which
 * zombies are near the hand. Each one that it reaches gets the damage, knockback and vulnerability
 * together, and goes on a list so that it is not reached again in this charge. The state starts
 * all this as soon as it begins, without waiting for an animation event. When it ends, it stops
 * the routine and releases the held objects.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Charges down the road. Each zombie that his hand reaches is hit, knocked back and left vulnerable, and the squad's
// weapons gain the effect of his talent.
class GreenBayActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return abilityTime; }

    void StartAbility() {
        // Timed with the same active duration as the charge, and not taken back by EndAbility, so
        // the timer has to end it.
        SkillUtils::AddWeaponEffects({.hero = &hero(),
                                      .buffDurationType = BuffDurationType::timer,
                                      .duration = GetActiveDurationTime(),
                                      .skillTreeNode = GetNode(AbilityId::AbilityPowerModifier)});
        StartRoutine(IE_SupervisePosition());
    }

    // Stops the routine before the release, so no further frame of the charge runs on afterwards.
    void EndAbility() {
        CleanupAbility();
        objectsToRelease.Release();
    }

    DERIVED_FIELDS(ActivatedAbility, abilityTime, heroBodyRadius, bloodParticles)

private:
    static constexpr float kKnockbackDistance = 40;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAllRoutines(); }

    Routine IE_SupervisePosition() {
        // Read once, so the length of the charge and that of the vulnerability agree.
        const float duration = GetActiveDurationTime();
        AbilityDamageParameter damage =
            SkillUtils::Strike(*this, AbilityTargetType::SingleZombie, AbilityDamageType::MeleeDamage,
                               SkillUtils::TeamConditionedValue(*this, AbilityId::HeroAbility), bloodParticles);
        // The knockback is part of the damage parameter, so the one HitAndDebuff call below covers
        // it and no separate push is needed.
        damage.knockbackHitZombie = true;
        damage.abilityKnockBackParameter = {.sourceHero = &hero(), .distance = kKnockbackDistance};
        // No chance is asked for here, so the debuff does not hang on a talent's roll.
        AbilityDebuffParamter vulnerability{.debuffToApply = ZombieDebuff::Vulnerable,
                                            .targetType = AbilityTargetType::SingleZombie,
                                            .sourceHero = &hero(),
                                            .debuffDuration = duration};
        const BoneRef hand = hero().skeleton->GetBone("hand23");
        List<SpawnRef<Zombie>> hitZombies;
        // Time is added only after the wait, so the first check comes at once. A duration of 0
        // makes no check at all.
        for (float elapsed = 0; elapsed < duration; elapsed += Time::delta()) {
            const float handX = hand.worldPosition().x;
            for (Zombie* zombie : SkillUtils::ZombiesInPlay()) {
                // Both edges count: with the hand at x = 50 and a radius of 12, zombies from 38 to
                // 62 are reached at any depth. The band is 24 wide, so a hand that moves further
                // than that in one frame can pass a zombie by.
                if (std::abs(zombie->transform().position().x - handX) > heroBodyRadius) continue;
                // A zombie stays within reach for several frames. Without this test it would be
                // hit and thrown back in each of them.
                if (hitZombies.Contains(zombie)) continue;
                hitZombies.push_back(zombie);
                SkillUtils::HitAndDebuff(*zombie, damage, vulnerability);
            }
            co_await NextFrame();
        }
    }

    float abilityTime = 2;
    // How far ahead of the hand, or behind it, a zombie is reached.
    float heroBodyRadius = 12;
    Ref<GameObject> bloodParticles;
};

class GreenBayAbilityState : public AbilityState<GreenBayActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        // The base state begins first, and the charge is started on top of it.
        AbilityState::Begin(lastState);
        ability().StartAbility();
    }

    void End(HeroState* nextState) override {
        AbilityState::End(nextState);
        ability().EndAbility();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> GreenBayActivatedAbility::CreateState() {
    return std::make_unique<GreenBayAbilityState>(hero());
}

REGISTER_COMPONENT(GreenBayActivatedAbility)

/*
 * Knocks the zombies back from the hero's own position, deals them melee damage and then applies a
 * slow by chance, all in one call with no routine that runs on. CreateState gives the hero a state
 * that has this call as its method to run. When that state ends, it releases what the ability
 * holds in objectsToRelease.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/DamageManager.h"
#include "heroes/stats/AbilityId.h"

// Hurls all zombies away from him, and deals them his melee damage. One roll may slow them all.
class OahuActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return abilityTime; }

    void PushBackZombies() {
        DamageManager::instance()->KnockbackZombiesFromPosition(&hero(), transform().position(), kWholeField,
                                                                knockbackDistance);
        // The percentage is worked out anew in each call and not kept, so a change in the skill
        // node counts from the next blow on.
        AbilityDamageParameter damage =
            SkillUtils::Strike(*this, AbilityTargetType::AllZombies, AbilityDamageType::MeleeDamage,
                               SkillUtils::TeamConditionedValue(*this, AbilityId::HeroAbility), bloodParticles);
        // No debuffDuration is set, so the slow does not follow abilityTime but keeps the
        // parameter's default.
        AbilityDebuffParamter slow{.debuffToApply = ZombieDebuff::Slowed,
                                   .basedOnChance = true,
                                   .chance = NodeChance(AbilityId::AbilityPowerModifier),
                                   .sourceHero = &hero()};
        SkillUtils::ApplyAbilityDamage(damage);
        SkillUtils::ApplyDebuffToZombie(slow);
    }

    DERIVED_FIELDS(ActivatedAbility, abilityTime, knockbackDistance, bloodParticles)

private:
    static constexpr float kWholeField = 500;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    float abilityTime = 3;
    float knockbackDistance = 40;
    Ref<GameObject> bloodParticles;
};

class OahuAbilityState : public FireForwardingState<OahuActivatedAbility, &OahuActivatedAbility::PushBackZombies> {
public:
    using FireForwardingState::FireForwardingState;

    void End(HeroState* nextState) override {
        // The base state ends first, so the ability still holds its objects while that runs.
        FireForwardingState::End(nextState);
        ability().objectsToRelease.Release();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> OahuActivatedAbility::CreateState() {
    return std::make_unique<OahuAbilityState>(hero());
}

REGISTER_COMPONENT(OahuActivatedAbility)

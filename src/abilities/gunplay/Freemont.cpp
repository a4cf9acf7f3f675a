#include "abilities/gunplay/Sprees.h"
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "core/events/NotificationCenter.h"
#include "heroes/stats/AbilityId.h"

// Trick shooting: five harder shots a second without reloading, at one zombie after another, which may weaken them.
class FreemontActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void StartAbility() {
        const bool applyIncapacitate = SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier));
        SkillUtils::PlayParticleEffects({.effectToPlay = glowParticles,
                                         .targetPosition = transform().position(),
                                         .usedParticles = &objectsToRelease});
        SkillUtils::BeginRapidFire(hero(), kSecondsPerShot);
        const float percent = SkillUtils::ChanceIfConditionMet(*this, NodeValue(AbilityId::HeroAbility));
        SkillUtils::AddBuff(hero(), hero(), AbilityId::WeaponDamage, percent - 100,
                            BuffDurationType::while_ability_active, 0);
        NotificationCenter::PostNotification("InvalidateCache");
        // Should the wave run out she is free to move on, but keeps her rate of fire until the use ends.
        StartRoutine(SprayTheWave(*this, applyIncapacitate ? ZombieDebuff::Incapacitated : ZombieDebuff::None));
    }

    DERIVED_FIELDS(ActivatedAbility, glowParticles)

private:
    static constexpr float kSecondsPerShot = 0.2f;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void CleanupAbility() override {
        StopAllRoutines();
        SkillUtils::EndRapidFire(hero());
    }

    Ref<GameObject> glowParticles;
};

class FreemontAbilityState : public AbilityState<FreemontActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        // The state is left before any animation could send an event.
        ProcessSoundEvent("BEGIN");
        ability().StartAbility();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> FreemontActivatedAbility::CreateState() {
    return std::make_unique<FreemontAbilityState>(hero());
}

REGISTER_COMPONENT(FreemontActivatedAbility)

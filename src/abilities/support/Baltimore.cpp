/*
 * Gives each party member a timed critical-chance buff and a glow, then tries two lucky extras:
 * vulnerable zombies and reloaded weapons. CreateState supplies a hero state whose Begin runs
 * StartAbility and at once sends the hero back to the default state, so all the work is done in a
 * single call. The buffs carry their own timer and do not depend on how long that state lasts.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "heroes/party/Party.h"
#include "heroes/stats/AbilityId.h"

// Sharpens the squad's eyes for critical hits, and with luck reloads their guns and makes every zombie vulnerable.
class BaltimoreActivatedAbility : public ActivatedAbility {
public:
    // One node feeds both halves of the buff: its secondary value is the duration, its plain value
    // the critical chance that StartAbility adds.
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void StartAbility() {
        for (Hero* member : Party()) {
            SkillUtils::AddBuff(hero(), *member, AbilityId::WeaponCritChance, NodeValue(AbilityId::HeroAbility),
                                BuffDurationType::timer, GetActiveDurationTime());
            // The glow is placed where the member stands at this moment. It is handed
            // objectsToRelease so that the ability keeps track of what was spawned.
            SkillUtils::PlayParticleEffects({.effectToPlay = glowParticles,
                                             .targetPosition = member->transform().position(),
                                             .usedParticles = &objectsToRelease});
        }
        // The two extras read their chances from different talents, so either can come without the
        // other.
        AbilityDebuffParamter vulnerability{.debuffToApply = ZombieDebuff::Vulnerable,
                                            .basedOnChance = true,
                                            .chance = NodeChance(AbilityId::AbilityPowerModifier2),
                                            .sourceHero = &hero()};
        SkillUtils::ApplyDebuffToZombie(vulnerability);
        SkillUtils::ResetAllWeapons({.basedOnChance = true, .chance = NodeValue(AbilityId::AbilityPowerModifier)});
    }

    DERIVED_FIELDS(ActivatedAbility, glowParticles)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Ref<GameObject> glowParticles;
};

class BaltimoreAbilityState : public AbilityState<BaltimoreActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        // The state is left before any animation could send an event.
        ProcessSoundEvent("BEGIN");
        // Has to happen here, before the state is left, because no later callback of this state
        // applies the effects.
        ability().StartAbility();
        _hero->ChangeToDefaultState();
    }
};

// Defined below the state because make_unique needs the complete state class, and the state in
// turn calls into the complete ability class.
std::unique_ptr<ActivatedAbilityHeroState> BaltimoreActivatedAbility::CreateState() {
    return std::make_unique<BaltimoreAbilityState>(hero());
}

REGISTER_COMPONENT(BaltimoreActivatedAbility)

/*
 * Bombs the field in a routine that the use handler starts, while the state just resets where the
 * hero looks. The routine waits for SweepWithExplosions, which calls Explode at each point for
 * area damage. When the sweep is over, it rolls once for the slowing.
 */
#include "abilities/skyfall/Airstrike.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/Skill.h"
#include "ui/sound/SoundManager.h"

// Calls an airstrike, which runs its course however the use ends, and may then slow every zombie.
class ColoradoActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    GVNumber GetBaseAbilityDamage(const Zombie* target) const override {
        // The node's percentage is already applied here, so Explode uses the result as it is; 40
        // percent of a base of 200 gives 80.
        const float percent = SkillUtils::ChanceIfConditionMet(*this, NodeValue(AbilityId::HeroAbility));
        return ActivatedAbility::GetBaseAbilityDamage(target) * (percent / 100);
    }

    // The strike without the title.
    void Love() { StartRoutine(Airstrike()); }
    void FaceTheRoad() { hero().ResetLookAt(); }

    DERIVED_FIELDS(ActivatedAbility, explosionParticles, explosionRange)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void CustomUseHandler() override {
        ActivatedAbility::CustomUseHandler();
        Love();
    }

    Routine Airstrike() {
        // The length is read once, when the sweep is set up. Awaiting the sweep puts the roll
        // below after the last explosion, so this strike slows nobody while its blasts still fall.
        co_await SweepWithExplosions(GetActiveDurationTime(), [this](Vec3 point) { Explode(point); });
        const AbilityId talent = AbilityId::AbilityPowerModifier;
        if (SkillUtils::Roll(NodeChance(talent)))
            SkillUtils::DebuffWave(hero(), ZombieDebuff::Slowed, NodeDuration(talent));
    }

    void Explode(Vec3 point) {
        PlayParticlesInstant(explosionParticles, point);
        SoundManager::instance()->PlaySound("ability_shell_burst");
        // Worked out afresh for each explosion, and for no zombie in particular, as the target is
        // null.
        DamageManager::instance()->DealDamageAoE(SkillUtils::AbilityHit(hero(), GetBaseAbilityDamage(nullptr), point,
                                                                        {0, 1, 0}, RagdollDamageHint::Explosion),
                                                 explosionRange);
    }

    Ref<GameObject> explosionParticles;
    float explosionRange = 10;
};

using ColoradoAbilityState = BeginForwardingState<ColoradoActivatedAbility, &ColoradoActivatedAbility::FaceTheRoad>;

std::unique_ptr<ActivatedAbilityHeroState> ColoradoActivatedAbility::CreateState() {
    return std::make_unique<ColoradoAbilityState>(hero());
}

REGISTER_COMPONENT(ColoradoActivatedAbility)

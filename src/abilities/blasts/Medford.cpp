/*
 * Deals area damage around the hero each time the state fires, and turns each kill into a damage
 * buff for himself. A sweep's kills therefore strengthen the sweeps that follow, not the sweep
 * that made them.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/WeaponVisuals.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "heroes/stats/AbilityId.h"

// Sweeps the ground around him again and again. Each zombie that a sweep kills makes him stronger until the use ends.
class MedfordActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void Sweep() {
        const DamageInformation hit = SkillUtils::AbilityHit(
            hero(), GetBaseAbilityDamage(nullptr), transform().position(), {1, 0, 0}, RagdollDamageHint::None);
        List<Ref<Zombie>> hitZombies;
        // Fills the list with those it hit. The damage is done by then, so IsDead below tells
        // which of them fell.
        DamageManager::instance()->DealDamageAoE(hit, kReach, &hitZombies);
        const MeleeWeaponVisuals* visuals = hero().meleeWeapon->visuals;
        for (const Zombie* zombie : hitZombies) {
            if (visuals) WeaponVisuals::PlayImpact(visuals->impactZombieParticles, zombie->GetAttackPosition(false));
            if (!zombie->IsDead()) continue;
            // One buff for each kill, so two kills in a sweep add two. They last only while the
            // ability is active.
            SkillUtils::AddBuff(hero(), hero(), AbilityId::WeaponDamage, NodeValue(AbilityId::HeroAbility),
                                BuffDurationType::while_ability_active, 0);
        }
        // Posted once a sweep, after the buffs, so that values cached before them are not used for
        // the next sweep.
        NotificationCenter::PostNotification("InvalidateCache");
    }

private:
    static constexpr float kReach = 10;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

using MedfordAbilityState = FireForwardingState<MedfordActivatedAbility, &MedfordActivatedAbility::Sweep>;

std::unique_ptr<ActivatedAbilityHeroState> MedfordActivatedAbility::CreateState() {
    return std::make_unique<MedfordAbilityState>(hero());
}

REGISTER_COMPONENT(MedfordActivatedAbility)

/*
 * Builds one hit that carries both the damage and the freeze, and gives it to the active zombies
 * that are still alive. The state runs this once as its fire method, and no routine is needed,
 * since the effect carries its own duration.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/AbilityId.h"

// Strikes every zombie, and freezes it for the active duration.
class SantaActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void FreezeAll() {
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (NodeValue(AbilityId::HeroAbility) / 100);
        DamageInformation hit = SkillUtils::AbilityHit(hero(), damage, Vec3(0), Vec3(0), RagdollDamageHint::None);
        // The freeze travels inside the hit, so a zombie that is skipped below is not frozen
        // either.
        hit.AddEffect({WeaponEffectType::Freeze, 100, GetActiveDurationTime()});
        // A copy, because a hit may change the list of active zombies while the loop runs.
        for (Zombie* zombie : List(LevelManager::instance()->activeZombies)) {
            if (!zombie->IsDead()) zombie->Hit(hit);
        }
    }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

using SantaAbilityState = FireForwardingState<SantaActivatedAbility, &SantaActivatedAbility::FreezeAll>;

std::unique_ptr<ActivatedAbilityHeroState> SantaActivatedAbility::CreateState() {
    return std::make_unique<SantaAbilityState>(hero());
}

REGISTER_COMPONENT(SantaActivatedAbility)

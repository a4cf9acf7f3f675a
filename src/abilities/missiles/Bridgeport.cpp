/*
 * Deals one blow to the living zombies whose depth is close to the hero's, however far along the
 * lane they stand. The state forwards the animation's fire events to StartAbility, which prepares
 * a single hit and passes it to each zombie in reach. When the ability has finished, a roll may
 * clear its cooldown.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/AbilityId.h"

// Cuts every zombie in his own lane at each fire event, and may be ready again as soon as he has done.
class BridgeportActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return kSeconds; }

    void StartAbility() {
        // The node value is a percentage: 250 gives two and a half times the base damage.
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (NodeValue(AbilityId::HeroAbility) / 100);
        DamageInformation hit = SkillUtils::AbilityHit(hero(), damage, {}, {0, 1, 0}, RagdollDamageHint::Cut_Head);
        hit.sourceWeapon = hero().meleeWeapon;
        for (Zombie* zombie : SkillUtils::ZombiesInPlay()) {
            if (!SkillUtils::IsAliveInPlay(zombie)) continue;
            const Vec3 position = zombie->transform().position();
            // Only z is compared. With the hero at 10 and a radius of 5, a zombie at 14 is cut and
            // one at 15 is not.
            if (std::abs(position.z - hero().transform().position().z) >= damageRadiusOnZ) continue;
            zombie->Hit(hit);
            // The position was copied before the hit, so the blood appears where the zombie stood
            // when it was struck.
            PlayParticlesInstant(bloodParticles, position);
        }
    }

    DERIVED_FIELDS(ActivatedAbility, bloodParticles, damageRadiusOnZ)

private:
    static constexpr float kSeconds = 2;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void AfterFinish() override {
        // The chance depends on the team condition. A failed roll leaves the cooldown as it is.
        if (SkillUtils::Roll(SkillUtils::TeamConditionedValue(*this, AbilityId::AbilityPowerModifier))) ResetCooldown();
    }

    Ref<GameObject> bloodParticles;
    // Half the width of the lane.
    float damageRadiusOnZ = 5;
};

using BridgeportAbilityState =
    FireForwardingState<BridgeportActivatedAbility, &BridgeportActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> BridgeportActivatedAbility::CreateState() {
    return std::make_unique<BridgeportAbilityState>(hero());
}

REGISTER_COMPONENT(BridgeportActivatedAbility)

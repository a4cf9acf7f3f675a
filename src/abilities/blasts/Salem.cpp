/*
 * Hits the active zombies in a single pass and gives each up to three debuffs straight after its
 * hit. Damage and the two talent rolls are settled before the loop, so the whole wave shares them.
 * The state is built to run this pass and to end with the animation.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/AbilityId.h"

// Strikes the whole wave and leaves it bleeding. Her talents may slow it and confuse it too.
class SalemActivatedAbility : public ActivatedAbility {
public:
    static constexpr std::string_view kEvent = "FIRE";

    void StrikeAll() {
        // The node holds a percentage: a value of 250 makes the blow 2.5 times the base damage.
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (NodeValue(AbilityId::HeroAbility) / 100);
        const DamageInformation hit =
            SkillUtils::AbilityHit(hero(), damage, transform().position(), {1, 1, 1}, RagdollDamageHint::Ability);
        const bool slow = SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier));
        const bool confuse = SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier2));
        // Loops over a copy, so a hit that takes a zombie out of activeZombies cannot upset the
        // loop.
        for (Zombie* zombie : List(LevelManager::instance()->activeZombies)) {
            zombie->Hit(hit);
            // Numbers the debuffs of one zombie without gaps: confusion gets 2 after a slow, but 1
            // when the slow's roll failed.
            int row = 0;
            zombie->ApplyDebuffStates(ZombieDebuff::Bleeding, NodeSecondaryValue(AbilityId::HeroAbility), &hero(),
                                      row++);
            if (slow) zombie->ApplyDebuffStates(ZombieDebuff::Slowed, kSlowSeconds, &hero(), row++);
            if (confuse) zombie->ApplyDebuffStates(ZombieDebuff::Confused, kConfusionSeconds, &hero(), row);
        }
    }

private:
    static constexpr float kSlowSeconds = 75;
    static constexpr float kConfusionSeconds = 3;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

using SalemAbilityState =
    EndingWithAnimation<EventForwardingState<SalemActivatedAbility, &SalemActivatedAbility::StrikeAll>>;

std::unique_ptr<ActivatedAbilityHeroState> SalemActivatedAbility::CreateState() {
    return std::make_unique<SalemAbilityState>(hero());
}

REGISTER_COMPONENT(SalemActivatedAbility)

/*
 * One pass over the active zombies scares those on the screen that are not scared yet. The pass is
 * StartAbility, which the forwarding state calls on the component, and nothing is remembered from
 * one use to the next.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/AbilityId.h"

// Frightens the zombies on the screen away. The ability's value is the chance that one comes back; the others die.
class CorneliusActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return 3; }

    void StartAbility() {
        const LevelManager& level = *LevelManager::instance();
        // Walks a copy of the list, so a zombie that leaves activeZombies meanwhile cannot upset
        // the loop.
        for (Zombie* zombie : List(level.activeZombies)) {
            if (zombie->HasEffect(ZombieDebuff::Scared) ||
                zombie->transform().position().x >= level.minPositionOutsideScreen)
                continue;
            // The node holds a percentage and the debuff takes a fraction: 25 becomes 0.25.
            zombie->ApplyDebuffStates(ZombieDebuff::Scared, NodeValue(AbilityId::HeroAbility) / 100, &hero(), 0);
        }
    }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

using CorneliusAbilityState = FireForwardingState<CorneliusActivatedAbility, &CorneliusActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> CorneliusActivatedAbility::CreateState() {
    return std::make_unique<CorneliusAbilityState>(hero());
}

REGISTER_COMPONENT(CorneliusActivatedAbility)

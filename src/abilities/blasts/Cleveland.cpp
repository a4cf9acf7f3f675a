/*
 * Waits for the moment of the riff, then pushes each active zombie away from the hero and deals it
 * a token hit. The state only starts the routine; the routine does the rest.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/Ground.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/AbilityId.h"

// A guitar riff that blows every zombie back.
class ClevelandActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return kActiveSeconds; }
    void StartAbility() { StartRoutine(UnleashGuitarRiff()); }

private:
    static constexpr float kActiveSeconds = 2;
    static constexpr float kRiffDelay = 0.67f;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    // A use that is cleaned up before the riff's delay is over pushes nobody.
    void CleanupAbility() override { StopAllRoutines(); }

    Routine UnleashGuitarRiff() {
        co_await Seconds(kRiffDelay);
        const SkillTreeNode* node = GetNode(AbilityId::HeroAbility);
        // Without a learned level there is no push and no hit.
        if (!node || node->currentLevel <= 0) co_return;

        const Vec3 stage = transform().position();
        const DamageInformation tokenHit =
            SkillUtils::AbilityHit(hero(), 1, stage, {0, 1, 0}, RagdollDamageHint::Ability);
        for (Zombie* zombie : List(LevelManager::instance()->activeZombies)) {
            // The direction is taken for each zombie from where the hero stands, so they scatter
            // away from him. The node's current value goes into the push, while the damage is the
            // token hit's 1.
            zombie->Knockback(Ground::Direction(stage, zombie->transform().position()), &hero(), 0,
                              node->GetCurrentValue());
            zombie->Hit(tokenHit);
        }
    }
};

using ClevelandAbilityState = FireForwardingState<ClevelandActivatedAbility, &ClevelandActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> ClevelandActivatedAbility::CreateState() {
    return std::make_unique<ClevelandAbilityState>(hero());
}

REGISTER_COMPONENT(ClevelandActivatedAbility)

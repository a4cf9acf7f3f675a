/*
 * Buffs the squad's weapon damage and then rolls to confuse the wave, both on the animation's FIRE
 * event. The state forwards that event to the two public methods of the ability and returns the
 * hero to the default state when the animation completes. If the animation ends without a FIRE
 * event, neither effect is applied.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/party/Party.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/AbilityId.h"

// Spells out a plan that doubles the squad's damage, and may leave every zombie confused.
class BrainBoyActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    void RaiseTeamDamage() const {
        SkillUtils::BuffSquad(*this, AbilityId::WeaponDamage, kDamagePercent, SkillUtils::BuffNode::NextTalent);
    }

    void TryToConfuse() const {
        const AbilityId talent = AbilityId::AbilityPowerModifier;
        // The talent holds two chances, and the secondary one counts when a sidekick is present.
        // With values of 20 and 40, the roll is made at 40 beside a sidekick and at 20 otherwise.
        if (!SkillUtils::Roll(HasSidekick() ? NodeSecondaryValue(talent) : NodeValue(talent))) return;
        SkillUtils::DebuffWave(hero(), ZombieDebuff::Confused, GetActiveDurationTime());
    }

private:
    // Added on top of the normal damage, so 100 makes it twice as high.
    static constexpr float kDamagePercent = 100;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    bool HasSidekick() const {
        // The hero is left out, so a tag of his own cannot raise the chance. One match is enough,
        // and whether that member is alive plays no part.
        return std::ranges::any_of(Party(), [this](const Hero* member) {
            return member != &hero() && member->data->Tags().Contains("Sidekick");
        });
    }
};

class BrainBoyAbilityState : public AbilityState<BrainBoyActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        // Both effects run once for each FIRE event, so an animation that sent two would apply
        // them twice.
        if (event.name != "FIRE") return;
        ability().RaiseTeamDamage();
        ability().TryToConfuse();
    }

private:
    void OnAnimationComplete(TrackRef) override { _hero->ChangeToDefaultState(); }
};

std::unique_ptr<ActivatedAbilityHeroState> BrainBoyActivatedAbility::CreateState() {
    return std::make_unique<BrainBoyAbilityState>(hero());
}

REGISTER_COMPONENT(BrainBoyActivatedAbility)

/*
 * Slows or speeds up the zombies and then taunts them, in two steps led by the hero state. Begin
 * changes their speed at once, while the taunt waits for the animation's event. From there the
 * shared taunt takes over, so a later shared taunter can take the zombies away.
 */
#include "battle/combat/abilities/ActivatedAbilityHeroState.h"
#include "battle/combat/abilities/SkillUtils.h"
#include "battle/combat/abilities/Taunting.h"
#include "heroes/stats/AbilityId.h"

// Challenges every zombie to come for him, and changes the pace at which they walk.
class BarryActivatedAbility : public SharedTauntAbility {
public:
    void StartAbility() const {
        // The secondary value goes in as the multiplier itself, not as a percentage to be divided
        // by 100.
        SkillUtils::ModifyZombieSpeed({.hero = &hero(),
                                       .duration = GetActiveDurationTime(),
                                       .speedMultiplier = NodeSecondaryValue(AbilityId::HeroAbility)});
    }

private:
    // Defined below the state class, since creating the state needs its complete type.
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

class BarryAbilityState : public AbilityState<BarryActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        ability().StartAbility();
    }

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        if (event.name == "ABILITY_DO_TAUNT") ability().DoTaunt();
    }

private:
    void OnAnimationComplete(TrackRef entry) override {
        AbilityState::OnAnimationComplete(entry);
        // Only the single animation ends the state here; with the new animations, finishing one of
        // them must not cut the sequence short.
        if (!_heroAnims->useNewAbilityAnimations) _hero->ChangeToDefaultState();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> BarryActivatedAbility::CreateState() {
    return std::make_unique<BarryAbilityState>(hero());
}

REGISTER_COMPONENT(BarryActivatedAbility)

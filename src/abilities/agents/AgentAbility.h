#pragma once

#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"

// What the agents' abilities share: nothing of a use outlasts it.
class AgentAbility : public ActivatedAbility {
public:
    // Cleans up ahead of the use's end, for an effect that lasts only as long as the hero's state.
    void EndAbility();

protected:
    // Of the clips of what they call in.
    static constexpr float kAnimationSpeed = 0.3f;

    void CleanupAbility() override { StopAllRoutines(); }

    void PlayEffectAt(GameObject* effect, Vec3 position);
    // For every zombie in play, and for the active duration.
    AbilityDebuffParamter FieldDebuff(ZombieDebuff debuff) const;
    // Calls ApplyToField in every frame of the active duration, counted from now.
    Routine ApplyContinuousAbility();
    virtual void ApplyToField(float secondsLeft) {}
};

// An agent's ability that keeps a debuff on the whole field, latecomers included. With its first enhancement it also
// hurts each zombie once.
class EngulfingAgentAbility : public AgentAbility {
public:
    float GetBaseDurationTime() const override;

    DERIVED_FIELDS(ActivatedAbility, bloodParticles)

protected:
    void CleanupAbility() override;
    void Engulf(ZombieDebuff debuff, AbilityDamageType weapon);

private:
    void ApplyToField(float secondsLeft) override;

    Ref<GameObject> bloodParticles;
    AbilityDamageParameter abilityDamageParameter;
    AbilityDebuffParamter abilityDebuffParamter;
};

// The state of an agent who acts at each fire event.
template <class Ability, void (Ability::*act)()>
using AgentFireState = FromSetupPose<FireForwardingState<Ability, act>>;

#pragma once

#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/heroes/HeroRecords.h"
#include "battle/combat/heroes/states/HeroState.h"

// The state in which a hero plays their ability: one animation or a sequence, with the sounds and effects that the
// ability binds to its events. Leaving it does not end the ability, and the status is not yet ACTIVE during Begin.
class ActivatedAbilityHeroState : public HeroState {
public:
    // With `overrideAnims` the derived state plays its own animations instead of the sequence. A track above 0
    // lies over whatever the hero does next.
    explicit ActivatedAbilityHeroState(Hero& hero, bool overrideAnims = false, int track = 0);
    // The ability calls this once the state is made.
    void Init();

    void Begin(HeroState* lastState) override;
    void End(HeroState* nextState) override;
    void Update(float dt) override;
    void LateUpdate(float dt) override;
    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override;

    // Of the sequence; 0 for a hero with a single animation.
    virtual float GetAnimDuration() const;
    float GetExitAnimationDuration() const;
    void PlayExitAnimation();
    // With `clear` the living particles go too.
    virtual void StopAllParticles(bool clear) {}

    PooledObjects usedParticles;

protected:
    virtual void InitAnimations();
    TrackRef PlayAbilityAnim(const Animation* animation, bool looping);
    // Plays that animation once, in place of the sequence and of whatever else the hero plays, and returns it.
    const Animation* PlayAlone(std::string_view name);
    virtual void OnAnimationStart(TrackRef entry);
    virtual void OnAnimationComplete(TrackRef entry);
    // As that step of the sequence starts, and when the one before it has ended.
    virtual void PerformAbilityLogic(int step) {}
    virtual void PerformAbilityPostLogic(int step) {}
    void ProcessSoundEvent(std::string_view soundEventName) const;

    Ref<ActivatedAbility> baseAbility;
    const Animation* abilityAnimation = nullptr;
    List<const Animation*> abilityAnimations;
    const Animation* exitAbilityAnimation = nullptr;
    TrackRef trackEntry;
    int currentAbilityStep = 0;
    int loopCounter = 0;

private:
    void InitParticles();
    void PlayStartEffect();
    void PlayStep();
    void PlayBoundEffect(const ActivatedAbilityParticle& effect);
    void PlayEffectOn(const ActivatedAbilityParticle& effect, Transform& target, const BoneRef& bone);

    bool _overrideAnims;
};

// The base of a state that works with its own ability's class.
template <class Ability>
class AbilityState : public ActivatedAbilityHeroState {
public:
    using ActivatedAbilityHeroState::ActivatedAbilityHeroState;

protected:
    Ability& ability() const { return static_cast<Ability&>(*baseAbility); }
};

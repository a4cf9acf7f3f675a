#pragma once

#include "battle/abilities/ActivatedAbilityHeroState.h"

// An ability that, from DoTaunt until the use ends, draws every zombie to its hero, also those that arrive meanwhile.
// It lasts for the ability node's value.
class TauntingAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override;
    virtual void DoTaunt() { startedTaunt = true; }
    bool IsTaunting() const { return startedTaunt; }

protected:
    void OnUpdate() override;
    void CleanupAbility() override;
    // Every frame of the taunt.
    virtual void DrawZombies();

    bool startedTaunt = false;
};

// The state of a taunt that starts at the event "ABILITY_DO_TAUNT". A single animation ends it, as a sequence does.
template <class Ability>
class TauntingAbilityState : public AbilityState<Ability> {
public:
    using AbilityState<Ability>::AbilityState;

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState<Ability>::ProcessEvent(entry, event);
        if (event.name == "ABILITY_DO_TAUNT") this->ability().DoTaunt();
    }

private:
    void OnAnimationComplete(TrackRef entry) override {
        AbilityState<Ability>::OnAnimationComplete(entry);
        if (!this->_heroAnims->useNewAbilityAnimations) this->_hero->ChangeToDefaultState();
    }
};

// A taunt that gives way: of several such heroes, only the one who began last draws the zombies. They tell each other
// by "TauntActivatedAbilityStart" and "TauntActivatedAbilityStop".
class SharedTauntAbility : public TauntingAbility {
public:
    void DoTaunt() override;

protected:
    void OnStart() override;
    void OnDestroy() override;
    void CleanupAbility() override;
    void DrawZombies() override;

private:
    void TauntActivatedAbilityStart(const Notification& note);
    void TauntActivatedAbilityStop(const Notification& note);

    // In the order in which they began.
    List<Ref<Hero>> otherTaunts;
};

// A taunt that comes with a blow of the melee weapon, which throws back all around.
class SlammingTauntAbility : public TauntingAbility {
public:
    GVNumber GetBaseAbilityDamage(const Zombie* target) const override;

    DERIVED_FIELDS(ActivatedAbility, knockbackImpactRadius, knockbackDistance)

protected:
    // Answers whom it hit.
    List<Ref<Zombie>> HitNearZombies(GVNumber damage);
    void KnockbackNearZombies();

private:
    float knockbackImpactRadius = 55;
    float knockbackDistance = 45;
};

// A slamming taunt that starts at the event "ABILITY_DO_TAUNT" and strikes at each "ABILITY_TAUNT_DAMAGE". With a heavy
// weapon it hits harder by the ability node's secondary value, and plays the sequence instead of the single animation.
class BurstingTauntAbility : public SlammingTauntAbility {
public:
    bool HasHeavyWeapon() const;
    void Burst();

protected:
    // Before a heavy weapon's bonus.
    virtual GVNumber GetBurstDamage() const { return GetBaseAbilityDamage(nullptr); }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

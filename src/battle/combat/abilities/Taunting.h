#pragma once

#include "battle/combat/abilities/ActivatedAbility.h"

// An ability that, from DoTaunt until the use ends, draws every zombie to its hero, also those that arrive meanwhile.
// It lasts for the ability node's value.
class TauntingAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override;
    virtual void DoTaunt() { startedTaunt = true; }

protected:
    void OnUpdate() override;
    void CleanupAbility() override;
    // Every frame of the taunt.
    virtual void DrawZombies();

    bool startedTaunt = false;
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

#pragma once

#include "battle/zombies/states/ZombieState.h"
#include "core/enums/ZombieDebuff.h"

class GVNumber;
class Hero;

// What a debuff's parameter of 0 stands for: seconds, percentages, and the chance that a scared zombie comes back.
namespace ZombieStateDefaults {
inline constexpr float DefaultDebuffDuration = 3;
inline constexpr float DefaultSlowAmount = 75;
inline constexpr float DefaultIncapacitateAmount = 50;
inline constexpr float DefaultBleedAmount = 10;
inline constexpr float DefaultVulnerableAmount = 50;
inline constexpr float DefaultScaredAmount = 0.5f;
}  // namespace ZombieStateDefaults

// A debuff: a timed condition that runs beside a zombie's main state. A zombie keeps one of each kind for all its
// lives. It is not among the zombie's active debuffs yet in Begin, and no longer in End.
class ZombieAdditiveState : public ZombiePart {
public:
    ZombieAdditiveState(Zombie& zombie, ZombieDebuff kind) : ZombiePart(zombie), kind_(kind) {}

    ZombieDebuff kind() const { return kind_; }

    virtual void Begin() {}
    // Counts down, and ends the debuff. An override calls this last.
    virtual void Update(float dt);
    virtual void LateUpdate(float dt) {}
    virtual void End() {}
    // It was applied again while active.
    virtual void RefreshDebuff(float effectParam, Hero* hero) {}
    // It ends at its next update.
    void ForceExpire() { duration = 0; }

    // Who applied it last.
    Ref<Hero> sourceHero;
    // Seconds left.
    float duration = 0;
    // Its strength, for the kinds that have one.
    float stateParameter = 0;

private:
    ZombieDebuff kind_;
};

// Deals a debuff's damage once a second, the first time at once.
class DamageTicker {
public:
    void Restart() { timer = 1; }
    bool IsDue(float dt);
    // This may kill the zombie, and so end every debuff.
    static void Deal(Zombie& zombie, const GVNumber& damage, Hero* sourceHero);

private:
    float timer = 0;
};

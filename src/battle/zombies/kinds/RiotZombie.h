#pragma once

#include "battle/zombies/Zombie.h"
#include "battle/zombies/ZombieAnimations.h"

class DropShieldZombieState;
class WalkShieldZombieState;

// Walks behind a shield that only explosions and abilities get past. It drops the shield for good before its first
// attack, when it turns its back, or when an effect disables it. It can never be slowed or sedated.
class RiotZombie : public Zombie {
public:
    RiotZombie();
    ~RiotZombie() override;

    bool shieldUp() const { return shieldUp_; }
    AnimPair walkShieldAnimation() const { return walkShieldAnimation_; }

    void ResetZombie() override;
    using Zombie::Hit;
    void Hit(DamageInformation damageInfo) override;
    void ApplyDebuffStates(ZombieDebuff effectToApply, float effectParam, Hero* sourceHero, int debuffIdx) override;
    void ChangeState(ZombieState& state) override;

private:
    void OnCreate() override;
    void OnUpdate() override;
    bool HoldsShield() const { return shieldUp_ && !IsDead(); }
    void ShowImmuneText() const { ShowDebuffText("String_Immune", 0); }

    bool shieldUp_ = true;
    AnimPair walkShieldAnimation_;
    SlotRef shieldSlot;
    std::unique_ptr<WalkShieldZombieState> walkShield;
    std::unique_ptr<DropShieldZombieState> dropShield;
};

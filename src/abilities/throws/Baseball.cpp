/*
 * Two heroes share this ability, and their classes add nothing to it. The state chooses an
 * animation for each throw and calls back to release a ball from a bone of the skeleton. Each ball
 * then has its own routine, which flies it to a point above the target, hits those around it, may
 * knock them back and ends with the burst.
 */
#include "abilities/throws/LobbingAbility.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/driver/LevelManager.h"
#include "engine/skeleton/WorldSkeleton.h"

class BaseballAbilityState : public ThrowingAbilityState {
public:
    BaseballAbilityState(Hero& hero, std::function<void()> throwOne)
        : ThrowingAbilityState(hero, "", std::move(throwOne)) {}

private:
    // Throw number 1 has its own animation, and any other number gets the second one.
    std::string AnimationOf(int throws) const override {
        return throws == 1 ? "ability_louisville" : "ability_louisville2";
    }
};

// Lobs a ball that bursts over one of the strongest zombies, as hard as the melee weapon hits. Talents give the chance
// of a second ball, and of a knockback.
class BaseballAbility : public LobbingAbility {
public:
    bool CheckIfDoubleFireAbility() const override {
        // Each call rolls again, so two calls can give different answers. Ask once for each use
        // and keep the result.
        return SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier));
    }

    GVNumber GetBaseAbilityDamage(const Zombie* target) const override {
        return SkillUtils::BaseDamage(hero(), AbilityDamageType::MeleeDamage, target);
    }

private:
    static constexpr Vec3 kOverhead{0, 10, 0};
    static constexpr float kArcHeight = 8, kKnockbackDistance = 10;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override {
        return std::make_unique<BaseballAbilityState>(hero(), [this] { ThrowGrenade(); });
    }

    void ThrowGrenade() {
        const Vec3 from = hero().skeleton->FindBone("ability_baseball").worldPosition();
        // The arc ends 10 above the chosen point, which is taken at the throw and not updated
        // during the flight.
        const Vec3 target = LevelManager::instance()->AcquireTargetForAOE(true, false) + kOverhead;
        const Ref<Transform> ball = MakeGrenade(*grenadeTemplate);
        Spotlight(*ball);
        StartRoutine(Move(ball, {from, target, grenadeAnimationCurve, kArcHeight}));
    }

    Routine Move(Ref<Transform> ball, Arc arc) {
        co_await FlyOnArc(ball, arc, grenadeAnimTime);
        // Kept from before the hit, so the knockback and the burst both start from the place where
        // the ball arrived.
        const Vec3 position = ball->position();
        HitAround(*ball, SkillUtils::BlastDamage(*this));
        // One roll for each ball, and not one for each zombie. The push comes after the damage, so
        // it can't carry zombies out of the ball's reach first.
        if (SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier2)))
            DamageManager::instance()->KnockbackZombiesFromPosition(&hero(), position, grenadeRange,
                                                                    kKnockbackDistance);
        Burst(*ball, position);
    }
};

// Distinct types let each hero's component be registered under its own name.
class LouisvilleActivatedAbility : public BaseballAbility {};
class OrlandoActivatedAbility : public BaseballAbility {};

REGISTER_COMPONENT(LouisvilleActivatedAbility)
REGISTER_COMPONENT(OrlandoActivatedAbility)

#include "abilities/throws/LobbingAbility.h"
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/SkillsManager.h"

// Fires a cannonball, or two, at one of the strongest zombies, with the damage of his special weapon.
class NewOrleansActivatedAbility : public LobbingAbility {
public:
    GVNumber GetBaseAbilityDamage(const Zombie* target) const override {
        Weapon* weapon = hero().specialWeapon ? hero().specialWeapon.get() : hero().rangedWeapon.get();
        return SkillsManager::ApplyTotalPercentIncreaseOnBaseValue(
            weapon->GetDamage(target) * (NodeValue(AbilityId::HeroAbility) / 100), &hero(), AbilityId::AbilityDamage,
            target);
    }

    void FireCannonball() {
        const Vec3 start = hero().skeleton->GetBone("cannon_muzzle").worldPosition();
        const Ref<Transform> ball = MakeGrenade(*grenadeTemplate);
        Spotlight(*ball);
        const Vec3 target = LevelManager::instance()->AcquireTargetForAOE(true, false) + kAboveTarget;
        StartRoutine(Move(ball, {start, target, grenadeAnimationCurve, kArcHeight}));
    }

private:
    static constexpr Vec3 kAboveTarget{0, 10, 0};
    static constexpr float kArcHeight = 8;
    static constexpr float kStunSeconds = 3;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    Routine Move(Ref<Transform> ball, Arc arc) {
        co_await FlyOnArc(ball, arc, grenadeAnimTime);
        const List<Ref<Zombie>> hitZombies = HitAround(*ball, GetBaseAbilityDamage(nullptr));
        if (SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier))) Stun(hitZombies, kStunSeconds);
        Burst(*ball, ball->position());
    }
};

// His cannonballs go with the state, so each animation lasts until its last one has landed.
class NewOrleansAbilityState
    : public FireForwardingState<NewOrleansActivatedAbility, &NewOrleansActivatedAbility::FireCannonball> {
public:
    using FireForwardingState::FireForwardingState;

    void Begin(HeroState* lastState) override {
        FireForwardingState::Begin(lastState);
        const bool twice = SkillUtils::Roll(ability().NodeValue(AbilityId::AbilityPowerModifier2));
        PlayAlone(twice ? "ability_NewOrleans2" : "ability_NewOrleans");
    }

    void End(HeroState* nextState) override {
        FireForwardingState::End(nextState);
        ability().Cleanup();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> NewOrleansActivatedAbility::CreateState() {
    return std::make_unique<NewOrleansAbilityState>(hero());
}

REGISTER_COMPONENT(NewOrleansActivatedAbility)

/*
 * Sweeps a bumper point, taken from a bone of the hero's skeleton, over the field and strikes what
 * comes near it. The state's Begin starts StartAbility as a routine of the ability, which waits,
 * adds the weapon effects and then runs the drive; on each frame the drive passes the bumper and
 * its direction to Sweep, which calls RunOver for new victims. Two lists remember who was hit and
 * who was stunned during this use. StopAbility may come at any moment, and puts the hero back only
 * if the drive had moved her.
 */
#include <optional>

#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/Ground.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/AbilityId.h"

// Drives her car, which is part of her puppet, down the middle of the road. Each zombie that its front reaches is
// knocked back and hit once, and can be hit again when the car has moved to the left.
class IndianapolisActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    Routine StartAbility() {
        co_await Seconds(kStartDelay);
        SkillUtils::AddWeaponEffects({.hero = &hero(),
                                      .buffDurationType = BuffDurationType::timer,
                                      .duration = GetActiveDurationTime(),
                                      .skillTreeNode = GetNode(AbilityId::AbilityPowerModifier)});
        co_await IE_NeedForSpeed();
    }

    void StopAbility() {
        StopAllRoutines();
        ReturnToSlot();
    }

    DERIVED_FIELDS(ActivatedAbility, knockbackDistance, boneOffsetOnX, bloodParticles)

private:
    static constexpr float kStartDelay = 0.2f;
    static constexpr float kBumperReach = 5;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAbility(); }

    Routine IE_NeedForSpeed() {
        heroRefPosition = transform().position();
        // Only z changes, to the middle of the road; the way along it comes from the bone that is
        // followed below.
        transform().SetPosition({heroRefPosition->x, heroRefPosition->y, HeroesManager::instance()->GetZAxisCenter()});
        hitZombies.clear();
        stunnedZombies.clear();

        const BoneRef carFront = hero().skeleton->GetBone("indianapolis_car_front");
        float previousX = 0;
        // The exit animation has to fit into the use as well: a base duration of 5 s with an exit
        // of 1 s leaves 4 s of driving.
        for (float remaining = GetBaseDurationTime() - hero().activatedState->GetExitAnimationDuration();
             remaining > 0;) {
            remaining -= Time::delta();
            const Vec3 bumper = carFront.worldPosition() - Vec3(boneOffsetOnX, 0, 0);
            // The exchange stores the new x and yields the old one, so a bumper that goes from 12
            // to 10 counts as reversing.
            Sweep(bumper, bumper.x < std::exchange(previousX, bumper.x));
            co_await NextFrame();
        }
        co_await EndOfFrame();
        ReturnToSlot();
        hero().activatedState->PlayExitAnimation();
    }

    void Sweep(Vec3 bumper, bool reversing) {
        // Emptied on each frame in which the bumper has moved left, which makes earlier victims
        // eligible again.
        if (reversing) hitZombies.clear();
        for (Zombie* zombie : SkillUtils::ZombiesInPlay()) {
            // Vec2 keeps x and y and drops z, so the distance across the road does not matter: an
            // offset of {3, 0, 40} has length 3 and is reached, while a length of exactly 5 is
            // not.
            const bool isReached = glm::length(Vec2(zombie->transform().position() - bumper)) < kBumperReach;
            if (isReached && !hitZombies.Contains(zombie)) RunOver(*zombie, bumper, reversing);
        }
    }

    void RunOver(Zombie& zombie, Vec3 bumper, bool reversing) {
        hitZombies.push_back(&zombie);
        const Vec3 position = zombie.transform().position();
        Vec3 away = Ground::Flat(position - transform().position());
        // In reverse the push goes purely across the road: an offset of {-6, 0, 8} gives the
        // direction {0, 0, 1}, where driving forward it would be {-0.6, 0, 0.8}.
        if (reversing) away.x = 0;
        zombie.Knockback(Math::Normalized(away), &hero(), 0, knockbackDistance);
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (NodeValue(AbilityId::HeroAbility) / 100);
        zombie.Hit(SkillUtils::AbilityHit(hero(), damage, bumper, {0, 1, 0}, RagdollDamageHint::Ability));
        PlayParticlesInstant(bloodParticles, position);

        if (!SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier))) return;
        // The hit above may have killed the zombie, and one that was stunned earlier in this use
        // is not stunned again.
        if (stunnedZombies.Contains(&zombie) || !SkillUtils::IsAliveInPlay(&zombie)) return;
        zombie.ApplyDebuffStates(ZombieDebuff::Stunned, activeDurationTimer, &hero(), 0);
        stunnedZombies.push_back(&zombie);
    }

    void ReturnToSlot() {
        // Empties the saved position as it is used, so the calls from the end of the drive, the
        // state's End and CleanupAbility move her back just once.
        if (heroRefPosition) transform().SetPosition(*std::exchange(heroRefPosition, std::nullopt));
    }

    float knockbackDistance = 45;
    // Taken off the bone's x, so below 0 the car hits ahead of it.
    float boneOffsetOnX = 0;
    Ref<GameObject> bloodParticles;

    // Empty unless the car is out.
    std::optional<Vec3> heroRefPosition;
    List<SpawnRef<Zombie>> hitZombies;
    // Unlike hitZombies, this is not emptied when the car reverses, so it holds for the whole use.
    List<SpawnRef<Zombie>> stunnedZombies;
};

class IndianapolisAbilityState : public AbilityState<IndianapolisActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        ability().StartRoutine(ability().StartAbility());
    }

    void End(HeroState* nextState) override {
        AbilityState::End(nextState);
        ability().StopAbility();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> IndianapolisActivatedAbility::CreateState() {
    return std::make_unique<IndianapolisAbilityState>(hero());
}

REGISTER_COMPONENT(IndianapolisActivatedAbility)

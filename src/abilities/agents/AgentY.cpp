/*
 * Fires one shot for each call of ProcessAbility, at the zombie whose turn it is. VolleyState
 * drives the order: StartAbility rolls for the debuffs and clears the turns, ProcessAbility
 * shoots, and EndVolley cleans up. hitZombies carries the turns from shot to shot, while the list
 * of zombies is fetched anew each time, since they move and die in between.
 */
#include "abilities/agents/AgentAbility.h"
#include "battle/abilities/ZombieLists.h"
#include "battle/driver/LevelManager.h"
#include "battle/effects/ParticleMovers.h"
#include "battle/zombies/Zombie.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/stats/AbilityId.h"

// Shoots each zombie in turn, nearest first. By chance, a use's shots give random debuffs to their targets and to all
// that are nearer.
class AgentYActivatedAbility : public AgentAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void StartAbility() {
        // One roll decides for the whole use, so either all of its shots give debuffs or none
        // does.
        applyRandomDebuff = SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier));
        hitZombies.Clear();
    }

    void ProcessAbility() {
        const List<Ref<Zombie>> zombies = LevelManager::instance()->GetZombies_OrderByDistance(
            hero().transform().position(), LevelManager::kAllZombies, false, false);
        // With nobody in play the shot is dropped and no turn is used up.
        if (zombies.empty()) return;
        Zombie* target = hitZombies.TakeNext(zombies);
        // The list runs from near to far and the loop stops after the target. With A, B and C in
        // that order and B as target, A and B get a debuff and C does not. Without a target, the
        // loop reaches them all.
        for (Zombie* zombie : zombies) {
            if (applyRandomDebuff) zombie->ApplyDebuffStates(ZombieDebuff::Random, activeDurationTimer, &hero(), 0);
            if (zombie == target) break;
        }
        if (target) Shoot(*target);
        hitZombies.StartOverAt(zombies.count());
    }

    // The state takes this as a pointer to a member of this class.
    // &AgentYActivatedAbility::EndAbility would have the type of a member of AgentAbility, where
    // the function is declared.
    void EndVolley() { EndAbility(); }

    DERIVED_FIELDS(ActivatedAbility, bloodParticles, muzzleParticles, boneName)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void Shoot(Zombie& zombie) {
        // The hero has to face the zombie before the muzzle effect is placed, because that effect
        // follows a bone of the hero's skeleton.
        hero().currentTarget = &zombie;
        hero().LookAtTarget(false);
        AbilityDamageParameter damage =
            SkillUtils::Strike(*this, AbilityTargetType::SingleZombie, AbilityDamageType::PrimaryDamage,
                               NodeValue(AbilityId::HeroAbility), bloodParticles);
        damage.targetZombie = &zombie;
        SkillUtils::ApplyAbilityDamage(damage);

        const Ref<ParticleSystem> ray =
            SkillUtils::PlayParticleEffects({.effectToPlay = muzzleParticles,
                                             .usedParticles = &objectsToRelease,
                                             .followTarget = true,
                                             .boneToFollow = hero().skeleton->FindBone(boneName),
                                             .targetTransform = &hero().skeleton->transform()});
        // The effect's start follows the muzzle, but its end is the point where the zombie stands
        // now; it is not updated afterwards. The object played from muzzleParticles needs a
        // ParticlesGotoTarget.
        ParticlesGotoTarget& steering = *ray->GetComponent<ParticlesGotoTarget>();
        steering.SetTargetPosition(zombie.transform().position());
        steering.ForceStartEffect(true);
    }

    Ref<GameObject> bloodParticles;
    Ref<GameObject> muzzleParticles;
    std::string boneName = "muzzle_bone";
    bool applyRandomDebuff = false;
    ZombieTurns hitZombies;
};

using AgentYAbilityState =
    FromSetupPose<VolleyState<AgentYActivatedAbility, &AgentYActivatedAbility::StartAbility,
                              &AgentYActivatedAbility::ProcessAbility, &AgentYActivatedAbility::EndVolley>>;

std::unique_ptr<ActivatedAbilityHeroState> AgentYActivatedAbility::CreateState() {
    return std::make_unique<AgentYAbilityState>(hero());
}

REGISTER_COMPONENT(AgentYActivatedAbility)

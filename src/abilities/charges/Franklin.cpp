/*
 * Follows the truck's front bone with a routine that sweeps at a fixed interval while the ability
 * is active. Each sweep knocks back and hits the zombies behind the front that are in the truck's
 * band and were not struck before. The routine owns the list of those struck and lends it to each
 * sweep, so one call of the truck hits a zombie once at most. Cleanup stops the routine.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/damage/Ground.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/AbilityId.h"

// Calls his truck, which is part of his puppet. Each zombie that its front passes is knocked back and hit once.
class FranklinActivatedAbility : public ActivatedAbility {
public:
    static constexpr std::string_view kEvent = "ABILITY_FX_01_FRANKLIN";

    float GetBaseDurationTime() const override { return kActiveSeconds; }
    void StartAbility() { StartRoutine(GoPostal()); }

    DERIVED_FIELDS(ActivatedAbility, knockbackDistance, timeStepSize, damageRadiusOnZ, boneOffsetOnX, bloodParticles)

private:
    static constexpr float kActiveSeconds = 5;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAllRoutines(); }

    Routine GoPostal() {
        const BoneRef truckFront = hero().skeleton->GetBone("truck_front");
        // Local to the routine, so the next truck can hit the same zombies again.
        List<SpawnRef<Zombie>> excludedZombies;
        while (activeDurationTimer > 0) {
            // The bone is read for each sweep, since the puppet moves between them.
            Sweep(truckFront.worldPosition() - Vec3(boneOffsetOnX, 0, 0), excludedZombies);
            co_await Seconds(timeStepSize);
        }
    }

    void Sweep(Vec3 bumper, List<SpawnRef<Zombie>>& excludedZombies) {
        const SkillTreeNode* node = GetNode(AbilityId::HeroAbility);
        // Leaves before anyone is put on the list, so zombies are not used up by a sweep without a
        // learnt skill.
        if (!node || node->currentLevel <= 0) return;
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (node->GetCurrentValue() / 100);
        const DamageInformation hit =
            SkillUtils::AbilityHit(hero(), damage, bumper, {0, 1, 0}, RagdollDamageHint::Ability);

        for (Zombie* zombie : List(LevelManager::instance()->activeZombies)) {
            const Vec3 position = zombie->transform().position();
            // There is no limit to the rear, so a fast truck cannot jump over a zombie between two
            // sweeps. With the front at x = 30 and an offset of -5 the line is at 35: a zombie at
            // 34 is hit, one at 35 not yet.
            if (position.x >= bumper.x || std::abs(position.z - bumper.z) >= damageRadiusOnZ) continue;
            if (excludedZombies.Contains(zombie)) continue;
            // Listed before it is pushed and hit; otherwise the next sweep, 0.2 seconds later,
            // would strike it again.
            excludedZombies.push_back(zombie);
            // The push points away from the ability's own position and not from the truck.
            zombie->Knockback(Ground::Direction(transform().position(), position), &hero(), 0, knockbackDistance);
            zombie->Hit(hit);
            // The position from before the knockback, so the blood marks the place of impact.
            PlayParticlesInstant(bloodParticles, position);
        }
    }

    float knockbackDistance = 45;
    // Seconds between two sweeps.
    float timeStepSize = 0.2f;
    // Half the width of the band that the truck clears.
    float damageRadiusOnZ = 5;
    // Taken off the bone's x, so below 0 the truck hits ahead of it.
    float boneOffsetOnX = -5;
    Ref<GameObject> bloodParticles;
};

using FranklinAbilityState = EventForwardingState<FranklinActivatedAbility, &FranklinActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> FranklinActivatedAbility::CreateState() {
    return std::make_unique<FranklinAbilityState>(hero());
}

REGISTER_COMPONENT(FranklinActivatedAbility)

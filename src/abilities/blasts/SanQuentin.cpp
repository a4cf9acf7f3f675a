/*
 * Runs a routine that pulses at a fixed interval while the ability is active, and hits the zombies
 * beyond a line at the vault's door. The routine owns the list of those already struck and the
 * single confusion roll, and passes both to each pulse. The pulse works out the damage, picks its
 * targets and adds them to the list.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/skeleton/WorldSkeleton.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/AbilityId.h"

// Opens a vault, which is part of his puppet. While it is active, each zombie in front of the door is hit once.
class SanQuentinActivatedAbility : public ActivatedAbility {
public:
    static constexpr std::string_view kEvent = "ABILITY_FX_01_SANQUENTIN";

    float GetBaseDurationTime() const override { return kSeconds; }
    void StartAbility() { StartRoutine(OpenTheVault()); }

    DERIVED_FIELDS(ActivatedAbility, timeStepSize, damageRadiusOnZ, boneOffsetOnX, bloodParticles)

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    void CleanupAbility() override { StopAllRoutines(); }

    Routine OpenTheVault() {
        // Rolled once for the whole opening, so either all the zombies struck are confused or none
        // is.
        const bool confuse = SkillUtils::Roll(SkillUtils::TeamConditionedValue(*this, AbilityId::AbilityPowerModifier));
        const BoneRef door = hero().skeleton->FindBone("ability_SanQuentin_vault");
        // Belongs to this run of the routine, so the next opening starts with an empty list.
        List<SpawnRef<Zombie>> struck;
        while (activeDurationTimer > 0) {
            // The door is read again for each pulse, so the line follows the puppet. Without that
            // bone the line is taken from the world's origin, which with an offset of -5 puts it
            // at x = 5.
            Pulse((door ? door.worldPosition() : Vec3(0)) - Vec3(boneOffsetOnX, 0, 0), confuse, struck);
            co_await Seconds(timeStepSize);
        }
    }

    void Pulse(Vec3 line, bool confuse, List<SpawnRef<Zombie>>& struck) {
        const SkillTreeNode* node = GetNode(AbilityId::HeroAbility);
        // An unlearnt skill makes the pulse do nothing, but the routine goes on and the next pulse
        // asks again.
        if (!node || node->currentLevel == 0) return;
        const DamageInformation hit =
            SkillUtils::AbilityHit(hero(), GetBaseAbilityDamage(nullptr) * (node->GetCurrentValue() / 100), line,
                                   {0, 1, 0}, RagdollDamageHint::Ability);
        for (Zombie* zombie : List(LevelManager::instance()->activeZombies)) {
            const Vec3 position = zombie->transform().position();
            // Both limits are exclusive. With the door at x = 20 and an offset of -5 the line is
            // at 25: a zombie at 25 is spared and one at 26 is struck, if its z is less than 5
            // from the door's.
            if (struck.Contains(zombie) || position.x <= line.x || std::abs(position.z - line.z) >= damageRadiusOnZ)
                continue;
            struck.push_back(zombie);
            if (confuse) zombie->ApplyDebuffStates(ZombieDebuff::Confused, 0, &hero(), 0);
            zombie->Hit(hit);
            // Uses the position read before the hit, so the blood appears where the zombie stood
            // when it was struck.
            PlayParticlesInstant(bloodParticles, position);
        }
    }

    static constexpr float kSeconds = 5;

    // Seconds between two pulses.
    float timeStepSize = 0.2f;
    // Half the width of the band that is struck.
    float damageRadiusOnZ = 5;
    // Taken off the door's x, so below 0 the band begins in front of it.
    float boneOffsetOnX = -5;
    Ref<GameObject> bloodParticles;
};

using SanQuentinAbilityState =
    EventForwardingState<SanQuentinActivatedAbility, &SanQuentinActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> SanQuentinActivatedAbility::CreateState() {
    return std::make_unique<SanQuentinAbilityState>(hero());
}

REGISTER_COMPONENT(SanQuentinActivatedAbility)

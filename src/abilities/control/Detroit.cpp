/*
 * Rolls once per use for vulnerability, then looks in every frame of the active use for living
 * zombies that have crossed their entry line. OnUpdate finds them, Captivate decides what each
 * still needs, and ApplyDebuff waits a random moment before it acts. StartAbility empties the list
 * of captivated zombies, without which those from the last use would be passed over.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/base/Random.h"
#include "heroes/stats/AbilityId.h"

// Plays a set: each zombie that comes in soon stops to headbang until it is over, and with luck turns vulnerable.
class DetroitActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeValue(AbilityId::HeroAbility); }

    void StartAbility() {
        debuffedZombies.clear();
        // One roll holds for the whole use.
        applyVulnerabilityDebuff = SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier));
    }

private:
    static constexpr float kLongestDelay = 0.8f;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
    // Drops the debuffs that still wait out their delay, so that none lands after the cleanup.
    void CleanupAbility() override { StopAllRoutines(); }

    void OnUpdate() override {
        ActivatedAbility::OnUpdate();
        if (status != AbilityStatus::ACTIVE) return;
        const List<Ref<Zombie>>& zombies = LevelManager::instance()->activeZombies;
        for (int index = 0; index < zombies.count(); ++index) {
            Zombie* zombie = zombies[index];
            if (!zombie->IsDead() && zombie->transform().position().x < GetPatternedZombieEntryPositionOnX(index))
                Captivate(zombie);
        }
    }

    bool WasCaptivated(const Zombie* zombie) const {
        return std::ranges::any_of(debuffedZombies, [zombie](const Zombie* listed) { return listed == zombie; });
    }

    void Captivate(Zombie* zombie) {
        // The effect shows only after a delay of up to 0.8 seconds, so HasEffect alone would let a
        // new routine start in each frame until then. The list closes that gap, and keeps a zombie
        // from headbanging twice in one use.
        if (!zombie->HasEffect(ZombieDebuff::Headbanging) && !WasCaptivated(zombie)) {
            debuffedZombies.push_back(zombie);
            StartRoutine(ApplyDebuff(zombie, ZombieDebuff::Headbanging));
        }
        if (applyVulnerabilityDebuff && !zombie->HasEffect(ZombieDebuff::Vulnerable))
            StartRoutine(ApplyDebuff(zombie, ZombieDebuff::Vulnerable));
    }

    // The seconds that are left are also the strength of the vulnerability, in percent.
    Routine ApplyDebuff(SpawnRef<Zombie> zombie, ZombieDebuff debuff) {
        co_await Seconds(Random::Value() * kLongestDelay);
        // The zombie may have died during the wait. The timer is read now and not when the routine
        // started, so with 5.5 seconds left the headbanging gets 5.5 and ends with the use.
        if (SkillUtils::IsAliveInPlay(zombie)) zombie->ApplyDebuffStates(debuff, activeDurationTimer, &hero(), 0);
    }

    bool applyVulnerabilityDebuff = false;
    List<SpawnRef<Zombie>> debuffedZombies;
};

using DetroitAbilityState = BeginForwardingState<DetroitActivatedAbility, &DetroitActivatedAbility::StartAbility>;

std::unique_ptr<ActivatedAbilityHeroState> DetroitActivatedAbility::CreateState() {
    return std::make_unique<DetroitAbilityState>(hero());
}

REGISTER_COMPONENT(DetroitActivatedAbility)

#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "core/events/NotificationCenter.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/Skill.h"

// Trick shooting: five harder shots a second without reloading, at one zombie after another, which may weaken them.
class FreemontActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void StartAbility() {
        applyIncapacitate = SkillUtils::Roll(NodeChance(AbilityId::AbilityPowerModifier));
        SkillUtils::PlayParticleEffects({.effectToPlay = glowParticles,
                                         .targetPosition = transform().position(),
                                         .usedParticles = &objectsToRelease});
        StartRoutine(IE_StartAbility());
    }

    DERIVED_FIELDS(ActivatedAbility, glowParticles)

private:
    static constexpr float kSecondsPerShot = 0.2f;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void CleanupAbility() override {
        StopAllRoutines();
        SkillUtils::EndRapidFire(hero());
    }

    Routine IE_StartAbility() {
        const float abilityTime = GetActiveDurationTime();
        SkillUtils::BeginRapidFire(hero(), kSecondsPerShot);
        SkillUtils::AddBuff(hero(), hero(), AbilityId::WeaponDamage, ShotPercent() - 100,
                            BuffDurationType::while_ability_active, 0);
        NotificationCenter::PostNotification("InvalidateCache");

        List<SpawnRef<Zombie>> hitZombies;
        for (float elapsedTime = 0; elapsedTime < abilityTime;) {
            elapsedTime += Time::delta();
            hero().rangedWeapon->ammoCurrent = hero().rangedWeapon->GetAmmoCapacity();
            if (LevelManager::instance()->activeZombies.empty()) break;
            AimAtNext(hitZombies);
            hitZombies.RemoveIf([](const Zombie* zombie) { return !zombie || zombie->IsDead(); });
            co_await NextFrame();
        }
        // She is free to move on, but keeps her rate of fire until the use ends.
        hero().forcedState = nullptr;
        hero().ChangeToDefaultState();
    }

    // The secondary value is taken by the duration, so a met team condition reads the chance instead.
    float ShotPercent() const {
        SkillTreeNode* node = GetNode(AbilityId::HeroAbility);
        const bool conditionMet = node && Skill::CheckSecondaryTeamConditionForNode(*node);
        return conditionMet ? NodeChance(AbilityId::HeroAbility) : NodeValue(AbilityId::HeroAbility);
    }

    // Once all have been aimed at, the target stays.
    void AimAtNext(List<SpawnRef<Zombie>>& hitZombies) const {
        for (Zombie* zombie : LevelManager::instance()->activeZombies) {
            if (applyIncapacitate && !zombie->HasEffect(ZombieDebuff::Incapacitated) &&
                SkillUtils::IsAliveInPlay(zombie))
                zombie->ApplyDebuffStates(ZombieDebuff::Incapacitated, activeDurationTimer, &hero(), 0);
            if (hitZombies.Contains(zombie)) continue;
            hero().currentTarget = zombie;
            hitZombies.push_back(zombie);
            return;
        }
    }

    Ref<GameObject> glowParticles;
    bool applyIncapacitate = false;
};

class FreemontAbilityState : public AbilityState<FreemontActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        // The state is left before any animation could send an event.
        ProcessSoundEvent("BEGIN");
        ability().StartAbility();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> FreemontActivatedAbility::CreateState() {
    return std::make_unique<FreemontAbilityState>(hero());
}

REGISTER_COMPONENT(FreemontActivatedAbility)

/*
 * Knocks back and hits the active zombies each time the animation raises an event, with one roll
 * for a slow per event. Finish adds a last roll that may make the hero the target of the zombies
 * that remain. Both read the level's live list through wave().
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"

// Each breaker washes the whole wave back and hurts it. His talents may slow it, and afterwards turn it on him.
class WaikikiActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return kSeconds; }

    // Already contains the skill's percentage, so Execute uses it as it is: melee damage of 200 at
    // 150 percent gives 300. Multiplying again there would count the skill twice.
    GVNumber GetBaseAbilityDamage(const Zombie* target) const override {
        return SkillUtils::BaseDamage(hero(), AbilityDamageType::MeleeDamage, target) *
               (NodeValue(AbilityId::HeroAbility) / 100);
    }

    void Execute() const {
        const DamageInformation hit = SkillUtils::AbilityHit(
            hero(), GetBaseAbilityDamage(nullptr), transform().position(), {0, 1, 0}, RagdollDamageHint::Ability);
        // Copied, since knocking back and hitting may change the live list during the loop.
        for (Zombie* zombie : List(wave())) {
            zombie->Knockback({1, 0, 0}, &hero(), 0, kWashDistance);
            zombie->Hit(hit);
        }
        // Rolled after the hits and once per breaker, so three events give three chances of a
        // slow.
        if (SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier)))
            SkillUtils::DebuffWave(hero(), ZombieDebuff::Slowed, kSlowSeconds);
    }

    void Finish() override {
        ActivatedAbility::Finish();
        if (!SkillUtils::Roll(NodeValue(AbilityId::AbilityPowerModifier2))) return;
        // Walks the live list without a copy, so SetTarget must not add or remove active zombies.
        for (Zombie* zombie : wave()) zombie->SetTarget(&hero());
    }

private:
    static constexpr float kSeconds = 3;
    static constexpr float kWashDistance = 35;
    static constexpr float kSlowSeconds = 3;

    // Returns a reference and not a snapshot. A caller whose loop can kill zombies has to copy it
    // first.
    static const List<Ref<Zombie>>& wave() { return LevelManager::instance()->activeZombies; }

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

// Every event of the animation is a breaker, whatever its name.
class WaikikiAbilityState : public AbilityState<WaikikiActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void ProcessEvent(TrackRef entry, const AnimationEvent& event) override {
        AbilityState::ProcessEvent(entry, event);
        ability().Execute();
    }
};

std::unique_ptr<ActivatedAbilityHeroState> WaikikiActivatedAbility::CreateState() {
    return std::make_unique<WaikikiAbilityState>(hero());
}

REGISTER_COMPONENT(WaikikiActivatedAbility)

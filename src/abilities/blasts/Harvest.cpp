/*
 * Deals one area hit of melee damage wide enough for the whole field. The state's Begin does all
 * the work in order: it starts the animation, takes the health price, strikes, and aims for the
 * throw. The end of the animation, not a timer, sends the hero back to his default state.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Throwing.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/damage/Ground.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/SkillsManager.h"

// One strike of melee damage on the whole field, which may make the zombies bleed. His talent makes it far harder, at
// the price of some of his own health.
class HarvestActivatedAbility : public ActivatedAbility {
public:
    GVNumber GetBaseAbilityDamage(const Zombie* target) const override {
        return SkillUtils::BaseDamage(hero(), AbilityDamageType::MeleeDamage, target);
    }

    void PayHealth() const {
        const GVNumber maxHealth = hero().GetMaxHealth();
        const auto ratio = [&] { return (hero().currentHealth / maxHealth).ToFloat_Unsafe(); };
        // Must be read before the health changes, since the lambda looks at the current health on
        // each call.
        const float oldRatio = ratio();
        // The price is a percentage of the health he has left, not of the maximum. At 800 of 1000
        // a price of 25 leaves 600, and the ratios reported are 0.8 and 0.6.
        hero().currentHealth *= 1 - NodeSecondaryValue(AbilityId::AbilityPowerModifier) / 100;
        if (hero().currentHealth > GVNumber::Zero)
            SkillsManager::instance()->CreateBuffsForHealthDropEvent(&hero(), oldRatio, ratio());
    }

    void Reap() {
        const Vec3 position = transform().position();
        const GVNumber damage = GetBaseAbilityDamage(nullptr) * (1 + NodeValue(AbilityId::AbilityPowerModifier) / 100);
        DamageInformation hit = SkillUtils::AbilityHit(hero(), damage, position, {1, 1, 1}, RagdollDamageHint::Ability);
        hit.sourceWeapon = hero().meleeWeapon.get();
        // One roll for the whole strike: either the hit carries the bleeding to all it reaches, or
        // to none.
        if (SkillUtils::Roll(NodeValue(AbilityId::HeroAbility))) hit.AddEffect({WeaponEffectType::Bleed, 100, 0});

        List<Ref<Zombie>> hitZombies;
        // Twice the distance to the spawn point, so the circle around him takes in that point and
        // as much ground again beyond it.
        const float range = 2 * Ground::Distance(position, LevelManager::instance()->spawnPoint);
        DamageManager::instance()->DealDamageAoE(hit, range, &hitZombies);
        for (const Zombie* zombie : hitZombies) PlayEffect(*zombie);
    }

    DERIVED_FIELDS(ActivatedAbility, harvestParticles)

private:
    static constexpr Vec3 kOverhead{0, 15, 0};

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void PlayEffect(const Zombie& zombie) {
        PlayParticlesInstant(harvestParticles, zombie.GetAttackPosition(false) + kOverhead);
    }

    Ref<GameObject> harvestParticles;
};

class HarvestAbilityState : public AbilityState<HarvestActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        PlayAlone("ability_Atlanta");
        // Paid before the strike, so that any buffs the loss of health brings are in place when
        // Reap works out its damage.
        ability().PayHealth();
        ability().Reap();
        AimForThrow(*_hero);
    }

private:
    void OnAnimationComplete(TrackRef) override { _hero->ChangeToDefaultState(); }
};

std::unique_ptr<ActivatedAbilityHeroState> HarvestActivatedAbility::CreateState() {
    return std::make_unique<HarvestAbilityState>(hero());
}

REGISTER_COMPONENT(HarvestActivatedAbility)

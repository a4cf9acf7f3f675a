/*
 * Hits every active zombie with the same damage, then blinds the wave. FaceTheRoad and DoAbility
 * are handed to BeginAndFireState as its begin and fire steps.
 */
#include "battle/abilities/BeginAndFireState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "heroes/stats/AbilityId.h"

// A camera flash that hurts every zombie, and blinds the survivors for good.
class BurbankActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override {
        return GetNode(AbilityId::HeroAbility) ? NodeSecondaryValue(AbilityId::HeroAbility) + kExtraSeconds : 0;
    }

    GVNumber GetBaseAbilityDamage(const Zombie* target) const override {
        // The node's value is a percentage of the usual damage, so 250 gives two and a half times
        // as much.
        return ActivatedAbility::GetBaseAbilityDamage(target) * NodeValue(AbilityId::HeroAbility) / 100;
    }

    void FaceTheRoad() { hero().ResetLookAt(); }

    void DoAbility() {
        const DamageInformation flash = SkillUtils::AbilityHit(
            hero(), GetBaseAbilityDamage(nullptr), transform().position(), {0, 1, 0}, RagdollDamageHint::None);
        // Goes through a copy, so that a hit which takes a zombie off the active list can't upset
        // the loop.
        for (Zombie* zombie : List(LevelManager::instance()->activeZombies)) zombie->Hit(flash);
        // Comes after the hits, so the debuff is meant for those still standing.
        SkillUtils::DebuffWave(hero(), ZombieDebuff::Blinded, kForGood);
    }

private:
    static constexpr float kExtraSeconds = 0.5f;
    static constexpr float kForGood = 999999;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

using BurbankAbilityState = BeginAndFireState<BurbankActivatedAbility, &BurbankActivatedAbility::FaceTheRoad,
                                              &BurbankActivatedAbility::DoAbility>;

std::unique_ptr<ActivatedAbilityHeroState> BurbankActivatedAbility::CreateState() {
    return std::make_unique<BurbankAbilityState>(hero());
}

REGISTER_COMPONENT(BurbankActivatedAbility)

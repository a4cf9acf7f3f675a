#include "battle/abilities/ActivatedAbility.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/combat/heroes/Hero.h"
#include "heroes/party/Party.h"
#include "heroes/stats/AbilityId.h"

// Heals whoever is worst off, or with luck everyone who is standing.
class SoothingActivatedAbility : public ActivatedAbility {
public:
    // A talent's use heals even while the ability is active.
    void TriggerInstant() override {
        ActivatedAbility::TriggerInstant();
        HealLowestHP();
    }

private:
    void CustomUseHandler() override {
        ActivatedAbility::CustomUseHandler();
        HealLowestHP();
        if (CheckIfDoubleFireAbility()) HealLowestHP();
    }

    float GetSoothingHealValue() const { return NodeValue(AbilityId::HeroAbility); }

    void HealLowestHP() const {
        if (!SkillUtils::Roll(Total(AbilityId::AbilityPowerModifier)))
            return WeakestHero().Heal(GetSoothingHealValue(), true);
        for (Hero* member : Party()) {
            if (!member->IsDead()) member->Heal(GetSoothingHealValue(), true);
        }
    }

    // Among equals he comes first himself.
    Hero& WeakestHero() const {
        Hero* weakest = &hero();
        for (Hero* member : Party()) {
            if (!member->IsDead() && member->GetPercentHealth() < weakest->GetPercentHealth()) weakest = member;
        }
        return *weakest;
    }
};

REGISTER_COMPONENT(SoothingActivatedAbility)

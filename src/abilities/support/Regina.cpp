#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "core/events/NotificationCenter.h"
#include "heroes/party/Party.h"
#include "heroes/skills/SkillTree.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/Buff.h"

// Reloads every special weapon, and strengthens those of the squad's weapons that her talent after the ability names.
class ReginaActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void Resupply() const {
        SkillUtils::ResetAllWeapons({.weaponToReset = AbilityWeaponToReset::Power});
        for (Hero* member : Party()) {
            Buff& buff =
                SkillUtils::AddBuff(hero(), *member, AbilityId::WeaponDamage, NodeValue(AbilityId::HeroAbility),
                                    BuffDurationType::timer, GetActiveDurationTime());
            buff.skillTreeNode = &hero().data->skillTree().skills[SkillTree::kAbilityIndex + 1];
        }
        NotificationCenter::PostNotification("InvalidateCache", &hero());
    }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

class ReginaAbilityState : public AbilityState<ReginaActivatedAbility> {
public:
    using AbilityState::AbilityState;

    void Begin(HeroState* lastState) override {
        AbilityState::Begin(lastState);
        ability().Resupply();
    }

private:
    void OnAnimationComplete(TrackRef) override { _hero->ChangeToDefaultState(); }
};

std::unique_ptr<ActivatedAbilityHeroState> ReginaActivatedAbility::CreateState() {
    return std::make_unique<ReginaAbilityState>(hero());
}

REGISTER_COMPONENT(ReginaActivatedAbility)

/*
 * Buffs weapon damage straight from CustomUseHandler, so the effect does not wait for the
 * animation. The hero state has no hook into BattleCry and merely lasts as long as its animation.
 * When the use is over, Finish lets the base class finish first and then posts InvalidateCache for
 * this hero.
 */
#include "battle/abilities/ForwardingStates.h"
#include "battle/abilities/SkillUtils.h"
#include "core/events/NotificationCenter.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/SkillsManager.h"

using BattlecryAbilityState = EndingWithAnimation<ActivatedAbilityHeroState>;

// Raises the whole squad's weapon damage. Timed buffs need no clean-up.
class BattlecryActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void Finish() override {
        ActivatedAbility::Finish();
        NotificationCenter::PostNotification("InvalidateCache", &hero());
    }

private:
    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;

    void CustomUseHandler() override {
        ActivatedAbility::CustomUseHandler();
        BattleCry();
    }

    void BattleCry() const {
        // Asks for the value with buffs included, not just the bare node value. It is a percentage
        // in spite of the field name damageMultiplier: 50 stands for half as much damage again,
        // not for fifty times as much.
        const GVNumber percent = SkillsManager::GetSkillTreeAndBuffsValue(&hero(), AbilityId::HeroAbility);
        SkillUtils::ModifyWeaponDamage(
            {.hero = &hero(), .duration = GetActiveDurationTime(), .damageMultiplier = percent.ToFloat_Unsafe()});
    }
};

std::unique_ptr<ActivatedAbilityHeroState> BattlecryActivatedAbility::CreateState() {
    return std::make_unique<BattlecryAbilityState>(hero());
}

REGISTER_COMPONENT(BattlecryActivatedAbility)

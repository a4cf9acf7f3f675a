/*
 * Speeds up the squad's attacks directly from the use handler and brings no hero state of its own.
 * The node's secondary value is the duration, while the percentage is read with buffs included.
 * Finish posts InvalidateCache only after the base class has finished.
 */
#include "battle/abilities/ActivatedAbilityHeroState.h"
#include "battle/abilities/SkillUtils.h"
#include "heroes/party/Party.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/SkillsManager.h"

// A round of coffee: the whole squad attacks faster. Only the player's use serves it.
class ElPasoActivatedAbility : public ActivatedAbility {
public:
    float GetBaseDurationTime() const override { return NodeSecondaryValue(AbilityId::HeroAbility); }

    void Finish() override {
        ActivatedAbility::Finish();
        NotificationCenter::PostNotification("InvalidateCache");
    }

private:
    void CustomUseHandler() override {
        ActivatedAbility::CustomUseHandler();
        ElPaso();
    }

    void ElPaso() const {
        // Goes through SkillsManager and not NodeValue, so that buffs on the ability raise the
        // percentage too.
        const float percent =
            SkillsManager::GetSkillTreeAndBuffsValue(&hero(), AbilityId::HeroAbility).ToFloat_Unsafe();
        SkillUtils::BuffSquad(*this, AbilityId::WeaponAttackSpeed, percent);
    }
};

REGISTER_COMPONENT(ElPasoActivatedAbility)

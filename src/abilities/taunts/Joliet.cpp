/*
 * The state is put together from a template that takes two of the ability's methods: the squad's
 * speed buff for the beginning and the taunt for the fire step. No state class has to be written
 * here.
 */
#include "battle/abilities/BeginAndFireState.h"
#include "battle/abilities/SkillUtils.h"
#include "battle/abilities/Taunting.h"
#include "heroes/party/Party.h"
#include "heroes/stats/AbilityId.h"

// Has the squad attack twice as fast, and then turns all zombies on herself.
class JolietActivatedAbility : public TauntingAbility {
public:
    void DoubleTeamAttackSpeed() { SkillUtils::BuffSquad(*this, AbilityId::WeaponAttackSpeed, kSpeedPercent); }

    void TauntAllZombies() { DoTaunt(); }

private:
    // An increase and not a factor: 100 percent on top gives twice the speed, where 50 would give
    // one and a half times.
    static constexpr float kSpeedPercent = 100;

    std::unique_ptr<ActivatedAbilityHeroState> CreateState() override;
};

using JolietAbilityState = BeginAndFireState<JolietActivatedAbility, &JolietActivatedAbility::DoubleTeamAttackSpeed,
                                             &JolietActivatedAbility::TauntAllZombies>;

std::unique_ptr<ActivatedAbilityHeroState> JolietActivatedAbility::CreateState() {
    return std::make_unique<JolietAbilityState>(hero());
}

REGISTER_COMPONENT(JolietActivatedAbility)

/*
 * Registers the component and builds the state that its hero enters.
 */
#include "battle/abilities/TemplateActivatedAbility.h"

REGISTER_COMPONENT(TemplateActivatedAbility)

std::unique_ptr<ActivatedAbilityHeroState> TemplateActivatedAbility::CreateState() {
    return std::make_unique<TemplateAbilityState>(hero());
}

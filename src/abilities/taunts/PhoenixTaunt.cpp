#include "battle/abilities/Taunting.h"

// Dances so that no zombie can look away. Only the player's use draws them.
class PhoenixTauntActivatedAbility : public TauntingAbility {
    void CustomUseHandler() override {
        TauntingAbility::CustomUseHandler();
        DoTaunt();
        hero().HideAllWeapons(true);
    }
};

REGISTER_COMPONENT(PhoenixTauntActivatedAbility)

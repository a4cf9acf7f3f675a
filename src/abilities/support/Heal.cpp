#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/heroes/Hero.h"
#include "heroes/party/Party.h"

// Heals everyone who is standing to full health. A talent's use only goes through the motions.
class HealActivatedAbility : public ActivatedAbility {
    void CustomUseHandler() override {
        ActivatedAbility::CustomUseHandler();
        HealAll();
    }

    static void HealAll() {
        for (Hero* member : Party()) {
            if (!member->IsDead()) member->Heal(100, true);
        }
    }
};

REGISTER_COMPONENT(HealActivatedAbility)

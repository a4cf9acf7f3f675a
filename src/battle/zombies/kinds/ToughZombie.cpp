#include "battle/zombies/kinds/ToughZombie.h"

#include "battle/combat/damage/DamageInformation.h"
#include "missions/model/MissionManager.h"

REGISTER_COMPONENT(ToughZombie)

void ToughZombie::OnEnable() {
    Zombie::OnEnable();
    const bool veteran =
        MissionManager::exists() && MissionManager::instance()->IsMissionFinished("Miss_PvE_03_NewYork");
    maxPercentHealthPerHit = veteran ? 0.1f : 0.2f;
}

void ToughZombie::Hit(DamageInformation damageInfo) {
    if (damageInfo.ragdollDamageHint != RagdollDamageHint::Ability)
        damageInfo.damage = std::min(damageInfo.damage, hp * maxPercentHealthPerHit);
    Zombie::Hit(std::move(damageInfo));
}

/*
 * Paces and carries out the cutting done by a thrown point in flight, with the excluded list,
 * owned by the caller, as the memory between calls.
 */
#include "abilities/missiles/Cutting.h"

#include "battle/abilities/ActivatedAbility.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/zombies/Zombie.h"

bool CatchTimer::IsDue() {
    constexpr float kInterval = 3.0f / 60;
    const bool due = secondsLeft <= 0;
    // Adding keeps the overshoot: at 0.02 s a frame the rest runs 0.03, 0.01, -0.01, and the next
    // wait starts from 0.04.
    if (due) secondsLeft += kInterval;
    secondsLeft -= Time::delta();
    return due;
}

void CutThoseNear(ActivatedAbility& ability, const DamageInformation& hit, float range, GameObject* effect,
                  List<SpawnRef<Zombie>>& excluded) {
    List<Ref<Zombie>> spared, hitZombies;
    for (Zombie* zombie : excluded) spared.push_back(zombie);
    DamageManager::instance()->DealDamageAoE(hit, range, &hitZombies, BuffEventType::none, &spared);
    for (Zombie* zombie : hitZombies) {
        ability.PlayParticlesInstant(effect, zombie->transform().position());
        excluded.push_back(zombie);
    }
}

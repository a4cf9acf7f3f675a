#include "battle/zombies/debuffs/AilingStates.h"

#include "battle/combat/heroes/Hero.h"
#include "heroes/stats/SkillsManager.h"

void SlowedZombieState::Begin() {
    const float percent = stateParameter != 0 ? stateParameter : ZombieStateDefaults::DefaultSlowAmount;
    zombieSpeedMultiplier->multiplier = 1 - percent / 100;
    zombie.AddSpeedMultiplier(zombieSpeedMultiplier);
}

void SlowedZombieState::End() {
    zombie.RemoveSpeedMultiplier(zombieSpeedMultiplier);
}

void IncapacitatedZombieState::Update(float dt) {
    zombie.zombieDamage = oldDamage * (1 - stateParameter / 100);
    ZombieAdditiveState::Update(dt);
}

void BleedingZombieState::Begin() {
    bleedAmount = GVNumber::Zero;
    RefreshDebuff(stateParameter, sourceHero);
    ticker.Restart();
}

void BleedingZombieState::RefreshDebuff(float effectParam, Hero* hero) {
    if (hero) bleedAmount += hero->GetCurrentDamage(&zombie) * effectParam / 100;
}

void BleedingZombieState::Update(float dt) {
    if (ticker.IsDue(dt)) {
        const GVNumber damage = SkillsManager::ApplyTotalMultiplyingIncreaseOnBaseValue(
            bleedAmount, sourceHero, AbilityId::BleedDamage, &zombie);
        DamageTicker::Deal(zombie, damage, sourceHero);
    }
    ZombieAdditiveState::Update(dt);
}

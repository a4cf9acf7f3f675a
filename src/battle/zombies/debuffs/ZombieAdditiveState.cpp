#include "battle/zombies/debuffs/ZombieAdditiveState.h"

#include "battle/combat/damage/DamageInformation.h"
#include "battle/combat/damage/DamageManager.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/zombies/Zombie.h"

void ZombieAdditiveState::Update(float dt) {
    duration = std::max(duration - dt, 0.f);
    if (duration == 0) zombie.RemoveState(*this);
}

bool DamageTicker::IsDue(float dt) {
    timer += dt;
    if (timer <= 1) return false;
    timer = 0;
    return true;
}

void DamageTicker::Deal(Zombie& zombie, const GVNumber& damage, Hero* sourceHero) {
    DamageInformation tick;
    tick.damage = damage;
    tick.sourceHero = sourceHero;
    tick.position = zombie.transform().position();
    tick.direction = {1, 0, 0};
    zombie.Hit(tick);
    DamageManager::instance()->ShowDamageText(tick, zombie.GetDamageTextPosition());
}

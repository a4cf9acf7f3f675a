/*
 * Holds the two bodies that need the full Weapon and Zombie classes, which the header only
 * declares.
 */
#include "heroes/stats/StatTarget.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/Weapon.h"
#include "battle/zombies/Zombie.h"

// A weapon brings its holder along as the hero; a null weapon leaves both null.
StatTarget::StatTarget(const Weapon* weapon) : hero(weapon ? weapon->_hero.get() : nullptr), weapon(weapon) {}

bool StatEnemy::ZombieIs(EnemyType filter) const {
    return zombie->IsOfType(filter);
}

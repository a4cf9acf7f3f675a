/*
 * Aims at the strongest zombie and fires one shot that counts as the ability's.
 */
#include "abilities/gunplay/Sniping.h"

#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"

void SnipeStrongest(Hero& hero, int shotsInVolley) {
    RangedWeapon& rifle = *hero.rangedWeapon;
    // Checked at each shot: for a volley of 3, a magazine of 1 is raised to 3, while one of 10
    // stays at 10.
    rifle.ammoCurrent = std::max(rifle.ammoCurrent, shotsInVolley);
    hero.currentTarget = LevelManager::instance()->AcquireStrongestTarget(&hero);
    // With no zombie to aim at nothing is fired, though the magazine has been topped up.
    if (hero.currentTarget) rifle.Fire(hero.currentTarget.get(), 0, true);
}

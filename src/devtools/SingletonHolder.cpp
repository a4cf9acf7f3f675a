/*
 * Passes two settings assets to their classes as the shared instances when the component is
 * created.
 */
#include "devtools/SingletonHolder.h"

#include "battle/combat/heroes/HeroAuthoring.h"
#include "battle/zombies/ZombieDebugSettings.h"

REGISTER_COMPONENT(SingletonHolder)

void SingletonHolder::OnCreate() {
    HeroDebugSettings::SetInstance(hds);
    ZombieDebugSettings::SetInstance(zds);
}

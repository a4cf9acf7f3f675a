/*
 * Replaces both formation lists of the HeroesManager on creation, so the manager must exist first.
 */
#include "heroes/party/HeroFormations.h"

#include "heroes/roster/HeroesManager.h"

REGISTER_COMPONENT(HeroFormations)

void HeroFormations::OnCreate() {
    HeroesManager::instance()->heroParent = heroParent;
    HeroesManager::instance()->heroParentObstacles = heroParentObstacles;
}

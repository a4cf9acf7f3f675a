#pragma once

#include "engine/scene/Component.h"

// Hands the battlefield's formations to the HeroesManager, which is older than the scene that they stand in.
class HeroFormations : public Component {
public:
    FIELDS(heroParent, heroParentObstacles)

private:
    void OnCreate() override;

    List<Ref<GameObject>> heroParent;
    List<Ref<GameObject>> heroParentObstacles;
};

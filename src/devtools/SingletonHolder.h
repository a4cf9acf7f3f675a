#pragma once

#include "engine/scene/Component.h"

class HeroDebugSettings;
class ZombieDebugSettings;

// Chooses which assets are the shared debugging settings of heroes and of zombies.
class SingletonHolder : public Component {
public:
    FIELDS(hds, zds)

private:
    void OnCreate() override;

    Ref<HeroDebugSettings> hds;
    Ref<ZombieDebugSettings> zds;
};

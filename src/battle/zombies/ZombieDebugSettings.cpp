#include "battle/zombies/ZombieDebugSettings.h"

#include "engine/scene/Templates.h"

REGISTER_COMPONENT(ZombieDebugSettings)

Ref<ZombieDebugSettings> ZombieDebugSettings::Instance() {
    return shared ? shared : Templates::Load<ZombieDebugSettings>("Data/ZombieAuthoring");
}

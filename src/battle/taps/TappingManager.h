#pragma once

#include <optional>

#include "core/singletons/LoomSingleton.h"

class Zombie;

// Pending(battle)
class TappingManager : public LoomSingleton<TappingManager> {
public:
    void HideTapIndicator() {}
    Zombie* FindZombieAtPosition(Vec3 position, bool screenPosition) const { return nullptr; }
    // The battlefield point under directTargetPosition, while there is a manager and its directTargetActive is on.
    static std::optional<Vec3> DirectTarget() { return std::nullopt; }
    void DeselectZombie(Zombie* zombie) {}

    Ref<Zombie> followedZombie;
};

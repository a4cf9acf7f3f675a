#pragma once

#include "engine/scene/Component.h"

// Pending(battle)
class UpgradeHeroButton : public Component {
public:
    void PointerUp() {}
};

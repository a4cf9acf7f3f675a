#pragma once

#include "engine/scene/Component.h"

class TrinketInstance;

// Pending(screens)
class EquipTrinketMenu : public Component {
public:
    void ShowTrinkets(const List<std::shared_ptr<TrinketInstance>>& trinkets) {}
};

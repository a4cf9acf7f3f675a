#pragma once

#include "engine/scene/Component.h"

class WeaponData;

// Pending(screens)
class LodoutMenu : public Component {
public:
    void ShowWeapons(const List<std::shared_ptr<WeaponData>>& weapons) {}
};

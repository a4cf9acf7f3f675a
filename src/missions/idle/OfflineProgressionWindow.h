#pragma once

#include "engine/scene/Component.h"

class Mission;

// Pending(screens)
class OfflineProgressionWindow : public Component {
public:
    void Show(std::shared_ptr<Mission> mission, Vec3 position) {}
};

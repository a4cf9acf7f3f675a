#pragma once

#include "engine/scene/Component.h"

// Pending(screens)
class TopMenu : public Component {
public:
    Ref<Transform> goldIconTransform;
};

#pragma once

#include "engine/scene/Component.h"

// Keeps the label of its object showing the player's name, exactly as it was typed.
class UsernameLabel : public Component {
    void OnEnable() override;
    void OnDisable() override;

    void OnNameChangedCB();
};

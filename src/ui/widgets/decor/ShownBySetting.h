#pragma once

#include <string>

#include "engine/scene/Component.h"

// Hides its object unless a setting is "true": for controls that are not meant for every player.
class ShownBySetting : public Component {
public:
    FIELDS(setting)

private:
    void OnCreate() override;

    std::string setting;
};

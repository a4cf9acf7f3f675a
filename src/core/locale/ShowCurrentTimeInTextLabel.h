#pragma once

#include "engine/scene/Component.h"

// Shows the server-corrected date and time in the label of its object.
class ShowCurrentTimeInTextLabel : public Component {
    void OnEnable() override;
    void OnDisable() override { StopAllRoutines(); }
    Routine Tick();
};

#pragma once

#include "core/numbers/GVNumber.h"
#include "engine/scene/Component.h"

// The balancing simulator's tally. Like the other developer tools it has no actions, so no simulation ever starts.
class SimulationManager : public Component {
public:
    static inline Ref<SimulationManager> instance;

    Ref<Object> currentSimulation;
    GVNumber goldEarned;
};

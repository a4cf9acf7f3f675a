#pragma once

#include <string>

#include "core/numbers/GVNumber.h"
#include "core/singletons/LoomSingleton.h"

// The cash-in. It ends the run of the current mission at the player's wish: everyone runs off the field, the run goes
// into the mission's history, the mission and its squad start over, and the map comes up.
class PrestigeManager : public LoomSingleton<PrestigeManager> {
public:
    // By mission id. The profile's own table.
    static OrderedMap<std::string, GVNumber>& prestigeLevels();
    // Whether the run has come far enough to be worth nuggets. Any run can be cashed in.
    static bool CanPrestige();
    // Until the map is up. Nothing else may end or leave the mission meanwhile.
    static bool IsCashingIn() { return exists() && instance()->cashIn.running(); }

    // Does nothing without a mission, or during a cash-in.
    void ExecutePrestige();

private:
    Routine StartPrestigeAnimation();
    static void ProcessPrestigeMissionStatus();

    RoutineHandle cashIn;
};

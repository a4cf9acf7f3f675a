#pragma once

#include <memory>

#include "core/formulas/MissionCurves.h"
#include "core/singletons/LoomSingleton.h"

class Mission;

// What the waves of a mission are worth. Whatever pays gold is measured by it, from a kill to the pigeon's catch.
class GoldNumbers : public LoomSingleton<GoldNumbers> {
public:
    // By curve id.
    const OrderedMap<std::string, std::shared_ptr<GoldFormulaData>>& curves() const;

    GVNumber GetGoldForWaveInMission(Mission& mission, int stage) const;
    // For the battle that is on; 0 without one.
    GVNumber GetGoldForWave() const;
    // Of all waves of a stage. No mission means the current one at its current stage, whatever stage is given.
    GVNumber GetGoldReferenceValue(Mission* mission, int stage) const;

private:
    void OnCreate() override;
};

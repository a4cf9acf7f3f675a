#pragma once

#include <string>
#include <unordered_map>

#include "core/formulas/Multiplier.h"

struct DifficultyCurveEntry;
struct GoldCurveEntry;

// The gold that one wave is worth: a squared linear term of the stage, times stepwise factors.
struct GoldFormulaData {
    // Throws for a row whose multipliers are malformed.
    static GoldFormulaData FromRow(const GoldCurveEntry& row);

    GVNumber GetGold(int stage) const;

    GVNumber baseValue = 2;
    GVNumber baseIncrement = 0.5;
    List<Multiplier> multipliers;
};

// The health and damage of one zombie in one kind of wave: Mult × BaseValue^(stage × PowerMultiplier) × 10^power. It
// remembers its results, so its numbers must not change once it has been asked.
struct BaseWaveFormulaData {
    GVNumber GetHealth(int stage) const;
    GVNumber GetDamage(int stage) const;

    GVNumber healthMult = 30;
    GVNumber healthBaseValue = 2;
    GVNumber healthPowerMultiplier = 0.5;
    GVNumber damageMult = 30;
    GVNumber damageBaseValue = 2;
    GVNumber damagePowerMultiplier = 0.5;
    int power = 0;
    // By stage.
    mutable std::unordered_map<int, GVNumber> healthCache, damageCache;
};

// One difficulty curve.
struct WaveFormulaData {
    static WaveFormulaData FromRow(const DifficultyCurveEntry& row);

    BaseWaveFormulaData regularWave;
    BaseWaveFormulaData bossWave;
    BaseWaveFormulaData hordeWave;
};

// A range of a mission's stages that uses one curve.
struct CurveSeparator {
    std::string curveId;
    int fromStage = 0;
    int toStage = 0;
};

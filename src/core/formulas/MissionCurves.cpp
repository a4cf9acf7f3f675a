/*
 * Turns rows of the curve tables into formula data and evaluates gold, health and damage for a
 * stage. Health and damage share one exponential formula whose results are cached by stage, while
 * gold is computed afresh at each call.
 */
#include "core/formulas/MissionCurves.h"

#include "core/tables/MissionTables.h"

namespace {

// With a mult of 30, a base of 2, a power multiplier of 0.5 and a power of 0, stage 4 gives 30 ×
// 2^2 × 1 = 120. The key is the stage alone, so health and damage need separate caches.
GVNumber StageValue(std::unordered_map<int, GVNumber>& cache, int stage, const GVNumber& mult, const GVNumber& base,
                    const GVNumber& powerMultiplier, int power) {
    const auto [entry, isNew] = cache.try_emplace(stage);
    if (isNew) {
        const double exponent = (GVNumber(stage) * powerMultiplier).ToDouble_Unsafe();
        entry->second = mult * GVNumber::Pow(base, exponent) * GVNumber::Pow(10, power);
    }
    return entry->second;
}

}  // namespace

GoldFormulaData GoldFormulaData::FromRow(const GoldCurveEntry& row) {
    return {row.Base_Var, row.Base_Increment,
            Multiplier::ParseList(row.Multiplier, row.First_Occurrence, row.Frequency, Multiplier::Precision::Single)};
}

GVNumber GoldFormulaData::GetGold(int stage) const {
    // With the default base of 2 and increment of 0.5, stage 10 gives 7, hence 49 gold before the
    // multipliers.
    const GVNumber linear = baseValue + GVNumber(stage) * baseIncrement;
    return Multiplier::Apply(multipliers, linear * linear, stage, Multiplier::Rounding::Down);
}

GVNumber BaseWaveFormulaData::GetHealth(int stage) const {
    return StageValue(healthCache, stage, healthMult, healthBaseValue, healthPowerMultiplier, power);
}

GVNumber BaseWaveFormulaData::GetDamage(int stage) const {
    return StageValue(damageCache, stage, damageMult, damageBaseValue, damagePowerMultiplier, power);
}

// The three kinds of wave have their own numbers but share the row's one Offset_Pow.
WaveFormulaData WaveFormulaData::FromRow(const DifficultyCurveEntry& row) {
    return {
        {row.Reg_H_Mul, row.Reg_H_Base, row.Reg_H_Pow, row.Reg_D_Mul, row.Reg_D_Base, row.Reg_D_Pow, row.Offset_Pow},
        {row.Bos_H_Mul, row.Bos_H_Base, row.Bos_H_Pow, row.Bos_D_Mul, row.Bos_D_Base, row.Bos_D_Pow, row.Offset_Pow},
        {row.Hrd_H_Mul, row.Hrd_H_Base, row.Hrd_H_Pow, row.Hrd_D_Mul, row.Hrd_D_Base, row.Hrd_D_Pow, row.Offset_Pow}};
}

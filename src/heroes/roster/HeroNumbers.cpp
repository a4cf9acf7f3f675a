#include "heroes/roster/HeroNumbers.h"

#include "battle/combat/heroes/Hero.h"
#include "core/tables/HeroTables.h"
#include "heroes/roster/HeroData.h"

REGISTER_COMPONENT(HeroNumbers)

namespace {

// Where a projection has got to. It counts ten steps to the level, whatever levelUpFrequency is.
struct ProjectedStep {
    static constexpr int kStepsPerLevel = 10;

    explicit ProjectedStep(const Hero& hero) : level(hero.data->heroLevel()), step(hero.data->heroLevelIncrement()) {}

    void Advance() {
        if (++step < kStepsPerLevel) return;
        ++level;
        step = 0;
    }

    int level;
    int step;
};

}  // namespace

void HeroNumbers::OnCreate() {
    if (exists() && instance() != this) return Destroy(gameObject());
    LoomSingleton::OnCreate();
    Errors::Guard("HeroGrowthData", [&] { LoadCurves(); });
}

void HeroNumbers::LoadCurves() {
    for (const HeroCostsEntry& row : HeroCostsData::Get().list) {
        if (row.CurveID == "NULL") break;
        if (row.CurveID.empty()) continue;
        costCurves.push_back({row.CurveID, row.Validuntil, row.Multiplier, row.Base, row.PowerMul, row.SmallInc});
    }
    for (const HeroGrowthEntry& row : HeroGrowthData::Get().list) {
        if (row.CurveID.empty()) continue;
        upgradeCurves.push_back(
            {row.CurveID, row.Rarity, row.Star, row.BaseIncrement, row.BaseVar,
             Multiplier::ParseList(row.Multiplier, row.FirstOccurrence, row.Frequency, Multiplier::Precision::Double)});
    }
}

GVNumber HeroNumbers::GetHeroDamage(const HeroData& hero) const {
    return Grow(hero.baseDamage(), hero, Multiplier::Rounding::Down);
}

GVNumber HeroNumbers::GetHeroHealth(const HeroData& hero) const {
    return Grow(hero.baseHealth(), hero, Multiplier::Rounding::Nearest);
}

GVNumber HeroNumbers::Grow(const GVNumber& base, const HeroData& hero, Multiplier::Rounding rounding) const {
    const auto curve = std::ranges::find_if(upgradeCurves, [&](const HeroFormulaData& each) {
        return each.stars == hero.stars() && each.rarity == hero.rarity();
    });
    if (curve == upgradeCurves.end()) return GVNumber::Zero;

    const HeroGameModeSave& save = hero.HeroSave();
    const GVNumber linear = GVNumber(save.heroLevel) * curve->baseIncrement +
                            curve->baseVar * (static_cast<float>(save.heroLevelIncrement) + 1);
    return Multiplier::Apply(curve->multipliers, base * (linear * linear), save.heroLevel, rounding);
}

GVNumber HeroNumbers::GetHeroUpgradeCostForLevel(int level, int step) const {
    const int index = costCurves.FindIndex([&](const HeroCostFormulaData& each) { return level < each.validUntil; });
    const HeroCostFormulaData& curve = index >= 0 ? costCurves[index] : costCurves.back();
    const GVNumber exponent = (level + GVNumber(step) * curve.smallIncrementMultiplier) * curve.powerMultiplier;
    return curve.multiplier * GVNumber::Pow(curve.baseValue, exponent.ToDouble_Unsafe());
}

GVNumber HeroNumbers::GetHeroUpgradeCost(const Hero& battleHero) const {
    return GetHeroUpgradeCostForLevel(battleHero.data->heroLevel(), battleHero.data->heroLevelIncrement());
}

GVNumber HeroNumbers::GetCostForNbLevelups(const Hero& battleHero, int count) const {
    GVNumber total;
    for (ProjectedStep at(battleHero); count > 0; --count, at.Advance()) {
        total += GetHeroUpgradeCostForLevel(at.level, at.step);
    }
    return total;
}

int HeroNumbers::GetNbLevelupsForGold(const Hero& battleHero, GVNumber gold) const {
    ProjectedStep at(battleHero);
    for (int count = 0;; ++count, at.Advance()) {
        const GVNumber price = GetHeroUpgradeCostForLevel(at.level, at.step);
        if (!(gold > price)) return count;
        gold -= price;
    }
}

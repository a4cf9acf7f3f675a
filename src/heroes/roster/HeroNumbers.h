#pragma once

#include "core/formulas/Multiplier.h"
#include "core/singletons/LoomSingleton.h"

class Hero;
class HeroData;

// The price of a hero's steps below one level: multiplier × baseValue^((level + step × small) × power).
struct HeroCostFormulaData {
    std::string ID;
    int validUntil = 0;
    GVNumber multiplier = 30;
    GVNumber baseValue = 2;
    GVNumber powerMultiplier = 0.5;
    GVNumber smallIncrementMultiplier = 0.5;
};

// How the damage and health of one rarity and star count grow: a squared linear term times stepwise factors.
struct HeroFormulaData {
    std::string ID;
    std::string rarity;
    int stars = 0;
    // For each level, and for each step within it.
    GVNumber baseIncrement = 0.5;
    GVNumber baseVar = 1;
    List<Multiplier> multipliers;
};

// The growth curves of heroes: what they deal and endure at a level and step, and what the next step costs.
class HeroNumbers : public LoomSingleton<HeroNumbers> {
public:
    // Before weapons, trinkets and skills. 0 when the hero's rarity and stars have no curve.
    GVNumber GetHeroDamage(const HeroData& hero) const;
    GVNumber GetHeroHealth(const HeroData& hero) const;

    GVNumber GetHeroUpgradeCostForLevel(int level, int step) const;
    GVNumber GetHeroUpgradeCost(const Hero& battleHero) const;
    GVNumber GetCostForNbLevelups(const Hero& battleHero, int count) const;
    // The steps that the gold pays for with something left over.
    int GetNbLevelupsForGold(const Hero& battleHero, GVNumber gold) const;

    FIELDS(levelUpFrequency)

    // The steps of one level.
    int levelUpFrequency = 5;

private:
    void OnCreate() override;
    void LoadCurves();
    GVNumber Grow(const GVNumber& base, const HeroData& hero, Multiplier::Rounding rounding) const;

    List<HeroCostFormulaData> costCurves;
    List<HeroFormulaData> upgradeCurves;
};

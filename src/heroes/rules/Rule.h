#pragma once

#include <string>

#include "core/enums/GameMode.h"
#include "core/numbers/GVNumber.h"
#include "engine/scene/Delegate.h"
#include "heroes/stats/TagList.h"

struct RulesEntry;

ENUM(RuleCurrency, Nugget, SilverNugget, GoldNugget);

// Its item in the wallet.
std::string RuleCurrencyItem(RuleCurrency currency);

// A permanent perk card. It raises or multiplies one mechanic, or two, by a value that grows with its level, and gains
// a level whenever the nuggets put into it reach the level's cost.
class Rule {
public:
    Rule() = default;
    explicit Rule(const RulesEntry& row);

    // The neutral value below level 1, and with factorInLocked also while the rule is locked.
    GVNumber GetValueForLevel(int level, bool factorInLocked) const;
    const GVNumber& GetValue() const;
    float GetSecondaryValueForLevel(int level, bool factorInLocked) const;
    float GetSecondaryValue() const { return GetSecondaryValueForLevel(currentLevel, true); }

    bool IsMaxLevel() const { return currentLevel >= maxLevel; }
    // The wallet item that pays for it.
    std::string currencyId() const { return RuleCurrencyItem(ruleCurrency); }
    // What the next level costs in all, and what is still missing of that: nothing, if a new discount has
    // brought the cost below what was already put in.
    int GetTotalUpgradeCost() const;
    int GetActualUpgradeCost() const { return std::max(GetTotalUpgradeCost() - currentNugets, 0); }
    // The caller has paid for them. Gains one level at most; false only at the highest level.
    bool AddNuggets(int addedValue);

    std::string id;  // Also the text key of its name.
    int no = 0;
    std::string descriptionID;
    std::string icon;
    int grade = 0;
    std::string shortDescriptionId;
    std::string ruleClass;
    int reqGradeToFind = 0;
    GameMode gameMode = GameMode::Global;
    std::string abilityId;
    std::string secondaryAbilityId;
    TagList heroTags;
    TagList weaponTags;
    float valueInitial = 0;
    float valueIncrement = 0;
    float secondaryValueInitial = 0;
    float secondaryValueIncrement = 0;
    int maxLevel = 50;
    std::string unlockMissionId;
    bool isMultiplying = false;
    bool restrict_ui_calculations = false;
    RuleCurrency ruleCurrency = RuleCurrency::Nugget;

    // The saved state.
    int currentLevel = 0;
    bool isUnlocked = false;
    int currentNugets = 0;

    Callback onRuleLevelUp;

private:
    void LevelUp();

    // Raising to a power on every stat query would cost more than all the rest of the query.
    mutable GVNumber value;
    mutable int valueLevel = -1;
};

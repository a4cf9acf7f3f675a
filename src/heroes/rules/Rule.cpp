/*
 * Works out what a rule is worth at a level, what the next level costs, and how nuggets turn into
 * levels. The constructor copies the fixed data from a table row, while level, lock and nuggets
 * change later. AddNuggets measures the nuggets against the discounted cost and calls LevelUp once
 * they reach it. GetValue keeps its last result and works it out anew when the effective level has
 * changed.
 */
#include "heroes/rules/Rule.h"

#include <limits>

#include "core/events/GlobalCallbacks.h"
#include "core/events/NotificationCenter.h"
#include "core/tables/Tables.h"
#include "heroes/rules/RulesManager.h"
#include "heroes/skills/LinearValue.h"
#include "heroes/stats/SkillsManager.h"
#include "heroes/wallet/ItemIds.h"

namespace {

// However large the skill's discount grows, a tenth of the base cost remains before rounding.
constexpr float kLargestRuleDiscount = 90;  // Percent.

// A name that matches neither case, an empty one included, counts as plain nuggets.
RuleCurrency CurrencyNamed(std::string_view name) {
    if (name == "Silver Nuggets") return RuleCurrency::SilverNugget;
    return name == "Gold Nuggets" ? RuleCurrency::GoldNugget : RuleCurrency::Nugget;
}

}  // namespace

Rule::Rule(const RulesEntry& row)
    : id(row.Rule_ID),
      no(row.Rule_No),
      descriptionID(row.Description_ID),
      icon(row.Icon),
      grade(row.Grade),
      shortDescriptionId(row.Short_Description_Id),
      ruleClass(row.Class),
      reqGradeToFind(row.Req_Grade_to_Find),
      gameMode(row.Rule_Game_Mode),
      abilityId(row.Ability_Id),
      secondaryAbilityId(row.Secondary_Ability_Id),
      heroTags(TagList::Parse(row.HeroTarget)),
      weaponTags(TagList::Parse(row.WeaponTarget)),
      valueInitial(row.Value_Initial),
      valueIncrement(row.Value_Inc),
      secondaryValueInitial(row.Second_Value_Initial),
      secondaryValueIncrement(row.Second_Value_Inc),
      maxLevel(row.Max_Lvl),
      unlockMissionId(row.Unlock_Mission_ID),
      isMultiplying(row.Is_Mul),
      restrict_ui_calculations(row.restrict_ui_calculations),
      ruleCurrency(CurrencyNamed(row.Rule_Currency)) {}

GVNumber Rule::GetValueForLevel(int level, bool factorInLocked) const {
    // The neutral value leaves a total unchanged: 1 for a factor, 0 for a summand.
    if (level < 1 || (factorInLocked && !isUnlocked)) return isMultiplying ? 1 : 0;
    // With an initial value of 2 and an increment of 1.5, level 3 gives 2 * 1.5 * 1.5 = 4.5.
    if (isMultiplying) return GVNumber(valueInitial) * GVNumber::Pow(valueIncrement, level - 1);
    return LinearValue(valueInitial, valueIncrement, level);
}

const GVNumber& Rule::GetValue() const {
    // A locked rule counts as level 0, so unlocking it also changes the level that the kept value
    // is checked against. The level here is never negative, so the starting valueLevel of -1
    // forces a calculation on the first call.
    const int level = isUnlocked ? std::max(currentLevel, 0) : 0;
    if (std::exchange(valueLevel, level) != level) value = GetValueForLevel(level, true);
    return value;
}

float Rule::GetSecondaryValueForLevel(int level, bool factorInLocked) const {
    return factorInLocked && !isUnlocked ? 0 : LinearValue(secondaryValueInitial, secondaryValueIncrement, level);
}

std::string RuleCurrencyItem(RuleCurrency ruleCurrency) {
    if (ruleCurrency == RuleCurrency::SilverNugget) return ItemIds::kSilverNugget;
    return ruleCurrency == RuleCurrency::GoldNugget ? ItemIds::kGoldNugget : ItemIds::kNugget;
}

int Rule::GetTotalUpgradeCost() const {
    if (IsMaxLevel()) return std::numeric_limits<int>::max();
    const auto base = static_cast<float>(static_cast<int32_t>(RulesManager::instance()->GetBaseUpgradeCost(*this)));
    const float discount = SkillsManager::GetTotalSkillValue(AbilityId::DecreaseRuleUpgradeCost).ToFloat_Unsafe();
    // A base of 15 with a discount of 25 gives 15 * 0.75 = 11.25, cut to 11.
    return Math::TruncateToInt(base * (std::min(discount, kLargestRuleDiscount) / -100 + 1));
}

bool Rule::AddNuggets(int addedValue) {
    if (IsMaxLevel()) return false;
    const int total = GetTotalUpgradeCost();
    // Takes no more than is missing: with 80 of 100 in and 50 added, 20 count and the level is
    // gained. If a discount has lowered the cost to 70, the difference is -10, which brings the 80
    // down to 70 and also gains the level.
    currentNugets += std::min(total - currentNugets, addedValue);
    if (currentNugets >= total) LevelUp();
    return true;
}

// The new state is set before anyone is told, so listeners already read the new level. The first
// level also unlocks the rule.
void Rule::LevelUp() {
    currentNugets = 0;
    ++currentLevel;
    isUnlocked = true;
    NotificationCenter::PostNotification("InvalidateCache");
    GlobalCallbacks::OnRuleUpgraded.NotifyAction(this);
    RulesManager::instance()->RecalculateRulesStatus();
    if (onRuleLevelUp) onRuleLevelUp();
}

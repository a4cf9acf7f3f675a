/*
 * Decides when a talent is open, writes its description and interprets its second team condition.
 * The description combines a localized text with the values at the current level and, on request,
 * what the next level adds. The condition stays raw text until DoChecks finds weapon and trinket
 * data present; Parse then stores its operator and the kind of its tags, after which IsParsed
 * prevents a second parse.
 */
#include "heroes/skills/SkillTreeNode.h"

#include <cmath>

#include "core/locale/Locale.h"
#include "engine/base/Strings.h"
#include "engine/text/Utf8.h"
#include "heroes/gear/TrinketsManager.h"
#include "heroes/gear/WeaponsManager.h"
#include "heroes/roster/HeroData.h"
#include "heroes/skills/SkillTree.h"
#include "missions/model/MissionManager.h"

namespace {

// In the order of the description's arguments.
constexpr std::string_view kPlaceholders[] = {"{VALUE}",  "{VALUE2}",    "{TIMER}",
                                              "{CHANCE}", "{STACK_CAP}", "{VALUE_CAP}"};

// Named placeholders become argument numbers, {TIMER} turning into {2}; the doubled braces in the
// fmt call print literal ones.
std::string DescriptionFormat(const SkillTreeNode& node) {
    std::string format = Locale::GetString(node.descriptionID);
    for (size_t i = 0; i < std::size(kPlaceholders); ++i)
        format = Strings::Replace(format, kPlaceholders[i], fmt::format("{{{}}}", i));
    const std::string abilityTitle = Locale::GetString(node.skillTree->skills[SkillTree::kAbilityIndex].titleID);
    return Strings::Replace(format, "{ABILITY}", Utf8::ToUpper(abilityTitle));
}

}  // namespace

// Unlock alone is not enough: a talent opened by its neighbour still waits for the hero to reach
// heroMinLevel.
bool SkillTreeNode::IsUnlocked(const HeroData& heroData) const {
    return _isUnlocked && heroData.heroMaxLevel() >= heroMinLevel;
}

// With a current value of -10 and an increment of -5, the shown size grows from 10 to 15, so the
// step reads +5. A negative step brings its own sign, so only the plus is added.
std::string SkillTreeNode::StepMarkup(float increment, float current) const {
    if (currentLevel >= maxLevel || increment == 0) return {};
    // Descriptions show a negative value by its size.
    const float step = current < 0 ? -increment : increment;
    return Format("<color=green>({0}{1})</color>", step > 0 ? "+" : "", step);
}

std::string SkillTreeNode::GetDescription(bool showIncrementSteps) const {
    // A talent without a level is described as it would be at level 1, because LinearValue gives 0
    // below that.
    const int level = std::max(currentLevel, 1);
    const float value = std::abs(GetValueForLevel(level));
    const float secondary = std::abs(GetSecondaryValueForLevel(level));
    const float timer = GetDurationForLevel(level);
    const float chance = std::abs(GetChanceForLevel(level));
    try {
        const std::string format = DescriptionFormat(*this);
        // At level 0 the text already shows what the next level brings, so no step is added.
        if (!showIncrementSteps || currentLevel < 1)
            return Format(format, value, secondary, timer, chance, capStack, capValue);
        return Format(format, ToText(value) + GetNextValueStep(), ToText(secondary) + GetNextSecondaryStep(),
                      ToText(timer) + GetDurationStep(), ToText(chance) + GetNextChanceStep(), capStack, capValue);
    } catch (const FormatError&) {
        return Format("<color=red>Invalid characters in Skill {0} - index {1}, check sheet file!</color>", heroId,
                      nodeIndex);
    }
}

void SkillTreeNode::DoChecks() {
    if (!IsParsed() && CanParse()) Parse();
}

bool SkillTreeNode::CanParse() {
    return WeaponsManager::exists() && !TrinketsManager::trinketModels.empty();
}

// A tag that mixes && and || is cleared, which counts as parsed and leaves no second condition. A
// tag with neither is Classic, while "a||b" gives Or with two operands.
void SkillTreeNode::Parse() {
    const bool hasAnd = Strings::Contains(secondaryTeamConditionTag, "&&");
    const bool hasOr = Strings::Contains(secondaryTeamConditionTag, "||");
    if (hasAnd && hasOr) return secondaryTeamConditionTag.clear();
    if (!hasAnd && !hasOr) {
        operatorType = ConditionTagOperator::Classic;
        secondaryTeamConditionTagType = GetConditionTagType(secondaryTeamConditionTag);
        return;
    }
    operatorType = hasAnd ? ConditionTagOperator::And : ConditionTagOperator::Or;
    operands = Strings::Split(secondaryTeamConditionTag, hasAnd ? "&&" : "||");
    // Done before the types are looked up, so that operandTypes[i] belongs to operands[i].
    operands.RemoveIf([](const std::string& operand) { return operand.empty(); });
    operandTypes.clear();
    for (const std::string& operand : operands) operandTypes.push_back(GetConditionTagType(operand));
}

// Hero is the answer for whatever the other lookups do not know. Asked before the weapons are
// loaded, a weapon's name would come out as a hero, and Parse would not run again to correct it.
SkillTreeNode::ConditionTagType SkillTreeNode::GetConditionTagType(const std::string& tag) {
    if (WeaponsManager::instance()->WeaponExists(tag)) return ConditionTagType::Weapon;
    if (TrinketsManager::TrinketExists(tag)) return ConditionTagType::Trinket;
    return MissionManager::GetGameModeFromTag(tag) ? ConditionTagType::GameMode : ConditionTagType::Hero;
}

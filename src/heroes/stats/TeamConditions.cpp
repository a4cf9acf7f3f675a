/*
 * Evaluates the conditions that a talent puts on the team, its owner's gear or the game mode. The
 * first condition counts the current heroes with a tag and either compares that number with a
 * minimum or turns it into a multiplier. The secondary condition tests one operand or joins
 * several with Or or And, and each operand goes through EvaluateConditionTag.
 */
#include "battle/combat/heroes/Hero.h"
#include "battle/combat/weapons/MeleeWeapon.h"
#include "battle/combat/weapons/RangedWeapon.h"
#include "heroes/gear/TrinketInstance.h"
#include "heroes/roster/HeroesManager.h"
#include "heroes/stats/Skill.h"
#include "missions/model/Mission.h"
#include "missions/model/MissionManager.h"

namespace {

// These two values are also added to the head count, so they cannot be renumbered freely: with
// four tagged heroes the multiplier is 4 + 0 = 4 or 4 - 1 = 3.
constexpr int kForEachHero = 0;
constexpr int kForEachOtherHero = -1;

bool CarriesWeaponTagged(const Hero& hero, const std::string& tag) {
    const auto isTagged = [&](const Weapon* weapon) { return weapon && weapon->tags.Contains(tag); };
    return isTagged(hero.meleeWeapon) || isTagged(hero.rangedWeapon) || isTagged(hero.specialWeapon);
}

bool HoldsTrinket(const Hero& hero, const std::string& trinketId) {
    return std::ranges::any_of(hero.trinkets, [&](const auto& held) { return held && held->trinketId == trinketId; });
}

// The operand has to be spelled exactly like the enum's name. Without a current mission no mode
// matches.
bool IsPlayingMode(const std::string& modeName) {
    const Mission* mission = MissionManager::CurrentMission();
    return mission && EnumName(mission->gameMode()) == modeName;
}

}  // namespace

// A minimum is answered by the return value, with the multiplier left at 1. A scaling node returns
// false and gives its answer through the multiplier, so callers have to look at both.
bool Skill::CheckTeamConditionForNode(const SkillTreeNode& node, float& multiplier) {
    multiplier = 1;
    if (node.teamConditionTag.empty()) return false;
    const int heroes = HeroesManager::instance()->GetNumberOfCurrentHerosWithTag(node.teamConditionTag);
    const int number = node.teamConditionNumber;
    if (number != kForEachHero && number != kForEachOtherHero) return heroes >= number;
    multiplier = static_cast<float>(heroes + number);
    return false;
}

// Only the multiplier carries the answer: the scaled head count, or 0 for a node that does not
// scale or has no tag.
bool Skill::CheckEffectTeamConditionForNode(const SkillTreeNode& node, float& multiplier) {
    multiplier = 0;
    const bool scales = node.teamConditionNumber == kForEachHero || node.teamConditionNumber == kForEachOtherHero;
    if (scales && !node.teamConditionTag.empty()) CheckTeamConditionForNode(node, multiplier);
    return false;
}

bool Skill::CheckSecondaryTeamConditionForNode(SkillTreeNode& node) {
    using enum SkillTreeNode::ConditionTagOperator;
    if (node.secondaryTeamConditionTag.empty()) return false;
    // Has to stay ahead of the reads of operatorType, operands and operandTypes below.
    node.DoChecks();
    if (node.operatorType == None) return false;
    const Hero* hero = HeroesManager::instance()->GetHeroFromSkillTreeNode(node);
    if (!hero) return false;
    if (node.operatorType == Classic)
        return EvaluateConditionTag(*hero, node.secondaryTeamConditionTag, node.secondaryTeamConditionTagType);

    // One true operand settles an Or, and one false operand an And.
    const bool decisive = node.operatorType == Or;
    // Operands and their types run in parallel. For an Or over false and true, the first operand
    // decides nothing and the second returns true. If no operand decides, an Or is false and an
    // And is true.
    for (int i = 0; i < node.operands.count(); ++i) {
        if (EvaluateConditionTag(*hero, node.operands[i], node.operandTypes[i]) == decisive) return decisive;
    }
    return !decisive;
}

// Hero looks at the whole current team, Weapon and Trinket only at the given hero, and GameMode at
// neither.
bool Skill::EvaluateConditionTag(const Hero& hero, const std::string& operand, SkillTreeNode::ConditionTagType type) {
    using Type = SkillTreeNode::ConditionTagType;
    switch (type) {
        case Type::Hero: return HeroesManager::instance()->GetNumberOfCurrentHerosWithTag(operand) != 0;
        case Type::Weapon: return CarriesWeaponTagged(hero, operand);
        case Type::Trinket: return HoldsTrinket(hero, operand);
        case Type::GameMode: return IsPlayingMode(operand);
        case Type::None: break;
    }
    return false;
}

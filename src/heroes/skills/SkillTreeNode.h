#pragma once

#include <string>

#include "core/enums/BuffDurationType.h"
#include "core/enums/BuffEventType.h"
#include "core/enums/EnemyType.h"
#include "core/enums/WeaponEnums.h"
#include "core/enums/ZombieDebuff.h"
#include "heroes/skills/LinearValue.h"
#include "heroes/stats/TagList.h"

class HeroData;
class Skill;
class SkillTree;
class Sprite;

// One talent of a hero's tree. It feeds one mechanic, or two, with values that grow with its level: all the time when
// it is permanent, otherwise through the buffs that its event makes.
class SkillTreeNode {
public:
    enum class ConditionTagOperator { None, Classic, And, Or };
    enum class ConditionTagType { None, Hero, Weapon, Trinket, GameMode };

    bool IsUnlocked(const HeroData& heroData) const;
    void Unlock() { _isUnlocked = true; }
    void Lock() { _isUnlocked = false; }

    float GetValueForLevel(int level) const { return LinearValue(valueInitial, valueIncrement, level); }
    float GetSecondaryValueForLevel(int level) const {
        return LinearValue(secondaryValueInitial, secondaryValueIncrement, level);
    }
    float GetChanceForLevel(int level) const { return LinearValue(chanceInitial, chanceIncrement, level); }
    float GetDurationForLevel(int level) const { return LinearValue(timerInitial, timerIncrement, level); }
    float GetCurrentValue() const { return GetValueForLevel(currentLevel); }
    float GetCurrentSecondaryValue() const { return GetSecondaryValueForLevel(currentLevel); }
    float GetCurrentChance() const { return GetChanceForLevel(currentLevel); }
    float GetCurrentDuration() const { return GetDurationForLevel(currentLevel); }

    // What the next level adds, as markup; empty when it adds nothing.
    std::string GetNextValueStep() const { return StepMarkup(valueIncrement, GetCurrentValue()); }
    std::string GetNextSecondaryStep() const { return StepMarkup(secondaryValueIncrement, GetCurrentSecondaryValue()); }
    std::string GetDurationStep() const { return StepMarkup(timerIncrement, GetCurrentDuration()); }
    std::string GetNextChanceStep() const { return StepMarkup(chanceIncrement, GetCurrentChance()); }
    std::string GetDescription(bool showIncrementSteps) const;

    // The second team condition may name weapons and trinkets, so it is parsed late: once those are loaded.
    void DoChecks();
    bool IsParsed() const { return secondaryTeamConditionTag.empty() || operatorType != ConditionTagOperator::None; }
    static bool CanParse();
    void Parse();
    static ConditionTagType GetConditionTagType(const std::string& tag);

    // Every stat query reads these four of every talent, so they lie side by side.
    Skill* skill = nullptr;
    Skill* secondarySkill = nullptr;
    int currentLevel = 0;
    BuffDurationType buffDurationType = BuffDurationType::permanent;

    BuffEventType buffEventType = BuffEventType::none;
    EnemyType enemyType = EnemyType::All;
    ZombieDebuff zombieDebuff = ZombieDebuff::All;
    WeaponEffectType weaponEffectToApply = WeaponEffectType::None;
    float valueInitial = 0;
    float valueIncrement = 0;
    float secondaryValueInitial = 0;
    float secondaryValueIncrement = 0;
    // Percent. A positive chance is rolled for each target, a negative one once for all; 0 always fires.
    float chanceInitial = 0;
    float chanceIncrement = 0;
    float timerInitial = 0;  // Seconds.
    float timerIncrement = 0;
    int capStack = 0;    // The most live buffs on one hero.
    float capValue = 0;  // The most that they are worth together; 0 for no limit.
    TagList heroTags;
    TagList weaponTags;

    std::string teamConditionTag;
    // 0 multiplies the value by the number of heroes with the tag, -1 by one less; any other number of them switches
    // to the secondary value.
    int teamConditionNumber = 0;
    std::string secondaryTeamConditionTag;
    ConditionTagOperator operatorType = ConditionTagOperator::None;
    ConditionTagType secondaryTeamConditionTagType = ConditionTagType::None;
    List<std::string> operands;
    List<ConditionTagType> operandTypes;

    SkillTree* skillTree = nullptr;
    int nodeIndex = 0;  // Its line in the tree's layout, from 1.
    int maxLevel = 9;
    int heroMinLevel = 0;
    List<int> unlocks;  // Node numbers, from 1.
    std::string heroId;
    std::string titleID;
    std::string descriptionID;
    const Sprite* icon = nullptr;

private:
    std::string StepMarkup(float increment, float current) const;

    bool _isUnlocked = false;
};

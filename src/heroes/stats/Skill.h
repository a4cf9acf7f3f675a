#pragma once

#include <memory>
#include <string>

#include "core/enums/BuffDisplayType.h"
#include "core/enums/GameMode.h"
#include "core/numbers/GVNumber.h"
#include "heroes/skills/SkillTreeNode.h"
#include "heroes/stats/AbilityId.h"
#include "heroes/stats/Buff.h"
#include "heroes/stats/StatTarget.h"

class Rule;
struct WeaponEffect;

// The catalogue entry of one mechanic. It holds the mechanic's live buffs and the rules that feed it, and works out
// what talents, buffs, rules and trinkets each add to it. Most callers want the totals of SkillsManager instead.
class Skill {
public:
    explicit Skill(AbilityId skillID) : skillID(skillID) {}
    Skill(const Skill&) = delete;
    Skill& operator=(const Skill&) = delete;

    // Talents and buffs, held to valueCap. With no hero as target, getTotalBuffValueFromSkill counts the buffs of every
    // hero instead of the party-wide ones.
    GVNumber GetSkillAndBuffsValue(const StatTarget& target, StatEnemy enemy = {}, bool secondary = false,
                                   bool getTotalBuffValueFromSkill = false) const;
    // The same without the cap.
    GVNumber GetValueForHeroAndWeapon(const StatTarget& target, StatEnemy enemy = {}, bool secondary = false,
                                      bool getTotalBuffValueFromSkill = false) const;
    GVNumber GetRuleValueForHeroAndWeapon(const StatTarget& target, bool secondary, GameMode gameMode, bool multiplying,
                                          bool UIOnly) const;
    GVNumber GetRuleValueForHeroData(const HeroData& heroData, bool secondary, GameMode gameMode,
                                     bool multiplying) const;
    GVNumber GetRuleValueForTrinket(const TrinketInstance& trinket) const;
    GVNumber GetTrinketsValueForHeroAndWeapon(const StatTarget& target, StatEnemy enemy = {}) const;
    // The on-hit effects that talents, buffs and trinkets grant. Asked of the Skill of AbilityId::WeaponEffect.
    List<WeaponEffect> GetWeaponEffectSkillValue(const StatTarget& target, const Zombie* enemy = nullptr) const;

    // Whether enough heroes carry the talent's tag; a talent that scales with their number gets it as multiplier.
    static bool CheckTeamConditionForNode(const SkillTreeNode& node, float& multiplier);
    static bool CheckEffectTeamConditionForNode(const SkillTreeNode& node, float& multiplier);
    static bool CheckSecondaryTeamConditionForNode(SkillTreeNode& node);
    static bool EvaluateConditionTag(const Hero& hero, const std::string& operand,
                                     SkillTreeNode::ConditionTagType type);

    void AddRule(Rule& rule) { rules_.push_back(&rule); }
    const List<Rule*>& rules() const { return rules_; }

    // The caller posts "InvalidateCache" once it has added all its buffs.
    void AddBuff(std::shared_ptr<Buff> buff);
    const List<std::shared_ptr<Buff>>& buffs() const { return buffs_; }
    // Those that are still live.
    int GetNumberOfBuffInstances(const Hero* hero, const SkillTreeNode& node) const;
    int GetNumberOfBuffInstances(const Hero* hero, const TrinketInstance& trinket) const;
    void ExpireBuffsForDurationEvent(BuffDurationType durationEvent, const Hero* hero);
    void Update(float dt);
    // Removes the buffs that have expired.
    void LateUpdate();
    void ClearBuffs();

    const AbilityId skillID;
    float valueCap = 0;  // 0 or less for none.
    BuffDisplayType buffDisplayType = BuffDisplayType::none;

private:
    GVNumber TalentsValue(const StatTarget& target, StatEnemy enemy, bool secondary) const;
    template <class Predicate>
    int RemoveBuffsIf(Predicate matches);

    List<std::shared_ptr<Buff>> buffs_;
    List<Rule*> rules_;
};

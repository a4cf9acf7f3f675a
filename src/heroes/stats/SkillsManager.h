#pragma once

#include <memory>

#include "core/singletons/LoomSingleton.h"
#include "heroes/stats/Skill.h"

struct SkillListData;

// The stat engine. It keeps one Skill for each mechanic, answers what a mechanic is worth for a hero or weapon, and
// turns battle events into buffs. Values are percent points. It caches nothing: readers do, and recompute on
// "InvalidateCache", which is posted whenever a source changes.
class SkillsManager : public LoomSingleton<SkillsManager> {
public:
    // Null for a mechanic without a row in the skill list.
    Skill* GetSkill(AbilityId id) const { return skillById.HasIndex(id.index()) ? skillById[id.index()] : nullptr; }
    void CreateSkill(AbilityId id, float valueCap, BuffDisplayType buffDisplayType);
    void LoadSkillList();

    // Talents and buffs + rules + trinkets. GameMode::Global stands for the mode of the current mission.
    static GVNumber GetTotalSkillValue(const StatTarget& target, AbilityId id, const Zombie* enemy = nullptr,
                                       GameMode gameMode = GameMode::Global, bool secondary = false,
                                       bool getTotalBuffValueFromSkill = false);
    static GVNumber GetTotalSkillValue(AbilityId id, const Zombie* enemy = nullptr,
                                       GameMode gameMode = GameMode::Global, bool secondary = false,
                                       bool getTotalBuffValueFromSkill = false);
    static GVNumber GetSkillTreeAndBuffsValue(const StatTarget& target, AbilityId id, StatEnemy enemy = {},
                                              GameMode gameMode = GameMode::Global, bool secondary = false,
                                              bool getTotalBuffValueFromSkill = false);
    static GVNumber GetRulesValue(const StatTarget& target, AbilityId id, const Zombie* enemy = nullptr,
                                  bool secondary = false, GameMode gameMode = GameMode::Global, bool multiply = false,
                                  bool UIOnly = false);
    static GVNumber GetTrinketsValue(const StatTarget& target, AbilityId id, StatEnemy enemy = {});
    // Rules, talents with buffs, and trinkets each raise the value by their percentage.
    static GVNumber ApplyTotalPercentIncreaseOnBaseValue(GVNumber base, const StatTarget& target, AbilityId id,
                                                         const Zombie* enemy = nullptr,
                                                         GameMode gameMode = GameMode::Global, bool secondary = false);
    // The same, but the values of the rules are factors.
    static GVNumber ApplyTotalMultiplyingIncreaseOnBaseValue(GVNumber base, const StatTarget& target, AbilityId id,
                                                             const Zombie* enemy = nullptr,
                                                             GameMode gameMode = GameMode::Global,
                                                             bool secondary = false);
    static GVNumber GetDamageMultiplierForTargetType(const Weapon* weapon, EnemyType enemyType);
    static GVNumber GetMultiplierForTrinket(const TrinketInstance& trinket, AbilityId id);

    // currentHero owns the talent or trinket; rules have none.
    static bool CheckIfTagsApplyOnHero(const TagList& heroTags, const Hero* currentHero, const Hero* targetHero);
    static bool CheckIfTagsApplyOnHero(const TagList& heroTags, const HeroData* heroData);
    static bool CheckIfTagsApplyOnWeapon(const TagList& weaponTags, const Weapon* weapon);
    static bool CheckIfSkillAppliesOnHero(const SkillTreeNode& node, const Hero* currentHero, const Hero* targetHero);
    static bool CheckIfRuleAppliesOnHero(const Rule& rule, const Hero* hero);
    static bool CheckIfRuleAppliesOnHero(const Rule& rule, const HeroData* heroData);
    static bool CheckIfRuleAppliesOnTrinket(const Rule& rule, const TrinketInstance& trinket);

    // The source hero's talents and trinkets answer the event. No source means the whole party, and `except` the party
    // without the source. triggerHero is whom the target word "TriggerHero" means.
    void CreateBuffsForEvent(BuffEventType eventType, Hero* sourceHero = nullptr, bool except = false,
                             Hero* triggerHero = nullptr);
    void CreateBuffsForHealthDropEvent(Hero* sourceHero, float oldHealthRatio, float newHealthRatio);
    void CreateBuffsWhileActivatedAbility(ActivatedAbility* ability, Hero* sourceHero);
    void CreateTucsonWaveStartBuffs(Hero* sourceHero = nullptr);
    void CreateDebuffsForZombieEvent(Zombie* zombie, BuffEventType eventType, Hero* sourceHero);
    void CheckExpireBuffsForDuration(BuffDurationType durationEvent, Hero* sourceHero, bool except = false);
    // Ends what lasts until the wave is over. The wave's number does not tell: a lost or looping wave keeps it.
    void ExpireWaveLongBuffs();
    // False when the chance fails or a cap is reached. The caller posts "InvalidateCache".
    bool CreateNewBuff(Hero* hero, SkillTreeNode& node, ActivatedAbility* ability = nullptr);
    bool CreateNewBuff(Hero* hero, const std::shared_ptr<TrinketInstance>& trinket, int abilityIndex);
    bool CapReached(const Hero* hero, const SkillTreeNode& node) const;
    bool CapReached(const Hero* hero, const TrinketInstance& trinket, int abilityIndex) const;
    void ClearBuffs();

private:
    void OnCreate() override;
    void OnUpdate() override;

    List<std::unique_ptr<Skill>> skills;  // In the order of the skill list.
    List<Skill*> skillById;
};

/*
 * Describes skills, the skill trees of heroes, and the rules cards with their tree. The skill tree
 * sheet is grouped by hero, and GetSkillTree is the way from a hero's id to the nodes. Rows refer
 * to skills, heroes and other cards by text, and reading a sheet does not check that such an id
 * exists elsewhere.
 */
#pragma once

#include "core/enums/BuffDisplayType.h"
#include "core/enums/BuffDurationType.h"
#include "core/enums/BuffEventType.h"
#include "core/enums/EnemyType.h"
#include "core/enums/GameMode.h"
#include "core/enums/WeaponEnums.h"
#include "core/enums/ZombieDebuff.h"
#include "core/tables/CSVScriptableObject.h"
#include "engine/render/Sprite.h"

// A mechanic of the stat engine.
struct SkillEntry {
    std::string skill_id;
    BuffDisplayType buff_display{};
    // An empty cell and a written 0 look the same here.
    int value_cap = 0;

    FIELDS(skill_id, buff_display, value_cap)
};
struct SkillListData : RowTable<SkillListData, SkillEntry, "SkillListData"> {};

// A node of a hero's skill tree.
struct SkillTreeEntry {
    // Filled from the column "icon" and null when that cell is empty. The row does not own the
    // sprite.
    const Sprite* skillIcon = nullptr;
    std::string ability_id;
    std::string secondary_ability_id;
    BuffDurationType skill_duration_type{};
    BuffEventType event_trigger{};
    EnemyType enemy_type{};
    ZombieDebuff zombie_debuff{};
    WeaponEffectType weapon_effect_to_apply{};
    std::string team_condition_tag;
    int team_condition_number = 0;
    std::string team_condition_tag_2;
    int hero_min_level = 0;
    int max_level = 0;
    // Value, secondary value, timer and chance each come as a pair of initial and increment. The
    // row stores both numbers and leaves the combining to its user.
    float value_initial = 0;
    float value_increment = 0;
    float secondary_value_initial = 0;
    float secondary_value_increment = 0;
    float timer_initial = 0;
    float timer_increment = 0;
    float chance_initial = 0;
    float chance_increment = 0;
    // Both caps default to 0, so "not given" cannot be told from a cap of 0.
    int cap_stack = 0;
    float cap_value = 0;
    std::string hero_tag;
    std::string weapon_tag;
    BuffDisplayType buff_icon{};

    FIELDS(Keyed("icon", skillIcon), ability_id, secondary_ability_id, skill_duration_type, event_trigger, enemy_type,
           zombie_debuff, weapon_effect_to_apply, team_condition_tag, team_condition_number, team_condition_tag_2,
           hero_min_level, max_level, value_initial, value_increment, secondary_value_initial,
           secondary_value_increment, timer_initial, timer_increment, chance_initial, chance_increment, cap_stack,
           cap_value, hero_tag, weapon_tag, buff_icon)
};
// One group of the sheet: a hero and the nodes of that hero.
struct SkillTreeHeroEntry {
    std::string hero_id;
    // Not a column, and so not in FIELDS. Adding it there would make the reader look for a header
    // of that name.
    List<SkillTreeEntry> list;

    FIELDS(hero_id)
};
struct SkillTreeData : GroupedTable<SkillTreeData, SkillTreeHeroEntry, "SkillTreeData"> {
    // Null for a hero without rows.
    const List<SkillTreeEntry>* GetSkillTree(std::string_view heroId) const {
        // Scans the groups from the front and compares the whole id, so the cost grows with the
        // number of heroes.
        const auto group = std::ranges::find(list, heroId, &SkillTreeHeroEntry::hero_id);
        // The pointer leads into the table's own list. The caller must not free it, and it holds
        // only as long as that list is left unchanged.
        return group == list.end() ? nullptr : &group->list;
    }
};

// A rules card.
struct RulesEntry {
    std::string Rule_ID;
    int Rule_No = 0;
    std::string Description_ID;
    std::string Icon;
    int Grade = 0;
    int Req_Grade_to_Find = 0;
    GameMode Rule_Game_Mode{};
    std::string Ability_Id;
    std::string Secondary_Ability_Id;
    std::string HeroTarget;
    std::string WeaponTarget;
    float Value_Initial = 0;
    bool Is_Mul = false;
    float Value_Inc = 0;
    int Max_Lvl = 0;
    float Second_Value_Initial = 0;
    float Second_Value_Inc = 0;
    bool Import = false;
    std::string Class;
    std::string Short_Description_Id;
    std::string Unlock_Mission_ID;
    std::string Rule_Currency;
    // Lower case, unlike its neighbours, because headers are matched by their exact text.
    bool restrict_ui_calculations = false;

    FIELDS(Rule_ID, Rule_No, Description_ID, Icon, Grade, Req_Grade_to_Find, Rule_Game_Mode, Ability_Id,
           Secondary_Ability_Id, HeroTarget, WeaponTarget, Value_Initial, Is_Mul, Value_Inc, Max_Lvl,
           Second_Value_Initial, Second_Value_Inc, Import, Class, Short_Description_Id, Unlock_Mission_ID,
           Rule_Currency, restrict_ui_calculations)
};
struct RulesData : RowTable<RulesData, RulesEntry, "RulesData"> {};

// Where a rules card stands in its tab, and what it follows.
struct RuleTreeEntry {
    std::string RuleId;
    std::string RuleType;
    int RuleLevel = 0;
    int RuleNo = 0;
    // Up to three cards that this one follows, given by id. The reader does not look them up.
    std::string RuleParent_1;
    std::string RuleParent_2;
    std::string RuleParent_3;
    int UnlockLevel = 0;

    FIELDS(RuleId, RuleType, RuleLevel, RuleNo, RuleParent_1, RuleParent_2, RuleParent_3, UnlockLevel)
};
struct RulesTreeData : RowTable<RulesTreeData, RuleTreeEntry, "RulesTreeData"> {};

#include "liveops/events/TaskRules.h"

#include "engine/base/Strings.h"

namespace Gravewild::Events::TaskRules {

namespace {

enum class ProgressRule {
    Never,
    Increment,
    RestrictedIncrement,
    Highest,
    RestrictedHighest,
    RestrictedAtLeast,
    IdMatch,
    Stage
};

ProgressRule RuleOf(ETasks kind) {
    using enum ETasks;
    switch (kind) {
        case ETask_Upgrade_X_Times_Y_Hero:
        case ETask_Summon_X_Times_With_Currency_Y:
        case ETask_Spend_X_Currency_Of_Y_Type:
        case ETask_Earn_X_Currency_Of_Y_Type:
        case ETask_Grit_Up_X_Times_Y_Hero:
        case ETask_Kill_X_Zombies_By_Heroes_With_Tag_Y:
        case ETask_Kill_X_Special_Zombies_Of_Type_Y:
        case ETask_Evolve_X_Times_Heroes_With_Tag_Y:
        case ETask_Use_Abilities_X_Times_By_Heroes_With_Tag_Y:
        case ETask_Start_X_Mines_Containing_Heroes_With_Tag_Y:
        case ETask_Grit_Up_X_Times_Heroes_With_Tag_Y:
        case ETask_Upgrade_Weapon_X_Times_With_Weapon_Class_Y:
        case ETask_Upgrade_Weapon_X_Times_With_Weapon_Rarity_Y:
        case ETask_Upgrade_Weapon_X_Times_With_Weapon_Type_Y:
        case ETask_Upgrade_Trinket_X_Times_With_Trinket_Rarity_Y:
        case ETask_Upgrade_Trinket_X_Times_With_Trinket_Type_Y:
        case ETask_Evolve_Weapon_X_Times_With_Weapon_Class_Y:
        case ETask_Evolve_Weapon_X_Times_With_Weapon_Rarity_Y:
        case ETask_Evolve_Weapon_X_Times_With_Weapon_Type_Y:
        case ETask_Evolve_Trinket_X_Times_With_Trinket_Rarity_Y:
        case ETask_Evolve_Trinket_X_Times_With_Trinket_Type_Y:
        case ETask_Collect_X_Shards_Of_Hero_Y:
        case ETask_Kill_X_Zombies_With_Weapon_Class_Y:
        case ETask_Kill_X_Zombies_With_Weapon_Type_Y:
        case ETask_Kill_X_Zombies_With_Weapon_Rarity_Y:
        case ETask_Kill_X_Zombies_With_Weapon_Name_Y: return ProgressRule::RestrictedIncrement;
        case ETask_Evolve_Weapon_To_X_Stars_With_Weapon_Name_Y:
        case ETask_Upgrade_Weapon_X_Times_With_Weapon_Name_Y:
        case ETask_Evolve_Trinket_To_X_Stars_With_Trinket_Name_Y:
        case ETask_Upgrade_Trinket_X_Times_With_Trinket_Name_Y:
        case ETask_Own_X_Shards_Of_Hero_Y: return ProgressRule::RestrictedHighest;
        case ETask_Evolve_Weapon_To_X_Stars_With_Weapon_Class_Y:
        case ETask_Evolve_Weapon_To_X_Stars_With_Weapon_Rarity_Y:
        case ETask_Evolve_Weapon_To_X_Stars_With_Weapon_Type_Y:
        case ETask_Evolve_Trinket_To_X_Stars_With_Trinket_Rarity_Y:
        case ETask_Evolve_Trinket_To_X_Stars_With_Trinket_Type_Y: return ProgressRule::RestrictedAtLeast;
        case ETask_Grit_Up_X_Hero:
        case ETask_Complete_X_Mission:
        case ETask_Equip_A_Trinket_Of_X_Rarity:
        case ETask_Own_Weapon_Name_X:
        case ETask_Own_Trinket_Name_X: return ProgressRule::IdMatch;
        case ETask_Level_Any_Rule_To_Level_X:
        case ETask_Reach_X_Floor_ToB:
        case ETask_Finish_Any_Node_On_Floor_X_Or_Above_In_Raids: return ProgressRule::Highest;
        case ETask_Reach_Stage_X_Any_Daily_Mission: return ProgressRule::Stage;
        case ETask_Tap_X_Untill_Full:
        case ETask_Use_X_Ability_Y_Times:
        case ETask_Kill_X_Zombies_With_Y_Item: return ProgressRule::Never;
        default: return ProgressRule::Increment;
    }
}

std::string RemoveWhitespace(std::string_view text) {
    std::string solid(text);
    std::erase_if(solid, [](unsigned char letter) { return std::isspace(letter); });
    return solid;
}

bool CheckTaskRestriction(const TaskModel& task, const TaskValues& values) {
    if (!values || values->strValue2.empty()) return false;
    return Strings::Split(RemoveWhitespace(task.Value2), ",").Contains(RemoveWhitespace(values->strValue2));
}

// Where the rule takes a count that is still below its target; nothing for no change.
std::optional<int64_t> NextCount(ProgressRule rule, int current, int target, std::optional<int64_t> value) {
    using enum ProgressRule;
    switch (rule) {
        case Increment:
        case RestrictedIncrement: return current + std::min<int64_t>(value.value_or(1), int64_t{target} - current);
        case Highest:
        case RestrictedHighest: return value.value_or(1) > current ? std::optional(value.value_or(1)) : std::nullopt;
        case RestrictedAtLeast: return value >= target ? value : std::nullopt;
        case Stage: return value > current ? value : std::nullopt;
        default: return std::nullopt;
    }
}

bool AdvanceCount(EventSave::TaskProgressSave& taskSave, const TaskModel& task, ProgressRule rule,
                  const TaskValues& values) {
    const std::optional<int> target = Strings::TryParse<int>(task.Value1);
    const int current = NumberIn(taskSave.ProgressVal1);
    if (!target || current == *target || (current > *target && rule == ProgressRule::Stage)) return false;
    const auto value = values ? Strings::TryParse<int64_t>(values->strValue1) : std::nullopt;
    // The server may have lowered the target under the stored progress.
    const std::optional<int64_t> next = current > *target ? *target : NextCount(rule, current, *target, value);
    if (next) taskSave.ProgressVal1 = std::to_string(std::min<int64_t>(*next, *target));
    return next.has_value();
}

}  // namespace

bool SaveProgressForTask(EventSave::TaskProgressSave& taskSave, const TaskModel& task, const TaskValues& values) {
    using enum ProgressRule;
    switch (const ProgressRule rule = RuleOf(task.taskType())) {
        case Never: return false;
        case IdMatch:
            if (!values || values->strValue1 != task.Value1) return false;
            taskSave.ProgressVal1 = task.Value1;
            return true;
        case RestrictedIncrement:
        case RestrictedHighest:
        case RestrictedAtLeast: return CheckTaskRestriction(task, values) && AdvanceCount(taskSave, task, rule, values);
        default: return AdvanceCount(taskSave, task, rule, values);
    }
}

int GetTaskMax(const TaskModel& task) {
    return Strings::TryParse<int>(task.Value1).value_or(1);
}

int GetProgressBarDisplayedMaxValue(const TaskModel& task) {
    return RuleOf(task.taskType()) == ProgressRule::RestrictedAtLeast ? 1 : GetTaskMax(task);
}

int NumberIn(std::string_view text) {
    return Strings::TryParse<int>(text).value_or(0);
}

}  // namespace Gravewild::Events::TaskRules

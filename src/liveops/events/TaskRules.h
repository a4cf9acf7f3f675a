#pragma once

#include <optional>
#include <string_view>

#include "liveops/events/EventSave.h"

namespace Gravewild::Events {

// What a happening says of itself. It borrows its texts.
struct OptionalTags {
    // The amount, level, stars, floor or id.
    std::string_view strValue1;
    // What it happened with or to: a tag, an id, a class, a rarity or a type.
    std::string_view strValue2;
};
using TaskValues = std::optional<OptionalTags>;

// How a happening moves a task, by the task's kind.
namespace TaskRules {

// Returns whether the record changed.
bool SaveProgressForTask(EventSave::TaskProgressSave& taskSave, const TaskModel& task, const TaskValues& values);
// 1 for a target that is an id.
int GetTaskMax(const TaskModel& task);
// 1 also for the tasks that are either untouched or done.
int GetProgressBarDisplayedMaxValue(const TaskModel& task);
// A target or a progress as a number; 0 when it is none.
int NumberIn(std::string_view text);

}  // namespace TaskRules

}  // namespace Gravewild::Events

/*
 * Works out a repeating window from text cells. LoadRecurrentData keeps the cells, and
 * RefreshStartDate parses them, finds the current run and derives end and preview from its start.
 * The queries compare those stored dates with the clock and do not move on to the next run; that
 * takes another RefreshStartDate.
 */
#include "online/content/RecurrentDataModel.h"

#include "core/time/TimerUtility.h"
#include "engine/base/Math.h"
#include "engine/base/Strings.h"
#include "telemetry/crash/CrashlyticsManager.h"

namespace EventRefreshHelper {
namespace {

std::optional<RefreshUnit> UnitNamed(std::string_view name) {
    for (const RefreshUnit unit : EnumValues<RefreshUnit>()) {
        if (Strings::EqualsIgnoringCase(EnumName(unit), name)) return unit;
    }
    return std::nullopt;
}

DateTime OneStepAfter(DateTime time, double frequency, RefreshUnit unit) {
    if (unit == RefreshUnit::month) return time.AddMonths(Math::TruncateToInt(frequency));
    return unit == RefreshUnit::day ? time.AddDays(frequency) : time.AddHours(frequency);
}

}  // namespace

bool HasValueRefresh(std::string_view frequency, std::string_view unit) {
    return UnitNamed(unit) && Strings::TryParse<double>(frequency);
}

// With a first start on Monday 00:00, a step of 1 day and now Wednesday 12:00, the run moves from
// Monday to Tuesday to Wednesday and stops, as Thursday is not before now.
Run GetLastStartTime(DateTime firstStart, std::string_view frequency, std::string_view unit) {
    if (!HasValueRefresh(frequency, unit)) return {firstStart};
    const double step = Strings::Parse<double>(frequency);
    const RefreshUnit stepUnit = *UnitNamed(unit);
    Run run{firstStart, OneStepAfter(firstStart, step, stepUnit)};
    // A zero or negative step would keep the loop below from ever ending.
    if (*run.nextStart <= firstStart) return {firstStart};
    const DateTime now = TimerUtility::CurrentTime();
    while (*run.nextStart < now) run = {*run.nextStart, OneStepAfter(*run.nextStart, step, stepUnit)};
    return run;
}

}  // namespace EventRefreshHelper

RecurrentDataModel RecurrentDataModel::LoadRecurrentDataStatic(InitStruct init) {
    RecurrentDataModel model;
    model.LoadRecurrentData(std::move(init));
    return model;
}

void RecurrentDataModel::LoadRecurrentData(InitStruct init) {
    initModel = std::move(init);
    RefreshStartDate();
}

void RecurrentDataModel::RefreshStartDate() {
    if (initModel.StartTime.empty()) return startDate.reset();
    const std::optional<DateTime> first = DateTime::TryParse(initModel.StartTime);
    if (!first) return CrashlyticsManager::LogCustom("Invalid start time for recurrent structure");

    const auto run = EventRefreshHelper::GetLastStartTime(*first, initModel.RefreshFrequency, initModel.RefreshUnit);
    startDate = run.start;
    nextStartDate = run.nextStart;
    // Cleared first, because an Expires cell without a number means that the run has no end.
    endDate.reset();
    // Counted from this run's start, not the first: with a start on Wednesday 00:00, "48" ends it
    // on Friday 00:00.
    if (const auto hours = Strings::TryParse<int>(initModel.Expires)) endDate = run.start.AddHours(*hours);
    if (const auto hours = Strings::TryParse<int>(initModel.Preview)) previewStartDate = run.start.AddHours(-*hours);
}

bool RecurrentDataModel::IsExpired() const {
    return endDate && *endDate <= TimerUtility::CurrentTime();
}

bool RecurrentDataModel::IsActive() const {
    // The start belongs to the window and the end does not: from 10:00 with 2 hours, it is active
    // at 10:00 and no longer at 12:00.
    return startDate && TimerUtility::CurrentTime() >= *startDate && !IsExpired();
}

int64_t RecurrentDataModel::RemainingSecondsUntilExpire() const {
    if (!startDate || !endDate) return INT64_MAX;
    // Fractions are cut off, so 0 can be returned in the last second before IsExpired turns true.
    return Math::TruncateToLong((*endDate - TimerUtility::CurrentTime()).totalSeconds());
}

#include "online/content/ScheduleModel.h"

#include "core/time/TimerUtility.h"

std::optional<ScheduleInstance::Options> ScheduleModel::LoadScheduleData(List<ScheduleInstance> instances) {
    const TimeSpan longestWindow = TimeSpan::FromDays(4000);
    const DateTime now = TimerUtility::CurrentTime();
    instances.Sort([](const ScheduleInstance& a, const ScheduleInstance& b) { return a.start_at < b.start_at; });
    for (const ScheduleInstance& run : instances) {
        if (now < run.start_at) {
            futureStartDate_ = std::min(futureStartDate_, run.start_at);
            continue;
        }
        if (run.end_at - run.start_at > longestWindow) {
            LoadAlwaysActive(run.item_id);
        } else if (now < run.end_at) {
            startDate = run.start_at;
            endDate = run.end_at;
        } else {
            continue;
        }
        activeInstanceId = run.id;
        itemId_ = run.item_id;
        return run.options;
    }
    return std::nullopt;
}

void ScheduleModel::LoadAlwaysActive(std::string itemId) {
    itemId_ = std::move(itemId);
    startDate = DateTime::Min();
    endDate.reset();
    activeInstanceId = 0;
    isLongRunning = true;
}

bool ScheduleModel::IsExpired() const {
    return IsExpiredByTime(TimerUtility::CurrentTime());
}

bool ScheduleModel::IsActive() const {
    return IsActiveByTime(TimerUtility::CurrentTime());
}

int64_t ScheduleModel::RemainingSecondsUntilExpire() const {
    return startDate && endDate ? TimerUtility::ConvertToTimestamp(*endDate - TimerUtility::CurrentTime()) : INT64_MAX;
}

/*
 * Ties one scheduled item to its schedule and its save. LoadScheduleData brings the schedule and
 * OnSaveLoaded the save. Until a schedule is there, the item is inactive and both time spans are
 * at their maximum.
 */
#pragma once

#include <memory>

#include "core/time/TimerUtility.h"
#include "engine/routines/Task.h"
#include "online/content/ScheduleModel.h"

// Something that the server schedules: when it is on, and what the player has done in this run.
template <class TSave>
class ContentModel {
public:
    virtual ~ContentModel() = default;

    // -1 without a schedule, and 0 between runs.
    virtual int64_t activeInstanceId() const { return scheduleModel ? scheduleModel->ActiveInstanceId() : -1; }
    // An empty list changes nothing.
    virtual void LoadScheduleData(const List<ScheduleInstance>& instances) {
        // A new ScheduleModel replaces the old one, so no run of an earlier list is left over.
        if (!instances.empty()) scheduleModel.emplace().LoadScheduleData(instances);
    }
    virtual void OnSaveLoaded(std::shared_ptr<TSave> save) { contentSave = std::move(save); }
    virtual Routine PreloadAndCacheResources() = 0;

    bool IsActive() const { return scheduleModel && scheduleModel->IsActive(); }
    DateTime GetScheduleModelEndDate() const { return scheduleModel ? scheduleModel->EndDate() : DateTime::Min(); }
    TimeSpan TimeLeftToExpire() const {
        return scheduleModel && scheduleModel->HasEndDate() ? scheduleModel->EndDate() - TimerUtility::CurrentTime()
                                                            : TimeSpan::Max();
    }
    // Never negative: a start that passed five minutes ago gives zero for an inactive item.
    // ScheduleContentAbstractManager ignores zero when it picks its next refresh.
    TimeSpan TimeToBecomeActive() const {
        if (!scheduleModel) return TimeSpan::Max();
        return IsActive() ? TimeSpan()
                          : std::max(scheduleModel->futureStartDate() - TimerUtility::CurrentTime(), TimeSpan());
    }

    // Key of the manager's maps, compared with each run's item_id.
    std::string Id;
    std::optional<ScheduleModel> scheduleModel;
    std::shared_ptr<TSave> contentSave;
};

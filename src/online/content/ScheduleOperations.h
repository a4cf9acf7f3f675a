#pragma once

#include <memory>

#include "online/content/ScheduleModel.h"
#include "online/operations/OnlineOperation.h"

// Fetches the runs of all content.
class GetSchedulesOp : public OnlineOperation {
public:
    // Null unless the last fetch succeeded.
    const List<ScheduleInstance>* ScheduledItems() const { return lastResult ? &lastResult->instances : nullptr; }

    Task<bool> GvOnlineApiCall() override;

private:
    std::shared_ptr<GetScheduleResult> lastResult;
};

// Fetches the runs of the daily missions, and hands them to the mission manager.
class RefreshDailyMissionsOp : public OnlineOperation {
public:
    Task<bool> GvOnlineApiCall() override;
};

#pragma once

#include <memory>

#include "online/content/ScheduleModel.h"
#include "online/operations/OnlineOperation.h"

// Fetches the runs of all content.
class GetSchedulesOp : public OnlineOperation {
public:
    // Null unless the last fetch succeeded, and again once an outage has kept the next one away for hours.
    const List<ScheduleInstance>* ScheduledItems() const;

    Task<bool> GvOnlineApiCall() override;

private:
    std::shared_ptr<GetScheduleResult> lastResult;
    double fetchedAt = 0;
};

// Fetches the runs of the daily missions, and hands them to the mission manager.
class RefreshDailyMissionsOp : public OnlineOperation {
public:
    Task<bool> GvOnlineApiCall() override;
};

#include "online/content/ScheduleOperations.h"

#include "missions/model/MissionManager.h"
#include "online/session/GvOnlineClientApi.h"

Task<bool> GetSchedulesOp::GvOnlineApiCall() {
    lastResult = (co_await GvOnlineClientApi::GetFullSchedule()).payload;
    co_return lastResult != nullptr;
}

Task<bool> RefreshDailyMissionsOp::GvOnlineApiCall() {
    const auto result = (co_await GvOnlineClientApi::RequestDailyMissions()).payload;
    if (!result || !MissionManager::exists()) co_return false;
    MissionManager::instance()->UpdateDailyMissionFromServer(result.get());
    co_return true;
}

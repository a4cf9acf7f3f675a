#include "online/content/ScheduleOperations.h"

#include "missions/model/MissionManager.h"
#include "online/session/GvOnlineClientApi.h"

namespace {

// Who went by an older one would miss the runs that began since, and look again only after a day.
constexpr double kLongestUseSeconds = 7200;

}  // namespace

const List<ScheduleInstance>* GetSchedulesOp::ScheduledItems() const {
    return lastResult && Time::unscaledNow() < fetchedAt + kLongestUseSeconds ? &lastResult->instances : nullptr;
}

Task<bool> GetSchedulesOp::GvOnlineApiCall() {
    lastResult = (co_await GvOnlineClientApi::GetFullSchedule()).payload;
    fetchedAt = Time::unscaledNow();
    co_return lastResult != nullptr;
}

Task<bool> RefreshDailyMissionsOp::GvOnlineApiCall() {
    const auto result = (co_await GvOnlineClientApi::RequestDailyMissions()).payload;
    if (!result || !MissionManager::exists()) co_return false;
    MissionManager::instance()->UpdateDailyMissionFromServer(result.get());
    co_return true;
}

#pragma once

#include "core/time/TimerUtility.h"

// The saved moments of the offers are Unix seconds.
namespace ResetMoment {

// The smallest date, of a reset that was never set.
inline constexpr int64_t kNever = -62'135'596'800;

inline int64_t Next() {
    return TimerUtility::ConvertToTimestamp(TimerUtility::NextRefreshDate());
}

// A number beyond the calendar, as a damaged save may hold, counts as never set.
inline DateTime DateOf(int64_t moment) {
    return moment < kNever || moment > DateTime::Max().ToUnixSeconds() ? DateTime::Min()
                                                                       : TimerUtility::ConvertToDateTime(moment);
}

// One that is later than the next was set by a device's fast clock, before the server had told the time.
inline bool HasPassed(DateTime reset) {
    return reset < TimerUtility::CurrentTime() || reset > TimerUtility::NextRefreshDate();
}

inline bool HasPassed(int64_t moment) {
    return HasPassed(DateOf(moment));
}

}  // namespace ResetMoment

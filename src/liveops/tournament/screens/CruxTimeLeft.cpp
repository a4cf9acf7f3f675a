/*
 * Rewrites a label each second with the time left, and blanks it when there is no end time or it
 * has passed.
 */
#include "liveops/tournament/screens/CruxTimeLeft.h"

#include "core/time/TimerUtility.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(CruxTimeLeft)

void CruxTimeLeft::TrackExpireTime(std::optional<DateTime> end) {
    expireTime = end;
    // A repeated call, such as the one from OnEnable, would otherwise leave two routines writing
    // the label.
    refreshExpireTimeRoutine.Stop();
    refreshExpireTimeRoutine = StartRoutine(RefreshExpireTime());
}

Routine CruxTimeLeft::RefreshExpireTime() {
    while (expireTime) {
        const int64_t seconds = Math::TruncateToLong((*expireTime - TimerUtility::CurrentTime()).totalSeconds());
        if (seconds < 0) break;
        timer->SetText(TimerUtility::FormatSeconds(seconds, true));
        co_await Seconds(1);
    }
    timer->SetText("");
}

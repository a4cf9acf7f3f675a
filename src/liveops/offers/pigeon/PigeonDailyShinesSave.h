#pragma once

#include "engine/base/Fields.h"
#include "liveops/offers/ResetMoment.h"

// The shinies that pigeons have dropped today.
struct PigeonDailyShinesSave {
    void ResetIfDue() {
        if (ResetMoment::HasPassed(_refreshDate)) *this = {._refreshDate = ResetMoment::Next()};
    }

    FIELDS(collected, popupWasSeenNumber, _refreshDate)

    int collected = 0;
    // How often the banner about the cap has been shown.
    int popupWasSeenNumber = 0;
    int64_t _refreshDate = ResetMoment::kNever;
};

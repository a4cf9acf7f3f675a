#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/time/DateTime.h"

// Finds the run of a repeating event that the present lies in.
namespace EventRefreshHelper {

ENUM(RefreshUnit, hour, day, month);

struct Run {
    DateTime start;
    std::optional<DateTime> nextStart;
};

bool HasValueRefresh(std::string_view frequency, std::string_view unit);
// The last start before now, or the first one while that lies ahead. A frequency that does not advance gives the first
// start and no next one.
Run GetLastStartTime(DateTime firstStart, std::string_view frequency, std::string_view unit);

}  // namespace EventRefreshHelper

// The window in which a row of a design table is available, worked out on the client from the row's own cells.
class RecurrentDataModel {
public:
    // Preview and Expires are whole hours before and after the start.
    struct InitStruct {
        std::string StartTime;
        std::string Preview;
        std::string Expires;
        std::string RefreshFrequency;
        std::string RefreshUnit;
    };

    static RecurrentDataModel LoadRecurrentDataStatic(InitStruct init);
    void LoadRecurrentData(InitStruct init);
    void RefreshStartDate();

    bool HasStartDate() const { return startDate.has_value(); }
    DateTime StartDate() const { return startDate.value_or(DateTime::Max()); }
    bool HasEndDate() const { return endDate.has_value(); }
    DateTime EndDate() const { return startDate && endDate ? *endDate : DateTime::Min(); }
    bool HasPreviewDate() const { return previewStartDate.has_value(); }
    DateTime PreviewDate() const { return previewStartDate.value_or(DateTime::Min()); }
    bool IsExpired() const;
    bool IsActive() const;
    // The largest number without an end, and negative after it.
    int64_t RemainingSecondsUntilExpire() const;

private:
    InitStruct initModel;
    std::optional<DateTime> startDate;
    std::optional<DateTime> endDate;
    std::optional<DateTime> nextStartDate;
    std::optional<DateTime> previewStartDate;
};

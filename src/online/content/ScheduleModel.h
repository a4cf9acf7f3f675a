#pragma once

#include <optional>
#include <string>

#include "engine/time/DateTime.h"
#include "online/transport/GvOnlineError.h"

ENUM(ScheduleType, None, Mission, Event, Summon, TowerOfBabylon, SeasonalEvent, SeasonalMarket, Bundle, TowerOfDoom,
     Wheel, Interstitial, Market, Pigeon, Deal, RaidGrid, GuildDonation, GuildContest);
ENUM(ScheduleState, None, Finished, Pending, Active);

struct ToBOptions {
    FIELDS(title, art_pack)

    std::string title, art_pack;
};

struct ScheduleOptions {
    FIELDS(featured, tower)

    bool featured = false;
    std::optional<ToBOptions> tower;
};

// One run of a content item.
struct ScheduleInstance : GvOnlineResultCommon {
    using Options = ScheduleOptions;

    FIELDS(id, item_id, type, state, start_at, end_at, options)

    int64_t id = 0;
    std::string item_id;
    ScheduleType type = ScheduleType::None;
    ScheduleState state = ScheduleState::None;
    DateTime start_at, end_at;
    std::optional<Options> options;
};

struct GetScheduleResult : GvOnlineResultCommon {
    FIELDS(instances)

    List<ScheduleInstance> instances;
};

struct GetScheduleInstanceRequest : GvOnlineRequestCommon {
    FIELDS(instanceId)

    int64_t instanceId = 0;
};

// When something that the server schedules is on. At its end it is over.
class ScheduleModel {
public:
    // Takes the earliest run that is on now, and returns its options. Without one it only notes the next start.
    std::optional<ScheduleInstance::Options> LoadScheduleData(List<ScheduleInstance> instances);
    void LoadAlwaysActive(std::string itemId);

    const std::string& ItemId() const { return itemId_; }
    bool HasInstanceId() const { return activeInstanceId.has_value(); }
    int64_t ActiveInstanceId() const { return activeInstanceId.value_or(0); }
    bool IsLongRunning() const { return isLongRunning; }

    bool HasStartDate() const { return startDate.has_value(); }
    DateTime StartDate() const { return startDate.value_or(DateTime::Max()); }
    bool HasEndDate() const { return endDate.has_value(); }
    DateTime EndDate() const { return startDate && endDate ? *endDate : DateTime::Min(); }
    DateTime futureStartDate() const { return futureStartDate_; }

    bool IsExpiredByTime(DateTime time) const { return endDate && *endDate <= time; }
    bool IsActiveByTime(DateTime time) const { return startDate && time >= *startDate && !IsExpiredByTime(time); }
    bool IsExpired() const;
    bool IsActive() const;
    // The largest number without an end, and negative after it.
    int64_t RemainingSecondsUntilExpire() const;

private:
    std::optional<DateTime> startDate, endDate;
    DateTime futureStartDate_ = DateTime::Max();
    std::string itemId_;
    std::optional<int64_t> activeInstanceId;
    bool isLongRunning = false;
};

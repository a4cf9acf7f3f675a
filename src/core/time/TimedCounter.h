#pragma once

#include <optional>
#include <string>

#include "engine/scene/Delegate.h"
#include "engine/time/DateTime.h"

// Charges that are refilled at the daily reset, such as a summon's free pulls.
class TimedCounter {
public:
    struct SaveObject {
        FIELDS(nextResetTs, count)

        int64_t nextResetTs = 0;
        int count = 0;
    };

    // An empty text gives a full counter. Throws for a damaged one.
    static TimedCounter LoadTimedCounter(std::string_view saveObjectJson, int cooldownDays,
                                         Delegate<int()> maxCountDelegate);

    // As last refreshed.
    int count() const { return count_; }
    DateTime NextResetDt() const { return nextResetDt.value_or(DateTime::Min()); }

    void RefreshState();
    bool CanConsume();
    bool ConsumeCharge();

    void RefreshSave();
    std::string SerialisizeSave() const;

private:
    Delegate<int()> freeMaxCountDelegate;
    int count_ = 0;
    int cooldownDays = 0;
    std::optional<DateTime> nextResetDt;
    SaveObject saveObject;
};

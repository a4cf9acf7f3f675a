/*
 * Keeps a number of charges and the moment of their next refill. There is no timer: RefreshState
 * compares the clock with that moment whenever it is called. The save object is a separate copy
 * that changes in RefreshSave.
 */
#include "core/time/TimedCounter.h"

#include "core/time/TimerUtility.h"
#include "engine/codec/Records.h"

TimedCounter TimedCounter::LoadTimedCounter(std::string_view saveObjectJson, int cooldownDays,
                                            Delegate<int()> maxCountDelegate) {
    TimedCounter counter;
    if (!saveObjectJson.empty()) FromJson(saveObjectJson, counter.saveObject);
    // An empty save has timestamp 0, which lies in 1970, so the refresh below fills the counter.
    counter.nextResetDt = TimerUtility::ConvertToDateTime(counter.saveObject.nextResetTs);
    counter.count_ = counter.saveObject.count;
    counter.cooldownDays = cooldownDays;
    counter.freeMaxCountDelegate = std::move(maxCountDelegate);
    // Needs the cooldown and the delegate, so both are set before it.
    counter.RefreshState();
    counter.RefreshSave();
    return counter;
}

void TimedCounter::RefreshState() {
    const DateTime now = TimerUtility::CurrentTime();
    // A refill that is further ahead than any that is set now comes from a clock that was ahead.
    if (!nextResetDt || (now <= *nextResetDt && *nextResetDt <= now.AddDays(cooldownDays))) return;
    const DateTime todaysReset = DateTimeExtensions::StartOfRefresh(now);
    // With a cooldown of 1 day and a reset at 10:00, 09:00 gives today 10:00 and 12:00 gives
    // tomorrow 10:00.
    nextResetDt = now >= todaysReset ? todaysReset.AddDays(cooldownDays) : todaysReset;
    // Replaces what is left instead of adding to it, so several missed resets still give one
    // refill.
    count_ = freeMaxCountDelegate();
}

bool TimedCounter::CanConsume() {
    RefreshState();
    return count_ > 0;
}

bool TimedCounter::ConsumeCharge() {
    if (!CanConsume()) return false;
    --count_;
    RefreshSave();
    return true;
}

void TimedCounter::RefreshSave() {
    saveObject = {TimerUtility::ConvertToTimestamp(NextResetDt()), count_};
}

std::string TimedCounter::SerialisizeSave() const {
    return ToJson(saveObject);
}

#pragma once

#include <functional>
#include <source_location>

#include "engine/codec/Records.h"
#include "publisher_sdk/IAnalytics.h"

// One analytics event: made, filled, sent and dropped.
class AnalyticsEntity {
public:
    virtual ~AnalyticsEntity() = default;

    virtual std::string EventId() const = 0;
    // The fields in their order, without the texts and lists that were not filled.
    Value ToDictionary() const;
    // Never throws.
    void Send(const Quillstone::IAnalytics::Change& i_economyChanged = {}) const;

private:
    virtual Value AllFields() const = 0;
};

// The base of an event whose keys are its FIELDS.
template <class Record>
class AnalyticsRecord : public AnalyticsEntity {
    Value AllFields() const final { return ToValue(static_cast<const Record&>(*this)); }
};

// Reporting must never spoil the action that it reports: what `work` throws is printed, and the caller goes on.
// It wraps whatever may fail while an event is filled.
void Harmlessly(const std::function<void()>& work, std::source_location operation = std::source_location::current());

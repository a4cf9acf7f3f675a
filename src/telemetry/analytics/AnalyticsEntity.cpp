/*
 * Turns an event into the map that the publisher's SDK takes, and sends it with failures printed.
 */
#include "telemetry/analytics/AnalyticsEntity.h"

#include "publisher_sdk/QuillstoneSDK.h"

Value AnalyticsEntity::ToDictionary() const {
    const Value fields = AllFields();
    Value filled = Value::Map();
    for (const auto& [key, value] : fields.entries()) {
        if (!value.IsNull()) filled.Set(key, value);
    }
    return filled;
}

void AnalyticsEntity::Send(const Quillstone::IAnalytics::Change& i_economyChanged) const {
    // The id and the map are built inside the guarded block, so an exception from either is caught
    // as well.
    Harmlessly([&] { QuillstoneSDK::Analytics().TrackCustom(EventId(), ToDictionary(), i_economyChanged, false); });
}

void Harmlessly(const std::function<void()>& work, std::source_location operation) {
    try {
        work();
    } catch (const std::exception& failure) {
        fmt::print("AnalyticsManager: {}: {}\n", operation.function_name(), failure.what());
    }
}

/*
 * Writes tracked events to the local record and announces them through OnEventTracked. The methods
 * for milestones, sign-ins and adverts only build a map of properties and hand it to TrackCustom,
 * which adds the economy items and changed states, removes personal data and then writes.
 */
#include "publisher_sdk/IAnalytics.h"

#include "engine/codec/Records.h"
#include "engine/text/Utf8.h"
#include "publisher_sdk/LocalRecord.h"
#include "publisher_sdk/QSStateStore.h"

namespace Quillstone {
namespace {

// The record is a plain file, and no place for who the player is.
void RemovePersonalData(Value& details) {
    // Needs no null check, since TrackCustom creates details with this entry. The states are added
    // only when some have changed, so they are checked below.
    details.Find("properties")->Remove("auth_id");
    Value* states = details.Find("states");
    if (Value* user = states ? states->Find("user") : nullptr) {
        for (const char* property : {"user_email", "user_name_first", "user_name_last"}) user->Remove(property);
    }
}

}  // namespace

void IAnalytics::TrackCustom(std::string_view eventName, Value eventProperties, const Change& economyChange,
                             bool skipAtt) {
    // The properties are moved into the event, so the lines below must read event.properties and
    // not the parameter.
    const TrackedEvent event{std::string(eventName), std::move(eventProperties), economyChange, states.TakeChanged()};
    Value details = Value::Map({{"properties", event.properties}});
    if (economyChange) details.Set("economy", ToValue(economyChange->items));
    if (!event.changedStates.empty()) details.Set("states", event.changedStates);
    // Has to come after the states are set and before the write, or personal data would reach the
    // file.
    RemovePersonalData(details);
    LocalRecord::Write("analytics", eventName, details);
    // The attribution record gets the name alone. With skipAtt set, the analytics record and the
    // listeners still get the event.
    if (!skipAtt) LocalRecord::Write("attribution", eventName);
    OnEventTracked(event);
}

void IAnalytics::TrackMilestone(std::string_view type, std::string_view name, std::string_view version, int level,
                                std::string_view grade, const Change& economyChange) {
    TrackCustom("milestone_progression",
                Value::Map({{"milestone_type", type},
                            {"milestone_name", name},
                            {"milestone_version", version},
                            {"milestone_level", level},
                            {"milestone_grade", grade}}),
                economyChange);
}

void IAnalytics::TrackAuthConnect(AuthProvider provider, std::string_view providerId, const Change& economyChange) {
    // The auth_id given here is taken out again by RemovePersonalData before the record is
    // written.
    TrackCustom("auth_connect",
                Value::Map({{"auth_provider", Utf8::ToLower(EnumName(provider))}, {"auth_id", providerId}}),
                economyChange);
}

void IAnalytics::TrackAd(AdEvent adEvent, AdType adType, std::string_view placement, std::string_view adNetwork,
                         const Change& economyChange, const std::optional<AdsError>& adError) {
    // These two entries are always present. Placement, network and error are left out when there
    // is none, rather than written as empty.
    Value properties = Value::Map({{"ad_event", EnumName(adEvent)}, {"ad_type", EnumName(adType)}});
    if (!placement.empty()) properties.Set("ad_placement", placement);
    if (!adNetwork.empty()) properties.Set("ad_network", adNetwork);
    if (adError) {
        properties.Set("ad_error_code", adError->ErrorCode);
        properties.Set("ad_error", adError->Description);
    }
    TrackCustom("ad", std::move(properties), economyChange);
}

}  // namespace Quillstone

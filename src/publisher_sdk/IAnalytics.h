#pragma once

#include <optional>
#include <string>

#include "engine/codec/Value.h"
#include "engine/scene/Delegate.h"
#include "publisher_sdk/AdNetwork.h"

namespace Quillstone {

class QSStateStore;

ENUM(AuthProvider, Facebook, GooglePlay, GameCenter, Twitter, Instagram, Other, Apple);

// What the player gained and spent with an event.
struct EconomyChange {
    struct Item {
        FIELDS(type, name, amount)

        std::string type, name, amount;
    };

    List<Item> items;
};

struct TrackedEvent {
    std::string name;
    Value properties;
    std::optional<EconomyChange> economyChange;
    Value changedStates;
};

// Sends the game's events to the analytics service.
class IAnalytics {
public:
    using Change = std::optional<EconomyChange>;

    explicit IAnalytics(QSStateStore& states) : states(states) {}

    // Unless `skipAtt` is set, the attribution service hears of it too.
    void TrackCustom(std::string_view eventName, Value eventProperties = Value::Map(), const Change& economyChange = {},
                     bool skipAtt = true);
    void TrackMilestone(std::string_view type, std::string_view name, std::string_view version = "", int level = 0,
                        std::string_view grade = "", const Change& economyChange = {});
    void TrackAuthConnect(AuthProvider provider, std::string_view providerId, const Change& economyChange = {});
    // Empty texts are left out.
    void TrackAd(AdEvent adEvent, AdType adType, std::string_view placement, std::string_view adNetwork,
                 const Change& economyChange = {}, const std::optional<AdsError>& adError = {});

    Event<const TrackedEvent&> OnEventTracked;

private:
    QSStateStore& states;
};

}  // namespace Quillstone

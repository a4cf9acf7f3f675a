#pragma once

#include <optional>

#include "telemetry/licensor/KitComponent.h"

namespace Veltra {

class EventStore;
class SweepsEntrySender;

ENUM(STAGE, CRYPTO_VERIFY, DEV, PROD);

// The names of these two enumerations' members are what goes over the wire.
ENUM(EventName, sessionStart, attribution, facebookConnected, userInfo, purchase, ftue, sweepstakes);
ENUM(EventFields, eventUUID, timestamp, userID, eventName, appName, appVersion, deviceModel, deviceOS, deviceOSVersion,
     country, timezoneOffset, android_adid, android_deviceid, ios_idfa, ios_idfv, firstName, lastName, email, quantity,
     isMinor, installAttribution, productID, productPrice, productCurrency, ftueStep, sweepsEventID, optInMarketing);

// The few events that the game's licensor collects. Each is a flat record that is enciphered, put into an envelope and
// queued. Before Init every event is refused.
class DataCollection : public KitComponent<DataCollection> {
public:
    using Text = std::optional<std::string>;
    using Payload = OrderedMap<EventFields, Text>;

    static bool IsInitialized() { return static_cast<bool>(instance); }
    static Text GetCountry() { return instance ? instance->country : std::nullopt; }

    // Sends the session start.
    static void Init(std::string playerId, std::string appName, std::string appVersion, STAGE stage);

    static void TrackAppInstall(const std::string& attribution);
    // Refused for a minor.
    static void TrackFacebookConnected(const Text& email, const Text& firstName, const Text& lastName);
    static void TrackInAppPurchase(const std::string& productID, float productPriceLocal,
                                   const std::string& currencyCode);
    // Once for each step.
    static void TrackFtueProgress(int stepNumber);
    static void TrackUserAge(int age);
    static void TrackUserAge(bool isMinor);
    static void TrackMarketingOptIn(bool optInStatus, const Text& email, const Text& firstName, const Text& lastName);
    static void TrackSweepstakesEntry(const std::string& email, const std::string& sweepstakesId, int quantity,
                                      const Text& firstName, const Text& lastName);
    // Its entries come first, and none may be a standard one.
    static void TrackCustomPayload(Payload eventData);

private:
    void OnCreate() override;

    void DetectOperatingSystem();
    void LogParameters() const;
    void Warn(std::string_view message) const;
    bool AddStandardFields(Payload& payload, EventName name) const;
    // The standard fields and then these. False when the event is refused.
    bool Track(EventName name, const Payload& fields = {});
    bool Finalize(EventName name, const Payload& payload);

    Ref<SweepsEntrySender> sweepsEntrySender;
    Ref<EventStore> eventStore;
    STAGE stage = STAGE::PROD;
    std::string appName, appVersion, playerId;
    Text country;
    std::string deviceOS, deviceOSVersion;
    Text android_adid, android_deviceid;
    // In whole hours.
    int timezoneOffset = 0;
};

}  // namespace Veltra

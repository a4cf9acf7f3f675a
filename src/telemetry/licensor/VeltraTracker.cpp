/*
 * Filters the publisher's analytics events and forwards the chosen ones to the licensor's data
 * collection. The constructor subscribes, and Initialize builds the kit's object and waits for
 * consent. Both sides meet in kitStarted: handlers and the install report queue on it, and
 * Initialize completes it right after DataCollection::Init, so nothing is forwarded to a
 * collection that has not been set up.
 */
#include "telemetry/licensor/VeltraTracker.h"

#include "engine/base/Strings.h"
#include "engine/platform/Platform.h"
#include "engine/scene/Engine.h"
#include "engine/text/Utf8.h"
#include "publisher_sdk/AdjustTracker.h"
#include "publisher_sdk/ConsentHelper.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "telemetry/licensor/ConsentManager.h"
#include "telemetry/licensor/DataCollection.h"
#include "telemetry/licensor/EventStore.h"
#include "telemetry/licensor/IapVerification.h"

namespace {

using Veltra::DataCollection;

Quillstone::Once<> kitStarted;

// After an engine reset, events wait again until the next Initialize completes the fresh object.
void ForgetKit() {
    kitStarted = {};
}

DataCollection::Text UserProperty(std::string_view name) {
    const Value& value = QuillstoneSDK::States().GetState("user")[name];
    return value.IsNull() ? DataCollection::Text() : value.ToString();
}

void TrackFacebookConnected(const Value& properties) {
    if (properties["auth_provider"] != Value("facebook")) return;
    DataCollection::TrackFacebookConnected(UserProperty("user_email"), UserProperty("user_name_first"),
                                           UserProperty("user_name_last"));
}

void TrackFtueProgress(const Value& properties) {
    // Lower-casing first makes the match ignore case: "FTUE_Step" passes, "chapter" does not.
    if (Strings::Contains(Utf8::ToLower(properties["milestone_type"].ToString()), "ftue"))
        DataCollection::TrackFtueProgress(properties.Get("milestone_level", 0));
}

void TrackIAP(const Value& properties) {
    DataCollection::TrackInAppPurchase(properties["iap_sku"].ToString(), properties.Get("iap_price_raw", 0.f),
                                       properties["iap_currency_code"].ToString());
}

void TrackAppInstall(const Quillstone::Attribution& attribution) {
    // One empty part is enough to make the install organic. Network "NetA" with campaign "Spring"
    // is reported as "NetA.Spring".
    const bool organic = attribution.network.empty() || attribution.campaign.empty();
    DataCollection::TrackAppInstall(organic ? "Organic" : attribution.network + "." + attribution.campaign);
}

const OrderedMap<std::string, void (*)(const Value&)> _customEventHandlers = {
    {"auth_connect", TrackFacebookConnected}, {"milestone_progression", TrackFtueProgress}, {"iap_purchase", TrackIAP}};

}  // namespace

ON_ENGINE_RESET(ForgetKit)

Quillstone::Once<>& VeltraTracker::Initialized() {
    return kitStarted;
}

VeltraTracker::VeltraTracker() {
    auto& tracked = QuillstoneSDK::Analytics().OnEventTracked;
    // A later tracker stops here, which also keeps it from queueing a second install report.
    if (tracked.Contains(&OnEventTracked)) return;
    tracked.Add(&OnEventTracked);
    // Two waits are nested: the attribution must be known and the kit started, and the report goes
    // out after the later of them.
    Quillstone::AdjustTracker::Result().OnCompleted(
        [] { Initialized().OnCompleted([] { TrackAppInstall(*Quillstone::AdjustTracker::Result().result()); }); });
}

void VeltraTracker::OnEventTracked(const Quillstone::TrackedEvent& event) {
    // An event without a handler is dropped here and not queued. The properties are copied because
    // the handler may run long after the event is gone.
    if (const auto handler = _customEventHandlers.ValueOr(event.name))
        Initialized().OnCompleted([handler, properties = event.properties] { handler(properties); });
}

void VeltraTracker::Initialize(const std::string& userId) {
    const bool testing = QuillstoneSDK::IsTestDevice() || QuillstoneSDK::SandboxMode();
    const Ref<GameObject> kit = GameObject::Create("VeltraDataCollection");
    kit->AddComponent<Veltra::EventStore>()->loggingEnabled = testing;
    kit->AddComponent<DataCollection>()->loggingEnabled = testing;
    const Ref<Veltra::IapVerification> receipts = kit->AddComponent<Veltra::IapVerification>();
    receipts->loggingEnabled = testing;
    // Verify sends this as the package name unless a test is forced, so it has to be set before a
    // purchase is checked.
    receipts->bundleIdentifier = Platform::kAppIdentifier;
    kit->AddComponent<ConsentManager>();

    // Consent may come long after this call returns, hence the captures by value.
    Quillstone::ConsentHelper::Data.OnGiven([userId, testing] {
        DataCollection::Init(userId, QuillstoneSDK::AppConfig().qsGameName, Platform::kAppVersion,
                             testing ? Veltra::STAGE::DEV : Veltra::STAGE::PROD);
        Initialized().Complete();
    });
}

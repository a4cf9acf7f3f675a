#include "telemetry/licensor/DataCollection.h"

#include "engine/base/Strings.h"
#include "engine/codec/Crypto.h"
#include "engine/codec/Encoding.h"
#include "engine/codec/Json.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "engine/text/Utf8.h"
#include "engine/time/Clock.h"
#include "telemetry/licensor/ConsentManager.h"
#include "telemetry/licensor/CoppaGdprCompliance.h"
#include "telemetry/licensor/EventStore.h"
#include "telemetry/licensor/LicensorSettings.h"
#include "telemetry/licensor/NativeUtils.h"

namespace Veltra {
namespace {

constexpr char kKitVersion[] = "4.7";
constexpr char kAttributionKey[] = "VELTRADATA_ATTRIBUTION";
constexpr char kMinorKey[] = "VELTRADATA_ISMINOR";
constexpr char kConnectedKey[] = "VELTRADATA_FBCONNECTED";
constexpr char kStepKeyPrefix[] = "VELTRADATA_FTUE";
constexpr size_t kCipherBlockBytes = 16;
constexpr size_t kCurrencyCodeLength = 3;

constexpr std::string_view knownOS[] = {"ANDROID", "IOS", "IPHONE", "MAC", "OSX", "WINDOWS", "PC", "FIREOS", "LINUX"};

std::string_view PathOf(STAGE stage) {
    switch (stage) {
        case STAGE::CRYPTO_VERIFY: return "/prod/cryptoverify";
        case STAGE::DEV: return "/prod/userdb-test";
        case STAGE::PROD: break;
    }
    return "/prod/userdb";
}

std::optional<std::string> TextAfter(std::string_view text, std::string_view mark) {
    const size_t at = text.find(mark);
    return at == text.npos ? std::nullopt : std::optional(std::string(text.substr(at + mark.size())));
}

std::string TruthText(bool truth) {
    return truth ? "True" : "False";
}

void AddIfGiven(DataCollection::Payload& payload, EventFields field, const DataCollection::Text& text) {
    if (text && !text->empty()) payload.Add(field, text);
}

void AddPerson(DataCollection::Payload& payload, const DataCollection::Text& email,
               const DataCollection::Text& firstName, const DataCollection::Text& lastName) {
    AddIfGiven(payload, EventFields::email, email);
    AddIfGiven(payload, EventFields::firstName, firstName);
    AddIfGiven(payload, EventFields::lastName, lastName);
}

std::string JsonOf(const DataCollection::Payload& payload) {
    Value record = Value::Map();
    for (const auto& [field, text] : payload) record.Set(EnumName(field), text ? Value(*text) : Value());
    return Json::WriteAscii(record);
}

}  // namespace

void DataCollection::OnCreate() {
    if (!BecomeInstance()) return;
    timezoneOffset = Math::TruncateToInt(Clock::UtcOffsetAt(Clock::UtcNow()).totalHours());
    DetectOperatingSystem();
    NativeUtils::GetLocaleCountry({this, [this](Text answer) { country = answer; }});
    NativeUtils::GetAdvertisingID({this, [this](Text answer) { android_adid = answer; }});
    NativeUtils::GetDeviceID({this, [this](Text answer) { android_deviceid = answer; }});
    eventStore = gameObject().GetComponent<EventStore>();
    if (!eventStore) Log(kDataTag, "Missing EventStore component on gameobject.");
}

void DataCollection::DetectOperatingSystem() {
    deviceOS = Device::current().operatingSystem;
    const std::string description = Utf8::ToUpper(deviceOS);
    const auto known = std::ranges::find_if(knownOS, [&](auto name) { return Strings::Contains(description, name); });
    if (known == std::end(knownOS)) return;

    deviceOS = *known == "IPHONE" ? "IOS" : *known;
    if (deviceOS == "IOS") {
        deviceOSVersion = TextAfter(description, "S ").value_or("");
    } else if (deviceOS == "ANDROID") {
        // As in "ANDROID OS 10 / API-29".
        const size_t slash = description.find('/');
        const std::string name = description.substr(0, slash == description.npos ? slash : slash - 1);
        deviceOSVersion = TextAfter(name, "S ").value_or(TextAfter(name, "D ").value_or(""));
    }
}

void DataCollection::Init(std::string playerId, std::string appName, std::string appVersion, STAGE stage) {
    if (playerId.empty() || appName.empty() || appVersion.empty())
        Log(kDataTag, "Required parameter(s) for Init() are null or empty. Please assign values.");
    DataCollection& kit = *instance;
    kit.playerId = std::move(playerId);
    kit.appName = std::move(appName);
    kit.appVersion = std::move(appVersion);
    kit.stage = stage;
    kit.sweepsEntrySender = kit.gameObject().GetComponent<SweepsEntrySender>();
    if (kit.loggingEnabled) kit.LogParameters();
    kit.eventStore->Init("VELRX_PII_EVENT_STORE", LicensorSettings::CollectorUrl(PathOf(stage)));
    kit.Track(EventName::sessionStart);
}

void DataCollection::LogParameters() const {
    Log(kDataTag, fmt::format("Initializing with the following parameters:\nplayerID: {}\nappName: {}\nappVersion: {}\n"
                              "stage: {}\nandroid_adid: {}\nandroid_deviceid: {}\ncountry: {}",
                              playerId, appName, appVersion, EnumName(stage), android_adid.value_or(""),
                              android_deviceid.value_or(""), country.value_or("")));
}

void DataCollection::Warn(std::string_view message) const {
    if (loggingEnabled) Log(kDataTag, message);
}

void DataCollection::TrackAppInstall(const std::string& attribution) {
    if (Preferences::HasKey(kAttributionKey) && Preferences::GetString(kAttributionKey) == attribution)
        return instance->Warn("Attempted to collect install information when already previously collected.");
    if (instance->Track(EventName::attribution, {{EventFields::installAttribution, attribution}}))
        Preferences::SetString(kAttributionKey, attribution);
}

void DataCollection::TrackFacebookConnected(const Text& email, const Text& firstName, const Text& lastName) {
    if (Preferences::GetInt(kMinorKey) == 1) return instance->Warn("Preventing PII data collection from minor.");
    if (Preferences::HasKey(kConnectedKey)) {
        instance->Warn(
            "FB Connected information has already been tracked. Please do not call this function again unless "
            "additional parameters are being supplied.");
    }
    Payload fields;
    AddPerson(fields, email, firstName, lastName);
    if (!instance->Track(EventName::facebookConnected, fields)) return;
    Preferences::SetInt(kConnectedKey, 1);
    ConsentManager::CreateDataSubject(email, firstName, lastName);
}

void DataCollection::TrackInAppPurchase(const std::string& productID, float productPriceLocal,
                                        const std::string& currencyCode) {
    if (currencyCode.size() != kCurrencyCodeLength)
        Log(kDataTag, fmt::format("Supplied currencyCode '{}' must be a 3-letter code.", currencyCode));
    instance->Track(EventName::purchase, {{EventFields::productID, productID},
                                          {EventFields::productPrice, fmt::to_string(productPriceLocal)},
                                          {EventFields::productCurrency, currencyCode}});
}

void DataCollection::TrackFtueProgress(int stepNumber) {
    const std::string step = std::to_string(stepNumber);
    if (Preferences::HasKey(kStepKeyPrefix + step)) return;
    if (instance->Track(EventName::ftue, {{EventFields::ftueStep, step}}))
        Preferences::SetInt(kStepKeyPrefix + step, 1);
}

void DataCollection::TrackUserAge(int age) {
    TrackUserAge(CoppaGdprCompliance::IsMinor(age, GetCountry()));
}

void DataCollection::TrackUserAge(bool isMinor) {
    if (Preferences::HasKey(kMinorKey)) {
        instance->Warn(
            "Age information already tracked, please do not call this function multiple times unless age is known to "
            "have changed.");
    }
    if (instance->Track(EventName::userInfo, {{EventFields::isMinor, TruthText(isMinor)}}))
        Preferences::SetInt(kMinorKey, isMinor);
}

void DataCollection::TrackMarketingOptIn(bool optInStatus, const Text& email, const Text& firstName,
                                         const Text& lastName) {
    Payload fields{{EventFields::optInMarketing, TruthText(optInStatus)}};
    AddPerson(fields, email, firstName, lastName);
    instance->Track(EventName::userInfo, fields);
}

void DataCollection::TrackSweepstakesEntry(const std::string& email, const std::string& sweepstakesId, int quantity,
                                           const Text& firstName, const Text& lastName) {
    Payload fields{{EventFields::sweepsEventID, sweepstakesId},
                   {EventFields::email, email},
                   {EventFields::quantity, std::to_string(quantity)}};
    AddPerson(fields, std::nullopt, firstName, lastName);
    instance->Track(EventName::sweepstakes, fields);
}

void DataCollection::TrackCustomPayload(Payload eventData) {
    if (instance->AddStandardFields(eventData, EventName::userInfo)) instance->Finalize(EventName::userInfo, eventData);
}

bool DataCollection::AddStandardFields(Payload& payload, EventName name) const {
    if (playerId.empty() || appName.empty() || appVersion.empty()) {
        Log(kDataTag,
            "Required parameter(s) null or empty. Please assign values with Init() before calling other functions.");
        return false;
    }
    payload.Add(EventFields::eventUUID, Strings::Replace(Crypto::NewGuid(), "-", ""));
    payload.Add(EventFields::timestamp, std::to_string(Clock::UtcNow().ToUnixSeconds()));
    payload.Add(EventFields::userID, playerId);
    payload.Add(EventFields::appName, appName);
    payload.Add(EventFields::appVersion, appVersion);
    payload.Add(EventFields::eventName, std::string(EnumName(name)));
    payload.Add(EventFields::country, country);
    payload.Add(EventFields::timezoneOffset, std::to_string(timezoneOffset));
    payload.Add(EventFields::deviceModel, Device::current().model);
    AddIfGiven(payload, EventFields::deviceOS, deviceOS);
    AddIfGiven(payload, EventFields::deviceOSVersion, deviceOSVersion);
    AddIfGiven(payload, EventFields::android_adid, android_adid);
    AddIfGiven(payload, EventFields::android_deviceid, android_deviceid);
    return true;
}

bool DataCollection::Track(EventName name, const Payload& fields) {
    Payload payload;
    if (!AddStandardFields(payload, name)) return false;
    for (const auto& [field, text] : fields) payload.Add(field, text);
    return Finalize(name, payload);
}

bool DataCollection::Finalize(EventName name, const Payload& payload) {
    // A wrong setting must not spoil the purchase or the sign-in that is being reported.
    const std::string key = LicensorSettings::payloadKey();
    if (key.size() != LicensorSettings::kPayloadKeyBytes) {
        Log(kDataTag, "The setting licensor_key must have 16 characters.");
        return false;
    }
    const std::string json = JsonOf(payload);
    if (loggingEnabled) Log(kDataTag, "Payload JSON: " + json);

    const std::string iv = Crypto::RandomBytes(kCipherBlockBytes);
    const std::string data = Base64::Encode(iv) + ":" + Base64::Encode(Crypto::AesEncryptCbc(json, key, iv));
    const std::string envelope =
        Json::WriteAscii(Value::Map({{"sdk", kKitVersion}, {"app", appName}, {"version", appVersion}, {"data", data}}));
    name == EventName::sweepstakes ? sweepsEntrySender->Add(envelope) : eventStore->Add(envelope);
    return true;
}

}  // namespace Veltra

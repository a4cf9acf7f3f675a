#include "telemetry/licensor/ConsentManager.h"

#include "engine/codec/Json.h"
#include "telemetry/licensor/LicensorSettings.h"

namespace {

constexpr char kUnknown[] = "Unknown";

Value DataElement(const char* name, const ConsentManager::Text& value) {
    return Value::Map({{"name", name}, {"value", value.value_or(kUnknown)}});
}

}  // namespace

void ConsentManager::OnCreate() {
    if (!BecomeInstance()) return;
    const std::string service = LicensorSettings::ConsentUrl("/api/consentmanager/v1/");
    ONETRUST_APIKEY = LicensorSettings::consentApiKey();
    ONETRUST_URL_CREATEUSER = service + "datasubjects/dataelements";
    ONETRUST_URL_SETPREFS =
        service + "preferencecenters/" + LicensorSettings::preferenceCentreId() + "/datasubjects/preferences";
    ONETRUST_URL_GETUSER = service + "datasubjects/profiles";
    PURPOSEID_PRIVACYPOLICY = LicensorSettings::privacyPolicyPurpose();
    PURPOSEID_CCPACONSENT = LicensorSettings::ccpaPurpose();
}

void ConsentManager::CreateDataSubject(const Text& id, const Text& firstname, const Text& lastname) {
    const Value elements = Value::Array({DataElement("FirstName", firstname), DataElement("LastName", lastname)});
    instance->StartRoutine(instance->Create(id.value_or(kUnknown), Value::Map({{"dataElements", elements}})));
}

void ConsentManager::SetPrefCenterDefaults(const std::string& id) {
    ConsentManager& client = *instance;
    const Value purposes = Value::Array(
        {Value::Map({{"Id", client.PURPOSEID_PRIVACYPOLICY}}), Value::Map({{"Id", client.PURPOSEID_CCPACONSENT}})});
    const Value body = Value::Map({{"Purposes", purposes}});
    client.StartRoutine(client.SendAbout(id, client.Request(HttpMethod::Put, client.ONETRUST_URL_SETPREFS, body)));
}

void ConsentManager::GetDataSubject(const std::string& id) {
    ConsentManager& client = *instance;
    const std::string url = client.ONETRUST_URL_GETUSER + "?properties=linkTokens";
    client.StartRoutine(client.SendAbout(id, client.Request(HttpMethod::Get, url)));
}

HttpRequest ConsentManager::Request(HttpMethod method, const std::string& url, const Value& body) const {
    HttpRequest request = Veltra::JsonRequest(method, url, body.IsNull() ? "" : Json::WriteAscii(body));
    request.headers.Add("APIKey", ONETRUST_APIKEY);
    return request;
}

Routine ConsentManager::Create(std::string id, Value body) {
    HttpRequest request = Request(HttpMethod::Post, ONETRUST_URL_CREATEUSER, body);
    request.headers.Add("dataSubjectIdentifier", id);
    if ((co_await Http::Send(request)).ok()) SetPrefCenterDefaults(id);
}

Routine ConsentManager::SendAbout(std::string id, HttpRequest request) {
    request.headers.Add("identifier", id);
    co_await Http::Send(request);
}

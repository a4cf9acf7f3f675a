#include "standin/server/licensor/ConsentService.h"

#include "engine/codec/Crypto.h"
#include "engine/codec/Json.h"
#include "standin/server/ServerWorld.h"
#include "telemetry/licensor/LicensorSettings.h"

namespace {

constexpr size_t kLongestConsentText = 2048;

std::string Bounded(std::string text) {
    if (text.empty() || text.size() > kLongestConsentText)
        throw ApiRefusal(400, ApiRefusal::kBadRequest, "a text is missing or too long");
    return text;
}

std::string ListIn(const ApiRequest& request, const char* key) {
    return Bounded(Json::Write(Value::Array(request.body.At(key).items())));
}

}  // namespace

ConsentService::ConsentService(ServerWorld& world) : database(world.database) {
    database.Migrate("consent", {"CREATE TABLE data_subjects (id TEXT PRIMARY KEY, elements TEXT NOT NULL, "
                                 "purposes TEXT NOT NULL DEFAULT '[]')"});
    const auto add = [&](const char* method, const std::string& path, auto handle) {
        const auto checked = [this, handle](const ApiRequest& request) {
            if (!Crypto::SecretsMatch(request.Header("APIKey"), LicensorSettings::consentApiKey()))
                throw ApiRefusal(401, ApiRefusal::kNotLoggedIn, "the API key is wrong");
            return RawReply{.body = Json::Write((this->*handle)(request))};
        };
        world.routes.AddRaw(method, "/api/consentmanager/v1/" + path, checked, ApiRoutes::Access::Anyone);
    };
    add("POST", "datasubjects/dataelements", &ConsentService::Create);
    add("PUT", "preferencecenters/" + LicensorSettings::preferenceCentreId() + "/datasubjects/preferences",
        &ConsentService::SetPurposes);
    add("GET", "datasubjects/profiles", &ConsentService::Profile);
}

Value ConsentService::Create(const ApiRequest& request) {
    database.Run(
        "INSERT INTO data_subjects (id, elements) VALUES (?, ?) "
        "ON CONFLICT (id) DO UPDATE SET elements = excluded.elements",
        {Bounded(request.Header("dataSubjectIdentifier")), ListIn(request, "dataElements")});
    return Value::Map();
}

Value ConsentService::SetPurposes(const ApiRequest& request) {
    database.Run("UPDATE data_subjects SET purposes = ? WHERE id = ?",
                 {ListIn(request, "Purposes"), request.Header("identifier")});
    return Profile(request);
}

Value ConsentService::Profile(const ApiRequest& request) {
    const Value subject = database.First("SELECT * FROM data_subjects WHERE id = ?", {request.Header("identifier")});
    if (subject.IsNull()) throw ApiRefusal(404, ApiRefusal::kNotFound, "there is no such data subject");
    return Value::Map({{"Identifier", subject["id"]},
                       {"DataElements", Json::Parse(subject["elements"].AsString())},
                       {"Purposes", Json::Parse(subject["purposes"].AsString())}});
}

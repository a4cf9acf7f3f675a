#pragma once

#include <optional>

#include "engine/codec/Value.h"
#include "telemetry/licensor/KitComponent.h"

// Makes a player who signs in a data subject of the licensor's consent service. Each call is sent once, and nothing is
// made of its answer.
class ConsentManager : public Veltra::KitComponent<ConsentManager> {
public:
    using Text = std::optional<std::string>;

    // Goes on to the defaults when it succeeds.
    static void CreateDataSubject(const Text& id, const Text& firstname, const Text& lastname);
    static void SetPrefCenterDefaults(const std::string& id);
    static void GetDataSubject(const std::string& id);

private:
    void OnCreate() override;

    HttpRequest Request(HttpMethod method, const std::string& url, const Value& body = {}) const;
    Routine Create(std::string id, Value body);
    Routine SendAbout(std::string id, HttpRequest request);

    std::string ONETRUST_APIKEY;
    std::string ONETRUST_URL_CREATEUSER, ONETRUST_URL_SETPREFS, ONETRUST_URL_GETUSER;
    std::string PURPOSEID_PRIVACYPOLICY, PURPOSEID_CCPACONSENT;
};

/*
 * Appends a path unchanged to a configurable base address, whose default is the root of the game's
 * server.
 */
#include "telemetry/licensor/LicensorSettings.h"

#include "publisher_sdk/ServerAddress.h"

std::string LicensorSettings::CollectorUrl(std::string_view path) {
    return Settings::Get("licensor_url", ServerAddress::Root()).append(path);
}

std::string LicensorSettings::ConsentUrl(std::string_view path) {
    return Settings::Get("consent_url", ServerAddress::Root()).append(path);
}

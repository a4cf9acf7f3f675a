#pragma once

#include "engine/platform/Settings.h"

// What the licensor provides. The defaults are those of the stand-ins in the game's own server, which read them too.
namespace LicensorSettings {

std::string CollectorUrl(std::string_view path);
std::string ConsentUrl(std::string_view path);

inline constexpr size_t kPayloadKeyBytes = 16;

inline std::string payloadKey() {
    return Settings::Get("licensor_key", "stand-in-key-016");
}
inline std::string receiptSalt() {
    return Settings::Get("licensor_salt", "00000000-0000-4000-8000-000000000001");
}
inline std::string testPackageId() {
    return Settings::Get("licensor_test_package", "org.gravewild.receipts");
}
inline std::string consentApiKey() {
    return Settings::Get("consent_api_key", "0123456789abcdef0123456789abcdef");
}
inline std::string preferenceCentreId() {
    return Settings::Get("consent_preference_centre", "00000000-0000-4000-8000-000000000002");
}
inline std::string privacyPolicyPurpose() {
    return Settings::Get("consent_privacy_purpose", "00000000-0000-4000-8000-000000000003");
}
inline std::string ccpaPurpose() {
    return Settings::Get("consent_ccpa_purpose", "00000000-0000-4000-8000-000000000004");
}

}  // namespace LicensorSettings

#include "telemetry/legal/LegalLinks.h"

#include "engine/platform/Platform.h"
#include "engine/scene/Engine.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "publisher_sdk/ServerAddress.h"

namespace {

ENUM(SpecialCountries, Others, AT, IT, BE, LV, BG, LT, HR, LU, CY, MT, CZ, NL, DK, PL, EE, PT, FI, RO, FR, SK, DE, SI,
     GR, ES, HU, SE, IE, GB);

// The names of the settings that hold a privacy policy's address and that of the terms of service.
struct LegalLinksHolder {
    const char* pp;
    const char* tos;
};

constexpr LegalLinksHolder franceLinks{"privacy_url_fr", "terms_url_fr"};
constexpr LegalLinksHolder germanyLinks{"privacy_url_de", "terms_url_de"};
constexpr LegalLinksHolder spainLinks{"privacy_url_es", "terms_url_es"};
constexpr LegalLinksHolder italyLinks{"privacy_url_it", "terms_url_it"};
constexpr LegalLinksHolder ukLinks{"privacy_url_uk", "terms_url_uk"};
constexpr LegalLinksHolder restOfWorldLinks{"privacy_url", "terms_url"};

const LegalLinksHolder* selectedLinks = nullptr;

const LegalLinksHolder& LinksOf(std::string_view countryCode) {
    const auto country = TryParseEnum<SpecialCountries>(countryCode, true);
    if (!country) return restOfWorldLinks;
    switch (*country) {
        case SpecialCountries::FR: return franceLinks;
        case SpecialCountries::DE: return germanyLinks;
        case SpecialCountries::ES: return spainLinks;
        case SpecialCountries::IT: return italyLinks;
        default: return ukLinks;
    }
}

void OpenPage(std::string_view setting) {
    Platform::OpenUrl(ServerAddress::Page(setting));
}

}  // namespace

ON_ENGINE_RESET([] { selectedLinks = nullptr; })

void LegalLinks::LoadLinks() {
    if (!selectedLinks) selectedLinks = &LinksOf(Quillstone::QSDeviceInfo::countryCode());
}

void LegalLinks::OpenPrivacyPolicy() {
    LoadLinks();
    OpenPage(selectedLinks->pp);
}

void LegalLinks::OpenTermsOfService() {
    LoadLinks();
    OpenPage(selectedLinks->tos);
}

void LegalLinks::OpenAdNetworkPartnersLink() {
    OpenPage("ad_partners_url");
}

void LegalLinks::OpenCCPALink() {
    OpenPage("ccpa_url");
}

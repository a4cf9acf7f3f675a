#include "telemetry/licensor/CoppaGdprCompliance.h"

#include "engine/base/OrderedMap.h"

namespace Veltra::CoppaGdprCompliance {
namespace {

constexpr int kAgeElsewhere = 16;

const OrderedMap<std::string, int> m_minorAgeEUCountries = {
    {"BE", 13}, {"BG", 14}, {"HR", 16}, {"CY", 14}, {"DK", 13}, {"DE", 16}, {"FI", 13}, {"FR", 15},
    {"GR", 15}, {"GB", 13}, {"HU", 16}, {"IE", 16}, {"IT", 14}, {"LV", 13}, {"LT", 14}, {"LU", 16},
    {"MT", 13}, {"NL", 16}, {"AT", 14}, {"PL", 13}, {"PT", 13}, {"RO", 16}, {"SI", 15}, {"SK", 16},
    {"ES", 14}, {"CZ", 15}, {"SE", 13}, {"EE", 13}, {"IS", 13}, {"LI", 16}, {"NO", 13}, {"CH", 13}};

}  // namespace

bool IsMinor(int age, const std::optional<std::string>& country) {
    return age < m_minorAgeEUCountries.ValueOr(country.value_or("??"), kAgeElsewhere);
}

bool IsGdprCountry(std::string_view country) {
    return m_minorAgeEUCountries.Contains(country);
}

}  // namespace Veltra::CoppaGdprCompliance

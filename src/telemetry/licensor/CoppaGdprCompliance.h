#pragma once

#include <optional>
#include <string>

// From what age a player can consent to the use of their data. Countries are ISO codes.
namespace Veltra::CoppaGdprCompliance {

bool IsMinor(int age, const std::optional<std::string>& country);
bool IsGdprCountry(std::string_view country);

}  // namespace Veltra::CoppaGdprCompliance

#include "online/flags/Flag.h"

#include "engine/base/Strings.h"

namespace GvOnline {

template <class T>
std::optional<T> ParseFlag(std::string_view text) {
    if constexpr (std::is_same_v<T, std::string>) {
        return std::string(text);
    } else if constexpr (std::is_same_v<T, bool>) {
        if (Strings::EqualsIgnoringCase(Strings::Trim(text), "true")) return true;
        if (Strings::EqualsIgnoringCase(Strings::Trim(text), "false")) return false;
        return std::nullopt;
    } else {
        const auto number = Strings::TryParse<T>(text);
        return number && std::isfinite(*number) ? number : std::nullopt;
    }
}

template std::optional<bool> ParseFlag(std::string_view);
template std::optional<int> ParseFlag(std::string_view);
template std::optional<float> ParseFlag(std::string_view);
template std::optional<std::string> ParseFlag(std::string_view);

bool ParsesAs(FlagType type, std::string_view text) {
    switch (type) {
        case FlagType::Boolean: return ParseFlag<bool>(text).has_value();
        case FlagType::Integer: return ParseFlag<int>(text).has_value();
        case FlagType::Float: return ParseFlag<float>(text).has_value();
        default: return true;
    }
}

}  // namespace GvOnline

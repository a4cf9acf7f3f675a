#include "online/flags/FlagVariable.h"

template <class T>
T FlagVariable<T>::Value() const {
    if constexpr (!std::is_same_v<T, std::string>) {
        if (value.IsBool()) return value.AsBool();
        if (value.IsNumber()) {
            if constexpr (std::is_same_v<T, int>) return Math::RoundToInt(value.AsDouble());
            if constexpr (std::is_same_v<T, bool>) return value.AsDouble() != 0;
            return static_cast<T>(value.AsFloat());
        }
    }
    return GvOnline::ParseFlag<T>(value.ToString()).value_or(T());
}

template <class T>
bool FlagVariable<T>::CheckChanged(std::string_view text) {
    const std::optional<T> parsed = GvOnline::ParseFlag<T>(text);
    if (!parsed) return false;
    const bool changed = *parsed != Value();
    value = *parsed;
    return changed;
}

template class FlagVariable<bool>;
template class FlagVariable<int>;
template class FlagVariable<float>;
template class FlagVariable<std::string>;

#pragma once

#include <string>
#include <string_view>
#include <type_traits>

#include "core/numbers/GVNumber.h"
#include "engine/codec/Value.h"
#include "engine/time/DateTime.h"

// The forms of the save's values, and the accessors for the maps inside its sections. Only numbers convert into each
// other, a fraction being cut off for an integer; any other mismatch throws a CodecError.
namespace MsgPackExtensions {

// The whole part of a number. Anything else is returned as it is.
Value Truncated(const Value& value);

// A date is read from its binary form, held in an integer or in a double.
template <class T>
T ReadAs(const Value& value) {
    if constexpr (std::is_same_v<T, DateTime>) {
        return DateTime::FromBinary(ReadAs<int64_t>(value));
    } else if constexpr (std::is_same_v<T, int> || std::is_same_v<T, int64_t> || std::is_enum_v<T>) {
        return Truncated(value).As<T>();
    } else {
        return value.As<T>();
    }
}

template <class T>
void SaveIfNotDefault(Value& map, std::string_view key, const T& value, const std::type_identity_t<T>& fallback) {
    if (value != fallback) map.Set(key, value);
}

template <class T>
T LoadValueOrDefault(const Value& map, std::string_view key, T fallback) {
    const Value& found = map[key];
    return found.IsNull() ? fallback : ReadAs<T>(found);
}
inline std::string LoadValueOrDefault(const Value& map, std::string_view key, const char* fallback) {
    return LoadValueOrDefault(map, key, std::string(fallback));
}

// Throws when the key is missing.
template <class T>
T LoadRequired(const Value& map, std::string_view key) {
    return ReadAs<T>(map.At(key));
}

// A big number takes two keys, both required.
void SaveBigNumber(Value& map, std::string_view baseKey, std::string_view tierKey, const GVNumber& number);
GVNumber LoadBigNumber(const Value& map, std::string_view baseKey, std::string_view tierKey);

}  // namespace MsgPackExtensions

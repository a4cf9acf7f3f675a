#include "state/save/MsgPackExtensions.h"

#include <cmath>

namespace MsgPackExtensions {

Value Truncated(const Value& value) {
    return value.IsNumber() && !value.IsInteger() ? Value(std::trunc(value.AsDouble())) : value;
}

void SaveBigNumber(Value& map, std::string_view baseKey, std::string_view tierKey, const GVNumber& number) {
    map.Set(baseKey, number.baseNumber());
    map.Set(tierKey, number.tier());
}

GVNumber LoadBigNumber(const Value& map, std::string_view baseKey, std::string_view tierKey) {
    return {LoadRequired<double>(map, baseKey), LoadRequired<int>(map, tierKey)};
}

}  // namespace MsgPackExtensions

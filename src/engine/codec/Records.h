#pragma once

#include "engine/codec/Json.h"

// Turns anything that can be a field (a record with FIELDS, a list or map of them, a shared_ptr to one) into a Value
// or JSON, and back.
//
// Every field is written: an empty pointer as null, an enumeration as its number, a date as its text and a span as
// seconds. Reading ignores unknown keys, and a missing key keeps what the field held. So does null, except that it
// empties a pointer or an optional. Numbers, truth values and texts stand in for each other, and an enumeration is
// also read from its name in any letter case. Anything else throws a CodecError that names the field.

Value FieldToValue(FieldRef field);
void FieldFromValue(const Value& value, FieldRef field);

template <class T>
Value ToValue(const T& record) {
    return FieldToValue(FieldOf(const_cast<T&>(record)));
}

template <class T>
void FromValue(const Value& value, T& record) {
    FieldFromValue(value, FieldOf(record));
}

template <class T>
T FromValue(const Value& value) {
    T record{};
    FromValue(value, record);
    return record;
}

template <class T>
std::string ToJson(const T& record) {
    return Json::Write(ToValue(record));
}

template <class T>
void FromJson(std::string_view json, T& record) {
    FromValue(Json::Parse(json), record);
}

template <class T>
T FromJson(std::string_view json) {
    return FromValue<T>(Json::Parse(json));
}

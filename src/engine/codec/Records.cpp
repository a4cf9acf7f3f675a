#include "engine/codec/Records.h"

#include <cstring>

#include <fmt/format.h>

#include "engine/base/Strings.h"
#include "engine/time/TimeSpan.h"

namespace {

Value SequenceToValue(FieldRef sequence) {
    List<Value> items(sequence.type->size(sequence.address));
    for (int i = 0; i < items.count(); ++i) items[i] = FieldToValue(sequence.type->element(sequence.address, i));
    return Value::Array(std::move(items));
}

Value MapToValue(FieldRef map) {
    std::vector<std::string> keys;
    std::vector<FieldRef> values;
    map.type->entries(map.address, keys, values);
    Value result = Value::Map();
    for (size_t i = 0; i < keys.size(); ++i) result.Set(keys[i], FieldToValue(values[i]));
    return result;
}

Value RecordToValue(FieldRef record) {
    Value result = Value::Map();
    for (const auto& [name, field] : FieldList(record)) result.Set(name, FieldToValue(field));
    return result;
}

// Fills fields from a value. When it throws, it is left knowing the path of the field at fault.
class RecordReader {
public:
    void Read(const Value& value, FieldRef field) {
        if (field.type == FieldTypeOf<Value>()) {
            field.As<Value>() = value;
        } else if (field.type->kind == FieldKind::Optional) {
            field.type->resize(field.address, value.IsNull() ? 0 : 1);
            if (!value.IsNull()) Read(value, field.type->element(field.address, 0));
        } else if (!value.IsNull()) {
            ReadPresent(value, field);
        }
    }

    std::string Path() const {
        std::string text;
        for (const Value::Key& key : path) {
            text +=
                key.isNumber ? fmt::format("[{}]", key.number) : fmt::format("{}{}", text.empty() ? "" : ".", key.text);
        }
        return text;
    }

private:
    void ReadPresent(const Value& value, FieldRef field) {
        switch (field.type->kind) {
            case FieldKind::Sequence: return ReadSequence(value, field);
            case FieldKind::Map: return ReadMap(value, field);
            case FieldKind::Record:
                return value.IsString() && field.type->parse ? field.Parse(value.AsString()) : ReadRecord(value, field);
            case FieldKind::Enum: return ReadEnum(value, field);
            case FieldKind::String: field.As<std::string>() = value.ToString(); return;
            default: return value.IsString() ? field.Parse(value.AsString()) : ReadScalar(value, field);
        }
    }

    static void ReadScalar(const Value& value, FieldRef field) {
        switch (field.type->kind) {
            case FieldKind::Bool: field.As<bool>() = value.IsNumber() ? value.AsDouble() != 0 : value.AsBool(); return;
            case FieldKind::Int: field.As<int>() = Whole(value).AsInt(); return;
            case FieldKind::Long: field.As<int64_t>() = Whole(value).AsLong(); return;
            case FieldKind::Float: field.As<float>() = value.AsFloat(); return;
            case FieldKind::Double: field.As<double>() = value.AsDouble(); return;
            default: field.Parse(value.ToString());
        }
    }

    static Value Whole(const Value& value) {
        if (value.IsBool()) return value.AsBool() ? 1 : 0;
        return value.IsInteger() ? value : Value(Math::Round(value.AsDouble()));
    }

    static void ReadEnum(const Value& value, FieldRef field) {
        const auto number = value.IsString() ? field.type->names().TryParse(value.AsString(), true) : value.AsInt();
        if (!number) Strings::ThrowNotA("known name", value.AsString());
        std::memcpy(field.address, &*number, sizeof(int));
    }

    void ReadSequence(const Value& value, FieldRef sequence) {
        const List<Value>& items = value.items();
        sequence.type->resize(sequence.address, 0);
        sequence.type->resize(sequence.address, items.size());
        for (int i = 0; i < items.count(); ++i) ReadAt(i, items[i], sequence.type->element(sequence.address, i));
    }

    void ReadMap(const Value& value, FieldRef map) {
        const auto& entries = value.entries();
        map.type->resize(map.address, 0);
        for (const auto& [key, item] : entries) ReadAt(key, item, map.type->insert(map.address, key.ToString()));
    }

    void ReadRecord(const Value& value, FieldRef record) {
        if (value.entries().empty()) return;
        for (const auto& [name, field] : FieldList(record)) {
            if (const Value* member = value.Find(name)) ReadAt(name, *member, field);
        }
    }

    void ReadAt(Value::Key key, const Value& value, FieldRef field) {
        path.push_back(key);
        Read(value, field);
        path.pop_back();
    }

    std::vector<Value::Key> path;
};

}  // namespace

Value FieldToValue(FieldRef field) {
    switch (field.type->kind) {
        case FieldKind::Bool: return field.As<bool>();
        case FieldKind::Int: return field.As<int>();
        case FieldKind::Long: return field.As<int64_t>();
        case FieldKind::Float: return field.As<float>();
        case FieldKind::Double: return field.As<double>();
        case FieldKind::String: return field.As<std::string>();
        case FieldKind::Enum: {
            int number = 0;
            std::memcpy(&number, field.address, sizeof number);
            return number;
        }
        case FieldKind::Sequence: return SequenceToValue(field);
        case FieldKind::Map: return MapToValue(field);
        case FieldKind::Record: return RecordToValue(field);
        case FieldKind::Optional:
            return field.type->size(field.address) ? FieldToValue(field.type->element(field.address, 0)) : Value();
        case FieldKind::Text:
        case FieldKind::Handle:
        case FieldKind::Opaque: break;
    }
    if (field.type == FieldTypeOf<Value>()) return field.As<Value>();
    if (field.type == FieldTypeOf<TimeSpan>()) return field.As<TimeSpan>().totalSeconds();
    return field.Text();
}

void FieldFromValue(const Value& value, FieldRef field) {
    RecordReader reader;
    try {
        reader.Read(value, field);
    } catch (const GameError& error) {
        const std::string path = reader.Path();
        throw CodecError(path.empty() ? error.what() : fmt::format("{}: {}", path, error.what()));
    }
}

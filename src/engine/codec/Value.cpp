#include "engine/codec/Value.h"

#include <bit>

#include <fmt/format.h>

#include "engine/codec/Json.h"

namespace {

constexpr size_t kLargestUnindexedMap = 24;
constexpr int kFreeSlot = -1;
constexpr size_t kLongestQuotedValue = 40;

size_t HashOfKey(Value::Key key) {
    const std::string_view numberBytes(reinterpret_cast<const char*>(&key.number), sizeof key.number);
    return std::hash<std::string_view>()(key.isNumber ? numberBytes : key.text);
}

Value ValueOfKey(Value::Key key) {
    return key.isNumber ? Value(key.number) : Value(key.text);
}

}  // namespace

Value::Key::Key(const Value& value) {
    if (const auto* string = std::get_if<std::string>(&value.data)) {
        text = *string;
    } else if (value.IsInteger()) {
        number = std::get<int64_t>(value.data);
        isNumber = true;
    } else {
        value.ThrowExpected("a text or a whole number as a key");
    }
}

int Value::Table::PositionOf(Key key) const {
    const auto matches = [key](const Entry& entry) {
        const auto* text = std::get_if<std::string>(&entry.key.data);
        return key.isNumber ? !text && entry.key.AsLong() == key.number : text && *text == key.text;
    };
    if (slots.empty()) {
        const auto found = std::ranges::find_if(entries, matches);
        return found == entries.end() ? kFreeSlot : static_cast<int>(found - entries.begin());
    }
    for (size_t slot = HashOfKey(key);; ++slot) {
        const int position = slots[slot & (slots.size() - 1)];
        if (position == kFreeSlot || matches(entries[position])) return position;
    }
}

void Value::Table::Index(size_t position) {
    const size_t mask = slots.size() - 1;
    size_t slot = HashOfKey(entries[position].key);
    while (slots[slot & mask] != kFreeSlot) ++slot;
    slots[slot & mask] = static_cast<int>(position);
}

void Value::Table::Reindex() {
    slots.clear();
    if (entries.size() <= kLargestUnindexedMap) return;
    slots.assign(std::bit_ceil(entries.size() * 4), kFreeSlot);
    for (size_t position = 0; position < entries.size(); ++position) Index(position);
}

Value::Value() = default;
Value::Value(float number) : data(number) {}
Value::Value(double number) : data(number) {}
Value::Value(std::string text) : data(std::move(text)) {}
Value::Value(const Value&) = default;
Value::Value(Value&&) noexcept = default;
Value::~Value() = default;

Value& Value::operator=(Value other) noexcept {
    data = std::move(other.data);
    return *this;
}

Value Value::FromBool(bool truth) {
    Value value;
    value.data.emplace<bool>(truth);
    return value;
}

Value Value::FromLong(int64_t number) {
    Value value;
    value.data.emplace<int64_t>(number);
    return value;
}

Value Value::Bytes(std::string bytes) {
    Value value;
    value.data = Blob{std::move(bytes)};
    return value;
}

Value Value::Array() {
    return Array({});
}

Value Value::Array(List<Value> items) {
    Value value;
    value.data = std::move(items);
    return value;
}

Value Value::Map() {
    return Map({});
}

Value Value::Map(std::initializer_list<Entry> entries) {
    Value value;
    value.data = Table();
    for (const Entry& entry : entries) value.Set(entry.key, entry.value);
    return value;
}

bool Value::AsBool() const {
    if (!IsBool()) ThrowExpected("true or false");
    return std::get<bool>(data);
}

int Value::AsInt() const {
    const int64_t number = AsLong();
    if (!std::in_range<int>(number)) ThrowExpected("a whole number of 32 bits");
    return static_cast<int>(number);
}

int64_t Value::AsLong() const {
    if (IsInteger()) return std::get<int64_t>(data);
    if (!IsNumber()) ThrowExpected("a whole number");
    const double number = AsDouble();
    if (number != std::trunc(number) || std::abs(number) >= 0x1p63) ThrowExpected("a whole number");
    return static_cast<int64_t>(number);
}

double Value::AsDouble() const {
    switch (type()) {
        case ValueType::Integer: return static_cast<double>(std::get<int64_t>(data));
        case ValueType::Float: return std::get<float>(data);
        case ValueType::Double: return std::get<double>(data);
        default: ThrowExpected("a number");
    }
}

const std::string& Value::AsString() const {
    static const std::string none;
    if (IsNull()) return none;
    if (!IsString()) ThrowExpected("a text");
    return std::get<std::string>(data);
}

const std::string& Value::AsBytes() const {
    if (type() != ValueType::Bytes) ThrowExpected("bytes");
    return std::get<Blob>(data).bytes;
}

std::string Value::ToString() const {
    return IsString() || IsNull() ? AsString() : Json::Write(*this);
}

const List<Value>& Value::items() const {
    static const List<Value> none;
    if (IsNull()) return none;
    if (!IsArray()) ThrowExpected("an array");
    return std::get<List<Value>>(data);
}

List<Value>& Value::items() {
    if (IsNull()) data = List<Value>();
    if (!IsArray()) ThrowExpected("an array");
    return std::get<List<Value>>(data);
}

const std::vector<Value::Entry>& Value::entries() const {
    static const std::vector<Entry> none;
    if (IsNull()) return none;
    if (!IsMap()) ThrowExpected("a map");
    return std::get<Table>(data).entries;
}

int Value::count() const {
    return IsMap() ? static_cast<int>(entries().size()) : items().count();
}

const Value* Value::Find(Key key) const {
    if (IsArray() && key.isNumber) return items().HasIndex(key.number) ? &items()[key.number] : nullptr;
    if (entries().empty()) return nullptr;
    const Table& table = std::get<Table>(data);
    const int position = table.PositionOf(key);
    return position == kFreeSlot ? nullptr : &table.entries[position].value;
}

const Value& Value::At(Key key) const {
    if (const Value* found = Find(key)) return *found;
    throw CodecError(fmt::format("the key {} is missing", Json::Write(ValueOfKey(key))));
}

const Value& Value::operator[](Key key) const {
    static const Value none;
    const Value* found = Find(key);
    return found ? *found : none;
}

Value& Value::Set(Key key, Value value) {
    if (Value* found = Find(key)) return *found = std::move(value);
    if (IsNull()) data = Table();
    if (!IsMap()) ThrowExpected("a map");
    Table& table = std::get<Table>(data);
    table.entries.push_back({ValueOfKey(key), std::move(value)});
    if (table.entries.size() * 2 > table.slots.size()) {
        table.Reindex();
    } else {
        table.Index(table.entries.size() - 1);
    }
    return table.entries.back().value;
}

Value& Value::Add(Value item) {
    return items().emplace_back(std::move(item));
}

bool Value::Remove(Key key) {
    if (!Contains(key)) return false;
    if (IsArray()) {
        items().RemoveAt(key.number);
        return true;
    }
    Table& table = std::get<Table>(data);
    table.entries.erase(table.entries.begin() + table.PositionOf(key));
    table.Reindex();
    return true;
}

bool Value::operator==(const Value& other) const {
    if (type() != other.type()) return IsNumber() && other.IsNumber() && AsDouble() == other.AsDouble();
    switch (type()) {
        case ValueType::Null: return true;
        case ValueType::Bool: return AsBool() == other.AsBool();
        case ValueType::Integer: return AsLong() == other.AsLong();
        case ValueType::Float:
        case ValueType::Double: return AsDouble() == other.AsDouble();
        case ValueType::String: return AsString() == other.AsString();
        case ValueType::Bytes: return AsBytes() == other.AsBytes();
        case ValueType::Array: return std::ranges::equal(items(), other.items());
        case ValueType::Map: break;
    }
    return count() == other.count() && std::ranges::all_of(entries(), [&](const Entry& entry) {
               const Value* counterpart = other.Find(entry.key);
               return counterpart && *counterpart == entry.value;
           });
}

void Value::ThrowExpected(std::string_view expected) const {
    // Texts are left out of the message: one might be a token or a secret.
    const std::string found = IsString() ? "a text" : IsArray() ? "an array" : IsMap() ? "a map" : Json::Write(*this);
    throw CodecError(fmt::format("expected {}, found {}", expected, found.substr(0, kLongestQuotedValue)));
}

void CustomField<Value>::Parse(void* value, std::string_view json) {
    *static_cast<Value*>(value) = Json::Parse(json);
}

std::string CustomField<Value>::Text(const void* value) {
    return Json::Write(*static_cast<const Value*>(value));
}

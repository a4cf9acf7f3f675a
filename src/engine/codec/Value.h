#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Errors.h"
#include "engine/base/Fields.h"

// Data that is damaged, or not of the shape that its reader expects.
class CodecError : public GameError {
public:
    using GameError::GameError;
};

ENUM(ValueType, Null, Bool, Integer, Float, Double, String, Bytes, Array, Map);

// Data of any shape, as JSON and MessagePack carry it. Copies are deep. A map keeps the order of insertion, and its
// keys are texts or integers. Asking for what a value is not throws a CodecError; adding to a map or an array
// invalidates references into it.
//
//     Value hero = Value::Map({{"id", "Austin"}, {"level", 12}});
//     hero.Set("stars", 2);
//     int level = hero["level"].AsInt(), shards = hero.Get("shards", 0);
//     for (const auto& [key, value] : hero.entries()) ...
class Value {
public:
    struct Entry;

    // What a map, or by its index an array, is searched with. It borrows its text.
    struct Key {
        Key(const char* text) : text(text) {}
        Key(std::string_view text) : text(text) {}
        Key(const std::string& text) : text(text) {}
        template <std::integral Integer>
        Key(Integer number) : number(static_cast<int64_t>(number)), isNumber(true) {}
        Key(const Value& value);

        bool operator==(const Key&) const = default;

        std::string_view text;
        int64_t number = 0;
        bool isNumber = false;
    };

    Value();
    Value(std::nullptr_t) : Value() {}
    template <std::same_as<bool> Bool>
    Value(Bool truth) : Value(FromBool(truth)) {}
    template <class Integer>
        requires(std::integral<Integer> && !std::same_as<Integer, bool>) || std::is_enum_v<Integer>
    Value(Integer number) : Value(FromLong(static_cast<int64_t>(number))) {}
    Value(float number);
    Value(double number);
    Value(std::string text);
    Value(std::string_view text) : Value(std::string(text)) {}
    Value(const char* text) : Value(std::string(text)) {}

    static Value Bytes(std::string bytes);
    static Value Array();
    static Value Array(List<Value> items);
    static Value Map();
    static Value Map(std::initializer_list<Entry> entries);

    Value(const Value&);
    Value(Value&&) noexcept;
    // By value, so that a value can be replaced with a part of itself.
    Value& operator=(Value other) noexcept;
    ~Value();

    ValueType type() const { return static_cast<ValueType>(data.index()); }
    bool IsNull() const { return type() == ValueType::Null; }
    bool IsBool() const { return type() == ValueType::Bool; }
    bool IsInteger() const { return type() == ValueType::Integer; }
    bool IsNumber() const { return IsInteger() || type() == ValueType::Float || type() == ValueType::Double; }
    bool IsString() const { return type() == ValueType::String; }
    bool IsArray() const { return type() == ValueType::Array; }
    bool IsMap() const { return type() == ValueType::Map; }

    bool AsBool() const;
    // The integers take any number that is whole and fits; the floating-point types take any number.
    int AsInt() const;
    int64_t AsLong() const;
    float AsFloat() const { return static_cast<float>(AsDouble()); }
    double AsDouble() const;
    // Null reads as the empty text.
    const std::string& AsString() const;
    const std::string& AsBytes() const;
    template <class T>
    T As() const;
    // A text as it is, null as the empty text, and anything else as JSON.
    std::string ToString() const;

    // Null reads as an empty array or map, and becomes one when something is added.
    const List<Value>& items() const;
    List<Value>& items();
    const std::vector<Entry>& entries() const;
    // The number of items or entries.
    int count() const;
    bool empty() const { return count() == 0; }

    bool Contains(Key key) const { return Find(key) != nullptr; }
    const Value* Find(Key key) const;
    Value* Find(Key key) { return const_cast<Value*>(std::as_const(*this).Find(key)); }
    // Throws when the key is missing.
    const Value& At(Key key) const;
    Value& At(Key key) { return const_cast<Value&>(std::as_const(*this).At(key)); }
    // Null when the key is missing, so that lookups can be chained.
    const Value& operator[](Key key) const;
    // The fallback stands in for a missing key and for null, and gives the type to read.
    template <class T>
    T Get(Key key, T fallback) const {
        const Value& found = (*this)[key];
        return found.IsNull() ? fallback : found.As<T>();
    }
    std::string Get(Key key, const char* fallback) const { return Get(key, std::string(fallback)); }

    // These return the value in its new place. A key that is there already keeps its position.
    Value& Set(Key key, Value value);
    Value& Add(Value item);
    bool Remove(Key key);

    // Numbers are equal by value whatever their type, and maps whatever their order.
    bool operator==(const Value& other) const;

private:
    struct Blob {
        std::string bytes;
    };

    // A small map is searched from its start; a large one also keeps a hash table of positions.
    struct Table {
        int PositionOf(Key key) const;
        void Index(size_t position);
        void Reindex();

        std::vector<Entry> entries;
        std::vector<int> slots;
    };

    static Value FromBool(bool truth);
    static Value FromLong(int64_t number);
    [[noreturn]] void ThrowExpected(std::string_view expected) const;

    std::variant<std::monostate, bool, int64_t, float, double, std::string, Blob, List<Value>, Table> data;
};

struct Value::Entry {
    Value key;
    Value value;
};

template <class T>
T Value::As() const {
    if constexpr (std::is_same_v<T, bool>) {
        return AsBool();
    } else if constexpr (std::is_same_v<T, int> || std::is_enum_v<T>) {
        return static_cast<T>(AsInt());
    } else if constexpr (std::is_same_v<T, int64_t>) {
        return AsLong();
    } else if constexpr (std::is_floating_point_v<T>) {
        return static_cast<T>(AsDouble());
    } else if constexpr (std::is_same_v<T, Value>) {
        return *this;
    } else {
        return AsString();
    }
}

// As a field, a value takes whatever it is given. Its text form is JSON.
template <>
struct CustomField<Value> {
    static void Parse(void* value, std::string_view json);
    static std::string Text(const void* value);

    static constexpr FieldType type{.kind = FieldKind::Opaque, .parse = &Parse, .text = &Text};
};

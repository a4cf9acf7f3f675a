#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Enum.h"
#include "engine/base/Math.h"
#include "engine/base/OrderedMap.h"

// Lists a type's data fields once, for JSON, table rows, templates and cloning. Put it in a public section:
//
//     FIELDS(speed, target, color_, Keyed("Max Lvl", maxLevel))
//
// A field is known by its own name without a trailing underscore, or by the key given. A class whose base has fields
// too names that base: DERIVED_FIELDS(BasePopup, title).
#define FIELDS(...)                                      \
    template <class Fields>                              \
    void ListFields(Fields& fields_) {                   \
        GRAVEWILD_LIST_FIELDS(#__VA_ARGS__, __VA_ARGS__) \
    }
#define DERIVED_FIELDS(Base, ...)                        \
    template <class Fields>                              \
    void ListFields(Fields& fields_) {                   \
        Base::ListFields(fields_);                       \
        GRAVEWILD_LIST_FIELDS(#__VA_ARGS__, __VA_ARGS__) \
    }
#define GRAVEWILD_LIST_FIELDS(text, ...)                                       \
    static const std::vector<std::string> fieldNames_ = ParseFieldNames(text); \
    fields_.AddAll(fieldNames_ __VA_OPT__(, ) __VA_ARGS__);

// Only the text of this call matters: the key is read from the field list.
template <class T>
T& Keyed(const char* key, T& field) {
    return field;
}

std::vector<std::string> ParseFieldNames(std::string_view list);

struct FieldType;
class FieldList;

// The address of a value together with what it is, so that readers and writers need not be templates.
struct FieldRef {
    void* address = nullptr;
    const FieldType* type = nullptr;

    explicit operator bool() const { return address != nullptr; }
    template <class T>
    T& As() const {
        return *static_cast<T*>(address);
    }
    // Sets the value from the text of an attribute or table cell. The items of a list are separated by commas.
    void Parse(std::string_view text) const;
    // The text that Parse reads. Not for records, maps or handles.
    std::string Text() const;
};

enum class FieldKind {
    Bool,
    Int,
    Long,
    Float,
    Double,
    String,
    Enum,      // An int with `names`.
    Text,      // Any type with ParseText(string_view, T&), which throws on bad text, and optionally ToText(const T&).
    Sequence,  // List, vector or array.
    Map,       // OrderedMap.
    Optional,  // optional or shared_ptr.
    Record,    // Any type with FIELDS.
    Handle,    // A Ref.
    Opaque,    // Known to one reader only, which compares the type's address or its `tag`.
};

// How to reach into one C++ type. Only the operations of its kind are set.
struct FieldType {
    FieldKind kind;
    void (*copy)(void* to, const void* from) = nullptr;

    const EnumTable& (*names)() = nullptr;

    // A record has these as well when it has a text form.
    void (*parse)(void* value, std::string_view text) = nullptr;
    std::string (*text)(const void* value) = nullptr;

    // Sequences, maps, and optionals as sequences of at most one. Resizing an array only checks that it is large
    // enough.
    size_t (*size)(const void* container) = nullptr;
    void (*resize)(void* container, size_t size) = nullptr;
    FieldRef (*element)(void* container, size_t index) = nullptr;
    // Lists a map's values under the texts of their keys, which `keys` keeps alive.
    void (*entries)(void* map, std::vector<std::string>& keys, std::vector<FieldRef>& values) = nullptr;
    FieldRef (*insert)(void* map, std::string_view key) = nullptr;

    void (*list)(void* record, FieldList& fields) = nullptr;

    // Whether copies of the value share what it holds, as those of a shared_ptr do.
    bool shared = false;
    const void* tag = nullptr;
};

// Specialise this, with a `static constexpr FieldType type`, for a type that none of the kinds above covers.
template <class T>
struct CustomField;

template <class T>
constexpr FieldType DescribeField();

template <class T>
const FieldType* FieldTypeOf() {
    static constexpr FieldType type = DescribeField<T>();
    return &type;
}

template <class T>
FieldRef FieldOf(T& value) {
    return {&value, FieldTypeOf<T>()};
}

// The named fields of one record, in the order of its list, those of its bases first.
class FieldList {
public:
    struct Field {
        std::string_view name;
        FieldRef value;
    };

    FieldList() = default;
    explicit FieldList(FieldRef record) { record.type->list(record.address, *this); }

    auto begin() const { return fields.begin(); }
    auto end() const { return fields.end(); }
    size_t size() const { return fields.size(); }
    const Field& operator[](size_t index) const { return fields[index]; }
    void clear() { fields.clear(); }
    // Empty when there is no such field.
    FieldRef Find(std::string_view name) const;

    template <class... T>
    void AddAll(const std::vector<std::string>& names, T&... values) {
        const std::array<FieldRef, sizeof...(T)> refs{FieldOf(values)...};
        Append(names, refs.data());
    }

private:
    void Append(const std::vector<std::string>& names, const FieldRef* values);

    std::vector<Field> fields;
};

template <class T>
concept HasFields = requires(T& record, FieldList& fields) { record.ListFields(fields); };

// Reads any value that has a text form.
template <class T>
T ParseAs(std::string_view text) {
    T value{};
    FieldOf(value).Parse(text);
    return value;
}

namespace FieldDetail {

template <class T>
inline constexpr bool kIsOptional = false;
template <class T>
inline constexpr bool kIsOptional<std::optional<T>> = true;
template <class T>
inline constexpr bool kIsOptional<std::shared_ptr<T>> = true;

template <class T>
T& Cast(const void* address) {
    return *static_cast<T*>(const_cast<void*>(address));
}

template <class T>
constexpr void DescribeSequence(FieldType& type) {
    type.kind = FieldKind::Sequence;
    type.size = [](const void* p) { return Cast<T>(p).size(); };
    type.element = [](void* p, size_t index) { return FieldOf(Cast<T>(p).data()[index]); };
    type.resize = [](void* p, size_t size) {
        if constexpr (requires(T& items) { items.resize(0); }) {
            Cast<T>(p).resize(size);
        } else if (size > Cast<T>(p).size()) {
            ThrowBadIndex(static_cast<std::ptrdiff_t>(size) - 1, Cast<T>(p).size());
        }
    };
}

template <class T>
constexpr void DescribeMap(FieldType& type) {
    using Key = typename T::key_type;
    type.kind = FieldKind::Map;
    type.size = [](const void* p) { return Cast<T>(p).size(); };
    type.resize = [](void* p, size_t) { Cast<T>(p).clear(); };
    type.insert = [](void* p, std::string_view key) { return FieldOf(Cast<T>(p)[ParseAs<Key>(key)]); };
    type.entries = [](void* p, std::vector<std::string>& keys, std::vector<FieldRef>& values) {
        for (auto& entry : Cast<T>(p)) {
            keys.push_back(FieldOf(const_cast<Key&>(entry.first)).Text());
            values.push_back(FieldOf(entry.second));
        }
    };
}

template <class T>
constexpr void DescribeOptional(FieldType& type) {
    type.kind = FieldKind::Optional;
    type.shared = requires { typename T::element_type; };
    type.size = [](const void* p) -> size_t { return Cast<T>(p) ? 1 : 0; };
    type.element = [](void* p, size_t) { return FieldOf(*Cast<T>(p)); };
    type.resize = [](void* p, size_t size) {
        T& optional = Cast<T>(p);
        if (size == 0) return optional.reset();
        if (optional) return;
        if constexpr (requires { typename T::element_type; }) {
            optional = std::make_shared<typename T::element_type>();
        } else {
            optional.emplace();
        }
    };
}

template <class T>
constexpr void DescribeText(FieldType& type) {
    if constexpr (requires(T& value) { ParseText(std::string_view(), value); }) {
        type.parse = [](void* p, std::string_view text) { ParseText(text, Cast<T>(p)); };
        if constexpr (requires(const T& value) { ToText(value); }) {
            type.text = [](const void* p) -> std::string { return ToText(Cast<T>(p)); };
        }
    }
}

}  // namespace FieldDetail

template <class T>
constexpr FieldType DescribeField() {
    using namespace FieldDetail;
    FieldType type{FieldKind::Text};
    if constexpr (requires { CustomField<T>::type; }) {
        type = CustomField<T>::type;
    } else if constexpr (std::is_same_v<T, bool>) {
        type.kind = FieldKind::Bool;
    } else if constexpr (std::is_same_v<T, int>) {
        type.kind = FieldKind::Int;
    } else if constexpr (std::is_same_v<T, int64_t>) {
        type.kind = FieldKind::Long;
    } else if constexpr (std::is_same_v<T, float>) {
        type.kind = FieldKind::Float;
    } else if constexpr (std::is_same_v<T, double>) {
        type.kind = FieldKind::Double;
    } else if constexpr (std::is_same_v<T, std::string>) {
        type.kind = FieldKind::String;
    } else if constexpr (NamedEnum<T>) {
        type.kind = FieldKind::Enum;
        type.names = &EnumTableOf<T>;
    } else if constexpr (HasFields<T>) {
        type.kind = FieldKind::Record;
        type.list = [](void* p, FieldList& fields) { Cast<T>(p).ListFields(fields); };
        DescribeText<T>(type);
    } else if constexpr (requires(T& value) { ParseText(std::string_view(), value); }) {
        DescribeText<T>(type);
    } else if constexpr (kIsOptional<T>) {
        DescribeOptional<T>(type);
    } else if constexpr (requires { typename T::mapped_type; }) {
        DescribeMap<T>(type);
    } else {
        static_assert(
            requires(T& items) { items.data(); }, "this type cannot be a field: give it FIELDS or ParseText");
        DescribeSequence<T>(type);
    }
    if constexpr (std::is_copy_assignable_v<T>) {
        type.copy = [](void* to, const void* from) { Cast<T>(to) = Cast<T>(from); };
    }
    return type;
}

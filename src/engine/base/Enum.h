#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/List.h"

// Declares an enum class that knows its names: ENUM(GameMode, Global, Story, Crux = 4);
// A value, where given, is a decimal literal. Inside a class, use NESTED_ENUM.
#define ENUM(Name, ...)                                            \
    enum class Name { __VA_ARGS__ };                               \
    [[maybe_unused]] constexpr const char* EnumDeclaration(Name) { \
        return #__VA_ARGS__;                                       \
    }                                                              \
    static_assert(true)
#define NESTED_ENUM(Name, ...)                                            \
    enum class Name { __VA_ARGS__ };                                      \
    [[maybe_unused]] friend constexpr const char* EnumDeclaration(Name) { \
        return #__VA_ARGS__;                                              \
    }                                                                     \
    static_assert(true)

template <class E>
concept NamedEnum = requires(E value) { EnumDeclaration(value); };

// The names and numbers of one enumeration, read from the text of its declaration.
class EnumTable {
public:
    struct Entry {
        std::string name;
        int number;
    };

    explicit EnumTable(std::string_view declaration);

    const std::vector<Entry>& entries() const { return entries_; }
    // Empty for a number without a name.
    const std::string& NameOf(int number) const;
    // Takes a name or a decimal number.
    std::optional<int> TryParse(std::string_view text, bool ignoreCase = false) const;
    int Parse(std::string_view text) const;

private:
    std::vector<Entry> entries_;
};

template <NamedEnum E>
const EnumTable& EnumTableOf() {
    static const EnumTable table(EnumDeclaration(E()));
    return table;
}

template <NamedEnum E>
const std::string& EnumName(E value) {
    return EnumTableOf<E>().NameOf(static_cast<int>(value));
}

template <NamedEnum E>
std::optional<E> TryParseEnum(std::string_view text, bool ignoreCase = false) {
    const auto number = EnumTableOf<E>().TryParse(text, ignoreCase);
    return number ? std::optional(static_cast<E>(*number)) : std::nullopt;
}

template <NamedEnum E>
E ParseEnum(std::string_view text) {
    return static_cast<E>(EnumTableOf<E>().Parse(text));
}

template <NamedEnum E>
List<E> EnumValues() {
    List<E> values;
    for (const auto& entry : EnumTableOf<E>().entries()) values.push_back(static_cast<E>(entry.number));
    return values;
}

// The name, or the number where it has none.
template <NamedEnum E>
std::string ToText(E value) {
    const std::string& name = EnumName(value);
    return name.empty() ? std::to_string(static_cast<int>(value)) : name;
}

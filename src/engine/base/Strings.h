#pragma once

#include <charconv>
#include <concepts>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/List.h"

// Byte-wise text helpers. What needs to know about Unicode is in engine/text.
namespace Strings {

std::string_view Trim(std::string_view text);
// Keeps empty pieces: "" gives one piece and "a," two.
List<std::string> Split(std::string_view text, std::string_view separator);
// The pieces between runs of white space. They point into `text`.
List<std::string_view> Words(std::string_view text);
std::string Join(const std::vector<std::string>& pieces, std::string_view separator);
std::string Replace(std::string_view text, std::string_view from, std::string_view to);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);
inline bool Contains(std::string_view text, std::string_view part) {
    return text.find(part) != text.npos;
}

// An integer or floating-point number, with nothing but white space around it.
template <class Number>
std::optional<Number> TryParse(std::string_view text) {
    text = Trim(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    Number value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}

[[noreturn]] void ThrowNotA(std::string_view kind, std::string_view text);

template <class Number>
Number Parse(std::string_view text) {
    if (const auto value = TryParse<Number>(text)) return *value;
    ThrowNotA(std::integral<Number> ? "whole number" : "number", text);
}

// Lets a table keyed by std::string be searched with a string_view.
struct Hash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

}  // namespace Strings

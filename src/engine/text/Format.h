#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

#include "engine/base/Errors.h"

// A pattern with an unbalanced brace, a missing argument or an unknown number format.
class FormatError : public GameError {
public:
    using GameError::GameError;
};

// One value on its way into a text. It may point at the value, so it must not outlive the call it is made for.
class FormatArgument {
public:
    template <class T>
    FormatArgument(const T& source) : value(Wrap(source)) {}

    void AppendTo(std::string& text, std::string_view format) const;

private:
    struct Custom {
        const void* address;
        std::string (*text)(const void* address, std::string_view format);
    };
    using Value = std::variant<std::string_view, int64_t, uint64_t, float, double, Custom>;

    template <class T>
    static Value Wrap(const T& source) {
        if constexpr (std::is_convertible_v<const T&, std::string_view>) {
            return std::string_view(source);
        } else if constexpr (std::same_as<T, bool>) {
            return std::string_view(source ? "True" : "False");
        } else if constexpr (std::same_as<T, char>) {
            return std::string_view(&source, 1);
        } else if constexpr (std::signed_integral<T>) {
            return static_cast<int64_t>(source);
        } else if constexpr (std::unsigned_integral<T>) {
            return static_cast<uint64_t>(source);
        } else if constexpr (std::floating_point<T>) {
            return source;
        } else {
            return Custom{&source, &TextOf<T>};
        }
    }

    template <class T>
    static std::string TextOf(const void* address, std::string_view format) {
        const T& source = *static_cast<const T*>(address);
        if constexpr (requires { ToText(source, format); }) {
            if (!format.empty()) return ToText(source, format);
        }
        return ToText(source);
    }

    Value value;
};

std::string FormatList(std::string_view pattern, std::span<const FormatArgument> arguments);

// Fills "{index[,width][:format]}" items, the same in every language; "{{" and "}}" are braces. A negative width pads
// on the right. Arguments are texts, numbers, or anything with a ToText(value) or ToText(value, format) overload.
//
// Number formats: F2, N2 (grouped), D2 (zero-padded), X2, P1, G7 (seven significant digits), or a picture made of
// 0 # . , and literal characters. Halves round away from zero. Without a format, a float takes the fewest digits that
// read back as the same number.
template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
    const std::array<FormatArgument, sizeof...(Arguments)> list{FormatArgument(arguments)...};
    return FormatList(pattern, list);
}

// One number as Format writes it: ToText(1.5f), ToText(gold, "N0").
template <class Number>
    requires std::is_arithmetic_v<Number>
std::string ToText(Number number, std::string_view format = "") {
    std::string text;
    FormatArgument(number).AppendTo(text, format);
    return text;
}

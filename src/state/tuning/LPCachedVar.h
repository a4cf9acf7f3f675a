#pragma once

#include <memory>
#include <string>
#include <string_view>

// A value that the server may tune: the flag of its name where one was sent, and else its default. T is bool, int,
// float or std::string. Copies are the same variable.
template <class T>
class LPCachedVar {
public:
    static LPCachedVar Define(std::string_view name, T defaultValue);

    bool isDefined() const;
    // Throws until it is defined.
    const T& Value() const;
    operator const T&() const { return Value(); }

private:
    struct Cache;

    std::shared_ptr<Cache> cache;
};

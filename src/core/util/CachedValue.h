#pragma once

#include <functional>

#include "engine/base/Errors.h"

// A value that is worked out when first asked for, and again only after Invalidate.
template <class T>
class CachedValue {
public:
    CachedValue() = default;
    explicit CachedValue(std::function<T()> recalcFunction) : RecalculateValue(std::move(recalcFunction)) {}

    const T& Get() {
        if (valid) return _value;
        if (!RecalculateValue) throw GameError("Missing function to recalculate this cached value");
        _value = RecalculateValue();
        valid = true;
        return _value;
    }
    void Invalidate() { valid = false; }

private:
    std::function<T()> RecalculateValue;
    T _value{};
    bool valid = false;
};

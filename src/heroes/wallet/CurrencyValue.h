#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Fields.h"

// An amount of one wallet item: a part of a price, or in analytics a gain or (negative) a loss.
struct CurrencyValue {
    bool operator==(const CurrencyValue&) const = default;

    FIELDS(currencyId, value)

    std::string currencyId;
    int64_t value = 0;
};

// One write to the wallet.
struct CurrencyChange {
    std::string currencyId;
    int64_t originalValue = 0;
    int64_t newValue = 0;
};

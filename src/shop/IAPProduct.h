/*
 * Holds the ids, amount and purchase count of one product as plain data.
 */
#pragma once

#include <string>

#include "core/enums/IAPProductType.h"

// Pending(shop)
class IAPProduct {
public:
    std::string simpleID;
    std::string InGameID;
    std::string iap_ID;
    std::string reffrenceName;
    int amount = 0;
    int noPurchased = 0;
    IAPProductType type{};
};

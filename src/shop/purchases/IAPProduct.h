#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/enums/IAPProductType.h"

// Something that is sold for money: a pack, a deal, a bundle or a pass.
class IAPProduct {
public:
    static constexpr int kUnlimited = -1;

    static std::shared_ptr<IAPProduct> Create(IAPProductType type, std::string_view inGameId, std::string_view sku,
                                              std::string_view name);

    bool CanBePurchased() const { return limit == kUnlimited || noPurchased < limit; }
    // Nothing without a limit.
    std::optional<int> Stock() const {
        return limit == kUnlimited ? std::nullopt : std::optional(std::max(limit - noPurchased, 0));
    }
    void IncreasePurchased() { ++noPurchased; }
    void ResetPurchaseCount() { noPurchased = 0; }
    // What a pack's latest purchase paid, once it has been counted: the first one is doubled.
    int AmountOfLastPurchase() const { return noPurchased <= 1 ? amount * 2 : amount; }

    // The SKU, by which the store's products are known.
    std::string simpleID;
    // The id of the pack, deal, bundle or pass.
    std::string InGameID;
    // The application's identifier, a point and the SKU.
    std::string iap_ID;
    IAPProductType type{};
    std::string reffrenceName;
    // Premium currency in a pack.
    int amount = 0;
    int limit = kUnlimited;
    // Percent; below 1 there is none.
    int prettyExtraValue = -1;
    int uiPrio = 0;
    std::string tag;
    int noPurchased = 0;
};

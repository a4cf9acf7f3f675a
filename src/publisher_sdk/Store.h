#pragma once

#include <optional>
#include <string>

#include "engine/base/Enum.h"
#include "engine/base/List.h"
#include "engine/scene/Delegate.h"

namespace Quillstone {

ENUM(ProductType, Consumable);
ENUM(VerificationState, Unknown, Passed, Failed, NotVerified);

// A product as the game configures it. Every store may know it under an id of its own.
struct CrossPlatformProduct {
    ProductType type = ProductType::Consumable;
    std::string ReferenceName, iosId, androidId, amazonId, windowsId, samsungId;
};

// A product as the store lists it.
struct StoreProduct {
    // The reference name that it was configured with.
    std::string id;
    std::string storeSpecificId;
    ProductType type = ProductType::Consumable;
    std::string localizedPriceString;
    double localizedPrice = 0;
    std::string isoCurrencyCode;
    bool availableToPurchase = true;
};

struct Purchase {
    StoreProduct purchasedProduct;
    // The same whenever the store delivers this purchase.
    std::string transactionId;
};

struct PurchaseVerification {
    std::optional<VerificationState> state;
};

// What purchasing tells the game, always on the main thread.
struct PurchaseSignals {
    Event<> OnPurchasingInitialized;
    Event<const std::string&> OnPurchasingInitializeFailure;
    // To be answered with QuillstoneSDK::ConfirmPurchase. Otherwise the next start brings it again.
    Event<const Purchase&> OnProductPurchaseSuccess;
    // With the reason, in lower case.
    Event<const StoreProduct&, const std::string&> OnProductPurchaseFailed;
    Event<const PurchaseVerification&, const StoreProduct&> OnPurchaseVerificationComplete;
};

// The outside service that takes the money. It answers in a later frame: through QuillstoneSDK::ReceiveProducts and
// ReceivePurchase, or with one of the two failures of QuillstoneSDK::Purchases().
class Store {
public:
    virtual ~Store() = default;

    // Once for every start or restart of the game. Purchases that were never completed are delivered again.
    virtual void Initialize(const List<CrossPlatformProduct>& products) = 0;
    virtual void StartPurchase(std::string_view productId, std::string_view payload) = 0;
    virtual void CompleteTransaction(const Purchase& purchase) = 0;
    virtual VerificationState VerifyReceipt(const Purchase& purchase) = 0;
};

}  // namespace Quillstone

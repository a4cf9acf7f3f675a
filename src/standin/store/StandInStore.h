#pragma once

#include "engine/scene/Component.h"
#include "publisher_sdk/Store.h"

// A store that takes no money. Its prices are in assets/server/store.json, and a product that has none is not listed.
// A confirmed purchase is kept in the preference store until the game has completed it, as a real store keeps it on
// its side.
class StandInStore final : public Quillstone::Store, public Object {
public:
    // Real seconds from the confirmation to the delivery.
    static constexpr float kProcessingSeconds = 1;

    // Puts a purchase on the books, as the checkout does. Without one it is delivered at the next start.
    static std::string Charge(std::string_view productId);

    void Initialize(const List<Quillstone::CrossPlatformProduct>& products) override;
    void StartPurchase(std::string_view productId, std::string_view payload) override;
    void CompleteTransaction(const Quillstone::Purchase& purchase) override;
    Quillstone::VerificationState VerifyReceipt(const Quillstone::Purchase& purchase) override;

private:
    Routine Open(List<Quillstone::CrossPlatformProduct> products);
    void OnCheckoutClosed(const Quillstone::StoreProduct& product, bool confirmed);

    OrderedMap<std::string, Quillstone::StoreProduct> catalogue;
};

/*
 * Plays the part of a shop for the purchase SDK. Initialize prices the wanted products and reports
 * them, then delivers purchases left open by an earlier run. StartPurchase shows the checkout; a
 * confirmed purchase is written to Preferences by Charge, delivered after a delay, and struck off
 * by CompleteTransaction. One that was not completed is delivered again at the next start if its
 * product is still listed.
 */
#include "standin/store/StandInStore.h"

#include "engine/base/Assets.h"
#include "engine/codec/Crypto.h"
#include "engine/codec/Json.h"
#include "engine/codec/Records.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/Templates.h"
#include "publisher_sdk/QuillstoneSDK.h"
#include "standin/store/PretendCheckout.h"

namespace {

constexpr std::string_view kOpenTransactionsKey = "standin.store.open";

struct StorePrice {
    FIELDS(text, price, currency)

    std::string text;
    double price = 0;
    std::string currency;
};

// Product ids by transaction id.
Value OpenTransactions() {
    // Missing or unreadable text, or JSON that is not a map, counts as no open transactions.
    const auto stored = Json::TryParse(Preferences::GetString(kOpenTransactionsKey));
    return stored && stored->IsMap() ? *stored : Value::Map();
}

OrderedMap<std::string, Quillstone::StoreProduct> PriceProducts(const List<Quillstone::CrossPlatformProduct>& wanted) {
    const auto prices = FromJson<OrderedMap<std::string, StorePrice>>(Assets::Read("server/store.json"));
    OrderedMap<std::string, Quillstone::StoreProduct> listed;
    for (const Quillstone::CrossPlatformProduct& product : wanted) {
        const std::string& id = product.ReferenceName;
        if (const StorePrice* row = prices.Find(id))
            listed[id] = {id, product.androidId, product.type, row->text, row->price, row->currency};
    }
    return listed;
}

Routine DeliverLater(Quillstone::Purchase purchase) {
    co_await RealSeconds(StandInStore::kProcessingSeconds);
    QuillstoneSDK::ReceivePurchase(purchase);
}

Routine RefuseLater(Quillstone::StoreProduct product, std::string reason) {
    // Waiting a frame lets StartPurchase return before the failure is reported.
    co_await NextFrame();
    QuillstoneSDK::Purchases().OnProductPurchaseFailed(product, reason);
}

}  // namespace

std::string StandInStore::Charge(std::string_view productId) {
    const std::string transactionId = Crypto::NewGuid();
    Value open = OpenTransactions();
    open.Set(transactionId, productId);
    Preferences::SetString(kOpenTransactionsKey, Json::Write(open));
    return transactionId;
}

void StandInStore::Initialize(const List<Quillstone::CrossPlatformProduct>& products) {
    Tasks::Launch(Open(products));
}

// Takes the list by value because the coroutine goes on after Initialize has returned, when the
// caller's list may be gone.
Routine StandInStore::Open(List<Quillstone::CrossPlatformProduct> products) {
    co_await NextFrame();
    try {
        catalogue = PriceProducts(products);
    } catch (const GameError& error) {
        QuillstoneSDK::Purchases().OnPurchasingInitializeFailure(error.what());
        throw;
    }
    QuillstoneSDK::ReceiveProducts(catalogue.Values());
    const Value open = OpenTransactions();
    for (const auto& [transactionId, productId] : open.entries()) {
        // A transaction whose product is not in the catalogue is passed over but stays stored, so
        // a later start can still deliver it.
        if (const Quillstone::StoreProduct* product = catalogue.Find(productId.ToString()))
            Tasks::Launch(DeliverLater({*product, transactionId.ToString()}));
    }
}

void StandInStore::StartPurchase(std::string_view productId, std::string_view payload) {
    const Quillstone::StoreProduct* listed = catalogue.Find(productId);
    if (!listed) {
        Tasks::Launch(RefuseLater({.id = std::string(productId), .availableToPurchase = false}, "productunavailable"));
        return;
    }
    // The product is copied into the callback, so the purchase does not depend on the catalogue
    // entry while the checkout is open.
    Instantiate(Templates::Load("StandIn/Checkout"))
        ->GetComponent<PretendCheckout>()
        ->Show(listed->localizedPriceString,
               {this, [this, product = *listed](bool confirmed) { OnCheckoutClosed(product, confirmed); }});
}

void StandInStore::OnCheckoutClosed(const Quillstone::StoreProduct& product, bool confirmed) {
    // Only the chosen branch is evaluated, so a cancelled checkout charges nothing. Charge runs
    // before the delay starts, so if the game is closed within that second, the purchase is
    // already stored for the next start.
    Tasks::Launch(confirmed ? DeliverLater({product, Charge(product.id)}) : RefuseLater(product, "usercancelled"));
}

void StandInStore::CompleteTransaction(const Quillstone::Purchase& purchase) {
    Value open = OpenTransactions();
    open.Remove(purchase.transactionId);
    Preferences::SetString(kOpenTransactionsKey, Json::Write(open));
}

// Goes by the product id alone, so nothing passes until Open has filled the catalogue.
Quillstone::VerificationState StandInStore::VerifyReceipt(const Quillstone::Purchase& purchase) {
    return catalogue.Contains(purchase.purchasedProduct.id) ? Quillstone::VerificationState::Passed
                                                            : Quillstone::VerificationState::Failed;
}

#include "engine/platform/Settings.h"
#include "publisher_sdk/QuillstoneSDK.h"

namespace {

bool IsSwitchedOn(std::string_view setting) {
    return Settings::Get(setting, "true") == "true";
}

Quillstone::VerificationState CheckReceipt(Quillstone::Store& store, const Quillstone::Purchase& purchase) {
    if (!IsSwitchedOn("receipt_validation_enabled")) return Quillstone::VerificationState::Unknown;
    if (!IsSwitchedOn("adjust_receipt_validation")) return Quillstone::VerificationState::NotVerified;
    return store.VerifyReceipt(purchase);
}

}  // namespace

void QuillstoneSDK::InitPurchasing(const List<Quillstone::CrossPlatformProduct>& products,
                                   bool autoVerifyReceiptsAndTrack) {
    QuillstoneSDK& sdk = Instance();
    sdk.verifiesPurchases = autoVerifyReceiptsAndTrack;
    sdk.purchasingAvailable = false;
    if (!sdk.store) return Purchases().OnPurchasingInitializeFailure("there is no store");
    sdk.store->Initialize(products);
}

List<Quillstone::StoreProduct> QuillstoneSDK::ListAvailableProducts() {
    return Instance().purchasingAvailable ? Instance().storeProducts : List<Quillstone::StoreProduct>();
}

void QuillstoneSDK::PurchaseProduct(std::string_view productId, Quillstone::IAnalytics::Change economyChange,
                                    std::string_view offerId, bool isFeatured) {
    QuillstoneSDK& sdk = Instance();
    sdk.offerOnSale = {std::string(productId), std::string(offerId), isFeatured, std::move(economyChange)};
    if (sdk.purchasingAvailable) sdk.store->StartPurchase(productId, sdk.Qsdid());
}

void QuillstoneSDK::ReceiveProducts(List<Quillstone::StoreProduct> products) {
    Instance().storeProducts = std::move(products);
    Instance().purchasingAvailable = true;
    Purchases().OnPurchasingInitialized();
}

void QuillstoneSDK::ReceivePurchase(const Quillstone::Purchase& purchase) {
    Purchases().OnProductPurchaseSuccess(purchase);
}

void QuillstoneSDK::ConfirmPurchase(const Quillstone::Purchase& purchase) {
    QuillstoneSDK& sdk = Instance();
    sdk.store->CompleteTransaction(purchase);
    if (!sdk.verifiesPurchases) return;
    Purchases().OnPurchaseVerificationComplete({CheckReceipt(*sdk.store, purchase)}, purchase.purchasedProduct);
    sdk.TrackPurchase(purchase.purchasedProduct);
}

void QuillstoneSDK::TrackPurchase(const Quillstone::StoreProduct& product) {
    // A purchase from an earlier run has nothing to do with the offer that is remembered.
    const OfferOnSale offer = offerOnSale.productId == product.id ? std::exchange(offerOnSale, {}) : OfferOnSale();
    analytics.TrackCustom("iap_purchase",
                          Value::Map({{"iap_sku", product.storeSpecificId},
                                      {"iap_price_raw", product.localizedPrice},
                                      {"iap_currency_code", product.isoCurrencyCode},
                                      {"iap_offer_id", offer.offerId},
                                      {"iap_featured", offer.isFeatured}}),
                          offer.economyChange);
}

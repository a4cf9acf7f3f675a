#pragma once

#include "core/singletons/LoomSingleton.h"
#include "engine/time/DateTime.h"
#include "publisher_sdk/Store.h"
#include "rewards/model/Reward.h"
#include "shop/purchases/IAPProduct.h"

class BlockingPopupBehavior;
namespace GvOnline {
struct Bundle;
}

// The one road to a purchase for money. It hands the catalogue to the store, starts one purchase at a time, and grants
// whatever the store delivers, also when that was paid for in an earlier run.
class IAPManager : public LoomSingleton<IAPManager> {
public:
    using Product = std::shared_ptr<IAPProduct>;

    // The notifications. A success is posted before the goods are granted.
    static constexpr char kListReceived[] = "IAPListReceived";
    static constexpr char kPurchaseSucceeded[] = "IapPurchaseSuccesfull";
    static constexpr char kPurchaseFailed[] = "IapPurchaseFailed";

    static constexpr char preregProductId[] = "prereg_iap";
    static constexpr char preregistrationWeaponId[] = "W_S_HVM_L_09";

    // IAPCatalogue.cpp

    void BundlesLoaded() { csvLoaded = true; }
    // Waits for the server's offers, since the store takes its list only once in a run.
    Routine Init();
    bool HasProducts() const { return hasProducts; }
    // Whether the store's list, the server's time and its schedule are all there.
    static bool IsShopReady();
    bool ResetBehaviour() override;

    Product CreateIapProductForBundle(const GvOnline::Bundle& onlineBundleModel);
    // These give null for an unknown id, and for a deal or bundle that is not on offer now.
    Product GetPremiumPass(std::string_view passId);
    static Product GetDealProduct(std::string_view inGameId);
    static Product GetBundleProduct(std::string_view inGameId);
    const Quillstone::StoreProduct* GetStoreProductWithId(std::string_view storeProductId) const {
        return availableProducts.Find(storeProductId);
    }
    // For a buy button, whether or not the store lists the product.
    std::string PriceText(std::string_view storeProductId) const;

    // IAPManager.cpp

    // Whether the store was asked. If so, a success or a failure follows. It is not while the game can't be saved.
    bool PurchaseProduct(const Product& product);
    void PurchaseSuccessful(const Quillstone::Purchase& purchase);
    void PurchaseFailed(const Quillstone::StoreProduct& storeProduct, const std::string& reason);
    void PurchaseVerificationComplete(const Quillstone::PurchaseVerification& record,
                                      const Quillstone::StoreProduct& storeProduct);
    static RewardList GetRewardListForIAP(const IAPProduct& product);
    static void AddProductItems(const IAPProduct& product);
    static std::shared_ptr<Reward> GetPreregistrationReward();
    void AddPreregistrationReward();

    void ShowPurchasePopup();
    void DismissBlockingPopup();
    void ShowSuccessPopup();
    void ShowFailPopup();

    // Whether a client market may draw new stock.
    static bool CanRefreshMarket(DateTime refreshDate);

    // By pack id.
    OrderedMap<std::string, Product> sugarloafShopDic;
    // By SKU.
    OrderedMap<std::string, Quillstone::StoreProduct> availableProducts;
    bool hasProducts = false;
    // Until the map has shown the gift.
    bool preregistrationRewardReceived = false;
    // Granted, but not yet confirmed to the store. Saved with the goods, so that they are not granted again when the
    // store sends them to the next launch.
    List<std::string> openTransactions;

private:
    // What the player is buying. Saved, in case the game ends before the store has answered.
    static std::string& pendingBundleOrDealId();
    // These know the offers that are not running, too.
    static Product FindOffer(std::string_view inGameId);
    List<Product> AllOffers() const;

    void RefreshProductList();
    void Subscribe();
    void Unsubscribe();
    void InitSucces() { GetAvailableProducts(); }
    void InitFail(const std::string& reason);
    void GetAvailableProducts();

    void OnDelivered(const Quillstone::Purchase& purchase);
    Routine ConfirmOnceBackedUp(Quillstone::Purchase purchase);
    Product FindDelivered(std::string_view sku);
    static bool BelongsToAnEarlierRun(const IAPProduct& product);
    void EndPurchaseOf(std::string_view sku);

    OrderedMap<std::string, Product> bundlesShopDic;
    OrderedMap<std::string, Product> premiumPassProductDict;
    List<Quillstone::CrossPlatformProduct> cpProduct;
    bool csvLoaded = false;
    Product iapInProgress;
    bool iapFromPreviousSession = false;
    Ref<BlockingPopupBehavior> purchasePopup;
};

#pragma once

#include "shop/purchases/screens/OfferView.h"

class BundleModel;
class DealModel;

// The card of one deal.
class ShopCardRegular : public OfferView {
public:
    // Without a model it refreshes the one that it has. Returns whether it shows a deal.
    bool UpdateContent(std::shared_ptr<DealModel> model);
    void PurchaseDeal();

    DERIVED_FIELDS(OfferView, backgroundImageRef, dealTitleRef, blockPurchaseImgRef, rewardIconListRef)

private:
    void OnPurchaseEnded() override { UpdatePurchase(); }
    bool Draw();
    void UpdatePurchase();

    Ref<Image> backgroundImageRef;
    Ref<Label> dealTitleRef;
    Ref<GameObject> blockPurchaseImgRef;
    List<Ref<RewardIcon>> rewardIconListRef;
    std::shared_ptr<DealModel> dealModel;
};

// The card of one bundle.
class ShopCardSpecial : public OfferView {
public:
    // Without a model it refreshes the one that it has. Returns whether it shows a bundle.
    bool UpdateContent(std::shared_ptr<BundleModel> model);
    void BuyBundle();
    void ShowDetails();

    DERIVED_FIELDS(OfferView, backgroundImageRef, popupDetailsButton, dealTitleRef, timeTextRef, blockPurchaseImgRef,
                   mainRewardIconListRef, secondRewardIconListRef)

private:
    void Draw();
    void UpdateStockAndTime();

    Ref<Image> backgroundImageRef;
    Ref<Button> popupDetailsButton;
    Ref<Label> dealTitleRef, timeTextRef;
    Ref<GameObject> blockPurchaseImgRef;
    // The large icons, and the small ones.
    List<Ref<RewardIcon>> mainRewardIconListRef, secondRewardIconListRef;
    std::shared_ptr<BundleModel> bundleModel;
};
